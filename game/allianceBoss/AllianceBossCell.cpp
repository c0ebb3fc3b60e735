/*
 * Draws one boss that an alliance can call and lets the player call it. refreshCell keeps the
 * boss's id and whether the row is the first; stateOf works out the state afresh from the shared
 * allianceBosses(), and the texts, the cost and onTap go by it. onEnter keeps the row current,
 * with the time once a second and a full redraw after a donation. A confirmed tap goes to
 * chooseTile, which leads to the map. Rewards that aren't cached are requested first, and a
 * notification then opens them.
 */
#include "game/allianceBoss/AllianceBossCell.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/allianceBoss/AllianceBossController.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/navigation.h"
#include "host/AllianceManager.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/RewardData.h"
#include "host/SceneController.h"
#include "host/UIComponent.h"
#include "host/WorldMapView.h"
#include "host/YesNoDialog.h"
#include "host/ZKHyperlinkText.h"

namespace {

constexpr Color3 kRed = colors::kRed, kGreen{0, 193, 19}, kGold{235, 199, 140};

void showRewards(const std::string& rewardId) {
    openDialog("RewardShowView", {GlobalData::getCachedRewardData(rewardId), getLang("138108")});
}

/// Where the map starts when a boss is placed: where the player went last, or where the map is now.
Dictionary startingPoint() {
    const auto coordinate = [](const char* last, const std::string& shown) {
        const int wentTo = WorldController::lastInput(last);
        // -1 means that there is no last input; the number shown on screen is used instead. x and
        // y are decided apart: -1 and 417 with an x of 512 on screen give 512 and 417.
        return wentTo == -1 ? Value(shown).integer() : wentTo;
    };
    const PlayerInfo player = GlobalData::playerInfo();
    // On another server than the player's own, the last input and the shown place are passed over
    // for the player's own tile.
    if (player.selfServerId() != player.currentServerId()) {
        return WorldController::getPointByIndex(WorldController::selfIndex()).dictionary();
    }
    return {{"x", coordinate("lastInputX", UIComponent::getXCoord())},
            {"y", coordinate("lastInputY", UIComponent::getYCoord())}};
}

/// The host lets the player choose a tile and answers with "start_put_allianceBoss".
void chooseTile(const std::string& bossId) {
    WorldController::setAllianceBossPutId(bossId);
    const WorldMapView map = WorldMapView::instance();
    if (SceneController::getCurrentSceneId() == SCENE_ID_WORLD && map) {
        const Dictionary point = startingPoint();
        WorldController::setAddMonsterPoint(WorldController::getIndexByPoint(point));
        map.gotoTilePoint(point);
        CCSafeNotificationCenter::postNotification(MSG_MAP_UPDATE);
    } else {
        constexpr int kNoPoint = -1;
        WorldController::setAddMonsterPoint(kNoPoint);
        SceneController::gotoWorldTile(WorldController::selfIndex());
    }
    // Last, because it can close the dialog whose callback holds bossId; nothing after it may use
    // that text.
    PopupViewController::forceClearAll(true);
}

}  // namespace

void AllianceBossCell::onEnter() {
    scheduleInScene([this](float) { showTime(); }, 1);
    CCSafeNotificationCenter::observe(this, ALLIANCEBOSS_DONATE_BACK, [this] { refreshCell(id_, getIdx()); });
    CCSafeNotificationCenter::observe(this, MSG_GET_REWARD_DETAIL_BACK, [this](const Value& arrived) {
        const std::string rewardId = AllianceBossInfo(id_).getRewardId();
        // Other cells can hear the same arrival, so only one that asked goes on, and only for the
        // reward of the boss it shows now.
        if (!isRequestingRwd_ || arrived.text() != rewardId) return;
        isRequestingRwd_ = false;
        if (GlobalData::getCachedRewardData(rewardId).size() > 0) showRewards(rewardId);
    });
}

