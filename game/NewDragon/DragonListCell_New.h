// A dragon in the list: one of the player's, or a kind that he can still win.
#pragma once

#include <string>

#include "DragonListCell_New_ui.h"
#include "engine/ScrollView.h"
#include "host/DragonController.h"

struct DragonListRow {
    std::string uuid;  ///< empty for a kind that the player doesn't have
    std::string baseId;
    bool obtain = false;
    double order = 0;
};

class DragonListCell_New : public TableViewCell {
public:
    void refreshCell(const DragonListRow& row);

    void onClickGet();

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override { return touch.stayedWithin(Touch::kScrolls); }
    void onTap(float x, float y) override;

    std::shared_ptr<DragonListCell_New_ui> ui;

private:
    DragonObject dragon() const { return DragonController::getDragonInfoByUuid(row_.uuid); }
    std::string field(const char* name) const;
    /// What lies at a point and can be tapped.
    Node* targetAt(float x, float y) const;
    void onClickDragon();
    void onClickActive();
    void onClickSpeed();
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
    /// Of the egg that becomes this dragon: another one would be lost.
    std::string order() const { return "dragon " + row_.baseId; }
    void useEgg();
    void fusePieces();
    void unlockByCivilization();
    void showAsOwned();

    DragonListRow row_;
    /// Pieces of the egg when the card was drawn.
    int ownPieces_ = 0;
};
