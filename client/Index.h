// Every screen and every host event that opens one, by feature, to search and to open.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "host/PopupBaseView.h"

class EditBox;
class TableView;
class TableViewCell;

/// One thing that can be opened, or the heading of a feature.
struct IndexRow {
    std::string title;
    /// Nothing for a heading.
    std::function<void()> open;
};

/// The rows whose title or heading holds `search`, whatever the case of its letters.
std::vector<IndexRow> indexRows(const std::string& search);

class Index : public PopupBaseView {
public:
    static std::shared_ptr<Index> create();

private:
    void build();
    void search();
    std::shared_ptr<TableViewCell> cellFor(int idx);

    std::vector<IndexRow> rows_;
    EditBox* search_ = nullptr;
    TableView* list_ = nullptr;
};

void openIndex();
