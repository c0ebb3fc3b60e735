// How fast a fire eats the city's wall, and how that is told.
#pragma once

#include <optional>
#include <string>

class WallFire {
public:
    /// Whole wall points an hour.
    static double rate();
    /// Points that the wall still has, as the host knows it.
    static double wallLeft();
    /// The loss of a moment, in words; nothing when there is none to tell. A despot server names its own rate.
    static std::string rateLine(std::optional<double> despotRate);
    /// The line before anything burns.
    static std::string firstLine();
    /// "3h": what is left in the largest unit.
    static std::string timeLeft(double seconds);
};
