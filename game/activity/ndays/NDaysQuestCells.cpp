/*
 * Draws the days, the rewards and the missed days from what daysQuests() holds. The cells do not
 * change that data themselves: a tap on a day posts a notification, and a card button goes through
 * useNDaysCard to the controller, whose notifications make the reward cells pulse. Days are
 * indices from 0 throughout, and only the texts add 1.
 */
#include "game/activity/ndays/NDaysQuestCells.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/activity/ndays/NDaysNotifications.h"
#include "game/activity/ndays/NDaysQuestController.h"
#include "game/utility/Particles.h"
#include "game/utility/RewardLook.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/ToolController.h"

namespace {

// The common base of both kinds of reward cell. Items and other reward types get their look from
// different sources; the name is written only on request. Null when the layout cannot be built,
// which callers must pass on.
std::shared_ptr<NDaysQuestRwdCell> createReward(const RewardEntry& reward, bool isNamed) {
    constexpr float kGround = 82, kIcon = 78;
    auto cell = std::make_shared<NDaysQuestRwdCell>();
    if (!NDaysQuestRwdCell_ui::create(*cell)) return nullptr;
    cell->setAnchorPoint(0.5f, 0.5f);
    const RewardLook look = reward.isItem() ? itemLook(reward) : typeLook(reward.type);
    look.draw(*cell->ui->m_iconNode, {.picture = kIcon, .ground = kGround});
    if (isNamed) cell->ui->m_nameLabel->setString(look.name);
    cell->ui->m_numLabel->setString(reward.countText());
    return cell;
}

}  // namespace

// The card given here serves only for the check of the stock; the controller picks the card to
// spend from the day's state. Callers therefore pass the make-up card for an open day and the
// doubling card for a finished one.
void useNDaysCard(int day, const char* card, Control& button) {
    const ToolInfo held = ToolController::getToolInfoForLua(card);
    if (!held) return;
    // With none left, the dialog on how to get the card opens. Otherwise the button is switched
    // off only if a request really went out, so it stays usable when the controller declines.
    if (held.getCNT() <= 0) openDialog("ItemGetMethodView", {card});
    else if (daysQuests().startOperateIdxInfo(day)) button.setEnabled(false);
}

std::shared_ptr<NDaysQuestCell> NDaysQuestCell::create(int day, bool isChosen) {
    auto cell = std::make_shared<NDaysQuestCell>();
    if (!NDaysQuestCell_ui::create(*cell)) return nullptr;
    cell->setAnchorPoint(0.5f, 0.5f);
    cell->setTouchEnabled(true);
    // Lets a touch on the day also reach what lies beneath it.
    cell->setSwallowsTouches(false);
    // Set before refresh(), which looks up everything by this index.
    cell->day_ = day;
    cell->refresh(isChosen);
    return cell;
}

void NDaysQuestCell::refresh(bool isChosen) {
    constexpr float kPicture = 120, kRaised = 15;
    constexpr int kEffects = 3;
    // Indices start at 0, so the number of days is also the index of the reward chest: with 7
    // days, 0 to 6 are targets and 7 is the chest.
    const int today = daysQuests().getTodayIndex(), rewardDay = daysQuests().getDaySum();
    // Null for the chest and for a day the server did not send, hence the tests below.
    const NDaysQuestInfo* quest = daysQuests().getDataByIndex(day_);
    const bool isRewardDay = day_ >= rewardDay, isPast = day_ < today;
    const std::string picture = isRewardDay ? "new_baoxiang.png" : quest ? quest->getIcon() : std::string();
    const auto sprite = CCLoadSprite::createSprite(picture);
    if (sprite) CCCommonUtilsForLua::setSpriteGray(sprite.get(), day_ > today);
    addPicture(*ui->m_picNode, sprite, kPicture);
    // Relative to the place that the sprite has after addPicture, so this must follow it.
    if (sprite && !isRewardDay) sprite->setPositionY(sprite->getPositionY() + kRaised);
    ui->m_titleTxt->setString(isRewardDay ? getLang("105114") : getLang("151132", day_ + 1));
    // The chest sparkles only on the reward day itself and only until the pool is claimed.
    if (isRewardDay && today == rewardDay && !daysQuests().isReceiveRwd())
        addParticles(*ui->m_picNode, "NDayPackage_", kEffects);
    ui->m_selectedSpr->setVisible(isChosen);
    ui->m_lock->setVisible(day_ > today);
    const bool isDone = isRewardDay ? daysQuests().isReceiveRwd() : quest && quest->state;
    // With today at 3, a finished day 2 gets the tick, an open day 1 the cross, day 3 neither, and
    // day 4 the lock. An unclaimed chest never gets a cross.
    ui->m_yesSpr->setVisible(isPast && isDone);
    ui->m_noSpr->setVisible(isPast && !isDone && !isRewardDay);
}

bool NDaysQuestCell::onTouchBegan(float x, float y) { return isTouchInside(ui->m_touchNode, x, y); }

void NDaysQuestCell::onTap(float, float) {
    const int rewardDay = daysQuests().getDaySum();
    // Before its day the chest only gives a hint, and no choice is posted.
    if (day_ >= rewardDay && daysQuests().getTodayIndex() < rewardDay)
        return CCCommonUtilsForLua::flyHint(getLang("152417"));
    CCSafeNotificationCenter::postNotification(kNDaysChosen, day_);
}

std::shared_ptr<NDaysQuestRwdCell> NDaysQuestRwdCell::createNormal(const RewardEntry& reward) {
    return createReward(reward, false);
}

// The total is multi times the reward, shown as the base and what was added: 10 with a multi of 3
// reads 10+20. A multi of 1 or less keeps the plain count.
std::shared_ptr<NDaysQuestRwdCell> NDaysQuestRwdCell::createWithMulti(const RewardEntry& reward, int multi) {
    const auto cell = createReward(reward, true);
    if (!cell) return nullptr;
    // Decides in onEnter() which notification makes the cell pulse, so it must be set before the
    // cell enters the scene.
    cell->isNormal_ = false;
    if (multi <= 1) return cell;
    cell->ui->m_numLabel->setString("");
    cell->ui->m_multiMoreLabel->setString(reward.countText() + "+" + CC_CMDITOA(reward.count.number() * (multi - 1)));
    return cell;
}

void NDaysQuestRwdCell::onEnter() {
    CCSafeNotificationCenter::observe(this, isNormal_ ? kNDaysMadeUp : kNDaysDoubled, [this] { showAni(); });
}

void NDaysQuestRwdCell::showAni() {
    constexpr float kSeconds = 0.3f, kLarge = 1.1f;
    // A pulse may start while another still runs; stopping it and going back to scale 1 keeps the
    // cell from staying enlarged.
    stopAllActions();
    setScale(1);
    runAction(actions::sequence({actions::scaleTo(kSeconds, kLarge), actions::scaleTo(kSeconds, 1)}));
}

std::shared_ptr<NDaysQuestBuqianCell> NDaysQuestBuqianCell::create(int day) {
    auto cell = std::make_shared<NDaysQuestBuqianCell>();
    if (!NDaysQuestBuqianCell_ui::create(*cell)) return nullptr;
    cell->setAnchorPoint(0.5f, 1);
    cell->day_ = day;
    cell->ui->m_label->setString(getLang("151132", day + 1));
    return cell;
}

// This row stands for an open day, so it is always the make-up card whose stock is checked.
void NDaysQuestBuqianCell::onClickBtn() const { useNDaysCard(day_, NDaysQuestController::kMakeUpCard, *ui->m_btn); }
