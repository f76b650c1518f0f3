#pragma once

#include <deque>
#include <map>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Engine/Scene/Component.h"
#include "Framework/Services/Compliance/Dialogs/DialogRequest.h"

namespace ZazaVediv::Framework {

class CanvasAwareDialog;

// Shows the dialogs about privacy, one at a time and above the whole game, and tells what the player answers. It does
// not know what an answer means: the privacy service decides what comes next, and puts it into the queue.
class ComplianceDialogController : public Engine::Component {
  public:
    static ComplianceDialogController& Create();

    // The sound of a tap on a button, which the game gives.
    static inline Engine::Callback<void()> playTap;

    // Shows it now, in the place of the one that is shown. Asking for that very one changes nothing. A question without
    // anything to choose from throws, and none is shown.
    void ShowDialog(DialogRequest request);
    // Closes what is shown, and goes on with the queue.
    void HideDialog(bool closeAction = false, bool skipDequeue = false);
    // The same after an answer. Who hears of it may still decide what comes next, or have closed it himself.
    template <class... Args, class... Given>
    void HideDialogWith(const Engine::Event<Args...>& result, const Given&... given) {
        const int answered = _shownCount;
        result.Raise(given...);
        if (_shownCount == answered) HideDialog();
    }
    DialogType CurrentDialogType() const { return _current.type; }
    std::optional<DialogType> CurrentOwner() const { return _current.owner; }
    // The dialog of that type, shown or not.
    CanvasAwareDialog& GetDialog(DialogType type);

    // While a server is asked, the player sees that he has to wait, and the queue rests.
    void ShowLoading();
    void HideLoading();
    // The same with the dialog that follows from the reply.
    void HideLoadingFor(DialogRequest next) {
        ShowDialog(std::move(next));
        HideLoading();
    }

    void Add(DialogRequest request) { _queue.push_back(std::move(request)); }
    // Puts it before all others.
    void Promote(DialogRequest request) { _queue.push_front(std::move(request)); }
    // The one that is shown comes again after all others.
    void PutCurrentIntoQueue() { Add(_current); }
    void ClearQueue() { _queue.clear(); }
    // Shows the next one, or tells that there is none.
    void Dequeue();
    // The same, unless the player is at another dialog still.
    void Continue() {
        if (_current.type == DialogType::None) Dequeue();
    }

    Engine::Event<> OnQueueCompleted;
    Engine::Event<DialogType> OnShow;
    // True when the player left it without an answer.
    Engine::Event<DialogType, bool> OnHide;

    // Answers. Where there are two values, the first tells whether anything changed.
    Engine::Event<bool> OnTermOfServiceResult;
    Engine::Event<bool> OnConsentResult;
    Engine::Event<bool, ConsentStatus> OnConsentResultWithImmediateSync;
    Engine::Event<bool, ConsentStatus> OnCCPAResultWithImmediateSync;
    Engine::Event<> OnShowMyDataRequest;
    Engine::Event<const std::string&> OnShowMyData;   // the player's e-mail address
    Engine::Event<const std::string&> OnRequestCode;  // the same, or nothing
    Engine::Event<> OnRequestNewCode;
    Engine::Event<const std::string&, const std::string&> OnConfirmation;  // and the code
    Engine::Event<bool> OnDeleteDataRequest;
    Engine::Event<DialogType> OnDeleteDataRequestWithDialogType;
    Engine::Event<bool, std::optional<DialogType>> OnDeleteDataConfirmedRequest;
    Engine::Event<> OnDeletedDataResult;
    Engine::Event<const std::string&> OnAgeSelected;
    Engine::Event<const std::string&> OnAgeCollectionResult;
    Engine::Event<> OnUpdateAgeRequest;
    Engine::Event<> OnHardAgeExpired;
    Engine::Event<> OnPolicyChangeClose;
    Engine::Event<> OnPolicyChangeLink;

    // Pages that the player wants to read.
    Engine::Event<> OnTermsOfServiceOpenRequest;
    Engine::Event<> OnPrivacyPolicyOpenRequest;
    Engine::Event<> OnKestPrivacyPolicyOpenRequest;
    Engine::Event<> OnLegalAdsOpenRequest;
    Engine::Event<> OnCustomerSupportOpenRequest;

  private:
    void ShowIfNeeded();

    std::deque<DialogRequest> _queue;
    DialogRequest _current;
    int _shownCount = 0;                                            // so far, _current included
    std::map<DialogType, Engine::Ref<CanvasAwareDialog>> _dialogs;  // those that were needed so far
    Engine::Ref<Engine::SceneObject> _loading;
    int64_t _hidden = -1;  // the frame in which the last dialog went
};

}  // namespace ZazaVediv::Framework
