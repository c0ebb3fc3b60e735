// The links from a talent to those that follow it, as pieces of line on a small grid: columns across, three rows down.
#pragma once

#include <map>
#include <vector>

/// A column and a row: that of the tree for a talent, that of the path for a piece.
struct PathPoint {
    int column = 0;
    int row = 0;

    auto operator<=>(const PathPoint&) const = default;
};

/// A piece between two neighbouring points.
struct PathLine {
    PathPoint startPt, endPt;
    bool isOpen = false;
    /// The tree's row that it leads to.
    int endY = 0;
};

/// Hands the pieces out step by step, from the start outward. Where links run together, the first one laid decides
/// whether the line is lit. Several talents lead to one, or one to several.
class LinePath {
public:
    static constexpr int kOut = 0, kRun = 1, kIn = 2;

    /// `isOpen` has a flag for each end.
    LinePath(const std::vector<PathPoint>& starts, const std::vector<PathPoint>& ends, const std::vector<bool>& isOpen);

    void next();
    const std::vector<PathLine>& getCurrentPathLine() const { return m_currentPathLines; }

    /// The step handed out last was the end.
    bool m_pathWalkOver = false;

private:
    void add(const PathLine& line);

    std::map<PathPoint, std::vector<PathLine>> m_allLines;
    std::vector<PathLine> m_startLines, m_currentPathLines;
    bool isStarted_ = false;
};
