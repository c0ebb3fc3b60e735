// What other features ask of the dragon's cave.
#pragma once

/// The screen "DragonCave_New" is one.
class DragonCave {
public:
    virtual ~DragonCave() = default;
    /// Opens the page on which the dragon rises in level.
    virtual void onClickInformation() = 0;
};