void AllianceBossCell::refreshCell(const std::string& bossId, int idx) {
    constexpr float kPicture = 150, kItem = 30, kLevelWidth = 500;
    id_ = bossId;
    // The cell may now show another boss, and a late answer must not open a dialog that nobody
    // asked this boss for.
    isRequestingRwd_ = false;
    isFirst_ = idx == 0;
    const AllianceBossInfo boss(id_);
    ui->m_mainNode->setVisible(allianceBosses().getMyGroupInfoById(boss.getGroupId()) != nullptr);
    ui->m_picNode->removeAllChildren();
    const auto picture = CCLoadSprite::createSprite(boss.getPicStr());
    addPicture(*ui->m_picNode, picture, kPicture);
    ui->m_numIconNode->removeAllChildren();
    const std::string item = fieldOf(AllianceBossController::getDonateItemId(), "icon") + ".png";
    addPicture(*ui->m_numIconNode, CCLoadSprite::createSprite(item, CCLoadSpriteType_GOODS), kItem);
    ui->m_levelNode->removeAllChildren();
    if (const NodePtr level =
            ZKHyperlinkText::create("<s 16>" + boss.getLevelDescriptionStrIncludeColor(), kLevelWidth)) {
        level->setAnchorPoint(0, 0.5F);
        ui->m_levelNode->addChild(level);
    }
    showState();
    const State state = stateOf();
    const bool isGrey = state == State::Closed || state == State::Locked || state == State::RankTooLow;
    if (picture) CCCommonUtilsForLua::setSpriteGray(picture.get(), isGrey);
    showTime();
}

/// The easiest boss of a kind, as long as nothing was called today.
bool AllianceBossCell::isFree() const { return isFirst_ && allianceBosses().putCntToday == 0; }
// If the usual cost is 50, the first row costs 0 until something is called today and 50
// afterwards. stateOf compares with this, so a free call needs no items.
int AllianceBossCell::cost() const { return isFree() ? 0 : AllianceBossInfo(id_).getCostItemCnt(); }

// The order decides which reason the player sees: with too low a rank and too few items it is the
// items. A living boss comes first, even if its group is closed, and the test for a missing group
// must stand before curCanPutLevel is read.
AllianceBossCell::State AllianceBossCell::stateOf() const {
    const AllianceBossInfo boss(id_);
    const AllianceBossGroup* group = allianceBosses().getMyGroupInfoById(boss.getGroupId());
    if (boss.isAliveInWorld()) return State::Fighting;
    if (!group || !group->isOpenToday()) return State::Closed;
    if (boss.getLevel() > group->curCanPutLevel) return State::Locked;
    if (allianceBosses().donateItemNum < cost()) return State::TooFewItems;
    if (AllianceBossController::getPutMinAllianceRank() > AllianceInfo::own().rank()) return State::RankTooLow;
    return allianceBosses().putCntToday >= AllianceBossController::getCanPutCountOneDay() ? State::UsedUp
                                                                                          : State::CanPut;
}

void AllianceBossCell::showState() {
    const State state = stateOf();
    std::string text;
    switch (state) {
        case State::Fighting: {
            const Dictionary point = allianceBosses().getAliveBossPosition();
            text = getLang("2910512") + " X:" + point["x"].text() + " Y:" + point["y"].text();
            break;
        }
        case State::Closed: text = getLang("2910508"); break;
        case State::Locked: text = getLang("2910511"); break;
        case State::TooFewItems: text = getLang("2910510"); break;
        case State::RankTooLow:
            text = getLang("2910513", "R" + std::to_string(AllianceBossController::getPutMinAllianceRank()));
            break;
        case State::UsedUp: text = getLang("2910518"); break;
        case State::CanPut: text = getLang("2910509"); break;
    }
    const bool isLocked = state == State::Closed || state == State::Locked || state == State::RankTooLow;
    const bool isGood = state == State::Fighting || state == State::CanPut;
    ui->m_desLabel->setString(text);
    ui->m_desLabel->setColor(isGood ? kGreen : kRed);
    // Needs the description already set, since showCost places the number by that label's width.
    showCost(state);
    ui->m_coverSprite->setVisible(!isGood);
    const bool isClosed = state == State::Closed || state == State::Locked;
    const bool isSpent = state == State::TooFewItems || state == State::UsedUp;
    // Exactly one of these three shows: the first for fighting, callable and too low a rank, the
    // second for too few items or a used up count, the third for closed and locked. The lock also
    // appears with too low a rank, together with the first.
    ui->m_Node1->setVisible(!isClosed && !isSpent);
    ui->m_Node2->setVisible(isSpent);
    ui->m_Node3->setVisible(isClosed);
    ui->m_lockSprite->setVisible(isLocked);
}

