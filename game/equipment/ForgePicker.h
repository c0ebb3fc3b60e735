// What the pickers of the suit forge have in common: rows of five icons, of which the open one says more about the
// chosen one and has a button for it.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "StoneSelectCell_ui.h"
#include "StoneSelectView_ui.h"
#include "engine/ScrollView.h"
#include "game/utility/PanelPopup.h"

class ForgePicker : public PanelPopup {
public:
    /// A kind of stone, or a piece of equipment: with its uuid when it is the player's own.
    struct Entry {
        int itemId = 0;
        std::string uuid = {};
        bool operator==(const Entry&) const = default;
    };
    struct Icon {
        bool isThere = true;
        bool isGray = false;
        bool isTicked = false;
        std::string count = {};
    };
    /// Without a button's text there is no button.
    struct Detail {
        std::string name = {}, more = {}, button = {};
        bool isEnabled = true;
    };
    struct Row {
        std::vector<Entry> ids = {};
        std::size_t activeIdx = 0;
        bool open = false;
        ForgePicker* picker = nullptr;
    };

    virtual Icon iconOf(const Entry& entry) const = 0;
    virtual Detail detailOf(const Entry& entry) const = 0;
    virtual void press(const Entry& entry) = 0;
    /// An icon was tapped.
    virtual void touched(const Entry& entry) { select(entry); }

    std::shared_ptr<StoneSelectView_ui> ui;

protected:
    /// False when it can't be shown. `posy` is the window's height at which it stands.
    bool open(const std::vector<Entry>& entries, float posy);
    /// Opens the row of an entry and closes the others.
    void select(const Entry& entry);

private:
    std::vector<Row> data_;
};

class StoneSelectCell : public TableViewCell {
public:
    static Size sizeOf(const ForgePicker::Row& row);
    void refreshCell(const ForgePicker::Row& row);
    void onClickBtn();

    std::shared_ptr<StoneSelectCell_ui> ui;

private:
    ForgePicker::Row row_;
};
