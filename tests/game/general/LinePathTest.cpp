// The links between talents, step by step.
#include "game/general/LinePath.h"

#include <gtest/gtest.h>

#include <string>

namespace {

/// "4>2" is a run, "4|" a stem or a drop; lit pieces end in "*", steps in "/".
std::string walk(const std::vector<PathPoint>& starts, const std::vector<PathPoint>& ends,
                 const std::vector<bool>& isOpen) {
    std::string steps;
    for (LinePath path(starts, ends, isOpen); !path.m_pathWalkOver; steps += "/") {
        path.next();
        for (const PathLine& line : path.getCurrentPathLine()) {
            const std::string from = std::to_string(line.startPt.column);
            steps += " " + from + (line.startPt.row == line.endPt.row ? ">" + std::to_string(line.endPt.column) : "|") +
                     (line.isOpen ? "*" : "");
        }
    }
    return steps;
}

}  // namespace

TEST(LinePath, LeadsFromATalentToThoseThatFollow) {
    EXPECT_EQ(walk({{4, 1}}, {{2, 2}, {6, 2}}, {false, false}), " 4|/ 4>3 4>5/ 3>2 5>6/ 2| 6|//");
    EXPECT_EQ(walk({{4, 1}}, {{4, 2}}, {true}), " 4|*/ 4|*//");
    // The first link that passes decides whether a piece is lit.
    EXPECT_EQ(walk({{4, 1}}, {{2, 2}, {1, 2}}, {false, true}), " 4|/ 4>3/ 3>2/ 2| 2>1*/ 1|*//");
    EXPECT_EQ(walk({{4, 1}}, {{1, 2}, {2, 2}}, {true, false}), " 4|*/ 4>3*/ 3>2*/ 2>1* 2|/ 1|*//");
    EXPECT_EQ(walk({{2, 1}, {4, 1}}, {{3, 2}}, {false}), " 2| 4|/ 2>3 4>3/ 3| 3|//");
    EXPECT_EQ(walk({{2, 1}, {4, 1}}, {{3, 2}, {5, 2}}, {true, true}), "");
    EXPECT_EQ(walk({{2, 1}}, {}, {}), "");
}
