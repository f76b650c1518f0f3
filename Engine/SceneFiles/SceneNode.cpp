/*
 * Turns the text of scene files into trees of SceneNode from which objects can be built. Each file
 * is parsed once into a shared store. Use then hands values to a file and expands its object,
 * replacing "{key}", following "use" lines and making the copies that "repeat" asks for. Only when
 * the whole tree stands does Sort divide the words of each node into scripts, clips, bindings and
 * settings. What is left over stays in the node for scripts to find.
 */
#include "Engine/SceneFiles/SceneNode.h"

#include <algorithm>
#include <map>
#include <optional>

#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Assets.h"
#include "Engine/SceneFiles/Clip.h"
#include "Engine/SceneFiles/ObjectKind.h"
#include "Engine/SceneFiles/Script.h"

namespace Engine {
namespace {

// A root without a kind means that no object has been read yet; Parse lets no such file through.
struct File {
    SceneLine root;
    // Shared, so that nodes keep their clips even when SetSceneFile replaces the file.
    std::map<std::string, std::shared_ptr<const ClipSet>, std::less<>> clips;
};

// A std::map does not move its entries when others are added. Use depends on that: it holds a
// File& while nested files are being read into the same map.
std::map<std::string, File, std::less<>>& ReadFiles() {
    static std::map<std::string, File, std::less<>> files;
    return files;
}

std::string FileName(const std::string& path) { return path + ".ui"; }

File Parse(const std::string& path, std::string_view text) {
    File file;
    for (SceneLine& line : ReadSceneText(FileName(path), text)) {
        if (line.kind == "anim") {
            // The clips themselves are read from the same line by ReadClips.
            if (line.words.size() != 1) line.spot.Fail("an \"anim\" has a name and nothing else");
            file.clips[line.words.front().key] = ReadClips(line);
        } else {
            if (!file.root.kind.empty()) line.spot.Fail("the file already has its object; all others stand below that");
            file.root = std::move(line);
        }
    }
    // There is no line to blame here, so the error names the first.
    if (file.root.kind.empty()) throw ContentError(FileName(path), 1, "there is no object in this file");
    return file;
}

// Reads and parses before anything is stored, so a file that fails leaves no entry behind.
const File& FileAt(const std::string& path) {
    const auto known = ReadFiles().find(path);
    if (known != ReadFiles().end()) return known->second;
    return ReadFiles().emplace(path, Parse(path, Assets::Read(FileName(path)))).first->second;
}

// What "{key}" stands for.
struct Value {
    std::string text;
    // Mutable because it is marked through the const Values of a Scope. Use looks at it afterwards
    // to tell values from words about the object.
    mutable bool used = false;
};
using Values = std::map<std::string, Value, std::less<>>;

// What a line may refer to: the values handed to its file, and the number of the copy, "{i}".
struct Scope {
    // Only a reference: the map has to outlive the scope, as the local one in Use does.
    const Values& values;
    std::string index;

