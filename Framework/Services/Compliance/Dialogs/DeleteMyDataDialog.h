/*
 * Declares the three steps of deleting a player's data: a question, a second question and a last
 * message. Each wires its buttons in OnCreate, and only the last overrides RequestShow, because
 * its text depends on the options.
 */
#pragma once

#include "Framework/Services/Compliance/Dialogs/CanvasAwareDialog.h"
#include "Framework/Services/Compliance/Dialogs/PhraseText.h"

namespace ZazaVediv::Framework {

// Asks whether the player really wants all his data deleted,
class DeleteMyDataDialog : public CanvasAwareDialog {
  public:
    FIELDS(DeleteMyDataDialog, yesButton, cancelButton, closeButton)

  protected:
    void OnCreate() override;

  private:
    Engine::Ref<Engine::Button> yesButton, cancelButton, closeButton;
};

// asks once more,
class DeleteMyDataConfirmationDialog : public CanvasAwareDialog {
  public:
    FIELDS(DeleteMyDataConfirmationDialog, yesButton, cancelButton, closeButton)

  protected:
    void OnCreate() override;

  private:
    // Reports the answer first, then hides the dialog; closeAction is handed on to HideDialog and
    // is true only for the close button.
    void Answer(bool isConfirmed, bool closeAction = false);

    Engine::Ref<Engine::Button> yesButton, cancelButton, closeButton;
};

// and says goodbye.
class DeletedDataDialog : public CanvasAwareDialog {
  public:
    bool RequestShow(const DialogOptions& options) override;

    FIELDS(DeletedDataDialog, deletedDataBody, okButton)

  protected:
    void OnCreate() override;

  private:
    Engine::Ref<PhraseText> deletedDataBody;
    Engine::Ref<Engine::Button> okButton;
};

}  // namespace ZazaVediv::Framework
