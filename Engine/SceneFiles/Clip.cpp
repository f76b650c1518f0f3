/*
 * Reads the clips of an "anim" from scene text and works out their values at a given time.
 * ReadClips reads clip by clip, and all of them share one list of lanes, so a track stores just an
 * index. Smooth gives the keys their slopes while reading, and ValueAt uses them during play.
 * Mistakes in the text fail at the spot where they stand.
 */
#include "Engine/SceneFiles/Clip.h"

#include <algorithm>

#include "Engine/SceneFiles/Script.h"
#include "Engine/SceneFiles/TextValue.h"

namespace Engine {
namespace {

template <class T>
T Read(const SceneWord& word, const std::string& text) {
    try {
        return FromText<T>(text);
    } catch (const FormatError& error) {
        word.spot.Fail(error.what());
    }
}

// Where the way turns it is level for a moment; elsewhere it is as steep as the ways before and after allow.
float SlopeBetween(float before, float after) {
    // Steepnesses of 1 and 3 give 1.5, nearer to the flatter one, which keeps the curve from
    // swinging past its keys. The test also keeps the sum below it from being 0.
    return before * after <= 0 ? 0 : 2 * before * after / (before + after);
}

void Smooth(std::vector<ClipTrack::Key>& keys, bool loops) {
    const size_t count = keys.size();
    if (count < 2) return;
    const auto steepness = [&](size_t i) {
        const float time = keys[i + 1].time - keys[i].time;
        // Two keys may share a time to make a jump, which counts as level here instead of dividing
        // by 0.
        return time > 0 ? (keys[i + 1].value - keys[i].value) / time : 0;
    };
    for (size_t i = 1; i + 1 < count; ++i) keys[i].slope = SlopeBetween(steepness(i - 1), steepness(i));
    const float first = steepness(0), last = steepness(count - 2);
    // A loop gets one slope for both ends, so its speed does not break where it starts again.
    keys.front().slope = loops ? SlopeBetween(last, first) : first;
    keys.back().slope = loops ? keys.front().slope : last;
}

// "Lid y 0 0 0.5 12": the object, what changes, and then a time and a value, again and again.
ClipTrack ReadTrack(const SceneLine& line, bool loops, std::vector<ClipSet::Lane>& lanes) {
    // The object is the line's kind and not among the words. One word for the change plus pairs
    // makes an odd number, at least 3.
    if (line.words.size() < 3 || line.words.size() % 2 == 0) {
        line.spot.Fail("a track is an object, what changes, and then times and values");
    }
    const auto change = Read<ClipChange>(line.words[0], line.words[0].key);
    const auto lane = std::ranges::find_if(
        lanes, [&](const ClipSet::Lane& each) { return each.object == line.kind && each.change == change; });
    // The index is taken before the list grows, since growing may invalidate the iterator. For a
    // new lane it is the old size, just where the lane is then added.
    ClipTrack track{static_cast<size_t>(lane - lanes.begin()), {}};
    if (lane == lanes.end()) lanes.push_back({line.kind, change, line.spot});
    for (size_t i = 1; i < line.words.size(); i += 2) {
        const SceneWord &time = line.words[i], &value = line.words[i + 1];
        ClipTrack::Key& key = track.keys.emplace_back(ClipTrack::Key{Read<float>(time, time.key), 0, 0, {}});
        // Equal times pass: with "0.5 0 0.5 12" the value jumps to 12 at 0.5.
        if (track.keys.size() > 1 && key.time < track.keys[track.keys.size() - 2].time) {
            time.spot.Fail("the times of a track must grow");
        }
        if (change == ClipChange::sprite) key.sprite = Sprite::Load(value.key);
        else key.value = Read<float>(value, value.key);
    }
    Smooth(track.keys, loops);
    return track;
}

// "clip open 0.5 then=idle"
Clip ReadClip(const SceneLine& line, std::vector<ClipSet::Lane>& lanes) {
    if (line.kind != "clip" || line.words.size() < 2) line.spot.Fail("expected \"clip\" with its name and seconds");
    Clip clip{line.words[0].key, Read<float>(line.words[1], line.words[1].key)};
    for (size_t i = 2; i < line.words.size(); ++i) {
        const SceneWord& word = line.words[i];
        // Any word but "exit" is dealt with or refused before the last branch, which looks up the
        // script and stores it in one go.
        if (word.key == "loop") clip.loops = true;
        else if (word.key == "unscaled") clip.unscaled = true;
        else if (word.key == "then") clip.then = word.value;
        else if (word.key != "exit") word.spot.Fail("a clip has no \"" + word.key + "\"");
        else if (!(clip.exit = ScriptClass::Find(word.value)))
            word.spot.Fail("there is no script called \"" + word.value + "\"");
    }
    // Animator takes the remainder by this length when a clip loops.
    if (clip.loops && clip.seconds <= 0) line.spot.Fail("a clip that loops must take some time");
    // Comes after the options, because the slopes depend on whether the clip loops.
    for (const SceneLine& track : line.below) clip.tracks.push_back(ReadTrack(track, clip.loops, lanes));
    return clip;
}

}  // namespace

const ClipTrack::Key& ClipTrack::KeyAt(float time) const {
    // Finds the first key later than `time` and steps back one. With keys at 0, 0.5 and 1, a time
    // of 0.5 gives the second; a time before all keys gives the first.
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    return next == keys.begin() ? keys.front() : *(next - 1);
}

float ClipTrack::ValueAt(float time) const {
    const Key& from = KeyAt(time);
    // Before the first key and after the last the value holds. Past this line the next key is
    // strictly later, so the length is above 0.
    if (time <= from.time || &from == &keys.back()) return from.value;
    const Key& to = *(&from + 1);
    const float length = to.time - from.time, t = (time - from.time) / length;
    const float rest = 1 - t;
    // Slopes are per second, hence the factor `length`. Between 0 and 10 with level slopes, a
    // quarter of the way gives 0.0625 * 2.5 * 10, about 1.56.
    return rest * rest * ((1 + 2 * t) * from.value + t * length * from.slope) +
           t * t * ((1 + 2 * rest) * to.value - rest * length * to.slope);
}

const ClipTrack* Clip::TrackFor(size_t lane) const {
    const auto at = std::ranges::find(tracks, lane, &ClipTrack::lane);
    return at == tracks.end() ? nullptr : &*at;
}

const Clip* ClipSet::Find(std::string_view name) const {
    const auto at = std::ranges::find(clips, name, &Clip::name);
    return at == clips.end() ? nullptr : &*at;
}

std::shared_ptr<const ClipSet> ReadClips(const SceneLine& anim) {
    auto set = std::make_shared<ClipSet>();
    for (const SceneLine& line : anim.below) set->clips.push_back(ReadClip(line, set->lanes));
    if (set->clips.empty()) anim.spot.Fail("an \"anim\" needs clips");
    // Checked once all clips are read, so a clip may name one that stands further down. Animator
    // relies on this when it follows `then`.
    for (const Clip& clip : set->clips) {
        if (!clip.then.empty() && !set->Find(clip.then))
            anim.spot.Fail("there is no clip called \"" + clip.then + "\"");
    }
    return set;
}

}  // namespace Engine
