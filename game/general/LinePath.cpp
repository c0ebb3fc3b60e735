/*
 * Lays each link as a stem down, a run sideways and a drop into its end, and files the pieces
 * under the point where they start. next() moves from the end points of one step to the pieces
 * filed there, so several branches grow together. A step without pieces sets m_pathWalkOver.
 */
#include "game/general/LinePath.h"

#include <algorithm>

#include "host/Value.h"

LinePath::LinePath(const std::vector<PathPoint>& starts, const std::vector<PathPoint>& ends,
                   const std::vector<bool>& isOpen) {
    // An empty side, or several on both, leaves no pieces and a path that is already over.
    if (starts.empty() || ends.empty() || (starts.size() > 1 && ends.size() > 1)) {
        m_pathWalkOver = true;
        return;
    }
    for (const PathPoint& start : starts) {
        for (std::size_t i = 0; i < ends.size(); ++i) {
            const PathPoint end = ends[i];
            const bool open = i < isOpen.size() && isOpen[i];
            const PathLine stem{{start.column, kOut}, {start.column, kRun}, open, end.row};
            add(stem);
            if (i == 0) m_startLines.push_back(stem);
            const int step = end.column > start.column ? 1 : -1;
            // From column 1 to 3 this lays 1-2 and 2-3; with equal columns it lays nothing, and
            // the drop follows the stem.
            for (int column = start.column; column != end.column; column += step)
                add({{column, kRun}, {column + step, kRun}, open, end.row});
            add({{end.column, kRun}, {end.column, kIn}, open, end.row});
        }
    }
}

void LinePath::add(const PathLine& line) {
    auto& known = m_allLines[line.startPt];
    if (std::none_of(known.begin(), known.end(), [&](const PathLine& other) { return other.endPt == line.endPt; }))
        known.push_back(line);
}

void LinePath::next() {
    std::vector<PathLine> step;
    if (!std::exchange(isStarted_, true)) {
        step = m_startLines;
    } else {
        for (const PathLine& line : m_currentPathLines) {
            if (const auto* following = findIn(m_allLines, line.endPt))
                step.insert(step.end(), following->begin(), following->end());
        }
    }
    m_currentPathLines = std::move(step);
    m_pathWalkOver = m_currentPathLines.empty();
}
