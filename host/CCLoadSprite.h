// Sprites and sheets by the host's names.
#pragma once

#include <memory>
#include <string_view>

#include "engine/Texture.h"
#include "host/SpriteType.h"

class Scale9Sprite;
class Sprite;

class CCLoadSprite {
public:
    /// Nothing when the host has no such frame.
    static std::shared_ptr<Sprite> createSprite(std::string_view name);
    static std::shared_ptr<Sprite> createSprite(std::string_view name, CCLoadSpriteType type);
    static std::shared_ptr<Scale9Sprite> createScale9Sprite(std::string_view name);
    /// The frame itself, or nothing.
    static SpriteFramePtr loadResource(std::string_view name);

    /// Whether the host has a frame of that name.
    static bool getSF(std::string_view name);

    /// Loads or releases a numbered bundle of sheets.
    static void doResourceByCommonIndex(int index, bool load, bool useCount = false);
    static void doResourceByGeneralIndex(int index, bool load);
    static void doResourceByWorldIndex(int index, bool load);
    /// Loads one sheet by its path.
    static void doLoadResource(std::string_view path);
    /// Loads a downloaded art pack; false when it is not there.
    static bool loadDynamicResourceByName(std::string_view name);
    static void loadDynamicResourceByType(CCLoadSpriteType type);
};
