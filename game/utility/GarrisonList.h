// The list of a garrison: a row for each player's troops, which opens to show them, and one that sends the player's own
// there. A view with such a list derives from `GarrisonView`, its rows from `GarrisonCell`.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "MiracleInfoDetailCell_ui.h"
#include "engine/ScrollView.h"
#include "game/utility/StationedTroops.h"
#include "host/HFHeadImgNode.h"
#include "host/Notification.h"
#include "host/PopupBaseView.h"

struct GarrisonRow {
    /// Nothing in the row that sends the player's own.
    std::shared_ptr<const StationedTroops> troops;
    bool isOpen = false;

    /// The king sends home the others of his kingdom.
    bool canSendHome() const;
    Size size() const;
};

class GarrisonCell : public TableViewCell {
public:
    void onRepatriateBtnClick() const;

    std::shared_ptr<MiracleInfoDetailCell_ui> ui;

protected:
    /// `joinText` stands in the row that sends the player's own.
    void fill(const GarrisonRow& row, const std::string& name, const char* joinText);
    virtual void sendHome(const std::string& march) const = 0;
    /// Runs each second while the troops are on their way, and with 0 for those that are there already.
    virtual void showStatus(double secondsLeft) = 0;
    /// They arrive before the player's eyes.
    virtual void onArrived() {}

    template <class Cell>
    static std::shared_ptr<Cell> make() {
        auto cell = std::make_shared<Cell>();
        if (!MiracleInfoDetailCell_ui::create(*cell)) return nullptr;
        cell->schedule([cell = cell.get()](float) { cell->update(); }, 1);
        return cell;
    }

private:
    void update();
    double secondsLeft() const;

    GarrisonRow row_;
    HFHeadImgNode head_;
    bool isOnTheWay_ = false;
};

class GarrisonView : public PopupBaseView {
public:
    /// `touched` is posted when a row was opened or closed.
    explicit GarrisonView(Notification touched) : touched_(touched) {}
    void onEnter() override;
    void tableCellTouched(TableView*, TableViewCell* cell) { touchCellCB(cell->getIdx()); }
    Size cellSizeForTable(TableView*, int idx) const { return rows_[idx].size(); }

protected:
    /// The armies of a reply. Whoever may not see them sees an empty list.
    void takeGarrison(const Array& army);
    void refreshTableView();
    /// Gives `rows` to the view's list.
    virtual void showRows(const std::vector<GarrisonRow>& rows) = 0;
    virtual void askForGarrison() = 0;

    int myCityIndex = 0;
    bool isCanSeeArmy = false;
    bool canMarchInto = false;

private:
    void touchCellCB(int idx);

    Notification touched_;
    std::vector<std::shared_ptr<const StationedTroops>> dataList;
    std::vector<GarrisonRow> rows_;
    /// The open row, if any: one at most.
    int open_ = -1;
};
