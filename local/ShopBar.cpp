// Where gold is spent, the title bar shows how much of it the player has.
#include <algorithm>
#include <memory>

#include "CommonLib/Format.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/UIComponent.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/PopupStack.h"

namespace {

// Marks the node in the bar, so that `showBar` doesn't add a second one when it is called again
// for the same screen.
constexpr char kName[] = "host_shop_gold";

/// Its end stands where it is placed.
class Gold : public Node {
public:
    explicit Gold(LocalHost& host) : host_(host) {
        setName(kName);
        icon_ = Sprite::create("item_gold.png");
        icon_->setScale(kIcon / icon_->getContentSize().width);
        addChild(icon_);
        amount_ = Label::create("", kFont);
        // Anchored at its right end, so a longer number grows to the left, away from the edge of
        // the bar.
        amount_->setAnchorPoint(1, 0.5F);
        addChild(amount_);
    }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, MSG_CITY_RESOURCES_UPDATE, [this] { refresh(); });
        // Besides the notification, the amount is read again every second, which catches a change
        // of gold that came without one.
        scheduleInScene([this](float) { refresh(); }, 1);
        refresh();
    }

private:
    static constexpr float kIcon = 28, kFont = 22, kGap = 6, kRoom = 110;

    void refresh() {
        amount_->setString(CC_CMDITOA(host_.player().gold()));
        // A number wider than `kRoom` is shrunk to fit, and the icon stands left of what is shown.
        // At a width of 150 the scale is 110 / 150 and the icon's centre is at -110 - 6 - 14 =
        // -130; at 80 the scale is 1 and the centre is at -100.
        const float width = amount_->getContentSize().width, shown = std::min(width, kRoom);
        amount_->setScale(shown / width);
        icon_->setPosition(-shown - kGap - kIcon / 2, 0);
    }

    LocalHost& host_;
    std::shared_ptr<Sprite> icon_;
    std::shared_ptr<Label> amount_;
};

/// Features say what the bar over their screen is for.
void showBar(LocalHost& host, HudMode mode) {
    constexpr float kMargin = 14;
    const NodePtr screen = host.popups().top();
    const Node* const frame = screen ? screen->getParent() : nullptr;
    Node* const back = frame ? frame->findByName("host_back") : nullptr;
    const bool hasGold = mode == HudMode::WithGold || mode == HudMode::Trade || mode == HudMode::Shop;
    // The test of `back` has to stand before the search in `frame`: without a frame `back` is null
    // too, so `frame` isn't followed.
    if (!hasGold || !back || frame->findByName(kName)) return;
    Node& bar = *back->getParent();
    const auto gold = std::make_shared<Gold>(host);
    gold->setPosition(bar.getContentSize().width - kMargin, bar.getContentSize().height / 2);
    bar.addChild(gold);
}

void addShopBar(LocalHost& host) {
    host.object("UIComponent")->order("showPopupView", [&host](int mode) {
        showBar(host, static_cast<HudMode>(mode));
    });
    host.object("UIComponent")->order("showGoldBuyPanel", [&host] {
        host.fireEvent("showLiBaoView", {}, "showGoldBuyPanel");
    });
}
const LocalPart part(addShopBar);

}  // namespace
