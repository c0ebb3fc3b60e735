// The shop where dragon pieces are money: its goods have limits that start anew each day.
#include <memory>

#include "CommonLib/Format.h"
#include "CommonLib/Openers.h"
#include "DragonShopView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/NewDragon/DragonShopSales.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

namespace {

// The view itself looks after the gold number only. Goods, pieces, countdown and tip belong to its
// DragonShopSales child, which takes the nodes it fills from this view's ui.
class DragonShopView : public PopupBaseView {
public:
    static std::shared_ptr<DragonShopView> create();

    void onEnter() override;
    bool onTouchBegan(float, float) override { return true; }
    void onGoldButton() { UIComponent::showGoldBuyPanel(); }

    std::shared_ptr<DragonShopView_ui> ui;

private:
    void showGold() { ui->m_goldNumLabel->setString(CC_CMDITOA(GlobalData::playerInfo().gold())); }
};

const ScreenRows screens{{"DragonShopView", creates<&DragonShopView::create>, {}, Shown::Full}};

std::shared_ptr<DragonShopView> DragonShopView::create() {
    auto view = std::make_shared<DragonShopView>();
    // The layout has to be built first, since the lines below reach into ui for the picture's
    // parent and for the places of the sales.
    if (!DragonShopView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->ui->m_bgPicNode->addChild(CCLoadSprite::createSprite("dragonShopAd.png"));
    view->addChild(DragonShopSales::create(*view->ui));
    return view;
}

// The gold is read on each entry and again on MSG_DRAGON_STORE_CHANGE, the same message that makes
// the sales refresh.
void DragonShopView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    CCSafeNotificationCenter::observe(this, MSG_DRAGON_STORE_CHANGE, [this] { showGold(); });
    showGold();
}

}  // namespace
