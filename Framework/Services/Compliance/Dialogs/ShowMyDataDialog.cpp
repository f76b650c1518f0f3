/*
 * Asks for an email address and then for the code that was sent to it. Both dialogs check their
 * input before they hand it to the controller, and show errorMessage instead if it fails. Any
 * change of the field takes that message away. Without an address the code dialog gives way to the
 * email dialog.
 */
#include "Framework/Services/Compliance/Dialogs/ShowMyDataDialog.h"

#include <algorithm>

#include "Engine/Core/Text.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/InputField.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"

namespace ZazaVediv::Framework {

bool ShowMyDataDialog::IsEmail(std::string_view text) {
    // Letters of every script count, which have more than one byte outside of English.
    const auto isWord = [](char c) { return (c & 0x80) || std::isalnum(c) || c == '_' || c == '-'; };
    // Dots may stand anywhere before the at sign, even first or twice in a row.
    const auto isName = [&](char c) {
        return isWord(c) || std::string_view(".!#$%&'*+/=?^`{|}~").find(c) != text.npos;
    };
    // Splits at the first at sign. A second one makes the text fail, because isWord does not
    // accept it in a label.
    const size_t at = text.find('@');
    if (at == 0 || at == text.npos || !std::ranges::all_of(text.substr(0, at), isName)) return false;
    const auto labels = Engine::Text::Split(text.substr(at + 1), '.');
    // After the at sign "b.de" passes, while "b" has too few labels, "b.d" too short an end and
    // "b..de" an empty label. Characters are counted, not bytes, so one letter of two bytes is not
    // enough for the end.
    return labels.size() > 1 && Engine::Text::CountCharacters(labels.back()) >= 2 &&
           std::ranges::all_of(
               labels, [&](const std::string& label) { return !label.empty() && std::ranges::all_of(label, isWord); });
}

void ShowMyDataDialog::OnCreate() {
    emailInputField->OnChange.Subscribe(this, [this](const auto&) { errorMessage->SetActive(false); }).Keep();
    OnClick(submitButton, [this] {
        const std::string email = emailInputField->Text();
        if (!IsEmail(email)) return errorMessage->SetActive(true);
        Controller().HideDialogWith(Controller().OnShowMyData, email);
    });
    OnClick(enterCodeButton, [this] {
        const std::string email = emailInputField->Text();
        // A player who has a code already need not enter his address; a malformed one is passed on
        // as empty.
        Controller().HideDialogWith(Controller().OnRequestCode, IsEmail(email) ? email : std::string());
    });
    OnClick(closeButton, [this] { Controller().HideDialog(true); });
}

bool ShowMyDataDialog::RequestShow(const DialogOptions& options) {
    emailInputField->SetText("");
    // Set after the text, since a change of the field hides the message.
    errorMessage->SetActive(options.showEnterEmailError);
    return CanvasAwareDialog::RequestShow(options);
}

void ConfirmationDialog::OnCreate() {
    codeInputField->OnChange.Subscribe(this, [this](const auto&) { errorMessage->SetActive(false); }).Keep();
    OnClick(submitButton, [this] {
        const std::string email = _email, code = codeInputField->Text();
        // Only an empty code is refused here; whether it is the right one is for the listeners to
        // find out.
        if (code.empty()) return errorMessage->SetActive(true);
        Controller().HideDialogWith(Controller().OnConfirmation, email, code);
    });
    OnClick(requestNewCodeButton, [this] { Controller().HideDialogWith(Controller().OnRequestNewCode); });
    OnClick(closeButton, [this] { Controller().HideDialog(true); });
}

bool ConfirmationDialog::RequestShow(const DialogOptions& options) {
    if (options.confirmationEmail.empty()) {
        // Asks for the email dialog with its error showing, and returns before the base class is
        // asked to show this one.
        Controller().ShowDialog({DialogType::ShowMyData, {.showEnterEmailError = true}});
        return false;
    }
    _email = options.confirmationEmail;
    codeInputField->SetText("");
    errorMessage->SetActive(false);
    return CanvasAwareDialog::RequestShow(options);
}

}  // namespace ZazaVediv::Framework
