// What a skeleton's data file describes: pictures on joints, and animations that move them.
//
// {"scale": 0.5,
//  "parts": [{"name": "arm", "parent": "body", "at": [10, 40], "picture": "arm", "pivot": [0.5, 0.9], "rotation": 20, "z": 1}],
//  "animations": {"attack": {"seconds": 0.8, "parts": {"arm": {"rotation": "0:0 0.3:120 0.8:0"}}}}}
//
// A track's values ("time:value") are added to how the part rests; of "scale" and "opacity" they take its place. The
// picture "arm" is the frame "STEM_arm.png" of the atlas STEM.atlas, which is a sheet: several figures share one skeleton.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/Geometry.h"

struct SkeletonTrack {
    enum class What { X, Y, Rotation, Scale, Opacity };

    What what;
    std::size_t part;
    std::vector<std::pair<float, float>> keys;

    float at(float seconds) const;
};

struct SkeletonPart {
    std::string name, picture;
    int parent = -1;  ///< stands before it
    Vec2 at, pivot;
    float rotation = 0;
    float opacity = 255;
    int z = 0;
};

struct SkeletonData {
    struct Movement {
        float seconds = 1;
        std::vector<SkeletonTrack> tracks;
    };

    float scale = 1;
    std::vector<SkeletonPart> parts;
    std::map<std::string, Movement> animations;

    /// Read once and kept; nothing when the file is missing or holds no parts.
    static std::shared_ptr<const SkeletonData> load(const std::string& file);
};
