// Confirms the purchase of one piece: what it needs, what it brings, and what it costs.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "LongJingBuyView_ui.h"
#include "game/longjing/GearPrice.h"
#include "game/utility/ItemRow.h"
#include "game/utility/PanelPopup.h"

struct GearOffer {
    std::string icon, title, text;
    /// Of the frame around the icon; below 0 for none.
    int color = -1;
    GearPrice price;
    /// The equipment that is bought; 0 for anything else.
    int equipId = 0;
    /// Keeps what it needs by itself: whoever offers may be gone.
    std::function<void()> buy;
    /// Where in the window the icon starts to fly.
    Vec2 from;
};

class LongJingBuyView : public PanelPopup {
public:
    static void show(const GearOffer& offer);
    static std::shared_ptr<LongJingBuyView> create(const GearOffer& offer);

    void onEnter() override;
    void keyPressedBtnOk();

    std::shared_ptr<LongJingBuyView_ui> ui;

private:
    void touchedOutside() override;
    void setLimitMsg();
    void flyIn();
    void celebrate();
    /// Where the icon belongs, in its own parent.
    Vec2 iconPlace(const Node* box) const;

    GearOffer offer_;
    bool isDone_ = false;
    Waiting waiting_;
};
