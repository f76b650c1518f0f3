/*
 * Answers the events that the privacy dialogs raise. The SubscribeTo methods connect those events
 * to handlers, which read and write the stored choices in _persistence, talk to the server through
 * _reports and put up the next dialog through _dialogs. A wait for the server runs between
 * ShowLoading and HideLoading, and success and failure both have to end it. A deletion carries its
 * owner, the dialog it was begun from, through the steps, so that a refusal or a failure can lead
 * back there. _shownChange ties the closing and the link of a policy popup to the news it tells.
 */
#include "Engine/Core/DateTime.h"
#include "Engine/Files/Assets.h"
#include "Engine/Loop/Application.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Platform/Settings.h"
#include "Engine/Scene/Tween.h"
#include "Framework/Core/Context.h"
#include "Framework/Services/Compliance/ComplianceService.h"
#include "Framework/Services/Compliance/ComplianceServiceConsts.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"
#include "Framework/Services/Compliance/IPolicyChangeNotificationViewController.h"
#include "Framework/Services/Compliance/Translator.h"
#include "Framework/Services/Instruments/IInstrumentsService.h"

// The part of the privacy service that players reach from the game's settings: their choices, their data, the pages to
// read, and news of the terms.

namespace ZazaVediv::Framework {

using namespace ComplianceServiceConsts;
using namespace ComplianceOperations;

// Choices

void ComplianceService::CheckIfCcpaApplies(std::function<void(bool)> onComplete, std::function<void()> onFailed) {
    // Both values have to match exactly: "US" with "CA" gives true, "US" with "NY" gives false,
    // and so does "CA" as the country.
    const auto onLocated = [onComplete](const std::string&, const std::string& country, const std::string& location) {
        onComplete(country == "US" && location == "CA");
    };
    // A failed lookup is not reported as false. The caller gets onFailed instead, and so cannot
    // take the player for somebody outside California.
    const auto onError = [this, onFailed] {
        Log().Warn("Couldn't get ip and location.");
        onFailed();
    };
    _instruments->GetPublicIpAndLocation(onLocated, onError);
}

void ComplianceService::ShowPrivacyPolicySettings() {
    // Leaves before the loading screen is up, so this path has nothing to hide.
    if (!_reports->IsServerReachable()) return _dialogs->ShowDialog({DialogType::Error, {.connectionError = true}});
    // A key that the context lacks gives no value, which is not equal to true, so leaving it out
    // skips nothing.
    const auto isSkipped = [](const char* key) {
        return Framework::Context::GetInstance().Read<bool>(Context::Name, key) == true;
    };
    // May run after this method has returned, hence the copy of isSkipped.
    const auto onLocated = [=, this](bool isCalifornia) {
        // Read when the location has arrived, not before the lookup, so the dialog gets the
        // choices as they stand when it is asked for.
        const ConsentStatus gdpr = GetGDPRConsentStatus(), ccpa = GetCCPAConsentStatus();
        const bool wasAsked =
            gdpr != ConsentStatus::NoResponse || _persistence->GetBool(Persistency::ConsentShowedOnce);
        // In California the CCPA choice is offered whatever the context says. Elsewhere it is
        // offered to a player who has answered it before, unless the context skips it: outside
        // California, with ccpa at Accept and the key unset, skipCcpaConsent is false. The GDPR
        // choice is left out for a player who was not asked yet.
        _dialogs->ShowDialog({DialogType::PrivacySettings,
                              {.skipCcpaConsent = !isCalifornia && (ccpa == ConsentStatus::NoResponse ||
                                                                    isSkipped(Context::KeySkipCcpaConsentApproval)),
                               .skipGdprConsent = !wasAsked || isSkipped(Context::KeySkipGdprConsentApproval),
                               .gdprConsentStatus = gdpr,
                               .ccpaConsentStatus = ccpa}});
        _dialogs->HideLoading();
    };
    const auto onFailed = [this] {
        _dialogs->ShowDialog({DialogType::Error});
        _dialogs->HideLoading();
    };
    // Has to come before the lookup, because both of its outcomes hide the loading screen. The
    // other way round, a reply that came at once would leave the screen up for good.
    _dialogs->ShowLoading();
    CheckIfCcpaApplies(onLocated, onFailed);
}

void ComplianceService::SubscribeToSettingsDialogs() {
    _dialogs->OnConsentResultWithImmediateSync
        .Subscribe(this,
                   [this](bool changed, ConsentStatus status) { OnConsentResultWithImmediateSync(changed, status); })
        .Keep();
    _dialogs->OnCCPAResultWithImmediateSync
        .Subscribe(this, [this](bool changed, ConsentStatus status) { OnCCPAResultWithImmediateSync(changed, status); })
        .Keep();
}

// NoResponse counts as "consent_off" too, as anything but Accept does.
static const char* OnOrOff(ConsentStatus status) {
    return status == ConsentStatus::Accept ? "consent_on" : "consent_off";
}

// Stores the new status before raising the event, so a listener that reads the stored value finds
// the new one. The synced mark is reset ahead of the sync call, since it belongs to the old
// status. A changed choice sends two analytics events, first "consent_on" or "consent_off" and
// then "ok"; an unchanged one sends just "ok".
void ComplianceService::OnConsentResultWithImmediateSync(bool isChanged, ConsentStatus status) {
    if (isChanged) {
        _reports->Reset(Persistency::ConsentStatusSynced);
        _persistence->SetInt(Persistency::ConsentStatus, static_cast<int>(status), true);
        OnGDPRConsentChanged.Raise({status});
        _reports->SyncGDPRStatusIfNecessary();
        SendGdprEvent("change_consent_status", OnOrOff(status));
    }
    SendGdprEvent("change_consent_status", "ok");
}

// Keeps the order of the GDPR handler, but with two synced marks and two sync calls, because this
// choice goes to two receivers. Whoever adds a third has to reset its mark here as well. The
// closing of the notice is reported whether or not the choice changed.
void ComplianceService::OnCCPAResultWithImmediateSync(bool isChanged, ConsentStatus status) {
    if (isChanged) {
        _reports->Reset(Persistency::CcpaStatusSynced);
        _reports->Reset(Persistency::CcpaStatusAdjustSynced);
        _persistence->SetInt(Persistency::CcpaStatus, static_cast<int>(status), true);
        OnCCPAConsentChanged.Raise({status});
        _reports->SyncCCPAStatusIfNecessary();
        _reports->SyncCCPAStatusWithAdjustIfNecessary();
        SendGdprEvent("change_ccpa_consent_status", OnOrOff(status));
    }
    SendGdprEvent("ccpa_consent_notice", "close");
}

// The player's data, shown

void ComplianceService::ShowNext(DialogRequest request) {
    // Waits a frame, so that the handler that asked for the next dialog is done before the queue
    // moves on. The lambda holds the dialogs and not this, and looks whether they still exist, as
    // they may be gone by then.
    Engine::NextFrame([dialogs = _dialogs, request = std::move(request)] {
        if (!dialogs) return;
        dialogs->Promote(request);
        dialogs->Continue();
    });
}

// More than a question: when the server is out of reach, the error dialog is already on its way as
// this returns true, and the caller just has to stop.
bool ComplianceService::IsConnectionMissing() {
    if (_reports->IsServerReachable()) return false;
    ShowNext({DialogType::Error, {.connectionError = true}});
    return true;
}

void ComplianceService::SubscribeToDataDialogs() {
    const auto onShowMyDataRequest = [this] {
        if (!IsConnectionMissing()) ShowNext({DialogType::ShowMyData});
    };
    _dialogs->OnShowMyDataRequest.Subscribe(this, onShowMyDataRequest).Keep();
    _dialogs->OnShowMyData.Subscribe(this, [this](const std::string& email) { OnShowMyData(email); }).Keep();
    _dialogs->OnConfirmation
        .Subscribe(this, [this](const std::string& email, const std::string& code) { OnConfirmation(email, code); })
        .Keep();
    _dialogs->OnRequestCode.Subscribe(this, [this](const std::string& email) { OnRequestCode(email); }).Keep();
    // Leads back to the dialog for the email address; the code itself is asked for when the
    // address is submitted again.
    const auto onRequestNewCode = [this] {
        SendGdprEvent("show_my_data", "request_new_code");
        ShowNext({DialogType::ShowMyData});
    };
    _dialogs->OnRequestNewCode.Subscribe(this, onRequestNewCode).Keep();

    // The order of the two tests matters: IsConnectionMissing shows an error, which a player who
    // has just declined should not get.
    const auto onDeleteDataRequest = [this](bool isConfirmed) {
        if (!isConfirmed || IsConnectionMissing()) return;
        SendGdprEvent("delete_my_data", "confirm_first");
        ShowNext({DialogType::DeleteMyDataConfirmation});
    };
    _dialogs->OnDeleteDataRequest.Subscribe(this, onDeleteDataRequest).Keep();
    _dialogs->OnDeleteDataRequestWithDialogType
        .Subscribe(this, [this](DialogType owner) { OnDeleteDataRequestWithOwner(owner); })
        .Keep();
    const auto onDeleteDataConfirmedRequest = [this](bool isConfirmed, std::optional<DialogType> owner) {
        OnDeleteDataConfirmedRequest(isConfirmed, owner);
    };
    _dialogs->OnDeleteDataConfirmedRequest.Subscribe(this, onDeleteDataConfirmedRequest).Keep();
    // The way out for a player who was told of a folder with something left in it, since
    // DeleteData starts no timer for him.
    const auto onDeletedDataResult = [this] {
        SendGdprEvent("delete_my_data", "ok");
        Engine::Application::Quit();
    };
    _dialogs->OnDeletedDataResult.Subscribe(this, onDeletedDataResult).Keep();
}

// Lets the player wait for the server, and shows what follows from its reply.
template <class Operation>
void ComplianceService::Ask(const Operation& operation, typename Operation::Request request,
                            std::function<DialogRequest(const UserDataResponse&)> follow) {
    // Both outcomes end here, so the loading screen that Ask puts up is taken away on either. It
    // goes after the next dialog has been asked for.
    const auto goTo = [this](DialogRequest next) {
        _dialogs->ShowDialog(std::move(next));
        _dialogs->HideLoading();
    };
    _dialogs->ShowLoading();
    _reports->Send(
        operation, std::move(request), [=](const UserDataResponse& response) { goTo(follow(response)); },
        [=](const RestErrorResponse&) { goTo({DialogType::Error}); });
}

void ComplianceService::OnShowMyData(const std::string& email) {
    if (IsConnectionMissing()) return;
    auto request = _reports->Make<EmailRequest>();
    request.email = email;
    // The address travels on in the options of the confirmation dialog, because OnConfirmation has
    // to send it again together with the code.
    Ask(ShowPersonalData, std::move(request), [email](const UserDataResponse&) {
        return DialogRequest{DialogType::Confirmation, {.confirmationEmail = email}};
    });
    // Sent without waiting for the reply, so it counts addresses that were submitted and not those
    // that the server took.
    SendGdprEvent("show_my_data", "submit_email");
}

void ComplianceService::OnConfirmation(const std::string& email, const std::string& code) {
    if (IsConnectionMissing()) return;
    auto request = _reports->Make<VerifyEmailRequest>();
    request.email = email;
    request.emailVerificationCode = code;
    Ask(VerifyEmail, std::move(request), [](const UserDataResponse&) { return DialogRequest{DialogType::Success}; });
    SendGdprEvent("show_my_data", "submit_code");
}

// The player has a code already. Where it was sent to, the server may know.
void ComplianceService::OnRequestCode(const std::string& email) {
    SendGdprEvent("show_my_data", "enter_code");
    // A known address needs no question to the server, and the dialog can come at once.
    if (!email.empty()) return ShowNext({DialogType::Confirmation, {.confirmationEmail = email}});
    // Three ways lead on from the reply. Without an address the player has to enter one, and the
    // dialog says so; with a verified one he is done; with one that is not verified he is asked
    // for the code.
    Ask(GetUserData, _reports->Make<EmailRequest>(), [](const UserDataResponse& response) -> DialogRequest {
        const auto known = response.Text("email");
        if (!known) return {DialogType::ShowMyData, {.showEnterEmailError = true}};
        // The reply holds a text, not a bool. If it is missing, the comparison fails and the
        // address counts as not verified.
        if (response.Text("emailIsVerified") == "true") return {DialogType::Success};
        return {DialogType::Confirmation, {.confirmationEmail = *known}};
    });
}

// The player's data, deleted. Who began it from another dialog comes back there unless it works.

void ComplianceService::ReturnTo(std::optional<DialogType> owner) {
    // Does nothing without an owner. The age gate dialog is built anew by HardAge, while for other
    // owners the type alone makes the request.
    if (owner) _dialogs->Promote(owner == DialogType::AgeGateHardAge ? HardAge() : DialogRequest{*owner});
}

// The owner is promoted when the error is shown and not together with it, so that it follows the
// error instead of competing with it for the next place.
void ComplianceService::PromoteError(bool isConnectionError, std::optional<DialogType> owner) {
    _dialogs->Promote({.type = DialogType::Error,
                       .options = {.connectionError = isConnectionError},
                       .onShown = [this, owner] { ReturnTo(owner); }});
}

// The click is reported even when the server is out of reach, "confirm_first" only when the
// confirmation really comes. IsConnectionMissing would not do here, since its error knows no owner
// to go back to.
void ComplianceService::OnDeleteDataRequestWithOwner(DialogType owner) {
    SendAgeGateEvent(HardAgeScreen(), "click_delete_this_account");
    if (!_reports->IsServerReachable()) return PromoteError(true, owner);
    SendGdprEvent("delete_my_data", "confirm_first");
    _dialogs->Promote({.type = DialogType::DeleteMyDataConfirmation, .owner = owner});
}

// Three steps have to succeed in turn: the player confirms, the server can be reached, and the
// acceptance of the terms is synced. Whichever fails leads back to the owner, the last two by way
// of an error.
void ComplianceService::OnDeleteDataConfirmedRequest(bool isConfirmed, std::optional<DialogType> owner) {
    if (!isConfirmed) return ReturnTo(owner);
    if (!_reports->IsServerReachable()) return PromoteError(true, owner);
    _dialogs->ShowLoading();
    _reports->EnsureTermsOfServiceSynced([this, owner](bool succeeded) {
        // The loading screen stays up on this path; the callbacks in DeleteData hide it.
        if (succeeded) return DeleteData(owner);
        Log().Error("Term Of Service Synchronization is not completed.");
        PromoteError(true, owner);
        _dialogs->HideLoading();
    });
}

// Expects the loading screen to be up already. What is stored on the device changes after the
// server has confirmed, so a failure leaves the player's choices as they were.
void ComplianceService::DeleteData(std::optional<DialogType> owner) {
    auto request = _reports->Make<DeletePersonalDataRequest>();
    request.locale = _persistence->GetString(Persistency::LastLocale);
    request.tosStatus = _persistence->GetBool(Persistency::TermsOfServicesStatus);
    const ConsentStatus consent = GetGDPRConsentStatus();
    // Without an answer the field stays unset, so the server can tell a player who was not asked
    // from one who refused.
    if (consent != ConsentStatus::NoResponse) request.gdprStatus = consent == ConsentStatus::Accept;
    request.qid = _reports->Qid();
    const auto onSuccess = [this](const UserDataResponse&) {
        // Takes back the acceptance and the consent, so that both count as not given from here on.
        _persistence->SetBool(Persistency::TermsOfServicesStatus, false, true);
        _persistence->SetInt(Persistency::ConsentStatus, static_cast<int>(ConsentStatus::NoResponse), true);
        SendGdprEvent("delete_my_data", "confirm_second");
        // The game may have set no function for its own data. An empty text means that nothing is
        // left for the player to do, and the game then quits by itself after WaitTimeBeforeClose.
        const std::string left = _onDeleteDataFromDevice ? _onDeleteDataFromDevice() : "";
        // Cleared first, so that no dialog that was waiting comes up after the data is gone.
        _dialogs->ClearQueue();
        _dialogs->Add({DialogType::DeletedData, {.folderWithRest = left}});
        _dialogs->HideLoading();
        // Whoever has something to do himself reads in peace.
        if (left.empty()) Engine::Tween::Call(this, WaitTimeBeforeClose, Engine::Application::Quit);
    };
    // The server could be reached before, so this error is not shown as a connection error.
    const auto onError = [this, owner](const RestErrorResponse&) {
        PromoteError(false, owner);
        _dialogs->HideLoading();
    };
    _reports->Send(DeletePersonalData, std::move(request), onSuccess, onError);
}

// Pages

namespace {

// Where they are in the web: "pages" in the settings. Without an address, the page that comes with the game is shown.
struct Pages {
    std::string termsOfService, privacyPolicy, legalAds, support;
    std::string groupTermsOfService, groupPrivacyPolicy;  // of the company that the maker belongs to

