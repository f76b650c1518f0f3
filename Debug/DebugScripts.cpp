/*
 * Hands the component classes of the options panel and of the ads test menu to the engine's script
 * registry. OptionsPanel::Install calls it right before it loads its first scene template, which
 * names such classes.
 */
#include "Debug/DebugScripts.h"

#include "Debug/AdsTestMenu/AdPanel.h"
#include "Debug/AdsTestMenu/CustomContentView.h"
#include "Debug/AdsTestMenu/QADECell.h"
#include "Debug/AdsTestMenu/QADEUIManager.h"
#include "Debug/AdsTestMenu/RecordPanel.h"
#include "Debug/AdsTestMenu/SafeAreaPanel.h"
#include "Debug/AdsTestMenu/TestDemo.h"
#include "Debug/AdsTestMenu/UIDialogManager.h"
#include "Debug/AdsTestMenu/UIToastManager.h"
#include "Debug/OptionRow.h"
#include "Debug/OptionsPanel.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/SceneFiles/Script.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/InputField.h"
#include "Engine/Widgets/ScrollView.h"

namespace ZazaVediv::Plonko::Debug {

void RegisterDebugScripts() {
    using namespace Tarvo::Ads::DebugMenu;
    Engine::RegisterScripts<OptionsPanel, OptionRow>();
    // The using directive above is for these names and stays inside the function, so they don't
    // spill into the rest of the namespace.
    Engine::RegisterScripts<TestDemo, QADEUIManager, SafeAreaPanel, QADECell, AdPanel, CustomContentView, RecordPanel,
                            UIDialogManager, UIToastManager>();
}

}  // namespace ZazaVediv::Plonko::Debug