/// Right after the state. What can't be called today, or not yet, has its usual cost.
void AllianceBossCell::showCost(State state) const {
    // Without this the first row would read as free even when it can't be called at all, because
    // isFree looks only at the row and the count.
    const bool isUsual = state == State::Closed || state == State::Locked;
    ui->m_numNode->setVisible(state != State::Fighting && state != State::RankTooLow);
    ui->m_numNode->setPositionX(ui->m_desLabel->getPositionX() + ui->m_desLabel->getContentSize().width);
    ui->m_numLabel->setString(isFree() && !isUsual ? getLang("152557")
                                                   : CC_CMDITOA(AllianceBossInfo(id_).getCostItemCnt()));
    ui->m_numLabel->setColor(state == State::CanPut ? kGold : kRed);
}

void AllianceBossCell::showTime() const {
    const bool isFighting = AllianceBossInfo(id_).isAliveInWorld();
    ui->m_timeNode->setVisible(isFighting);
    const double left = allianceBosses().getAliveBossDisappearTime() - getTimeStamp();
    if (isFighting) ui->m_timeLabel->setString(format_time(left));
}

void AllianceBossCell::press(bool isPressed) const { ui->m_mainNode->setScale(isPressed ? 0.9F : 1); }

bool AllianceBossCell::onTouchBegan(float x, float y) {
    const bool isOn = ui->m_mainNode->isPointInside({x, y});
    press(isOn);
    return isOn;
}

void AllianceBossCell::onTouchMoved(float x, float y) {
    // Only lets go: a finger that comes back into the row doesn't press it again.
    if (!ui->m_mainNode->isPointInside({x, y})) press(false);
}

void AllianceBossCell::onTap(float, float) {
    const AllianceBossInfo boss(id_);
    const AllianceBossGroup* group = allianceBosses().getMyGroupInfoById(boss.getGroupId());
    if (!group) return;
    const State state = stateOf();
    if (state == State::Closed) return;
    // While a boss is alive, a row that isn't closed leads to that boss's tile, even if the row is
    // for another boss; only the text differs.
    if (!allianceBosses().getAliveBossId().empty()) {
        YesNoDialog::show(getLang(state == State::Fighting ? "2910519" : "2910521"),
                          [tile = allianceBosses().getAliveBossWorldIndex()] { goToWorldTile(tile); });
    } else if (state == State::TooFewItems || state == State::UsedUp) {
        CCCommonUtilsForLua::flyText(getLang(state == State::UsedUp ? "2910518" : "2910510"));
    } else if (state == State::CanPut) {
        // The id goes in by value: the dialog is answered later, when the cell may show another
        // boss or be gone. A locked row or too low a rank gets no reply here, as the row already
        // says why.
        YesNoDialog::show(getLang("2910522", group->getName(), boss.getLevelDescriptionStr()),
                          [id = id_] { chooseTile(id); });
    }
}

void AllianceBossCell::onAwardButtonClick() {
    const std::string rewardId = AllianceBossInfo(id_).getRewardId();
    if (GlobalData::getCachedRewardData(rewardId).size() > 0) return showRewards(rewardId);
    // Set before the request, so that an answer arriving at once still finds it.
    isRequestingRwd_ = true;
    GlobalData::requestRewardData(rewardId);
}
