// Dimensions of the city, in points of its own coordinates. They belong to its art.
#pragma once

struct ImperialData {
    static constexpr float TopSceneHeight = 2400;
    static constexpr float BottomSceneHeight = 500;
    /// How far the camera may go to the left of the middle, and to the right of it.
    static constexpr float LeftSceneWidth = 2600;
    static constexpr float RightSceneWidth = 3900;
    /// The same to the left while only the map of the hero hall is open, or no other part at all; by race type.
    static constexpr float HeroSceneWidth = 1900;
    static constexpr float Race1HeroSceneWidth = 1900;
    static constexpr float Race2HeroSceneWidth = 1900;
    static constexpr float Race1SceneInitWidth = 1200;
    static constexpr float Race2SceneInitWidth = 1200;
};

/// Figures and buildings that stand lower in the picture are drawn in front of those above them.
constexpr int depthAt(float y) { return static_cast<int>((ImperialData::TopSceneHeight - y / 2) / 2); }
