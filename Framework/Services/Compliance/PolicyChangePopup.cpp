/*
 * Tells the player once, within a span of dates, that the terms or the privacy policy have
 * changed. Each notice is either a dialog in the queue, described by a fixed record of phrases,
 * storage keys and page, or a controller that draws itself. CanShow guards both, so that only one
 * is up at a time, and closing either stores under its keys that it was read. The link in a notice
 * opens the page without closing it.
 */
#include "Framework/Services/Compliance/PolicyChangePopup.h"

#include "Engine/Core/DateTime.h"
#include "Framework/Core/Context.h"
#include "Framework/Services/Compliance/CompliancePages.h"

namespace ZazaVediv::Framework {

using namespace ComplianceServiceConsts;

namespace {

struct PolicyNews {
    // The rest of a name is appended: "ToSPolicyChange_X7_" and "Body1" give
    // "ToSPolicyChange_X7_Body1".
    const char* phrases;  // how the names of its phrases begin
    std::vector<const char*> paragraphs;
    const char* shownKey;
    const char* closedKey;  // seconds since 1970
    std::string CompliancePages::*page;
};

const PolicyNews& NewsOf(PolicyChange change) {
    static const PolicyNews terms{"ToSPolicyChange_X7_",
                                  {"Body1", "Body2"},
                                  "tos_change_shown",
                                  "tos_change_closed_date",
                                  &CompliancePages::groupTermsOfService};
    static const PolicyNews privacy{"PolicyChange_X7_",
                                    {"Body"},
                                    "policy_change_shown",
                                    "policy_change_closed_date",
                                    &CompliancePages::groupPrivacyPolicy};
    // Whatever is not the terms takes the privacy record, so Test shares its phrases and its keys,
    // and closing one marks the other as read.
    return change == PolicyChange::TermsOfService ? terms : privacy;
}

// From the configuration, where it has to be in UTC.
int64_t PolicyDateFrom(const char* key, const char* standard) {
    const auto own = Framework::Context::GetInstance().Read<Engine::DateTime>(Section::Name, key);
    // A local time would shift the span with the player's time zone, so it is refused with an
    // exception instead of being converted.
    if (own && own->GetKind() != Engine::DateTime::Kind::Utc) {
        throw Engine::InvalidOperation(
            "Context has Policy Change Dateline data but DateTime instance should be an UTC instance. Context Key "
            "Name: " +
            std::string(key));
    }
    // The standard date is parsed even when the configuration has one of its own, so it must be
    // valid ISO text in either case.
    return own.value_or(*Engine::DateTime::FromIso(standard)).UnixSeconds();
}

}  // namespace

PolicyChangePopup::PolicyChangePopup(const ComplianceTools& tools) : _tools(tools) {
    const auto onClose = [this] {
        // A close that comes with no notice up is ignored, so nothing is marked as read by
        // mistake.
        if (!_shownChange) return;
        // The change is cleared here, which lets the next notice pass CanShow. The record is
        // static, so the reference stays valid.
        const PolicyNews& news = NewsOf(*std::exchange(_shownChange, std::nullopt));
        RememberClosing(news.shownKey, news.closedKey);
    };
    const auto onLink = [this] {
        if (_shownChange) CompliancePages::Open(NewsOf(*_shownChange).page);
    };
    _tools.dialogs->OnPolicyChangeClose.Subscribe(this, onClose).Keep();
    _tools.dialogs->OnPolicyChangeLink.Subscribe(this, onLink).Keep();
}

bool PolicyChangePopup::CanShow(PolicyChange change) const { return CanShow(NewsOf(change).shownKey); }

bool PolicyChangePopup::CanShow(const std::string& shownKey,
                                const IPolicyChangeNotificationViewController* next) const {
    const auto isShowing = [](const auto* own) { return own && own->IsShowing(); };
    // The controller about to be shown is checked as well, since it may already be on screen
    // through someone else.
    if (_shownChange || isShowing(_ownNotification.get()) || isShowing(next)) {
        Log().Error("Policy Change Notification Popup is already in progress. Should be finalized...");
        return false;
    }
    // Comes before the dates: for a player who has read it the configuration is not looked at, and
    // a wrong date there cannot throw.
    if (_tools.persistence.GetBool(shownKey)) return false;
    const int64_t begin = PolicyDateFrom(Section::KeyPolicyChangeBeginDateUtc, "2024-01-29T00:00:00Z");
    const int64_t end = PolicyDateFrom(Section::KeyPolicyChangeEndDateUtc, "2024-02-27T23:59:59Z");
    // The two dates are read separately. A configuration that sets only the begin, say to March
    // 2024, meets the standard end in February and shows nothing.
    if (begin >= end) {
        Log().Error(
            "Context data of Policy Change Notification is invalid. Begin date cannot be equal or greater than the End "
            "date.");
        return false;
    }
    const int64_t now = Engine::DateTime::UtcNow().UnixSeconds();
    // Both ends belong to the span: with the standard dates, 23:59:59 UTC on February 27 still
    // shows it, and one second later does not.
    return now >= begin && now <= end;
}

void PolicyChangePopup::Show(PolicyChange change) {
    if (!CanShow(change)) return;
    // Set as soon as the dialog is queued, not when it appears, so a second call in between is
    // turned away.
    _shownChange = change;
    const PolicyNews& news = NewsOf(change);
    const std::string phrases = news.phrases;
    std::vector<std::string> paragraphs;
    for (const char* id : news.paragraphs) paragraphs.push_back(phrases + id);
    _tools.dialogs->Add({change == PolicyChange::Test ? DialogType::PolicyChangeTest : DialogType::PolicyChange,
                         {.header = phrases + "Header",
                          .subHeader = phrases + "SubHeader",
                          .linkText = phrases + "LinkText",
                          .body = std::move(paragraphs)}});
    _tools.dialogs->Continue();
}

void PolicyChangePopup::Show(std::shared_ptr<IPolicyChangeNotificationViewController> own) {
    // Without a controller of its own the notice of the terms is shown in the usual dialog.
    if (!own) return Show(PolicyChange::TermsOfService);
    if (!CanShow(own->GetShownPersistencyKey(), own.get())) return;
    _ownNotification = std::move(own);
    const auto onClose = [this] {
        // The keys come from the controller, so each one keeps its own record of having been read.
        RememberClosing(_ownNotification->GetShownPersistencyKey(),
                        _ownNotification->GetShownTimestampPersistencyKey());
        // Both events are left before Close, so that a request raised while closing is not handled
        // a second time.
        _ownNotificationClosing.Leave();
        _ownNotificationLink.Leave();
        _ownNotification->Close();
    };
    const auto onLink = [] { CompliancePages::Open(&CompliancePages::groupPrivacyPolicy); };
    _ownNotificationClosing = _ownNotification->OnRequestClose.Subscribe(this, onClose);
    _ownNotificationLink = _ownNotification->OnRequestClickPolicyLink.Subscribe(this, onLink);
    // Comes after the subscriptions, so that a request raised as early as in Show is heard.
    _ownNotification->Show(*_tools.dialogs);
}

void PolicyChangePopup::RememberClosing(const std::string& shownKey, const std::string& closedKey) {
    _tools.persistence.SetBool(shownKey, true);
    _tools.persistence.SetLong(closedKey, Engine::DateTime::UtcNow().UnixSeconds());
    _tools.persistence.PersistData();
}

// Forgets that the notice was read, so it can be shown again, though only within the dates and
// while no other is up.
void PolicyChangePopup::Reset(PolicyChange change) {
    for (const char* key : {NewsOf(change).shownKey, NewsOf(change).closedKey}) _tools.persistence.Remove(key);
    _tools.persistence.PersistData();
}

}  // namespace ZazaVediv::Framework
