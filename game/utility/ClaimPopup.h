// What a popup that lists a reward lets its opener decide: its message, and what its one button does.
#pragma once

#include <functional>
#include <string>

class ClaimPopup {
public:
    virtual ~ClaimPopup() = default;
    /// The button runs `claim`, if there is one, and closes the popup.
    virtual void setCallback(std::function<void()> claim, const std::string& button, const std::string& message) = 0;
};
