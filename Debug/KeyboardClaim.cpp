/*
 * Makes input fields give up the keyboard and switches off the KeyboardFocus components, then
 * turns those back on when it is destroyed.
 */
#include "Debug/KeyboardClaim.h"

#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/InputField.h"
#include "Framework/Services/Compliance/Dialogs/KeyboardFocus.h"

namespace ZazaVediv::Plonko::Debug {

KeyboardClaim::KeyboardClaim() {
    for (auto* field : Engine::Scene::FindComponents<Engine::InputField>()) field->Leave();
    for (auto* focus : Engine::Scene::FindComponents<Framework::KeyboardFocus>()) {
        // One that is off already must not be listed, or the destructor would enable it.
        if (!focus->IsEnabled()) continue;
        _silenced.push_back(*focus);
        focus->SetEnabled(false);
    }
}

KeyboardClaim::~KeyboardClaim() {
    for (const auto& component : _silenced) {
        if (component) component->SetEnabled(true);
    }
}

}  // namespace ZazaVediv::Plonko::Debug
