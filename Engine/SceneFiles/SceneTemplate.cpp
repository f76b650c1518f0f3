/*
 * Keeps one template for each path and builds objects from it. Find reads a file at the first
 * request; Instantiate hands its node tree to a Building, which makes a sleeping root with
 * everything below it, then connects animators, script fields and bindings, and destroys it all if
 * a step fails. Only a finished tree is woken.
 */
#include "Engine/SceneFiles/SceneTemplate.h"

#include <algorithm>
#include <memory>

#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Assets.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/Animator.h"
#include "Engine/SceneFiles/ObjectKind.h"
#include "Engine/SceneFiles/Script.h"
#include "Engine/SceneFiles/ValueBinder.h"

namespace Engine {
namespace {

// What nobody asked for is a slip of the pen.
void CheckAllUsed(const SceneNode& node) {
    // Settings, bindings, scripts and clips have already left this list. What remains must have
    // been asked for through SceneNode::Find while the scripts were filled, so the check has to
    // come after that.
    for (const SceneWord& word : node.words) {
        if (!word.used) word.spot.Fail("nothing here knows what \"" + word.key + "\" is");
    }
    for (const SceneNode& child : node.children) CheckAllUsed(child);
}

// One instance in the making.
class Building {
  public:
    Building(const SceneNode& root, SceneObject* parent, bool isFirst)
        : _root(SceneObject::CreateAsleep(root.name, parent)) {
        try {
            // The whole tree is made before anything is connected, so animators and script fields
            // can refer to objects that stand further down in the file.
            Build(root, _root);
            for (Animator* animator : _animators) animator->FindObjects();
            for (const auto& [node, object, script, component] : _scripts) {
                script->fill(*component, FieldFinder(*node, *object, _root, script->name));
            }
            Bind();
            // Checked once for a template, as its words stay marked from then on.
            if (isFirst) CheckAllUsed(root);
        } catch (...) {
            // A constructor that throws gets no destructor call, so the half-made tree has to be
            // removed here.
            _root.DestroyNow();
            throw;
        }
    }
    SceneObject& Root() const { return _root; }

  private:
    // Owns nothing: the component belongs to its object, and the node to the template.
    struct MadeScript {
        const SceneNode* node;
        SceneObject* object;
        const ScriptClass* script;
        Component* component;
    };
    struct MadeObject {
        const SceneNode* node;
        SceneObject* object;
    };

    void Build(const SceneNode& node, SceneObject& object) {
        // Components first, because most setters look for their widget on the object.
        AddComponents(node, object);
        for (const auto& [property, word] : node.settings) {
            // The list of missing files is compared before and after the setter. If it has grown,
            // this word is named in a warning and building goes on.
            const size_t missing = Assets::Missing().size();
            try {
                property->set(object, word.value);
            } catch (const FormatError& error) {
                // The setters know nothing of files; the word adds its file and line here.
                word.spot.Fail(word.key + ": " + error.what());
            }
            if (Assets::Missing().size() > missing) {
                Log::Warning("Assets/{0}:{1} asks for that picture.", *word.spot.file, word.spot.line);
            }
        }
        if (!node.bindings.empty()) _bound.push_back({&node, &object});
        for (const SceneNode& child : node.children) Build(child, SceneObject::Create(child.name, &object));
    }

    void AddComponents(const SceneNode& node, SceneObject& object) {
        std::vector<std::unique_ptr<Component>> scripts;
        for (const ScriptClass* script : node.scripts) {
            scripts.push_back(script->make());
            // The plain pointer stays right when the unique_ptr is moved below, since the
            // component itself does not move.
            _scripts.push_back({&node, &object, script, scripts.back().get()});
        }
        // A script may be a widget itself, and then takes the place of the usual one.
        for (const ObjectKind::Widget& widget : node.kind->widgets) {
            // A script that has already taken the place of a widget is null by now and is passed
            // over, so one script replaces one widget at most.
            const auto own =
                std::ranges::find_if(scripts, [&](const auto& script) { return script && widget.isOne(*script); });
            object.AddComponent(own == scripts.end() ? widget.make() : std::move(*own));
        }
        if (node.clips) _animators.push_back(&object.AddComponent<Animator>(node.clips));
        for (auto& script : scripts) {
            // Scripts that stood in for a widget were moved away above; the others are added last,
            // after the widgets and the animator.
            if (script) object.AddComponent(std::move(script));
        }
    }

    void Bind() {
        for (const auto& [node, object] : _bound) {
            for (const SceneNode::Binding& binding : node->bindings) {
                // Asked for each binding, so a scene without bindings can be built when there is
                // no binder.
                if (!ValueBinder::Current())
                    binding.spot.Fail("there are no values to bind \"" + binding.property + "\" to");
                try {
                    ValueBinder::Current()->Bind(*object, binding.property, binding.path, binding.inverted, *node);
                } catch (const InvalidArgument& error) {
                    binding.spot.Fail(error.what());
                }
            }
        }
    }

    SceneObject& _root;
    std::vector<Animator*> _animators;
    std::vector<MadeScript> _scripts;
    std::vector<MadeObject> _bound;
};

}  // namespace

std::map<std::string, std::shared_ptr<SceneTemplate>, std::less<>>& SceneTemplate::Known() {
    static std::map<std::string, std::shared_ptr<SceneTemplate>, std::less<>> known;
    return known;
}

const SceneTemplate* SceneTemplate::Find(const std::string& path) {
    if (const auto at = Known().find(path); at != Known().end()) return at->second.get();
    // A missing file is not remembered, so one that appears later is found.
    if (!HasSceneFile(path)) return nullptr;
    // The constructor is private, which rules out std::make_shared. If reading throws, nothing is
    // stored.
    const std::shared_ptr<SceneTemplate> read(new SceneTemplate(path));
    return Known().emplace(path, read).first->second.get();
}

void SceneTemplate::Put(const std::string& path, const std::string& text) {
    static std::vector<std::shared_ptr<SceneTemplate>> old;  // somebody may hold them
    // Forgets the template so that the next Find reads the new text. Templates that took this file
    // in through "use" hold an expanded copy and do not change.
    if (const auto at = Known().find(path); at != Known().end()) {
        old.push_back(std::move(at->second));
        Known().erase(at);
    }
    SetSceneFile(path, text);
}

const SceneTemplate& SceneTemplate::Load(const std::string& path) {
    if (const SceneTemplate* found = Find(path)) return *found;
    throw ContentError("there is no scene file Assets/" + path + ".ui");
}

SceneObject& SceneTemplate::Instantiate(SceneObject* parent) const {
    // The Building is gone at the end of this line, but the object lives on in the scene.
    SceneObject& root = Building(_root, parent, !_wasBuilt).Root();
    // Set only after success: if the first attempt throws, the next one still checks the words.
    _wasBuilt = true;
    // Comes last, so that no hook sees a field that is not filled yet.
    root.WakeUp();
    return root;
}

}  // namespace Engine
