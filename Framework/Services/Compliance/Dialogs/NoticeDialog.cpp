/*
 * Shows the terms in one of three wordings and reports their acceptance with true. There is no
 * button for refusing, so this code never reports false.
 */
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
    // Checked first, so it wins if the terms were amended as well.
    if (options.existingPlayerFirstTimeAfterTarvo) {
        noticeBody->Show("Notice_BodyForExistingPlayers", Engine::Product::Instance().name, CompanyName);
    } else if (options.isLegalAmendedSinceClientAccepts) {
        // Two phrases make one text here, so a function is needed that looks both up again for
        // each language.
        noticeBody->Show([] {
            return Translator::GetPhrase("Notice_BodyForLegalUpdate") + " " +
                   Translator::GetPhrase("Notice_BodyForNewPlayers", CompanyName);
        });
    } else {
        noticeBody->Show("Notice_BodyForNewPlayers", CompanyName);
    }
    return CanvasAwareDialog::RequestShow(options);
}

}  // namespace ZazaVediv::Framework
