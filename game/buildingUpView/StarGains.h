// What the next star of a building brings, by the building's type.
#pragma once

#include <string>
#include <vector>

class FunBuildInfo;

/// A value that grows.
struct StarGain {
    /// The row that shows it, counted from 1.
    int row;
    std::string name;
    std::string current;
    std::string gain;
};

struct StarGains {
    std::vector<StarGain> rows;
    /// For buildings whose stars bring something else than values.
    std::string description;
};

StarGains starGainsOf(const FunBuildInfo& building);
