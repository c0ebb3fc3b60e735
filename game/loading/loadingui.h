// The built-in loading screens: a picture that fills the window's height, and effects over it.
#pragma once

#include "engine/Node.h"

class loadingui : public Layer {
public:
    /// Adds the screen of a civilization to `parent`. Others than 0 to 2 count as 0.
    static bool create(Node* parent, int civilization);
};
