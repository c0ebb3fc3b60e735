/*
 * Fills a row for one city status and keeps its countdown moving with a one-second timer. setData
 * reads the fields of the status and calls start, which runs freshData at once and then every
 * second. freshData takes the time from the status or from its items, draws the bar and, for a
 * protection that isn't running, the cooldown. It also settles whether openItems may react, and
 * stops the timer when nothing is left to count. Entering the scene or a change notice for the
 * same type starts the timer again.
 */
#include "game/CommonPopup/ItemStatusTypeCell.h"

#include "CommonLib/Lang.h"
#include "engine/AnimationManager.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/CommonPopup/UseItemStatusView.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/CommonText.h"
#include "host/GameClock.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"

namespace {

constexpr int kProtection = 1;
constexpr int kSheets = 504;

/// Seconds until the city may be protected again.
double protectionCooldown() {
    // World time goes in as milliseconds and the result is brought back to seconds, the unit of
    // the end time below. The difference is 0 or negative once the cooldown has passed.
    const double now = GlobalData::renewTime(getWorldTime() * kMilliseconds) / kMilliseconds;
    return GlobalData::playerInfo().protectCDTime() - now;
}

}  // namespace

std::shared_ptr<ItemStatusTypeCell> ItemStatusTypeCell::create() {
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    auto cell = std::make_shared<ItemStatusTypeCell>();
    if (!ItemStatusTypeCell02_lua_ui::create(*cell)) return nullptr;
    const auto& ui = *cell->ui;
    cell->bar_ = TimeBar(ui.m_progress, ui.m_barRight, ui.m_timeTxt, ui.m_timeTxt1);
    return cell;
}

std::string ItemStatusTypeCell::field(std::string_view name) const { return fieldOf(statusId_, name); }

void ItemStatusTypeCell::setData(const std::string& statusId) {
    const float icon = CCCommonUtilsForLua::isIosAndroidPad() ? 70 : 92;
    // A row that gets another status must not inherit a block from the one before, because
    // freshData leaves touchable_ alone while time runs. The same id again keeps the flag.
    if (statusId != std::exchange(statusId_, statusId)) touchable_ = true;
    type_ = Value(field("type")).integer();
    itemType_ = Value(field("itemtype")).integer();
    ui->m_sprArrow->setVisible(type_ != 0);
    ui->m_nameTxt->setString(getLang(field("name")));
    ui->m_descTxt->setString(getLang(field("description")));
    ui->m_iconNode->removeAllChildren();
    addOnGround(*ui->m_iconNode, Value(field("color")).integer(), icon,
                CCLoadSprite::createSprite(field("icon") + ".png", CCLoadSpriteType_GOODS), icon);
    ui->mAnimationManager->runAnimationsForSequenceNamed("loop");
    start();
}

void ItemStatusTypeCell::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_ITME_STATUS_TIME_CHANGE, [this](const Value& type) {
        if (type.integer(-1) == type_) start();
    });
    if (!statusId_.empty()) start();
}

void ItemStatusTypeCell::onExit() { unschedule(std::exchange(timer_, 0)); }

void ItemStatusTypeCell::start() {
    // Calls come from setData, onEnter and the notification, so the former timer goes first and a
    // single one remains.
    unschedule(timer_);
    timer_ = schedule([this](float) { freshData(); }, 1);
    // Shows the time without waiting a second. It has to follow the scheduling: freshData stops
    // timer_ when nothing runs, and in the other order an idle status would go on ticking.
    freshData();
}

void ItemStatusTypeCell::freshData() {
    const RunningTime time = itemType_ == 0 ? RunningTime::ofStatus(type_) : RunningTime::ofItems(itemType_);
    const bool runs = time.left > 0;
    bar_.show(time);
    ui->m_barNode->setVisible(runs);
    ui->m_receiveGlow->setVisible(runs);
    // A running status has no cooldown to show, and types other than the protection have none at
    // all.
    const double cooldown = runs || type_ != kProtection ? 0 : protectionCooldown();
    showCooldown(cooldown);
    if (!runs) touchable_ = cooldown <= 0;
    if (!runs && cooldown <= 0) unschedule(std::exchange(timer_, 0));
}

void ItemStatusTypeCell::showCooldown(double seconds) {
    constexpr float kMargin = 10;
    ui->m_timeCDTxt->setVisible(seconds > 0);
    ui->m_CDBackLayer->setVisible(seconds > 0);
    if (seconds <= 0) return;
    ui->m_timeCDTxt->setString(getLang("105164", CCCommonUtilsForLua::timeLeftToCountDown(Value(seconds).integer())));
    const Size text = ui->m_timeCDTxt->getContentSize();
    // The backing follows the text, whose width changes as the time shrinks. With a label at y 50
    // and a text 20 high it is placed at 40.
    ui->m_CDBackLayer->setContentSize(text.width + kMargin, text.height);
    ui->m_CDBackLayer->setPositionY(ui->m_timeCDTxt->getPositionY() - text.height / 2);
}

void ItemStatusTypeCell::openItems() const {
    if (!touchable_ || type_ == 0) return;
    const bool hasOwnTime = itemType_ == 0;
    PopupViewController::addPopupInView(UseItemStatusView::create(
        hasOwnTime ? type_ : itemType_, getLang(field("name")), getLang(field("tips")), hasOwnTime));
}