    const std::string& ValueOf(std::string_view key, SceneSpot spot) const {
        // Inside a copy its number hides a value named "i". Outside of one the index is empty, and
        // "i" is looked up like any other key.
        if (key == "i" && !index.empty()) return index;
        const auto value = values.find(key);
        if (value == values.end()) spot.Fail("{" + std::string(key) + "} has no value here");
        value->second.used = true;
        return value->second.text;
    }
};

// One character other than a letter or underscore is enough to leave the braces as they are, and
// so is an empty pair.
bool IsKey(std::string_view text) {
    // "{0}" and the like are for whoever formats the text later.
    return !text.empty() && std::ranges::all_of(text, [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_';
    });
}

// "slot_{i}" becomes "slot_3" in copy 3. What was put in is not searched again, so braces within a
// value stay as they are.
std::string Filled(std::string_view text, const Scope& scope, SceneSpot spot) {
    std::string filled;
    while (true) {
        // Without an opening brace close is npos too, so one test ends the loop both for text
        // without braces and for a brace that is never closed.
        const size_t open = text.find('{'), close = open == text.npos ? open : text.find('}', open);
        if (close == text.npos) return filled += text;
        const std::string_view key = text.substr(open + 1, close - open - 1);
        filled += text.substr(0, open);
        filled += IsKey(key) ? scope.ValueOf(key, spot) : text.substr(open, close - open + 1);
        text.remove_prefix(close + 1);
    }
}

// Keys are filled as well as values, because the name of an object is the key of its first word.
std::vector<SceneWord> Filled(std::vector<SceneWord> words, const Scope& scope) {
    for (SceneWord& word : words) {
        word.key = Filled(word.key, scope, word.spot);
        word.value = Filled(word.value, scope, word.spot);
    }
    return words;
}

// Takes the first word of that key only; a second one stays in the list.
std::optional<SceneWord> Take(std::vector<SceneWord>& words, std::string_view key) {
    const auto at = std::ranges::find(words, key, &SceneWord::key);
    if (at == words.end()) return std::nullopt;
    SceneWord word = std::move(*at);
    words.erase(at);
    return word;
}

// A name is a first word without "=", so "image size=40,20" has none.
std::optional<std::string> TakeName(std::vector<SceneWord>& words) {
    if (words.empty() || words.front().hasValue) return std::nullopt;
    std::string name = std::move(words.front().key);
    words.erase(words.begin());
    return name;
}

SceneNode Expand(const SceneLine& line, const Scope& scope);

// The object that the file describes. What it has no place for among the words is said about the object itself.
SceneNode Use(const std::string& path, std::vector<SceneWord> words) {
    static int depth = 0;
    // Counts down in its destructor, so the depth is right again after an exception too.
    struct Deeper {
        Deeper() { ++depth; }
        ~Deeper() { --depth; }
    } const deeper;
    const File& file = FileAt(path);
    // A loop is known only by its depth: 20 files within one another pass, the next one fails.
    if (depth > 20) file.root.spot.Fail("the file uses itself");

    Values values;
    // When a key is given twice, the last value counts.
    for (const SceneWord& word : words) values[word.key].text = word.value;
    SceneNode node = Expand(file.root, {values, {}});
    for (SceneWord& word : words) {
        // A word that filled a "{key}" has done its work. Any other replaces the word of the same
        // key on the file's object: with "use Prefab/Row title=Hi size=40,20" and a file that
        // contains "{title}", only the size goes to the object.
        if (values[word.key].used) continue;
        Take(node.words, word.key);
        node.words.push_back(std::move(word));
    }
    return node;
}

// The line, or as many copies of it as it asks for.
void ExpandInto(std::vector<SceneNode>& nodes, const SceneLine& line, const Scope& scope) {
    const auto repeat = std::ranges::find(line.words, "repeat", &SceneWord::key);
    if (repeat == line.words.end()) {
        nodes.push_back(Expand(line, scope));
        return;
    }
    // Filled first, so the range may depend on a value, as in 1..{count}.
    const std::string range = Filled(repeat->value, scope, repeat->spot);
    // "1..20" is split at 1 into "1" and "20". Without dots the second part is empty; the two
    // calls of min keep substr within the text.
    const size_t dots = std::min(range.find(".."), range.size());
    const auto first = Text::ToInteger(range.substr(0, dots));
    const auto last = Text::ToInteger(range.substr(std::min(dots + 2, range.size())));
    if (!first || !last) repeat->spot.Fail("\"" + range + "\" should be a range such as 1..20");
    // The copies must not carry "repeat" themselves, or it would be left over as a word that
    // nothing knows.
    SceneLine copy = line;
    Take(copy.words, "repeat");
    // Both ends count, and a range such as 3..1 makes no copies.
    for (int64_t i = *first; i <= *last; ++i) {
        // The new number hides that of an outer repeat for all that stands below this line.
        nodes.push_back(Expand(copy, {scope.values, std::to_string(i)}));
    }
}

SceneNode Expand(const SceneLine& line, const Scope& scope) {
    // Fills a copy; the parsed line keeps its braces for the next use.
    std::vector<SceneWord> words = Filled(line.words, scope);
    if (line.kind == "use") {
        // The order matters: the first bare word is the path, and the second, if there is one,
        // names the object in place of the file's own name.
        const auto path = TakeName(words), name = TakeName(words);
        if (!path || !HasSceneFile(*path)) line.spot.Fail("there is no file Assets/" + FileName(path.value_or("")));
        if (!line.below.empty()) line.spot.Fail("nothing can stand below \"use\"");
        SceneNode node = Use(*path, std::move(words));
        if (name) node.name = *name;
        return node;
    }
    SceneNode node;
    node.kind = ObjectKind::Find(line.kind);
    if (!node.kind) line.spot.Fail("there is no kind of object called \"" + line.kind + "\"");
    node.spot = line.spot;
    node.name = TakeName(words).value_or("");
    node.words = std::move(words);
    for (const SceneLine& below : line.below) ExpandInto(node.children, below, scope);
    return node;
}

std::shared_ptr<const ClipSet> ClipsOf(const SceneWord& anim) {
    // The clips are looked up in the file where the word "anim" was written. Given on a "use"
    // line, it means clips of the using file, not of the used one.
    const std::string& name = *anim.spot.file;
    const std::string path = name.substr(0, name.rfind('.'));
    const File& file = FileAt(path);
    const auto clips = file.clips.find(anim.value);
    if (clips == file.clips.end()) anim.spot.Fail("there is no \"anim " + anim.value + "\" in this file");
    return clips->second;
}

void AddScript(SceneNode& node, const std::string& name, SceneSpot spot) {
    const ScriptClass* script = ScriptClass::Find(name);
    if (!script) spot.Fail("there is no script called \"" + name + "\"");
    node.scripts.push_back(script);
}

// Finds out what each word is about.
void Sort(SceneNode& node) {
    // Scripts come before clips, which may add to them, and bindings leave the words before
    // settings are taken, so that no setter gets a path as its value.
    const std::vector<const ObjectProperty*> properties = node.kind->Properties();
    for (const ObjectProperty* property : properties) {
        // "image off" would make an image named "off" that is not switched off, so this is
        // refused.
        if (property->isSwitch && property->name == node.name) {
            node.spot.Fail("the first word is the object's name; write \"" + node.name +
                           "\" after a name or another word");
        }
    }
    if (const auto script = Take(node.words, "script")) {
        for (const std::string& name : Text::Split(script->value, ',')) AddScript(node, name, script->spot);
    }
    if (const auto anim = Take(node.words, "anim")) {
        node.clips = ClipsOf(*anim);
        for (const Clip& clip : node.clips->clips) {
            // A clip may bring a script along; one that is already listed is not added twice.
            if (clip.exit && std::ranges::find(node.scripts, clip.exit) == node.scripts.end()) {
                node.scripts.push_back(clip.exit);
            }
        }
    }
    std::erase_if(node.words, [&](const SceneWord& word) {
        // off=!@open binds "off" to the opposite of "open". In quotes, a text that begins with "@"
        // is plain text.
        const bool isInverted = word.value.starts_with("!@"), isPath = isInverted || word.value.starts_with('@');
        if (isPath && !word.quoted) {
            node.bindings.push_back({word.key, word.value.substr(isInverted ? 2 : 1), isInverted, word.spot});
        }
        return isPath && !word.quoted;
    });
    // Goes through the properties and not the words, so the settings end up in the order of the
    // table however the line was written.
    for (const ObjectProperty* property : properties) {
        if (auto word = Take(node.words, property->name)) node.settings.push_back({property, std::move(*word)});
    }
    for (SceneNode& child : node.children) Sort(child);
}

}  // namespace

const SceneWord* SceneNode::Find(std::string_view key) const {
    const auto at = std::ranges::find(words, key, &SceneWord::key);
    if (at == words.end()) return nullptr;
    // Marks the word even in a const node; CheckAllUsed later complains about those without the
    // mark.
    at->used = true;
    return &*at;
}

SceneNode ReadSceneFile(const std::string& path) {
    SceneNode node = Use(path, {});
    // "Prefab/Mage" gives "Mage". Without a slash, npos + 1 is 0 and the whole path is the name.
    if (node.name.empty()) node.name = path.substr(path.rfind('/') + 1);
    // Sorted only now, because a "use" line can still replace words of the object it brings in.
    Sort(node);
    return node;
}

bool HasSceneFile(const std::string& path) {
    // A text given to SetSceneFile counts as a file, even when Assets has none of that name.
    return ReadFiles().contains(path) || Assets::Find(FileName(path)).has_value();
}

void SetSceneFile(const std::string& path, const std::string& text) {
    // Parse runs first, so a text with an error throws and leaves the earlier content in place.
    ReadFiles().insert_or_assign(path, Parse(path, text));
}

}  // namespace Engine
