// A row of the merchant's older stall. It turns over when something else lies in its place.
#pragma once

#include <functional>
#include <memory>

#include "CommonLib/NodeHelpers.h"
#include "MerchantCell_Lua_ui.h"
#include "game/CommonPopup/Merchant/MerchantOffer.h"
#include "host/CCSafeNotificationCenter.h"

class MerchantShining;

/// A row of the stall has come to rest.
constexpr Notification kMerchantRowRests{"merchante.refresh.animation.finish"};

class MerchantCell : public Layer {
public:
    struct Row {
        MerchantOffer offer;
        /// What marks the day's best one.
        bool isBest = false;
        /// It turns over after so many seconds; without them it lies there at once.
        std::shared_ptr<std::optional<float>> turnsAfter = {};
        /// Bought goods fly from `from`; `closed` runs after the question.
        std::function<void(const MerchantOffer& offer, Vec2 from, std::function<void()> closed)> ask;
    };

    static std::shared_ptr<MerchantCell> create();

    void refreshCell(const Row& row);
    /// Who slides over the button, or off it, buys nothing.
    bool onTouchBegan(float x, float y) override { return row_.offer.num > 0 && isTouchInside(ui->m_buyBtnSpr1, x, y); }
    void onTap(float x, float y) override {
        if (onTouchBegan(x, y)) onClickBuyBtn1();
    }
    void onClickBuyBtn1();
    /// Halfway through its turn.
    void changeData();
    /// Lies there.
    void animationCallback() { CCSafeNotificationCenter::postNotification(kMerchantRowRests); }

    std::shared_ptr<MerchantCell_Lua_ui> ui;

private:
    void showFrame();

    /// What it shows, and what it is turning to.
    Row row_;
    Row next_;
    bool isFilled_ = false;
    std::shared_ptr<MerchantShining> shining_;
};
