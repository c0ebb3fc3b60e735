// A button of the screen editor that controls other parts of its layout.
#pragma once

#include <optional>
#include <string>

#include "engine/Control.h"

/// Check boxes, tabs, combo boxes and radio buttons. Its name and its target's are those of the layout.
class EditorButton : public Button {
public:
    /// Its place is its lower left corner, as that of the menu it opens.
    EditorButton() { setAnchorPoint(0, 0); }

    /// The layer among its siblings that it shows and hides.
    std::string targetName;
    /// Of the buttons with one group, a single one is pressed.
    std::optional<int> checkGroup;
};
