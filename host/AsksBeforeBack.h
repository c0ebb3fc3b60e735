// A screen that has a word to say before the host's way back, or the device's back key, closes it.
#pragma once

class AsksBeforeBack {
public:
    virtual ~AsksBeforeBack() = default;
    /// True when it goes back by itself, once the player has agreed.
    virtual bool takesBack() = 0;
};
