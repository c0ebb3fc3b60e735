// Many pictures of screens on one, so that a person can look through a feature at a glance.
#pragma once

#include <string>
#include <vector>

struct SheetEntry {
    std::string name;
    /// Files; the first is shown large, the others beside it. Missing ones leave their place empty.
    std::vector<std::string> pictures;
};

/// Writes `path` with as many pages as it needs: "hero.png", "hero-2.png".
void writeContactSheets(const std::string& path, const std::vector<SheetEntry>& entries);
