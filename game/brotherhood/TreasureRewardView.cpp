// What the treasure box held.
#include <memory>
#include <string>

#include "BaoZangRewardView_v2_ui.h"
#include "CommonLib/Screens.h"
#include "engine/AnimationManager.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/brotherhood/FBOpenBoxAni.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardLook.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"

// Shows the two parts of the dig's reply, "gold" and "goods", each in a row of its own that is
// hidden when its part is empty.
class TreasureRewardView : public PanelPopup {
public:
    static std::shared_ptr<TreasureRewardView> create(const Dictionary& reply);

    // Posted on leaving, not in onThankClick, so that it also goes out when a touch outside closes
    // the panel.
    void onExit() override { CCSafeNotificationCenter::postNotification(MSG_CITY_RESOURCES_UPDATE); }
    void onThankClick() { closeSelf(); }

    std::shared_ptr<BaoZangRewardView_v2_ui> ui;

private:
    void showGold(const Dictionary& gold) const;
    void showGoods(const Dictionary& goods) const;
};

namespace {

// Shaped like the reply to a dig: this one gives 480 gold with the picture for 5, and a goods row
// that ends in "X 3".
const Dictionary kSample{{"gold", Dictionary{{"add", "480"}, {"multiple", 5}}},
                         {"goods", Dictionary{{"itemId", "200201"}, {"add", 3}}}};

// The name has to stay the one that TreasureView::openRewardView hands to openDialog.
const ScreenRows screens{{"TreasureRewardView", creates<&TreasureRewardView::create>, {kSample}}};

}  // namespace

std::shared_ptr<TreasureRewardView> TreasureRewardView::create(const Dictionary& reply) {
    auto view = std::make_shared<TreasureRewardView>();
    // Everything below goes through ui, so a layout that fails ends the creation with null.
    if (!BaoZangRewardView_v2_ui::create(*view)) return nullptr;
    // The goods pictures are asked for before showGoods draws one of them.
    CCLoadSprite::loadDynamicResourceByType(CCLoadSpriteType_GOODS);
    view->watchOutside(view->ui->m_clickArea, Closes::ReleasedOutside);
    view->showGold(reply.dictionary("gold"));
    view->showGoods(reply.dictionary("goods"));
    view->ui->mAnimationManager->runAnimationsForSequenceNamed("FadeIn");
    return view;
}

void TreasureRewardView::showGold(const Dictionary& gold) const {
    constexpr float kScale = 0.7f;
    ui->m_goldRow->setVisible(!gold.empty());
    ui->m_reward1->setString(gold.text("add"));
    // A multiple of 1 or less leaves the amount alone, as playRewardAni does at the box.
    if (gold.integer("multiple") <= 1) return;
    const NodePtr picture = multiplePicture(gold.integer("multiple"));
    if (!picture) return;
    picture->setScale(kScale);
    ui->m_goldNode->addChild(picture);
}

void TreasureRewardView::showGoods(const Dictionary& goods) const {
    constexpr float kIcon = 100;
    const std::string id = goods.text("itemId");
    // Set before the return, so that a reply without an item hides the row instead of leaving it
    // with the layout's text.
    ui->m_goodsRow->setVisible(!id.empty());
    if (id.empty()) return;
    ui->m_reward2->setString(CCCommonUtilsForLua::getNameById(id) + "X " + goods.text("add"));
    itemLook({R_GOODS, id}).draw(*ui->m_icon2, {.picture = kIcon});
}
