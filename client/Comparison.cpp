#include "client/Comparison.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>
#include <set>
#include <vector>

#include "client/Apart.h"
#include "client/ContactSheet.h"
#include "engine/Files.h"
#include "engine/Texture.h"

namespace {

namespace fs = std::filesystem;

/// Names of the pictures by their features' folders.
using Pictures = std::map<std::string, std::set<std::string>>;

/// The contact sheets, which lie at the top, would only repeat them.
void collect(const fs::path& tour, Pictures& pictures) {
    std::error_code error;
    for (const auto& entry : fs::recursive_directory_iterator(tour, error)) {
        const fs::path place = entry.path().lexically_relative(tour);
        if (entry.is_regular_file() && (place.has_parent_path() || place == "main.png"))
            pictures[place.parent_path().string()].insert(place.filename().string());
    }
}

/// The part in which two pictures differ, in pixels from the top left.
Rect difference(const Texture& one, const Texture& other) {
    if (one.width != other.width || one.height != other.height)
        return {0, 0, static_cast<float>(other.width), static_cast<float>(other.height)};
    constexpr int kBytes = 4;
    int left = one.width, right = -1, top = one.height, bottom = -1;
    for (int y = 0; y < one.height; ++y) {
        for (int x = 0; x < one.width; ++x) {
            const auto at = static_cast<std::ptrdiff_t>(y * one.width + x) * kBytes;
            if (std::equal(one.rgba().begin() + at, one.rgba().begin() + at + kBytes, other.rgba().begin() + at))
                continue;
            left = std::min(left, x);
            right = std::max(right, x);
            top = std::min(top, y);
            bottom = y;
        }
    }
    return {static_cast<float>(left), static_cast<float>(top), static_cast<float>(right - left + 1),
            static_cast<float>(bottom - top + 1)};
}

/// Answers a line for each picture that differs.
std::string compareFeature(const std::string& before, const std::string& after, const std::string& feature,
                           const std::set<std::string>& names, const std::string& changes) {
    std::string lines;
    std::vector<SheetEntry> entries;
    for (const std::string& name : names) {
        const std::string place = feature.empty() ? name : feature + "/" + name;
        const std::string old = before + "/" + place, now = after + "/" + place;
        const auto oldFile = files::read(old), newFile = files::read(now);
        if (oldFile == newFile) continue;
        SheetEntry entry{fs::path(name).stem().string(), {old, now}};
        if (oldFile && newFile) {
            const auto one = TextureCache::getInstance().load(old), other = TextureCache::getInstance().load(now);
            if (one && other) entry.marked = difference(*one, *other);
        }
        lines += place + (!oldFile ? " (new)\n" : !newFile ? " (gone)\n" : "\n");
        entries.push_back(std::move(entry));
    }
    std::string sheet = feature.empty() ? "main" : feature;
    std::replace(sheet.begin(), sheet.end(), '/', '.');
    writeContactSheets(changes + "/" + sheet + ".png", entries);
    return lines;
}

}  // namespace

void compareTours(const std::string& before, const std::string& after, const std::string& changes) {
    Pictures pictures;
    collect(before, pictures);
    collect(after, pictures);
    std::error_code error;
    fs::create_directories(changes, error);
    const std::vector<Pictures::value_type> features(pictures.begin(), pictures.end());
    const std::vector<Outcome> outcomes = runApart(features.size(), [&](std::size_t i) {
        return compareFeature(before, after, features[i].first, features[i].second, changes);
    });
    std::size_t all = 0;
    std::ptrdiff_t different = 0;
    for (const auto& [feature, names] : features) all += names.size();
    for (const Outcome& outcome : outcomes) {
        std::printf("%s%s", outcome.answer.c_str(), outcome.failure.c_str());
        different += std::count(outcome.answer.begin(), outcome.answer.end(), '\n');
    }
    std::printf("%td of %zu pictures differ%s%s\n", different, all, different > 0 ? ", side by side in " : "",
                different > 0 ? changes.c_str() : "");
}
