/*
 * Turns a tap on a label's text into a request to the dialogs' controller. The label is asked
 * which link lies under the finger, and the link's id chooses an event of the controller to raise.
 * Deleting the account goes another way, since the dialog on show has to give place first.
 */
#include "Framework/Services/Compliance/Dialogs/TextClickHandler.h"

#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"

namespace ZazaVediv::Framework {

using Controller = ComplianceDialogController;

void TextClickHandler::Follow(const std::string& link) const {
    constexpr struct {
        std::string_view id;
        Engine::Event<> Controller::*request;
    } kPages[] = {
        {"tosLink", &Controller::OnTermsOfServiceOpenRequest},
        {"privacyPolicyLink", &Controller::OnPrivacyPolicyOpenRequest},
        {"kestPrivacyPolicyLink", &Controller::OnKestPrivacyPolicyOpenRequest},
        {"legalAds", &Controller::OnLegalAdsOpenRequest},
        {"tarvoCustomerSupport", &Controller::OnCustomerSupportOpenRequest},
    };
    auto& controller = Engine::Need(Object().GetInParents<Controller>(), "the controller of the dialogs");
    for (const auto& page : kPages) {
        // An id in the table raises its event and ends the search; an id known neither here nor
        // below does nothing.
        if (page.id == link) return (controller.*page.request).Raise();
    }
    if (link == "ageGateDeleteAccountLink") {
        // The current type is read before the dialog is hidden, so that the deletion knows where
        // to lead back.
        controller.HideDialogWith(controller.OnDeleteDataRequestWithDialogType, controller.CurrentDialogType());
    }
}

// As on a button, the finger goes up where it came down: who strokes over the text presses no link.
void TextClickHandler::OnPointerClick(const Engine::Finger& finger) {
    const auto& label = Engine::Need(Object().Get<Engine::Label>(), "the label with the links");
    const auto linkAt = [&](Engine::Vec2 place) {
        return label.LinkAt(Object().WorldPlacement().Inverse().Apply(Engine::Screen::ToWorld(place)));
    };
    const std::string link = linkAt(finger.position);
    if (link == linkAt(finger.startPosition)) Follow(link);
}

}  // namespace ZazaVediv::Framework
