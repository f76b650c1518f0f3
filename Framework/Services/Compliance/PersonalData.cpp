/*
 * Answers the dialogs' events about the player's data, along two paths that share the tools and
 * one error dialog. To show the data, an address is sent to the server, then a code, and each
 * reply decides the next dialog. To delete it, two questions are put, the terms are synchronized,
 * and only then does the request go out. The type of the dialog where a deletion began travels
 * along as the owner through each step, so that a refusal or an error can lead back there.
 */
#include "Framework/Services/Compliance/PersonalData.h"

#include "Engine/Core/Application.h"
#include "Engine/Scene/Tween.h"

namespace ZazaVediv::Framework {

using namespace ComplianceServiceConsts;
using namespace ComplianceOperations;

PersonalData::PersonalData(const ComplianceTools& tools, const AgeGate& ageGate,
                           DeleteDataFromDevice onDeleteDataFromDevice)
    : _tools(tools), _ageGate(ageGate), _onDeleteDataFromDevice(std::move(onDeleteDataFromDevice)) {
    SubscribeToShowing();
    SubscribeToDeletion();
}

// Shown: the player tells his address, and then the code that was sent there

void PersonalData::SubscribeToShowing() {
    const auto onShowMyDataRequest = [this] {
        // IsConnectionMissing has already put up the error when it returns true, so its callers
        // only have to stop.
        if (!IsConnectionMissing()) ShowNext({DialogType::ShowMyData});
    };
    const auto onRequestNewCode = [this] {
        _tools.analytics.SendGdprEvent("show_my_data", "request_new_code");
        // A new code starts again from the address: ShowMyData comes once more, and its answer
        // goes through OnShowMyData as the first one did.
        ShowNext({DialogType::ShowMyData});
    };
    ComplianceDialogController& dialogs = *_tools.dialogs;
    dialogs.OnShowMyDataRequest.Subscribe(this, onShowMyDataRequest).Keep();
    dialogs.OnShowMyData.Subscribe(this, [this](auto& email) { OnShowMyData(email); }).Keep();
    dialogs.OnConfirmation.Subscribe(this, [this](auto& email, auto& code) { OnConfirmation(email, code); }).Keep();
    dialogs.OnRequestCode.Subscribe(this, [this](auto& email) { OnRequestCode(email); }).Keep();
    dialogs.OnRequestNewCode.Subscribe(this, onRequestNewCode).Keep();
}

void PersonalData::OnShowMyData(const std::string& email) {
    if (IsConnectionMissing()) return;
    auto request = _tools.reports.Make<EmailRequest>();
    request.email = email;
    // The address is captured by value, because the reply comes when the caller's string may be
    // gone. The dialog for the code needs it again: OnConfirmation sends address and code
    // together.
    Ask(ShowPersonalData, std::move(request), [email](const UserDataResponse&) {
        return DialogRequest{DialogType::Confirmation, {.confirmationEmail = email}};
    });
    // Counts that the address was submitted, whatever the server replies.
    _tools.analytics.SendGdprEvent("show_my_data", "submit_email");
}

void PersonalData::OnConfirmation(const std::string& email, const std::string& code) {
    if (IsConnectionMissing()) return;
    auto request = _tools.reports.Make<VerifyEmailRequest>();
    request.email = email;
    request.emailVerificationCode = code;
    Ask(VerifyEmail, std::move(request), [](const UserDataResponse&) { return DialogRequest{DialogType::Success}; });
    _tools.analytics.SendGdprEvent("show_my_data", "submit_code");
}

// The player has a code already. Where it was sent to, the server may know.
void PersonalData::OnRequestCode(const std::string& email) {
    _tools.analytics.SendGdprEvent("show_my_data", "enter_code");
    // With an address at hand the server need not be asked, and the dialog for the code can follow
    // at once.
    if (!email.empty()) return ShowNext({DialogType::Confirmation, {.confirmationEmail = email}});
    // Without one, the server's reply has three outcomes. No "email" in it leads back to entering
    // the address, with a hint; an address that is verified already leads straight to Success; one
    // that is not leads to the code. The verified flag is compared as text, so anything but "true"
    // counts as not verified.
    Ask(GetUserData, _tools.reports.Make<EmailRequest>(), [](const UserDataResponse& response) -> DialogRequest {
        const auto known = response.Text("email");
        if (!known) return {DialogType::ShowMyData, {.showEnterEmailError = true}};
        if (response.Text("emailIsVerified") == "true") return {DialogType::Success};
        return {DialogType::Confirmation, {.confirmationEmail = *known}};
    });
}

// Lets the player wait for the server, and shows what follows from its reply.
template <class Request>
void PersonalData::Ask(const PlayerOperation<Request>& operation, Request request,
                       std::function<DialogRequest(const UserDataResponse&)> follow) {
    // The loading goes up before the request, and both handlers take it down through
    // HideLoadingFor with the dialog that follows. A new way out of here has to do the same, or
    // the player is left waiting.
    _tools.dialogs->ShowLoading();
    _tools.reports.Send(
        operation, std::move(request),
        [=, this](const UserDataResponse& response) { _tools.dialogs->HideLoadingFor(follow(response)); },
        [this](const RestErrorResponse&) { _tools.dialogs->HideLoadingFor({DialogType::Error}); });
}

// Deleted: the player is asked twice. Who began it from another dialog comes back there unless it works.

void PersonalData::SubscribeToDeletion() {
    const auto onDeleteDataRequest = [this](bool isConfirmed) {
        // This is the first of the two questions, asked without an owner; a "no" ends it without
        // another dialog.
        if (!isConfirmed || IsConnectionMissing()) return;
        _tools.analytics.SendGdprEvent("delete_my_data", "confirm_first");
        ShowNext({DialogType::DeleteMyDataConfirmation});
    };
    const auto onDeleteDataConfirmedRequest = [this](bool isConfirmed, std::optional<DialogType> owner) {
        OnDeleteDataConfirmedRequest(isConfirmed, owner);
    };
    const auto onDeletedDataResult = [this] {
        _tools.analytics.SendGdprEvent("delete_my_data", "ok");
        // The player has confirmed the news that his data is gone, and the program ends.
        Engine::Application::Quit();
    };
    ComplianceDialogController& dialogs = *_tools.dialogs;
    dialogs.OnDeleteDataRequest.Subscribe(this, onDeleteDataRequest).Keep();
    dialogs.OnDeleteDataRequestWithDialogType
        .Subscribe(this, [this](DialogType owner) { OnDeleteDataRequestWithOwner(owner); })
        .Keep();
    dialogs.OnDeleteDataConfirmedRequest.Subscribe(this, onDeleteDataConfirmedRequest).Keep();
    dialogs.OnDeletedDataResult.Subscribe(this, onDeletedDataResult).Keep();
}

// The first question when it is begun from another dialog. Unlike ShowNext it neither waits a
// frame nor calls Continue; it only puts the next dialog in the queue. The owner goes along and
// comes back with the answer in OnDeleteDataConfirmedRequest.
void PersonalData::OnDeleteDataRequestWithOwner(DialogType owner) {
    if (!_tools.reports.IsServerReachable()) return PromoteError(true, owner);
    _tools.analytics.SendGdprEvent("delete_my_data", "confirm_first");
    _tools.dialogs->Promote({.type = DialogType::DeleteMyDataConfirmation, .owner = owner});
}

void PersonalData::OnDeleteDataConfirmedRequest(bool isConfirmed, std::optional<DialogType> owner) {
    // A "no" to the second question leads back to the owner, or nowhere if there is none.
    if (!isConfirmed) return ReturnTo(owner);
    if (!_tools.reports.IsServerReachable()) return PromoteError(true, owner);
    _tools.dialogs->ShowLoading();
    // The deletion is sent only after the terms have been synchronized. If that fails, nothing is
    // deleted, and the player sees it as a missing connection.
    _tools.reports.EnsureTermsOfServiceSynced([this, owner](bool succeeded) {
        if (succeeded) return DeleteData(owner);
        Log().Error("Term Of Service Synchronization is not completed.");
        // The error is queued before the loading is hidden, so that it is there to follow.
        // DeleteData keeps the same order in its handlers.
        PromoteError(true, owner);
        _tools.dialogs->HideLoading();
    });
}

void PersonalData::DeleteData(std::optional<DialogType> owner) {
    auto request = _tools.reports.Make<DeletePersonalDataRequest>();
    request.locale = _tools.persistence.GetString(Persistency::LastLocale);
    request.tosStatus = _tools.persistence.GetBool(Persistency::TermsOfServicesStatus);
    const ConsentStatus consent = _tools.reports.GetGDPRConsentStatus();
    // Accept is sent as true and Deny as false. A player who never answered leaves the field
    // unset, which keeps "not asked" apart from "refused".
    if (consent != ConsentStatus::NoResponse) request.gdprStatus = consent == ConsentStatus::Accept;
    request.qid = _tools.reports.Qid();
    const auto onSuccess = [this](const UserDataResponse&) {
        // The answers on the device are reset only once the server has reported success; after an
        // error they stay as they were, and the player can try again.
        _tools.persistence.SetBool(Persistency::TermsOfServicesStatus, false, true);
        _tools.persistence.SetInt(Persistency::ConsentStatus, static_cast<int>(ConsentStatus::NoResponse), true);
        _tools.analytics.SendGdprEvent("delete_my_data", "confirm_second");
        const std::string left = _onDeleteDataFromDevice ? _onDeleteDataFromDevice() : "";
        // Dialogs still waiting belong to a player whose data no longer exists, so they are
        // dropped before the last one is added.
        _tools.dialogs->ClearQueue();
        _tools.dialogs->Add({DialogType::DeletedData, {.folderWithRest = left}});
        _tools.dialogs->HideLoading();
        // Whoever has something to do himself reads in peace.
        if (left.empty()) Engine::Tween::Call(this, WaitTimeBeforeClose, Engine::Application::Quit);
    };
    const auto onError = [this, owner](const RestErrorResponse&) {
        // Here the server was reached but the request failed, so the error is not shown as one of
        // the connection.
        PromoteError(false, owner);
        _tools.dialogs->HideLoading();
    };
    _tools.reports.Send(DeletePersonalData, std::move(request), onSuccess, onError);
}

void PersonalData::ReturnTo(std::optional<DialogType> owner) {
    if (!owner) return;
    // The hard age dialog needs more than its type, so the age gate makes the request for it; the
    // others are made from the type alone.
    _tools.dialogs->Promote(owner == DialogType::AgeGateHardAge ? _ageGate.HardAge() : DialogRequest{*owner});
}

void PersonalData::PromoteError(bool isConnectionError, std::optional<DialogType> owner) {
    // The way back hangs on the error's onShown: the owner is queued again from there and not
    // together with the error.
    _tools.dialogs->Promote({.type = DialogType::Error,
                             .options = {.connectionError = isConnectionError},
                             .onShown = [this, owner] { ReturnTo(owner); }});
}

// Both

void PersonalData::ShowNext(DialogRequest request) {
    Engine::NextFrame([dialogs = _tools.dialogs, request = std::move(request)] {
        // The dialogs may have been destroyed by the next frame, so the pointer is captured
        // instead of this and checked before use.
        if (!dialogs) return;
        dialogs->Promote(request);
        dialogs->Continue();
    });
}

// Not a mere question: when the server is out of reach, it also has the connection error shown in
// the next frame.
bool PersonalData::IsConnectionMissing() {
    if (_tools.reports.IsServerReachable()) return false;
    ShowNext({DialogType::Error, {.connectionError = true}});
    return true;
}

}  // namespace ZazaVediv::Framework
