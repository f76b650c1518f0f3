#pragma once

#include "Framework/Services/Compliance/Dialogs/CanvasAwareDialog.h"
#include "Framework/Services/Compliance/Dialogs/PhraseText.h"

namespace ZazaVediv::Framework {

// The terms, which nobody can play without having accepted.
class NoticeDialog : public CanvasAwareDialog {
  public:
    bool RequestShow(const DialogOptions& options) override;

    FIELDS(NoticeDialog, noticeBody, acceptButton)

  protected:
    void OnCreate() override;

  private:
    Engine::Ref<PhraseText> noticeBody;
    Engine::Ref<Engine::Button> acceptButton;
};

}  // namespace ZazaVediv::Framework
