// The button with which a player calls friends back: it rests until the server lets him share again.
#pragma once

#include <optional>
#include <string>

#include "engine/Control.h"
#include "host/Value.h"

class RecallShare {
public:
    /// Locks the button and asks the server for its state. What is shared bears `name`, and may be of a kind of its own.
    RecallShare(std::string activityId, Button* button, const char* name, Value kind = {});

    /// For the screen's `onEnter`.
    void watch(Node* screen);
    void press();

private:
    void refresh();

    std::string activityId_;
    Button* button_;
    const char* name_;
    Value kind_;
    /// In seconds; nothing until the server has told it.
    std::optional<double> end_;
};

/// Titles a share button, with the time left below while there is some.
void setShareTitle(Button* button, std::string_view textId, double left = 0);
