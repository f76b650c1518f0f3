/*
 * Registers the script classes of the privacy dialogs with the engine, so that scene files can
 * name them, as in "script=PhraseText". A new dialog or text component has to join one of these
 * lists before its scene file can use it.
 */
#include "Framework/Services/Compliance/Dialogs/DialogScripts.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/Script.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/InputField.h"
#include "Framework/Services/Compliance/Dialogs/AgeCollectionDialog.h"
#include "Framework/Services/Compliance/Dialogs/ConsentDialog.h"
#include "Framework/Services/Compliance/Dialogs/DeleteMyDataDialog.h"
#include "Framework/Services/Compliance/Dialogs/HardAgeDialog.h"
#include "Framework/Services/Compliance/Dialogs/MessageDialogs.h"
#include "Framework/Services/Compliance/Dialogs/NoticeDialog.h"
#include "Framework/Services/Compliance/Dialogs/PrivacySettingsDialog.h"
#include "Framework/Services/Compliance/Dialogs/ShowMyDataDialog.h"
#include "Framework/Services/Compliance/Dialogs/TallText.h"
#include "Framework/Services/Compliance/Dialogs/TextClickHandler.h"

namespace ZazaVediv::Framework {

// Call it before the first of these scene files is loaded. KeyboardFocus is not registered here.
void RegisterDialogScripts() {
    // These are not dialogs but components that sit on the texts inside them.
    Engine::RegisterScripts<PhraseText, TextClickHandler, TallText>();
    Engine::RegisterScripts<NoticeDialog, ConsentDialog, AgeCollectionDialog, HardAgeDialog>();
    Engine::RegisterScripts<PrivacySettingsDialog, CCPAConsentDialog, CCPAConsentConfirmationDialog>();
    Engine::RegisterScripts<ShowMyDataDialog, ConfirmationDialog, SuccessDialog, ErrorDialog, PolicyChangeDialog>();
    Engine::RegisterScripts<DeleteMyDataDialog, DeleteMyDataConfirmationDialog, DeletedDataDialog>();
}

}  // namespace ZazaVediv::Framework
