// Confirms the purchase of one piece: what it needs, what it brings, and what it costs.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "LongJingBuyView_ui.h"
#include "game/longjing/GearPrice.h"
#include "game/utility/PanelPopup.h"
#include "host/GameController.h"

struct GearOffer {
    std::string icon, title, text;
    /// Of the frame around the icon; below 0 for none.
    int color = -1;
    GearPrice price;
    /// Gets the count. Keeps what it needs by itself: whoever offers may be gone.
    /// False when nothing was ordered.
    std::function<bool(int count)> buy;
    /// Where in the window the icon starts to fly.
    Vec2 from;
};

class LongJingBuyView : public PanelPopup {
public:
    static std::shared_ptr<LongJingBuyView> show(const GearOffer& offer);
    static std::shared_ptr<LongJingBuyView> create(const GearOffer& offer);

    void onEnter() override;
    void onCleanup() override;
    void keyPressedBtnOk();
    /// For a piece of equipment: what it needs before, and what it brings in place of the description.
    void setLimitMsg(int equipId);
    void setYesCallback(std::function<bool(int count)> buy) { offer_.buy = std::move(buy); }
    /// Runs once, however it closes.
    void setCloseCallback(std::function<void()> closed) { closed_ = std::move(closed); }

    std::shared_ptr<LongJingBuyView_ui> ui;

private:
    void touchedOutside() override;
    void flyIn();
    void celebrate();
    /// Where the icon belongs, in its own parent.
    Vec2 iconPlace(const Node* box) const;

    GearOffer offer_;
    /// The player has agreed, and no purchase was confirmed since.
    bool isOrdered_ = false;
    std::function<void()> closed_;
    WaitInterface waiting_;
};
