// Runs work in processes of its own, several at once: what one breaks or changes, the others never see.
#pragma once

#include <cstddef>
#include <functional>
#include <string>
#include <vector>

struct Outcome {
    /// What the work answered.
    std::string answer;
    /// How it broke off, with the end of its log; empty when it ran to its end.
    std::string failure;
};

/// Calls `work(0)` to `work(count - 1)`, each in a copy of this process as it is now, and for so many seconds at most.
std::vector<Outcome> runApart(std::size_t count, const std::function<std::string(std::size_t)>& work,
                              unsigned longest = 240);
