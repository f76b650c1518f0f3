/*
 * Turns the words of a scene file into calls on objects and their widgets. A property is a row
 * made from a lambda: the lambda's parameter types decide which widget is looked up and how the
 * text is read. Tables of such rows are tied to widgets, and widgets to the names of the kinds. A
 * caller finds a kind by name, makes its widgets, asks for its properties and then runs their
 * setters in the order given, because later ones build on earlier ones. The tables never change,
 * so pointers to kinds and properties can be kept.
 */
#include "Engine/SceneFiles/ObjectKind.h"

#include <algorithm>
#include <type_traits>

#include "Engine/Core/Text.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/LineRenderer.h"
#include "Engine/Graphics/ParticleEffect.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Input/CanvasGroup.h"
#include "Engine/Localisation/TermText.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/TextValue.h"
#include "Engine/SceneFiles/ValueBinder.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/InputField.h"
#include "Engine/Widgets/LayoutGroup.h"
#include "Engine/Widgets/ScrollView.h"
#include "Engine/Widgets/TouchBlocker.h"

namespace Engine {
namespace {

// Gives a setter what it works on: the object itself, or its component of that type. A missing
// component is an error of the file, as when "gap" is said of an object without "layout";
// Building::Build catches the FormatError and adds file and line.
template <class Widget>
Widget& On(SceneObject& object) {
    if constexpr (std::is_same_v<Widget, SceneObject>) {
        return object;
    } else {
        if (Widget* widget = object.Get<Widget>()) return *widget;
        throw FormatError("this object has no " + Text::TypeName(typeid(Widget).name()));
    }
}

// Widget and T are deduced from the lambda's call operator. The inner lambda has to become a plain
// function pointer and so can capture nothing; it makes a new Set() instead, which works only
// while the setters capture nothing either.
template <class Set, class Widget, class T>
constexpr ObjectProperty Row(std::string_view name, void (Set::*)(Widget&, T) const) {
    using Value = std::remove_cvref_t<T>;
    // A setter that takes const std::string& is given a parsed std::string. That value is a
    // temporary and lives only as long as the call, so a setter must copy what it wants to keep.
    // Taking a bool is what makes a property a switch.
    return {name,
            [](SceneObject& object, const std::string& value) { Set()(On<Widget>(object), FromText<Value>(value)); },
            std::is_same_v<Value, bool>};
}

// A property by its name and by how it is set; the setter's parameters say which widget has it and what it takes.
template <class Set>
constexpr ObjectProperty Property(std::string_view name, Set) {
    return Row(name, &Set::operator());
}

// Names as they stand in the files.
enum class LayoutWord { v, h, grid };
// Turned into ScrollView::Axis by number, v as 0 and h as 1, so the order here has to match that
// enum. LayoutWord depends on LayoutGroup::Direction in the same way.
enum class AxisWord { v, h };
// The order counts here too: l, r, b, t become 0 to 3 in the type of the image's style.from.
enum class SideWord { l, r, b, t };

// Left, centre, right or stretched; the same from below to above.
void PlaceAt(SceneObject& object, const std::string& at) {
    // Works on a copy that is written back at the end, so a wrong letter throws before the object
    // has changed.
    Layout layout = object.GetLayout();
    const auto place = [&](char letter, std::string_view letters, float& min, float& max, float& pivot) {
        const size_t index = letters.find(letter);
        if (index == letters.npos)
            throw FormatError("\"" + at + "\" should be one of l c r s and one of t c b s, such as \"lt\"");
        // The first three letters give 0, 0.5 and 1, with both anchors on the same spot. The
        // fourth, s, spreads the anchors from 0 to 1 and puts the pivot at 0.5. "rs" gives x
        // anchors 1 and 1 with pivot 1, and y anchors 0 and 1 with pivot 0.5.
        min = index == 3 ? 0 : static_cast<float>(index) / 2;
        max = index == 3 ? 1 : min;
        pivot = (min + max) / 2;
    };
    // With any other length the first call gets '?', which is in no list, and throws before at[1]
    // is read.
    const bool isComplete = at.size() == 2;
    place(isComplete ? at[0] : '?', "lcrs", layout.anchorMin.x, layout.anchorMax.x, layout.pivot.x);
    // These letters run from below to above, so "t" is 1 and "b" is 0.
    place(at[1], "bcts", layout.anchorMin.y, layout.anchorMax.y, layout.pivot.y);
    object.SetLayout(layout);
}

void AlignText(Label& label, const std::string& align) {
    // For an empty text c_str()[0] is the closing zero, which is not among the letters; the check
    // below then reports it.
    const size_t horizontal = std::string_view("lcr").find(align.c_str()[0]);
    // One letter alone is centred vertically: "l" means left and centre, "rb" gives 2 and 2.
    const size_t vertical = std::string_view("tcb").find(align.size() == 2 ? align[1] : 'c');
    // A letter that was not found gives npos, the largest size_t, so "> 2" catches it as well.
    if (align.empty() || align.size() > 2 || horizontal > 2 || vertical > 2) {
        throw FormatError("\"" + align + "\" should be one of l c r, and perhaps one of t c b");
    }
    // The position of the letter is the number of the enum value, so the letters must stay in the
    // order of HorizontalAlign and VerticalAlign.
    label.horizontal = static_cast<HorizontalAlign>(horizontal);
    label.vertical = static_cast<VerticalAlign>(vertical);
}

// A picture without a size of its own is as large as it was drawn, where its object does not stretch.
void ShowSprite(Image& image, const Sprite& sprite) {
    image.sprite = sprite;
    Layout layout = image.Object().GetLayout();
    // Relies on "at" and "size" being set before "sprite", which Properties() sees to. One number
    // other than zero is enough to keep the size as given.
    if (layout.size != Vec2{}) return;
    // Along a stretched side the size stays 0. An image with at=sc takes only its height from the
    // sprite.
    if (!layout.StretchesX()) layout.size.x = sprite.Size().x;
    if (!layout.StretchesY()) layout.size.y = sprite.Size().y;
    image.Object().SetLayout(layout);
}

// Replaces one part of the layout and writes back the others as they were, so that "pivot" and
// "size" do not undo what "at" has set.
template <class T>
void Change(SceneObject& object, T Layout::*part, T value) {
    Layout layout = object.GetLayout();
    layout.*part = value;
    object.SetLayout(layout);
}

// False adds nothing, and it does not remove a component that is already there.
template <class T>
void AddWhen(bool wanted, SceneObject& object) {
    if (wanted) object.AddComponent<T>();
}

// Every object has these. Some build on others, so they are set in this order.
constexpr ObjectProperty kCommon[] = {
    Property("at", [](SceneObject& object, const std::string& at) { PlaceAt(object, at); }),
    Property("pivot", [](SceneObject& object, Vec2 pivot) { Change(object, &Layout::pivot, pivot); }),
    Property("size", [](SceneObject& object, Vec2 size) { Change(object, &Layout::size, size); }),
    Property("pos", [](SceneObject& object, Vec2 position) { object.SetAnchoredPosition(position); }),
    Property("z", [](SceneObject& object, float depth) { object.SetDepth(depth); }),
    Property("scale", [](SceneObject& object, Vec2 scale) { object.SetLocalScale(Vec3(scale, 1)); }),
    Property("rot", [](SceneObject& object, float degrees) { object.SetLocalRotation(degrees); }),
    Property("order", [](SceneObject& object, int order) { object.sortingOrder = order; }),
    Property("tag", [](SceneObject& object, const std::string& tag) { object.tag = tag; }),
    Property("layer", [](SceneObject& object, const std::string& layer) { object.layer = layer; }),
    Property("clip", [](SceneObject& object, bool clips) { object.clips = clips; }),
    Property("block", [](SceneObject& object, bool blocks) { AddWhen<TouchBlocker>(blocks, object); }),
    Property("group", [](SceneObject& object, bool isGroup) { AddWhen<CanvasGroup>(isGroup, object); }),
    Property("context",
             [](SceneObject& object, const std::string& name) {
                 // The binder is asked for when the property is set, so one has to be current
                 // while the object is being built.
                 Need(ValueBinder::Current(), "what keeps the values").AddContext(object, name);
             }),
    Property("layout",
             [](SceneObject& object, LayoutWord direction) {
                 // Adds the group that "gap", "pad", "cell" and "fit" look up, which is why those
                 // four come after it in the table.
                 object.AddComponent<LayoutGroup>().direction = static_cast<LayoutGroup::Direction>(direction);
             }),
    Property("gap", [](LayoutGroup& group, Vec2 gap) { group.gap = gap; }),
    Property("pad", [](LayoutGroup& group, Vec2 pad) { group.pad = pad; }),
    Property("cell", [](LayoutGroup& group, Vec2 cell) { group.cell = cell; }),
    Property("fit", [](LayoutGroup& group, bool fits) { group.fit = fits; }),
    Property("off", [](SceneObject& object, bool isOff) { object.SetActive(!isOff); }),
};

// Shared by the kinds "image", "button" and "input".
constexpr ObjectProperty kImage[] = {
    Property("sprite", [](Image& image, const Sprite& sprite) { ShowSprite(image, sprite); }),
    Property("color", [](Image& image, Color color) { image.style.color = color; }),
    Property("slice", [](Image& image, bool isSliced) { image.style.sliced = isSliced; }),
    Property("fill", [](Image& image, float share) { image.style.fill = share; }),
    Property("filldir",
             [](Image& image, SideWord from) { image.style.from = static_cast<decltype(image.style.from)>(from); }),
};

constexpr ObjectProperty kText[] = {
    Property("text", [](Label& label, const std::string& text) { label.text = text; }),
    Property("term",
             [](Label& label, const std::string& term) { label.Object().AddComponent<TermText>().SetTerm(term); }),
    Property("font", [](Label& label, float size) { label.fontSize = size; }),
    Property("color", [](Label& label, Color color) { label.color = color; }),
    Property("align", [](Label& label, const std::string& align) { AlignText(label, align); }),
    Property("outline", [](Label& label, float width) { label.outline = width; }),
    Property("auto",
             [](Label& label, Vec2 sizes) {
                 // One word carries both limits: auto=12,30 lets the font size go from 12 to 30.
                 label.autoSizeMin = sizes.x;
                 label.autoSizeMax = sizes.y;
             }),
};

constexpr ObjectProperty kButton[] = {
    Property("disabled", [](Button& button, bool isDisabled) { button.SetInteractable(!isDisabled); }),
    Property("dear", [](Button& button, bool isDear) { button.isDear = isDear; }),
};

constexpr ObjectProperty kInput[] = {
    Property("max", [](InputField& field, int length) { field.maxLength = static_cast<size_t>(length); }),
};

constexpr ObjectProperty kScroll[] = {
    Property("dir", [](ScrollView& view, AxisWord axis) { view.axis = static_cast<ScrollView::Axis>(axis); }),
    Property("clamp", [](ScrollView& view, bool isClamped) { view.isClamped = isClamped; }),
};

// Unlike ShowSprite, setting the sprite here leaves the layout of the object alone.
constexpr ObjectProperty kSprite[] = {
    Property("sprite", [](SpriteRenderer& renderer, const Sprite& sprite) { renderer.sprite = sprite; }),
    Property("color", [](SpriteRenderer& renderer, Color color) { renderer.color = color; }),
};

// "size" has the same name as a common property and takes its place for this kind. "color" takes a
// list here, not a single colour.
constexpr ObjectProperty kEffect[] = {
    Property("sprite", [](ParticleEffect& effect, const Sprite& sprite) { effect.sprite = sprite; }),
    Property("color", [](ParticleEffect& effect, const std::vector<Color>& colors) { effect.colors = colors; }),
    Property("rate", [](ParticleEffect& effect, float rate) { effect.rate = rate; }),
    Property("burst", [](ParticleEffect& effect, int count) { effect.burst = count; }),
    Property("life", [](ParticleEffect& effect, float seconds) { effect.life = seconds; }),
    Property("speed", [](ParticleEffect& effect, float speed) { effect.speed = speed; }),
    Property("size", [](ParticleEffect& effect, float size) { effect.size = size; }),
    Property("gravity", [](ParticleEffect& effect, float gravity) { effect.gravity = gravity; }),
    Property("time", [](ParticleEffect& effect, float seconds) { effect.duration = seconds; }),
    Property("loop", [](ParticleEffect& effect, bool loops) { effect.loop = loops; }),
};

constexpr ObjectProperty kLine[] = {
    Property("sprite", [](LineRenderer& line, const Sprite& sprite) { line.texture = sprite; }),
    Property("color", [](LineRenderer& line, Color color) { line.color = color; }),
    Property("width", [](LineRenderer& line, float width) { line.width = width; }),
};

// The dynamic_cast also accepts classes derived from T. That is how a script that is itself a
// button can stand in for the plain one.
template <class T>
ObjectKind::Widget Widget(std::span<const ObjectProperty> properties) {
    return {[]() -> std::unique_ptr<Component> { return Component::Make<T>(); },
            [](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; }, properties};
}

// Made at the first call and const from then on, so the pointers that Find returns stay valid. The
// widgets of a kind are added in the order given here: a button gets its Image first, then its
// Button.
const std::vector<ObjectKind>& Kinds() {
    static const std::vector<ObjectKind> kinds = {
        {"node", {}},
        {"image", {Widget<Image>(kImage)}},
        {"text", {Widget<Label>(kText)}},
        {"button", {Widget<Image>(kImage), Widget<Button>(kButton)}},
        {"input", {Widget<Image>(kImage), Widget<InputField>(kInput)}},
        {"scroll", {Widget<ScrollView>(kScroll)}},
        {"sprite", {Widget<SpriteRenderer>(kSprite)}},
        {"fx", {Widget<ParticleEffect>(kEffect)}},
        {"line", {Widget<LineRenderer>(kLine)}},
    };
    return kinds;
}

}  // namespace

const ObjectKind* ObjectKind::Find(std::string_view name) {
    const auto at = std::ranges::find(Kinds(), name, &ObjectKind::name);
    return at == Kinds().end() ? nullptr : &*at;
}

// Common properties come first and the widgets' own follow, since "sprite" needs the finished
// layout. A common one is left out when a widget has one of the same name: for "fx", "size"
// reaches the ParticleEffect and not the layout.
std::vector<const ObjectProperty*> ObjectKind::Properties() const {
    std::vector<const ObjectProperty*> all, own;
    for (const Widget& widget : widgets) {
        for (const ObjectProperty& property : widget.properties) own.push_back(&property);
    }
    for (const ObjectProperty& property : kCommon) {
        // The size of a particle is not that of the object.
        if (std::ranges::find(own, property.name, &ObjectProperty::name) == own.end()) all.push_back(&property);
    }
    all.insert(all.end(), own.begin(), own.end());
    return all;
}

}  // namespace Engine
