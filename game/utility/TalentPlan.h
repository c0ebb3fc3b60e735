// Trees of talents as the configuration plans them: the lord's and the heroes'.
#pragma once

#include <string>
#include <vector>

/// A talent and its place: rows go down, columns to the right, both from 1.
struct PlannedTalent {
    std::string id;
    int row = 0;
    int column = 0;
    /// Those that it leads to.
    std::vector<std::string> next;
};

/// A field of a tree's row: the lord's, or a hero's.
std::string talentTreeField(const std::string& tree, const char* name);
/// In the order of the tree; a talent without a place is left out.
std::vector<PlannedTalent> plannedTalents(const std::string& tree);
