/*
 * Runs the dialogs that mostly just tell something: success, error and a coming change of the
 * terms. Each RequestShow fills in the texts before it passes the options on to the base class,
 * and the buttons answer through the controller.
 */
#include "Framework/Services/Compliance/Dialogs/MessageDialogs.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"

namespace ZazaVediv::Framework {

void SuccessDialog::OnCreate() {
    OnClick(okButton, [this] { Controller().HideDialog(); });
}

void ErrorDialog::OnCreate() {
    OnClick(okButton, [this] { Controller().HideDialog(); });
}

bool ErrorDialog::RequestShow(const DialogOptions& options) {
    // The prefix picks all three phrases, for example "Connection_Error_Title" or "Error_Title".
    const std::string kind = options.connectionError ? "Connection_Error_" : "Error_";
    errorTitle->Show(kind + "Title");
    errorBody->Show(kind + "Body");
    SetText(okButton, kind + "Ok");
    return CanvasAwareDialog::RequestShow(options);
}

void PolicyChangeDialog::OnCreate() {
    // Does not ask to hide the dialog, unlike the close button.
    OnClick(policyLinkButton, [this] { Controller().OnPolicyChangeLink.Raise(); });
    OnClick(closeButton, [this] { Controller().HideDialogWith(Controller().OnPolicyChangeClose); });
}

bool PolicyChangeDialog::RequestShow(const DialogOptions& options) {
    header->Show(options.header);
    subHeader->Show(options.subHeader);
    // The paragraphs are captured by copy, because PhraseText calls this again whenever the
    // language changes.
    body->Show([paragraphs = options.body] {
        std::vector<std::string> texts;
        for (const std::string& phrase : paragraphs) texts.push_back(Translator::GetPhrase(phrase));
        return Engine::Text::Join(texts, "<br><br>");
    });
    SetText(policyLinkButton, options.linkText);
    return CanvasAwareDialog::RequestShow(options);
}

}  // namespace ZazaVediv::Framework
