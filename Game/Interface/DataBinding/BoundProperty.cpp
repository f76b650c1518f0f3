/*
 * Holds the table of everything that can be bound and finds the row for a name and an object. Each
 * row is built from one small setter: the setter's parameter types decide which widget is looked
 * for and to which type the value is converted. Find picks a row when a binding is made, and the
 * binding then calls the row's show function for each value. The rows hold no state of their own,
 * so one row serves all objects.
 */
#include "Game/Interface/DataBinding/BoundProperty.h"

#include <type_traits>

#include "Engine/Core/Text.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Localisation/TermText.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Tween.h"
#include "Engine/SceneFiles/Animator.h"
#include "Engine/Widgets/Button.h"
#include "Game/Interface/AnimatedText.h"
#include "Game/Interface/DataBinding/BindingObject.h"
#include "Game/Interface/DataBinding/ListBinding.h"
#include "Game/Interface/HopOnGrowth.h"
#include "Game/Interface/Village/HeroUnitButton.h"
#include "Game/Player/HeroUnitData.h"

namespace ZazaVediv::Plonko {
namespace {

using DataBinding::SharedRecord;
using DataBinding::Core::BindingObject;
using Engine::Animator;
using Engine::Button;
using Engine::Color;
using Engine::Image;
using Engine::Label;
using Engine::SceneObject;
using Engine::Sprite;
using Engine::SpriteRenderer;
using Engine::Vec3;

template <class Widget>
Widget* On(const SceneObject& object) {
    // Rows for any object take the object itself, so they fit everywhere. The cast is there
    // because fits gets a const object; the setters run only through show, which is given one that
    // may be changed.
    if constexpr (std::is_same_v<Widget, SceneObject>) return const_cast<SceneObject*>(&object);
    else return object.Get<Widget>();
}

// Widget and T are deduced from the setter's call operator. For "fill" they are Image and float,
// so the row fits objects with an Image and asks the binding for a float. A setter must return
// void and take its widget by plain reference, or the deduction fails.
template <class Set, class Widget, class T>
constexpr BoundProperty Row(std::string_view name, void (Set::*)(Widget&, T) const) {
    using Taken = std::remove_cvref_t<T>;
    return {.name = name,
            .fits = [](const SceneObject& object) { return On<Widget>(object) != nullptr; },
            .show =
                [](SceneObject& object, const BindingObject& binding, bool inverted) {
                    // References and const are stripped first: a setter that takes const
                    // std::string& asks for a std::string. The type has to be among those that
                    // BindingObject.cpp instantiates.
                    Taken value = binding.GetValue<Taken>();
                    // With inverted set, true becomes false and false becomes true: true != true
                    // is false. For other types the flag has no effect.
                    if constexpr (std::is_same_v<Taken, bool>) value = value != inverted;
                    // Set() makes the setter afresh, which works only for a lambda without
                    // captures; that is what lets show be a plain function pointer.
                    Set()(Engine::Need(On<Widget>(object), "the bound widget"), value);
                },
            .takesSprites = std::is_same_v<Taken, Sprite>};
}

// A property by its name and by how it is set; the setter's parameters say which widget has it and what it takes.
template <class Set>
constexpr BoundProperty Property(std::string_view name, Set) {
    return Row(name, &Set::operator());
}

// Works on a copy and returns it, so that a row can be marked while the constexpr table is being
// built.
constexpr BoundProperty WhileOff(BoundProperty property) {
    property.whileOff = true;
    return property;
}

constexpr BoundProperty Spoken(BoundProperty property) {
    property.isSpoken = true;
    return property;
}

// Order counts where a name occurs twice, as the first row that fits is taken: on an object with
// both a Label and an Image, "color" goes to the Label.
constexpr BoundProperty kProperties[] = {
    // Any object
    WhileOff(Property("show", [](SceneObject& object, bool shown) { object.SetActive(shown); })),
    Property("x",
             [](SceneObject& object, float x) {
                 // The other coordinate is read back and kept, so "x" and "y" can be bound to
                 // different paths on one object.
                 object.SetAnchoredPosition({x, object.AnchoredPosition().y});
             }),
    Property("y",
             [](SceneObject& object, float y) {
                 object.SetAnchoredPosition({object.AnchoredPosition().x, y});
             }),
    Property("lx",
             [](SceneObject& object, float x) {
                 const Vec3 place = object.LocalPosition();
                 object.SetLocalPosition({x, place.y, place.z});
             }),
    Property("moveto", [](SceneObject& object,
                          Vec3 to) { Engine::Tween::MoveAnchored(object, to.XY(), 0.5f).IgnoreTimeScale(); }),
    Property("scale", [](SceneObject& object, float scale) { object.SetLocalScale(scale); }),
    Property("hop", [](HopOnGrowth& hop, int number) { hop.Show(number); }),

    // Texts, and numbers as the player's language writes them
    Spoken(Property("text",
                    [](Label& label, const std::string& text) {
                        // A text that reads as a whole number is written by Number in the player's
                        // language, while a text such as "wall" stays as it is. The row is marked
                        // Spoken so that a change of language writes it again.
                        label.text = Engine::Text::ToInteger(text) ? Engine::Localisation::Number(text) : text;
                    })),
    Property("number", [](Engine::TermText& text, int number) { text.SetNumber(number); }),
    Property("color", [](Label& label, Color color) { label.color = color; }),
    Property("count", [](AnimatedText& counter, int number) { counter.SetInt(number); }),
    Property("cancel",
             [](AnimatedText& counter, bool cancelled) {
                 // Only true acts; false neither starts nor resumes a count.
                 if (cancelled) counter.Cancel();
             }),

    // Pictures
    Property("sprite", [](Image& image, const Sprite& sprite) { image.sprite = sprite; }),
    Property("sprite", [](SpriteRenderer& renderer, const Sprite& sprite) { renderer.sprite = sprite; }),
    Property("icon",  // without a picture nothing is seen, not even the image's own colour
             [](Image& image, const Sprite& sprite) {
                 // Uses the same style.color as the "color" property, so if one image has both,
                 // the one set last stands. Without a picture the earlier sprite stays in the
                 // image, hidden by the zero alpha.
                 image.style.color = sprite ? Color{1, 1, 1, 1} : Color{0, 0, 0, 0};
                 if (sprite) image.sprite = sprite;
             }),
    Property("color", [](Image& image, Color color) { image.style.color = color; }),
    Property("fill", [](Image& image, float share) { image.style.fill = share; }),
    Property("on", [](Image& image, bool on) { image.SetEnabled(on); }),

    // Buttons and what moves
    Property("enable", [](Button& button, bool usable) { button.SetInteractable(usable); }),
    Property("trigger", [](Animator& animator, const std::string& clip) { animator.SetTrigger(clip); }),
    Property("hero",
             [](HeroUnitButton& button, const std::shared_ptr<SharedRecord>& hero) {
                 // A record of another class, or none, gives a null pointer, and the button's
                 // earlier hero is replaced by it.
                 button.heroUnitData = std::dynamic_pointer_cast<HeroUnitData>(hero);
             }),

    // Lists
    Property("list", [](ListBinding& list, const std::string& keys) { list.Show(keys); }),
};

}  // namespace

// The reference points into the static table and stays good for the whole run, so a binding may
// keep it.
const BoundProperty& BoundProperty::Find(const SceneObject& object, std::string_view name) {
    for (const BoundProperty& property : kProperties) {
        if (property.name == name && property.fits(object)) return property;
    }
    // Reached for an unknown name and also for a known one whose widget is absent, so widgets have
    // to be on the object before it is bound.
    throw Engine::InvalidArgument("\"" + object.name + "\" has nothing that \"" + std::string(name) +
                                  "\" could be bound to");
}

}  // namespace ZazaVediv::Plonko
