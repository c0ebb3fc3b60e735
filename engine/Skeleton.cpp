/*
 * Reads skeletons from JSON and gives the value of a track at a moment. load looks in its own map
 * first; otherwise read parses the file, lists the parts and then lets readMovement turn part
 * names into indices, so the parts have to be read before the animations. Missing or ill-typed
 * fields get fallbacks, and unknown parts or tracks are skipped, while a file that can't be read,
 * can't be parsed or has no parts gives nullptr.
 */
#include "engine/Skeleton.h"

#include <rapidjson/document.h>

#include <algorithm>
#include <cstdlib>
#include <optional>

#include "engine/Files.h"
#include "engine/Log.h"

namespace {

using Json = rapidjson::Value;

const Json* member(const Json& object, const char* name) {
    // The empty iterator only gives both branches one type; FindMember must not be called on a
    // value that is no object.
    const auto found = object.IsObject() ? object.FindMember(name) : Json::ConstMemberIterator();
    return object.IsObject() && found != object.MemberEnd() ? &found->value : nullptr;
}
float numberOf(const Json& object, const char* name, float fallback = 0) {
    const Json* value = member(object, name);
    return value && value->IsNumber() ? value->GetFloat() : fallback;
}
std::string textOf(const Json& object, const char* name) {
    const Json* value = member(object, name);
    return value && value->IsString() ? value->GetString() : "";
}
Vec2 pointOf(const Json& object, const char* name, Vec2 fallback) {
    const Json* value = member(object, name);
    if (!value || !value->IsArray() || value->Size() != 2 || !(*value)[0].IsNumber() || !(*value)[1].IsNumber())
        return fallback;
    return {(*value)[0].GetFloat(), (*value)[1].GetFloat()};
}

// Takes pairs such as 0:0 0.5:10, with white space between them, and stops at the first text that
// doesn't fit, keeping the pairs before it. They stay in the order of the text; SkeletonTrack::at
// needs rising times.
std::vector<std::pair<float, float>> keysOf(const char* text) {
    std::vector<std::pair<float, float>> keys;
    for (char* next = nullptr;; text = next) {
        const float time = std::strtof(text, &next);
        if (next == text || *next != ':') return keys;
        text = next + 1;
        const float value = std::strtof(text, &next);
        if (next == text) return keys;
        keys.emplace_back(time, value);
    }
}

std::optional<SkeletonTrack::What> whatOf(std::string_view name) {
    constexpr std::pair<std::string_view, SkeletonTrack::What> kNames[] = {{"x", SkeletonTrack::What::X},
                                                                           {"y", SkeletonTrack::What::Y},
                                                                           {"rotation", SkeletonTrack::What::Rotation},
                                                                           {"scale", SkeletonTrack::What::Scale},
                                                                           {"opacity", SkeletonTrack::What::Opacity}};
    for (const auto& [known, what] : kNames) {
        if (known == name) return what;
    }
    return {};
}

int indexOf(const SkeletonData& data, const std::string& part) {
    const auto found = std::ranges::find(data.parts, part, &SkeletonPart::name);
    return found == data.parts.end() ? -1 : static_cast<int>(found - data.parts.begin());
}

void readMovement(SkeletonData& data, const std::string& name, const Json& from) {
    SkeletonData::Movement& movement = data.animations[name];
    // A movement lasts at least 0.1 s, even when the file says 0 or less.
    movement.seconds = std::max(0.1f, numberOf(from, "seconds", 1));
    const Json* parts = member(from, "parts");
    if (!parts || !parts->IsObject()) return;
    for (const auto& [partName, tracks] : parts->GetObject()) {
        const int part = indexOf(data, partName.GetString());
        if (part < 0 || !tracks.IsObject()) continue;
        for (const auto& [trackName, keys] : tracks.GetObject()) {
            const auto what = whatOf(trackName.GetString());
            if (!what || !keys.IsString()) continue;
            SkeletonTrack track{*what, static_cast<std::size_t>(part), keysOf(keys.GetString())};
            // A track without keys is dropped, because SkeletonTrack::at reads the first or last
            // key without asking whether there is one.
            if (!track.keys.empty()) movement.tracks.push_back(std::move(track));
        }
    }
}

std::shared_ptr<const SkeletonData> read(const std::string& file) {
    const auto text = files::read(file);
    rapidjson::Document json;
    if (!text) return nullptr;
    // Parses without recursion, so deep nesting doesn't use up the call stack.
    if (json.Parse<rapidjson::kParseIterativeFlag>(text->data(), text->size()).HasParseError()) {
        logging::warn("Skeleton " + file + " is broken");
        return nullptr;
    }
    auto data = std::make_shared<SkeletonData>();
    data->scale = numberOf(json, "scale", 1);
    const Json* parts = member(json, "parts");
    if (!parts || !parts->IsArray()) return nullptr;
    for (const Json& part : parts->GetArray()) {
        // The parent is looked up among the parts read so far, so it has to stand earlier in the
        // file; otherwise it becomes -1. An index that is found is thus lower than the part's own.
        data->parts.push_back({.name = textOf(part, "name"),
                               .picture = textOf(part, "picture"),
                               .parent = indexOf(*data, textOf(part, "parent")),
                               .at = pointOf(part, "at", {}),
                               .pivot = pointOf(part, "pivot", {0.5f, 0.5f}),
                               .rotation = numberOf(part, "rotation"),
                               .opacity = numberOf(part, "opacity", 255),
                               .z = static_cast<int>(numberOf(part, "z"))});
    }
    const Json* animations = member(json, "animations");
    if (animations && animations->IsObject()) {
        for (const auto& [name, movement] : animations->GetObject()) readMovement(*data, name.GetString(), movement);
    }
    return data->parts.empty() ? nullptr : data;
}

}  // namespace

float SkeletonTrack::at(float seconds) const {
    // The first key strictly later than seconds. The key before it is not later, so the division
    // below is never by 0, and of two keys at the same time the second takes over from that
    // moment.
    const auto next = std::ranges::find_if(keys, [&](const auto& key) { return key.first > seconds; });
    if (next == keys.begin()) return keys.front().second;
    if (next == keys.end()) return keys.back().second;
    const auto& [before, from] = *(next - 1);
    const float share = (seconds - before) / (next->first - before);
    // Eases in and out: between 0 and 10, a quarter of the time gives 10 * 0.0625 * 2.5 = 1.56 and
    // half of it gives 5.
    return from + (next->second - from) * share * share * (3 - 2 * share);
}

std::shared_ptr<const SkeletonData> SkeletonData::load(const std::string& file) {
    static std::map<std::string, std::shared_ptr<const SkeletonData>> kept;
    const auto found = kept.find(file);
    if (found != kept.end()) return found->second;
    const auto data = read(file);
    // Failures are not kept, so the file is tried again at the next call.
    if (data) kept[file] = data;
    return data;
}
