// What others ask of the dragon's cave.
#pragma once

/// The screen "DragonCave_New" is one. Its pages are screens by themselves, made from a dictionary with the dragon's
/// "uuid"; they stand on the cave's row of pages, which is 110 points high.
class DragonCave {
public:
    virtual ~DragonCave() = default;
    /// Opens the page on which the dragon rises in level.
    virtual void onClickInformation() = 0;
    /// Opens the page of its talent skills.
    virtual void OnClicktalent() = 0;
    /// Closes the open page, or else the cave.
    virtual void onPopupReturnClick() = 0;
};
