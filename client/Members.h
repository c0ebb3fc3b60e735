// Finds the members of a screen by the paths that sessions use, and reads what they show.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Node.h"

class EditBox;

namespace members {

/// `m_useBtn`, `m_node/m_btn` (anywhere below), `m_list/2/m_buyBtn` (in cell 2, counted from 0, scrolled into view).
/// A button without a name goes by its handler's. Of several with one name, the visible one counts.
/// Nothing when there is none; `missing` then names the step that was not found and what stands there instead.
Node* find(Node& screen, std::string_view path, std::string* missing = nullptr);

/// What a player reads on it: its own text, or those of everything that shows below it.
std::vector<std::string> texts(const Node& member);
bool isEnabled(const Node& member);
/// The cells of a list, or of the list that stands in a placeholder; what code put into any other node one by one.
int countCells(const Node& member);
/// That of its text, or its own when it has none.
Color3 color(const Node& member);
/// How far a bar is filled, in percent; one that is no `ProgressBar` is drawn narrower instead.
double share(const Node& member);
/// The edit box itself, or the one that stands in a placeholder.
EditBox* editBox(Node& member);

/// What a player sees of everything below, by paths: whether it is hidden or off, its text, a list's number of cells.
std::map<std::string, std::string> read(const Node& screen);

/// Scrolls until it can be seen, and answers the point in the window where a finger would go.
Vec2 reach(Node& member);

/// "m_useBtn", or its class for a node without a name.
std::string describe(const Node& node);

}  // namespace members
