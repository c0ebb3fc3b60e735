/*
 * Matches the pictures of two tours by file name, groups the pairs by the folder they lie in and
 * compares each group in a process of its own. There comparePictures() drops pairs with equal
 * bytes, finds the differing rectangle of the others and writes the contact sheet straight to
 * disk. Only text comes back through runApart(): a line for each differing picture, which
 * compareTours() prints and counts.
 */
#include "client/Comparison.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>
#include <vector>

#include "client/Apart.h"
#include "client/ContactSheet.h"
#include "engine/Files.h"
#include "engine/Texture.h"

namespace {

namespace fs = std::filesystem;

/// Where each picture lies in its tour, by its name: a screen may have moved to another feature.
using Pictures = std::map<std::string, std::string>;

/// The contact sheets, which lie at the top, would only repeat them.
Pictures picturesOf(const fs::path& tour) {
    Pictures pictures;
    std::error_code error;
    for (const auto& entry : fs::recursive_directory_iterator(tour, error)) {
        const fs::path place = entry.path().lexically_relative(tour);
        // "hero/bag.png" is taken and "hero.png" at the top is not; "main.png" is the one
        // exception there. The file name alone is the key, so of two equal names in different
        // folders the one visited last stays.
        if (entry.is_regular_file() && (place.has_parent_path() || place == "main.png"))
            pictures[place.filename().string()] = place.string();
    }
    return pictures;
}

/// A picture's files in both tours; empty where there is none.
struct Pair {
    std::string before;
    std::string after;
};

/// The part in which two pictures differ, in pixels from the top left.
Rect difference(const Texture& one, const Texture& other) {
    // Pixels of different sizes can't be matched one to one, so the whole of the second picture
    // counts as changed.
    if (one.width != other.width || one.height != other.height)
        return {0, 0, static_cast<float>(other.width), static_cast<float>(other.height)};
    constexpr int kBytes = 4;
    // The bounds start beyond the opposite edges, so the first differing pixel sets all four.
    // Differences from x 10 to 14 in row 20 alone give {10, 20, 5, 1}: both ends belong to the
    // part.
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
std::string comparePictures(const std::vector<Pair>& pairs, const std::string& sheet) {
    std::string lines;
    std::vector<SheetEntry> entries;
    for (const Pair& pair : pairs) {
        const auto old = files::read(pair.before), now = files::read(pair.after);
        // Comparing the bytes first spares decoding the pictures that did not change.
        if (old == now) continue;
        const std::string name = fs::path(now ? pair.after : pair.before).stem().string();
        SheetEntry entry{name, {pair.before, pair.after}};
        if (old && now) {
            const auto one = TextureCache::getInstance().load(pair.before);
            const auto other = TextureCache::getInstance().load(pair.after);
            if (one && other) entry.marked = difference(*one, *other);
        }
        // Exactly one line break a picture: compareTours() counts them to learn how many differ.
        lines += name + (!old ? " (new)\n" : !now ? " (gone)\n" : "\n");
        entries.push_back(std::move(entry));
    }
    writeContactSheets(sheet, entries);
    return lines;
}

}  // namespace

bool compareTours(const std::string& before, const std::string& after, const std::string& changes) {
    for (const std::string& tour : {before, after}) {
        if (fs::is_directory(tour)) continue;
        std::printf("There is no tour in %s\n", tour.c_str());
        return false;
    }
    const Pictures old = picturesOf(before), now = picturesOf(after);
    std::map<std::string, Pair> pairs;
    // A name found in one tour only leaves the other path of its pair empty, which later reads as
    // new or gone.
    for (const auto& [name, place] : old) pairs[name].before = before + "/" + place;
    for (const auto& [name, place] : now) pairs[name].after = after + "/" + place;
    // By the feature in which a screen is now, or was.
    std::map<std::string, std::vector<Pair>> features;
    for (const auto& [name, pair] : pairs) {
        const auto place = now.contains(name) ? now.find(name) : old.find(name);
        std::string feature = fs::path(place->second).parent_path().string();
        std::replace(feature.begin(), feature.end(), '/', '.');
        // The folder becomes part of the sheet's file name, hence the dots: "hero/bag/list.png"
        // belongs to "hero.bag", whose sheet is "hero.bag.png". A picture at the top has no folder
        // and goes to "main".
        features[feature.empty() ? "main" : feature].push_back(pair);
    }

    std::error_code error;
    fs::create_directories(changes, error);
    // runApart() hands out work by index, which a map doesn't offer. The order stays that of the
    // names.
    const std::vector<std::pair<std::string, std::vector<Pair>>> work(features.begin(), features.end());
    const std::vector<Outcome> outcomes = runApart(work.size(), [&](std::size_t i) {
        return comparePictures(work[i].second, changes + "/" + work[i].first + ".png");
    });
    std::ptrdiff_t different = 0;
    for (std::size_t i = 0; i < work.size(); ++i) {
        const std::string told = outcomes[i].answer + outcomes[i].failure;
        if (!told.empty()) std::printf("%s:\n%s", work[i].first.c_str(), told.c_str());
        // Only the answer is counted, since the failure has line breaks of its own from the log.
        different += std::count(outcomes[i].answer.begin(), outcomes[i].answer.end(), '\n');
    }
    std::printf("%td of %zu pictures differ%s%s\n", different, pairs.size(), different > 0 ? ", side by side in " : "",
                different > 0 ? changes.c_str() : "");
    return true;
}
