// The words in the middle of a list without rows: what the layout says (`hint`), or that there is nothing yet.
#pragma once

#include <string_view>

class TableView;

namespace emptyNote {

void add(TableView& table, std::string_view textId);
/// To be called when the rows changed. The words come after a moment, in which an answer may still bring rows, and not at
/// all where the screen has a text of its own.
void renew(TableView& table);

}  // namespace emptyNote
