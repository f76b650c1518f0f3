/*
 * Turns the bindings written in scene files into components on the scene's objects. For each
 * binding, Bind first adds the script that the property needs, if any, and then hands object,
 * property and path to ComponentBinding. That order matters, because the script has to be there
 * when the value is bound to it.
 */
#include "Game/Interface/UiBinder.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/SceneFiles/TextValue.h"
#include "Engine/Widgets/ScrollView.h"
#include "Game/DataBinding/Context.h"
#include "Game/Interface/AnimatedText.h"
#include "Game/Interface/DataBinding/ComponentBinding.h"
#include "Game/Interface/DataBinding/ListBinding.h"
#include "Game/Interface/HopOnGrowth.h"

namespace ZazaVediv::Plonko {

using Engine::SceneNode;
using Engine::SceneObject;
using Engine::SceneTemplate;

namespace {

// "list=@heroes item=items/herocard": the entries lie in the scroll view's content, or in the object itself.
void AddList(SceneObject& object, const SceneNode& node) {
    const Engine::SceneWord* item = node.Find("item");
    if (!item) throw Engine::InvalidArgument("a list needs the file of its entries, item=...");
    const SceneTemplate& entry = SceneTemplate::Load(item->value);
    auto* view = object.Get<Engine::ScrollView>();
    // The lambda refers to the loaded template itself and not to a copy, so the template has to
    // outlive the list.
    object.AddComponent<ListBinding>(view ? view->Content() : object, [&entry](SceneObject& content) -> SceneObject& {
        return entry.Instantiate(&content);
    });
}

// "count=@chest.goldEarned fromzero dur=0.5"
void AddCounter(SceneObject& object, const SceneNode& node) {
    auto& counter = object.AddComponent<AnimatedText>();
    // The mere presence of the word sets the flag, whatever value it has. Without "dur" the
    // counter keeps its own duration.
    counter.IsFromZero = node.Find("fromzero");
    counter.IsFromOne = node.Find("fromone");
    if (const Engine::SceneWord* seconds = node.Find("dur")) {
        counter.animDuration = Engine::FromText<float>(seconds->value);
    }
}

}  // namespace

void UiBinder::Install() {
    // Static, so the binder stays valid after this call, and a second call puts the same one in
    // place.
    static UiBinder binder;
    Use(&binder);
}

void UiBinder::AddContext(SceneObject& object, const std::string& name) {
    object.AddComponent<DataBinding::Core::Context>(name);
}

void UiBinder::Bind(SceneObject& object, std::string_view property, const std::string& path, bool inverted,
                    const Engine::SceneNode& node) {
    // Some scripts come into being with what is bound to them.
    if (property == "list") AddList(object, node);
    // An object with both "count" and "cancel" gets one counter for the two, set up by whichever
    // comes first.
    if ((property == "count" || property == "cancel") && !object.Get<AnimatedText>()) AddCounter(object, node);
    if (property == "hop") object.AddComponent<HopOnGrowth>();
    ComponentBinding::Bind(object, property, path, inverted);
}

}  // namespace ZazaVediv::Plonko
