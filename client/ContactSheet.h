// Many pictures of screens on one, so that a person can look through a feature at a glance.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Geometry.h"

struct SheetEntry {
    std::string name;
    /// Files; the first is shown large, the others beside it, but two are equally large. Missing ones leave their place
    /// empty.
    std::vector<std::string> pictures;
    /// What a frame is drawn around on all of them, in pixels from the top left.
    std::optional<Rect> marked = {};
};

/// Writes `path` with as many pages as it needs: "hero.png", "hero-2.png".
void writeContactSheets(const std::string& path, const std::vector<SheetEntry>& entries);