    FIELDS(Pages, termsOfService, privacyPolicy, legalAds, support, groupTermsOfService, groupPrivacyPolicy)
};

constexpr const char* kTermsOfService = "TermsOfService";
constexpr const char* kPrivacyPolicy = "PrivacyPolicy";

// The pointer to a member picks the address. Pages without a file of their own fall back on the
// privacy policy: Open(&Pages::support) with no address set opens the PrivacyPolicy page in the
// translator's language.
void Open(std::string Pages::*page, const char* ownPage = kPrivacyPolicy) {
    const std::string address = Engine::Settings::Get<Pages>("pages").*page;
    if (address.empty()) Engine::Desktop::OpenFile(Engine::Assets::Path(Translator::PageFile(ownPage)));
    else Engine::Desktop::OpenAddress(address);
}

}  // namespace

void ComplianceService::SubscribeToPages() {
    const auto onTermsOfService = [this] {
        SendGdprEvent("tos_notice", "terms_of_services");
        Open(&Pages::termsOfService, kTermsOfService);
    };
    _dialogs->OnTermsOfServiceOpenRequest.Subscribe(this, onTermsOfService).Keep();
    _dialogs->OnPrivacyPolicyOpenRequest.Subscribe(this, [] { Open(&Pages::privacyPolicy); }).Keep();
    _dialogs->OnKestPrivacyPolicyOpenRequest.Subscribe(this, [] { Open(&Pages::privacyPolicy); }).Keep();
    _dialogs->OnLegalAdsOpenRequest.Subscribe(this, [] { Open(&Pages::legalAds); }).Keep();
    const auto onSupport = [this] {
        SendAgeGateEvent(HardAgeScreen(), "click_contact_tarvo_cs");
        Open(&Pages::support);
    };
    _dialogs->OnCustomerSupportOpenRequest.Subscribe(this, onSupport).Keep();
}

// News of the legal texts, once, and only within a certain time

namespace {

struct PolicyNews {
    const char* phrases;  // how the names of its phrases begin
    std::vector<const char*> paragraphs;
    const char* shownKey;
    const char* closedKey;  // seconds since 1970
    std::string Pages::*page;
    const char* ownPage;
};

// The news live in statics, so the references handed out stay valid. Test shares the entry of the
// privacy policy, and with it the stored keys: closing the one marks the other as shown.
const PolicyNews& NewsOf(PolicyChange change) {
    static const PolicyNews terms{"ToSPolicyChange_X7_",    {"Body1", "Body2"},          "tos_change_shown",
                                  "tos_change_closed_date", &Pages::groupTermsOfService, kTermsOfService};
    static const PolicyNews privacy{"PolicyChange_X7_",         {"Body"},
                                    "policy_change_shown",      "policy_change_closed_date",
                                    &Pages::groupPrivacyPolicy, kPrivacyPolicy};
    return change == PolicyChange::TermsOfService ? terms : privacy;
}

// From the configuration, where it has to be in UTC.
int64_t DateFrom(const char* key, const char* standard) {
    const auto own = Framework::Context::GetInstance().Read<Engine::DateTime>(Context::Name, key);
    // A time of another kind would move the window by some hours without a sign, so it is refused
    // with an exception.
    if (own && own->GetKind() != Engine::DateTime::Kind::Utc) {
        throw Engine::InvalidOperation(
            "Context has Policy Change Dateline data but DateTime instance should be an UTC instance. Context Key "
            "Name: " +
            std::string(key));
    }
    // The standard is parsed even if the configuration has a date of its own, and its result is
    // used unchecked, so it must be a valid ISO text.
    return own.value_or(*Engine::DateTime::FromIso(standard)).UnixSeconds();
}

}  // namespace

bool ComplianceService::CanShowPolicyChangeNotificationPopup(PolicyChange change) const {
    return CanTellOfPolicyChange(NewsOf(change).shownKey);
}

// Three things have to hold: no such news is on the screen, be it a dialog or the game's own,
// these were not closed before, and the time is right.
bool ComplianceService::CanTellOfPolicyChange(const std::string& shownKey) const {
    const bool isShowing = _shownChange || (_ownNotification && _ownNotification->IsShowing());
    if (isShowing || _persistence->GetBool(shownKey)) return false;
    // The standard window is 30 whole days, 2,591,999 seconds from its first to its last, and both
    // of these belong to it.
    const int64_t begin = DateFrom(Context::KeyPolicyChangeBeginDateUtc, "2024-01-29T00:00:00Z");
    const int64_t end = DateFrom(Context::KeyPolicyChangeEndDateUtc, "2024-02-27T23:59:59Z");
    // Can happen when the configuration sets just one of the dates, for instance a beginning after
    // the standard end.
    if (begin >= end) {
        Log().Error(
            "Context data of Policy Change Notification is invalid. Begin date cannot be equal or greater than the End "
            "date.");
        return false;
    }
    const int64_t now = Engine::DateTime::UtcNow().UnixSeconds();
    return now >= begin && now <= end;
}

void ComplianceService::ShowPolicyChangeNotificationPopup(PolicyChange change) {
    if (!CanShowPolicyChangeNotificationPopup(change)) return;
    // Set before the dialog is queued, because the handlers for closing and for the link do
    // nothing without it. It also blocks a second popup in the meantime.
    _shownChange = change;
    const PolicyNews& news = NewsOf(change);
    const std::string phrases = news.phrases;
    std::vector<std::string> paragraphs;
    // The dialog gets names of phrases and not texts: "ToSPolicyChange_X7_" and "Body1" make
    // "ToSPolicyChange_X7_Body1".
    for (const char* id : news.paragraphs) paragraphs.push_back(phrases + id);
    _dialogs->Add({change == PolicyChange::Test ? DialogType::PolicyChangeTest : DialogType::PolicyChange,
                   {.header = phrases + "Header",
                    .subHeader = phrases + "SubHeader",
                    .linkText = phrases + "LinkText",
                    .body = std::move(paragraphs)}});
    _dialogs->Continue();
}

void ComplianceService::ShowPolicyChangeNotificationPopup(
    std::shared_ptr<IPolicyChangeNotificationViewController> own) {
    // The game's notification brings its own keys, so it is remembered apart from the built-in
    // news. It must not be null, as it is used right away.
    if (!CanTellOfPolicyChange(own->GetShownPersistencyKey())) return;
    // Kept as a member because the closing handler and CanTellOfPolicyChange still need it after
    // this method has returned.
    _ownNotification = std::move(own);
    const auto onClose = [this] {
        RememberPolicyChange(_ownNotification->GetShownPersistencyKey(),
                             _ownNotification->GetShownTimestampPersistencyKey());
        _ownNotification->Close();
    };
    _ownNotificationClosing = _ownNotification->OnRequestClose.Subscribe(this, onClose);
    _ownNotificationLink =
        _ownNotification->OnRequestClickPolicyLink.Subscribe(this, [] { Open(&Pages::groupPrivacyPolicy); });
    // Comes after the subscriptions, so that a request made while it opens is heard.
    _ownNotification->Show(*_dialogs);
}

// Called on closing and not on showing: if the game ends while the news is on the screen, the
// player is told again next time.
void ComplianceService::RememberPolicyChange(const std::string& shownKey, const std::string& closedKey) {
    _persistence->SetBool(shownKey, true);
    _persistence->SetLong(closedKey, Engine::DateTime::UtcNow().UnixSeconds());
    _persistence->PersistData();
}

// The time of closing goes together with the mark, so no date stays behind for news that counts as
// not shown.
void ComplianceService::ResetPolicyChangePopupState(PolicyChange change) {
    for (const char* key : {NewsOf(change).shownKey, NewsOf(change).closedKey}) _persistence->Remove(key);
    _persistence->PersistData();
}

void ComplianceService::SubscribeToPolicyChange() {
    const auto onClose = [this] {
        if (!_shownChange) return;
        // Empties _shownChange while taking its value, so a second closing event finds nothing and
        // new news can be shown.
        const PolicyNews& news = NewsOf(*std::exchange(_shownChange, std::nullopt));
        RememberPolicyChange(news.shownKey, news.closedKey);
    };
    _dialogs->OnPolicyChangeClose.Subscribe(this, onClose).Keep();
    const auto onLink = [this] {
        if (!_shownChange) return;
        // Leaves _shownChange as it is, since the popup can still be closed afterwards and has to
        // be remembered then.
        const PolicyNews& news = NewsOf(*_shownChange);
        Open(news.page, news.ownPage);
    };
    _dialogs->OnPolicyChangeLink.Subscribe(this, onLink).Keep();
}

}  // namespace ZazaVediv::Framework
