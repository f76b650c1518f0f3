#include "Framework/Services/Compliance/Dialogs/NoticeDialog.h"

#include "Engine/Platform/Product.h"
#include "Framework/Services/Compliance/ComplianceServiceConsts.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"

namespace ZazaVediv::Framework {

using ComplianceServiceConsts::CompanyName;

void NoticeDialog::OnCreate() {
    OnClick(acceptButton, [this] { Controller().HideDialogWith(Controller().OnTermOfServiceResult, true); });
}

bool NoticeDialog::RequestShow(const DialogOptions& options) {
    std::string body;
    if (options.existingPlayerFirstTimeAfterTarvo) {
        body = Translator::GetPhrase("Notice_BodyForExistingPlayers", Engine::Product::Current().name, CompanyName);
    } else {
        if (options.isLegalAmendedSinceClientAccepts) body = Translator::GetPhrase("Notice_BodyForLegalUpdate") + " ";
        body += Translator::GetPhrase("Notice_BodyForNewPlayers", CompanyName);
    }
    noticeBody->Show(body);
    return CanvasAwareDialog::RequestShow(options);
}

}  // namespace ZazaVediv::Framework
