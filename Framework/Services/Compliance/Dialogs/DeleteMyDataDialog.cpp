/*
 * Turns the buttons of the three deletion dialogs into events of the controller and requests to
 * hide. The first two report the answer as a bool, the last one only that its button was clicked.
 * Nothing is deleted here; that is left to whoever listens to the events.
 */
#include "Framework/Services/Compliance/Dialogs/DeleteMyDataDialog.h"

#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"

namespace ZazaVediv::Framework {

void DeleteMyDataDialog::OnCreate() {
    OnClick(yesButton, [this] { Controller().HideDialogWith(Controller().OnDeleteDataRequest, true); });
    OnClick(cancelButton, [this] { Controller().HideDialogWith(Controller().OnDeleteDataRequest, false); });
    OnClick(closeButton, [this] { Controller().HideDialog(true); });
}

void DeleteMyDataConfirmationDialog::OnCreate() {
    OnClick(yesButton, [this] { Answer(true); });
    OnClick(cancelButton, [this] { Answer(false); });
    // A refusal too, or a minor who came from the age gate would get past it.
    OnClick(closeButton, [this] { Answer(false, true); });
}

void DeleteMyDataConfirmationDialog::Answer(bool isConfirmed, bool closeAction) {
    // CurrentOwner is asked before HideDialog, so listeners get the owner as it stands while this
    // dialog is still up.
    Controller().OnDeleteDataConfirmedRequest.Raise(isConfirmed, Controller().CurrentOwner());
    Controller().HideDialog(closeAction);
}

void DeletedDataDialog::OnCreate() {
    OnClick(okButton, [this] {
        Controller().OnDeletedDataResult.Raise();
        Controller().HideDialog(false, true);
    });
}

bool DeletedDataDialog::RequestShow(const DialogOptions& options) {
    // Only a named folder replaces the body's text.
    if (!options.folderWithRest.empty()) deletedDataBody->Show("DeletedData_BodyWithRest", options.folderWithRest);
    return CanvasAwareDialog::RequestShow(options);
}

}  // namespace ZazaVediv::Framework
