#include "Framework/Services/Compliance/Dialogs/TextClickHandler.h"

#include "Engine/Graphics/Label.h"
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
        if (page.id == link) return (controller.*page.request).Raise();
    }
    if (link == "ageGateDeleteAccountLink") {
        controller.HideDialogWith(controller.OnDeleteDataRequestWithDialogType, controller.CurrentDialogType());
    }
}

void TextClickHandler::OnPointerClick(const Engine::Finger& finger) {
    const Engine::Vec2 place = Object().WorldPlacement().Inverse().Apply(finger.WorldPosition());
    Follow(Engine::Need(Object().Get<Engine::Label>(), "the label with the links").LinkAt(place));
}

}  // namespace ZazaVediv::Framework
