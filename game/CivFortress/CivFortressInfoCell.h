// A row of the troops in a fortress.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "CivFortreessInfoCell_ui.h"
#include "engine/ScrollView.h"
#include "game/CivFortress/CivFortress.h"
#include "host/HFHeadImgNode.h"

/// "1500/3000", as the fortress's pages write it.
std::string outOf(int number, int most);

struct CivFortressInfoRow {
    std::shared_ptr<const CivFortress> fortress;
    /// Which troops of it; nothing for the sum of all.
    const StationedTroops* troops = nullptr;
    bool isOpen = false;
    /// Opens it or closes it.
    std::function<void()> toggle = {};

    Size size() const;
};

class CivFortressInfoCell : public TableViewCell {
public:
    void refreshCell(const CivFortressInfoRow& row);
    /// The arrow opens and closes the row, unless the finger went elsewhere meanwhile.
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override { return touch.stayedWithin(20); }
    void onTap(float, float) override {
        if (const auto toggle = row_.toggle) toggle();
    }

    std::shared_ptr<CivFortreessInfoCell_ui> ui;

private:
    void showSum() const;
    void showTroops(const StationedTroops& troops);

    CivFortressInfoRow row_;
    HFHeadImgNode head_;
};
