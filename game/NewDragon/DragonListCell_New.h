// A dragon in the list: one of the player's, or a kind that he can still win.
#pragma once

#include <string>

#include "DragonListCell_New_ui.h"
#include "engine/ScrollView.h"
#include "host/DragonController.h"
#include "host/GameController.h"

struct DragonListRow {
    std::string uuid;  ///< empty for a kind that the player doesn't have
    std::string baseId;
    double order = 0;

    bool isOwned() const { return !uuid.empty(); }
};

class DragonListCell_New : public TableViewCell {
public:
    static std::shared_ptr<DragonListCell_New> create(int idx);
    void refreshCell(const DragonListRow& row, int idx);

    void onClickDragon();
    void onClickActive();
    void onClickSpeed();
    void onClickGet();

    void onEnter() override;

    std::shared_ptr<DragonListCell_New_ui> ui;

private:
    DragonObject dragon() const { return DragonController::getDragonInfoByUuid(row_.uuid); }
    std::string field(const char* name) const;
    void draw();
    void showOwned(const DragonObject& dragon);
    void showWaysToGet();
    void showCivilization();
    void showPieces();
    void showGetButton(const std::string& title);
    void initDragonModel(const DragonObject& dragon);
    void setGround(const char* picture);
    void showTimeLeft(const DragonObject& dragon);
    void onEnterFrame();
    void useEgg();
    void fusePieces();
    void unlockByCivilization();
    void onItemChanged(const std::string& itemId);
    void onFused(const std::string& pieceId);

    DragonListRow row_;
    /// An egg is used or made: nothing more is spent until that is over.
    WaitInterface waiting_;
    /// This egg was asked for here, and is hatched at once.
    bool hatchesNext_ = false;
};
