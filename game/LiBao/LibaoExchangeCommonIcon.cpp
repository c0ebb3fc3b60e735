#include "game/LiBao/LibaoExchangeCommonIcon.h"

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/soundConst.h"
#include "host/ActivityBox.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"
#include "host/SoundController.h"

namespace {

/// What heads the shop; nothing when all of it is sold or over.
GiftPackPtr firstPack() {
    constexpr int kFirstTab = 1;
    const auto tabs = LiBaoController::getInstance().getTabShowTypeBySort();
    const auto first = tabs.find(kFirstTab);
    if (first == tabs.end() || !first->second.front()->canBeBought(getWorldTime())) return nullptr;
    return first->second.front();
}

}  // namespace

std::shared_ptr<LibaoExchangeCommonIcon> LibaoExchangeCommonIcon::create() {
    const GiftPackPtr pack = firstPack();
    if (!pack) return nullptr;

    constexpr Size kSize{80, 80};
    constexpr Size kStrip{90, 20};
    auto icon = std::make_shared<LibaoExchangeCommonIcon>();
    icon->itemData = pack;
    icon->setContentSize(kSize);
    icon->setAnchorPoint(0.5f, 0.5f);
    if (const auto chest = CCLoadSprite::createSprite("icon_gift_packs.png")) {
        CCCommonUtilsForLua::setSpriteMaxSize(chest.get(), kSize.width, true);
        chest->setPosition(kSize.width / 2, kSize.height / 2);
        icon->addChild(chest);
    }
    if (const auto strip = CCLoadSprite::createScale9Sprite("time_bg.png")) {
        strip->setContentSize(kStrip);
        strip->setPosition(kSize.width / 2, 4);
        icon->addChild(strip);
    }
    icon->m_timeLabel = Label::create("", 16);
    icon->m_timeLabel->setName("m_timeLabel");
    icon->m_timeLabel->setPosition(kSize.width / 2, 4);
    icon->addChild(icon->m_timeLabel);
    return icon;
}

void LibaoExchangeCommonIcon::onEnter() {
    update();
    scheduleInScene([this](float) { update(); }, 1);
}

void LibaoExchangeCommonIcon::update() {
    const double now = getWorldTime();
    const GiftPackPtr known = LiBaoController::getInstance().getGoldExchangeItemById(itemData->id);
    // Bought, or its time is over: the next one heads the shop.
    const GiftPackPtr shown = known && known->canBeBought(now) ? known : firstPack();
    if (!shown) return CCSafeNotificationCenter::postNotification(GOLDEXCHANGE_LIST_CHANGE);
    itemData = shown;
    m_timeLabel->setString(format_time(itemData->secondsLeft(now)));
}

NodePtr createGiftPackBox() {
    if (isFunOpenByKey("Gold_Icon_In_Lua")) return LibaoExchangeCommonIcon::create();
    return ActivityBox::create(ActivityBox::GiftPacks);
}

void openGiftPackPopup() {
    constexpr int kMainScreen = 2;
    SoundController::playEffects(Music_Sfx_click_button);
    postEventLog(LOG_SHOW_GIFT, {{"pos", kMainScreen}});
    LiBaoController::getInstance().showLiBaoView("showExchangePopup", {});
}
