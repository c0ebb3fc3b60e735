// Pictures: textures, the frames cut out of them, and the cache that finds a frame by its name.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/Geometry.h"

/// A picture.
class Texture {
public:
    using Pixels = std::vector<std::uint8_t>;

    Texture(int width, int height, Pixels rgba) : width(width), height(height), rgba_(std::move(rgba)) {}
    /// A picture that is decoded when it is first drawn: most of those that are loaded never are.
    Texture(int width, int height, std::function<Pixels()> decode)
        : width(width), height(height), decode_(std::move(decode)) {}

    const int width;
    const int height;
    /// Unlike its address never used again, so that what a renderer made of it can be kept by it.
    const std::uint64_t id = ++last_;

    /// Four bytes a pixel, row by row from the top.
    const Pixels& rgba() const {
        if (decode_) rgba_ = std::exchange(decode_, nullptr)();
        return rgba_;
    }

private:
    mutable Pixels rgba_;
    mutable std::function<Pixels()> decode_;
    static inline std::uint64_t last_ = 0;
};

/// What a frame without art is drawn as, told from its name and from who draws it.
enum class StandIn : std::uint8_t { None, Panel, Button, Bar, Icon, Picture, Field, Mark, Person, Figure };

struct StandInLook;

/// A named part of a texture, or a stand-in for art that is not there.
struct SpriteFrame {
    std::string name;
    std::shared_ptr<Texture> texture;  ///< none for a stand-in
    Rect source;                       ///< pixels from the texture's top left
    Size size;                         ///< in points
    StandIn standIn = StandIn::None;

    /// The stand-in's look that was drawn last, and as what: found once instead of in each frame.
    mutable const StandInLook* look = nullptr;
    mutable StandIn lookKind = StandIn::None;
};

using SpriteFramePtr = std::shared_ptr<const SpriteFrame>;

/// Lets a map with text keys be searched without making a text.
struct NameHash {
    using is_transparent = void;
    std::size_t operator()(std::string_view name) const { return std::hash<std::string_view>()(name); }
};

/// Finds frames by name: in the sheets that were loaded, as single files of the art folder, or as a stand-in.
class SpriteFrameCache {
public:
    static SpriteFrameCache& getInstance();

    /// Never nothing: missing art gives a stand-in of a size that fits its kind.
    SpriteFramePtr get(std::string_view name);
    /// True when there is real art of that name.
    bool has(std::string_view name);

    /// Adds the frames of a sheet description (a JSON file naming its picture and each frame's rectangle).
    bool addSheet(const std::string& path);
    void removeSheet(const std::string& path);
    void addFrame(std::string name, std::shared_ptr<Texture> texture, Rect source);
    /// Folder with single pictures, searched for "<name>" (with or without its ending).
    void setArtFolder(std::string folder);
    void clear();

private:
    struct Sheet {
        std::string picture;
        std::shared_ptr<Texture> texture;
        std::vector<std::string> names;
    };
    std::shared_ptr<Texture> findPicture(std::string_view name) const;

    std::string artFolder_;
    std::unordered_map<std::string, SpriteFramePtr, NameHash, std::equal_to<>> frames_;
    std::unordered_map<std::string, Sheet> sheets_;
};

/// Decoded files by path; a texture goes when nobody uses it and it is removed from here.
class TextureCache {
public:
    static TextureCache& getInstance();

    /// Nothing, and one log line, when the file is missing or broken.
    std::shared_ptr<Texture> load(const std::string& path);
    bool has(const std::string& path) const;
    void remove(const std::string& path);

private:
    std::unordered_map<std::string, std::shared_ptr<Texture>> textures_;
};
