// The host's scenes.
#pragma once

constexpr int SCENE_ID_MAIN = 1;
constexpr int SCENE_ID_WORLD = 11;
