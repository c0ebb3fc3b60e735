// The host's scenes.
#pragma once

constexpr int SCENE_ID_MAIN = 1;
constexpr int SCENE_ID_WORLD = 11;

/// Whose map the world scene shows. Each has a width of its own, by which its tiles are counted.
enum class MapType : int {
    NORMAL_MAP = 0,
    DESPOT_MAP = 10,
};
