/*
 * Shows one requirement of a star as a row with an icon, a text, a yes or no mark and, where the
 * player can do something about it, a button. A row is built by create, which fills it through
 * refresh; refresh picks a show method by kind, and that method decides m_isOk, from which the
 * marks, colours and button follow. Once in the scene, a check each second counts down the queue
 * row and compares a resource row with what the player holds. A tap on the button leads by kind to
 * buying, to travelling to a building or to speeding up the queue.
 */
#include "game/buildingUpView/UpStarCell.h"

#include <cmath>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/buildingUpView/StarUpNotifications.h"
#include "game/buildingUpView/starUpConst.h"
#include "game/controller/QueueController.h"
#include "game/utility/soundConst.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/FunBuildController.h"
#include "host/GameSettings.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/SceneController.h"
#include "host/SoundController.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

namespace {

constexpr Color3 kMissing = colors::kRed;
/// A building type and a level, or a number of stars, stand in one number.
constexpr int kLevels = 1000;

// Style 0 uses the plain picture and other styles add their number: for a picture "a", style 0
// gives "a.png" and style 2 gives "a_2.png".
std::string buildingIcon(int type) {
    const std::string picture = fieldOf(type, "pic");
    const int style = GlobalData::contryResType();
    return picture + (style == 0 ? "" : "_" + CC_ITOA(style)) + ".png";
}
std::string buildingName(int type) { return getLang(fieldOf(type, "name")); }

// Falls to zero and then below it once the finish time has passed, so callers compare with <=
// rather than with equality.
double secondsLeft(const QueueInfo& queue) { return queue.finishTime() - getWorldTime(); }

}  // namespace

// The kind and the numbers must be set before refresh, which reads them. As refresh runs here,
// isCellOk already holds when the row is returned, and the screen relies on that while it builds
// its list. Returns null when the layout can't be made.
std::shared_ptr<UpStarCell> UpStarCell::create(Kind kind, int itemId, double value, double initialPrice) {
    CCLoadSprite::loadDynamicResourceByName("goods");
    auto row = std::make_shared<UpStarCell>();
    if (!ResUpCell02ForLua_ui::create(*row)) return nullptr;
    row->setSwallowsTouches(false);
    row->setTouchEnabled(true);
    row->m_type = kind;
    row->m_itemId = itemId;
    row->m_value = value;
    row->m_initPrice = initialPrice;
    row->refresh();
    return row;
}

void UpStarCell::setTouchNode(Node* node, int buildId) {
    m_touchNode = node;
    m_buildId = buildId;
}

// The interval of one second matters, because check takes exactly 1 from the queue's time at each
// call. The first entry skips refresh, since create has just filled the row; later entries fill it
// again.
void UpStarCell::onEnter() {
    scheduleInScene([this](float) { check(); }, 1);
    CCSafeNotificationCenter::observe(this, kFlashQueueRow, [this] { flash(); });
    if (std::exchange(hasEntered_, true)) refresh();
}

void UpStarCell::refresh() {
    for (Label* label : {ui->m_nameLabel, ui->m_valueLabel, ui->m_value2Label}) {
        label->setColor(colors::kWhite);
        label->setString("");
    }
    // Cleared first because the show methods set it only for an unmet building requirement, and an
    // old target would otherwise bring back the button.
    m_gotoBuildId = 0;
    switch (m_type) {
        case Kind::Resource: showResource(); break;
        case Kind::Item: showItem(); break;
        case Kind::BuildingLevel: showBuildingLevel(); break;
        case Kind::Queue: showQueue(); break;
        case Kind::Stars: showStars(); break;
    }
    ui->m_yesSprite->setVisible(m_isOk);
    ui->m_noSprite->setVisible(!m_isOk);
    // A resource row is left out because showResource has already coloured its own amount.
    if (m_type != Kind::Resource && !m_isOk) {
        ui->m_nameLabel->setColor(kMissing);
        ui->m_valueLabel->setColor(kMissing);
    }
    showButton();
}

void UpStarCell::showIcon(const std::string& icon) {
    constexpr float kSize = 40;
    ui->m_picNode->removeAllChildren();
    const auto picture = CCLoadSprite::createSprite(icon);
    if (!picture) return;
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kSize, true);
    ui->m_picNode->addChild(picture);
}

void UpStarCell::showResource() {
    showIcon(CCCommonUtilsForLua::getResourceIconByType(m_itemId));
    m_isOk = CCCommonUtilsForLua::isEnoughResourceByType(m_itemId, static_cast<std::int64_t>(m_value));
    const bool isReduced = m_initPrice > 0;
    Label* value = ui->m_valueLabel;
    value->setString(CC_CMDITOA(isReduced ? m_initPrice : m_value));
    constexpr float kRoomForNewPrice = 10;
    // Measured from the name label and not from the label's own place, so that repeated refreshes
    // don't push the amount higher and higher.
    value->setPosition(ui->m_nameLabel->getPosition() + Vec2{0, isReduced ? kRoomForNewPrice : 0});
    value->setColor(m_isOk ? colors::kWhite : kMissing);
    setLabelReduce(value, isReduced ? Reduced::Below : Reduced::None, CC_CMDITOA(m_value), m_isOk);
    if (!isReduced || !m_isOk) return;
    // The 0.1 makes up for rounding in floating point. At 29 instead of 100 the product comes out
    // just under 29, and floor alone would give 28; with the 0.1 the share is 29 and the label
    // reads "-71%".
    const int share = static_cast<int>(std::floor(m_value / m_initPrice * 100 + 0.1));
    ui->m_reduceTxt->setString("-" + CC_ITOA(100 - share) + "%");
}

void UpStarCell::showItem() {
    const ToolInfo item = ToolController::getToolInfoByIdForLua(m_itemId);
    showIcon(item.get<std::string>("icon") + ".png");
    m_isOk = item.getCNT() >= m_value;
    ui->m_nameLabel->setString(item.getName());
    ui->m_valueLabel->setString(CC_CMDITOA(item.getCNT()));
    ui->m_value2Label->setString("/" + CC_CMDITOA(m_value));
    Label* held = ui->m_valueLabel;
    Label* needed = ui->m_value2Label;
    if (CCCommonUtilsForLua::isFlip()) held->setPositionX(needed->getPositionX());
    // Placed after both texts are set, since it depends on the scaled width of the held count: 12
    // held of 20 reads "12/20" without a gap.
    needed->setPositionX(held->getPositionX() + held->getContentSize().width * held->getScaleX());
}

void UpStarCell::showBuildingLevel() {
    // An id of 413005 splits into level 5 and type 413000.
    const int level = m_itemId % kLevels;
    const int type = m_itemId - level;
    showIcon(buildingIcon(type));
    m_isOk = FunBuildController::isExistBuildByTypeLv(type, level);
    if (!m_isOk) {
        // The wonder stands in the city as a special building.
        constexpr int kWonder = FUN_BUILD_WONDER + 30;
        // Stays 0 or less when there is no building to go to, and showButton then offers no
        // button.
        m_gotoBuildId = m_itemId == kWonder ? SPE_BUILD_QIJI : FunBuildController::getMaxLvBuildByType(type);
    }
    ui->m_nameLabel->setString(buildingName(type) + " " + getLang("102272", CC_CMDITOA(level)));
}

void UpStarCell::showStars() {
    const int stars = m_itemId % kLevels;
    const int type = m_itemId - stars;
    showIcon(buildingIcon(type));
    const int have = FunBuildController::getBuildNumByTypeStarnum(type, stars);
    m_isOk = have >= m_value;
    if (!m_isOk) m_gotoBuildId = FunBuildController::getMaxStarnumBuildByType(type, stars);
    ui->m_nameLabel->setString(buildingName(type) + " " + getLang("160001") + " " + CC_CMDITOA(stars));
    // The count is written only when more than one building is asked for, such as "1/3"; for a
    // single one the mark says enough.
    if (m_value > 1) ui->m_valueLabel->setString(CC_ITOA(have) + "/" + CC_ITOA(m_value));
}

void UpStarCell::showQueue() {
    showIcon("icon_time.png");
    const QueueInfo queue = QueueController::getQueueInfoByQid(static_cast<int>(m_value));
    const FunBuildInfo building = FunBuildController::getFunbuildForLua(queue.key());
    // Read from the queue once per refresh; between refreshes check counts this copy down by
    // itself.
    tmpTime_ = secondsLeft(queue);
    // Emptied first, because a building in neither of the two states below leaves the text as it
    // is, and the row then shows the time alone.
    queueWork_.clear();
    if (building.state() == BUILDING_IS_UPGRADED) queueWork_ = getLang("102273", getLang(building.name()));
    if (building.state() == BUILDING_IS_BUILT) queueWork_ = getLang("102274", getLang(building.name()));
    m_isOk = false;
    ui->m_nameLabel->setFontSize(16);
    writeQueueTime();
}

void UpStarCell::writeQueueTime() { ui->m_nameLabel->setString(queueWork_ + " " + format_time(tmpTime_)); }

// Must follow the show method, as it reads m_isOk and m_gotoBuildId. Hiding the button also
// switches off the tap, because onTouchBegan refuses touches while it is hidden.
void UpStarCell::showButton() {
    constexpr float kCaptionWidth = 100;
    const char* caption = nullptr;
    switch (m_type) {
        case Kind::Resource:
        case Kind::Item: caption = "102153"; break;
        case Kind::BuildingLevel:
        case Kind::Stars: caption = m_gotoBuildId > 0 ? "103658" : nullptr; break;
        case Kind::Queue: caption = "104903"; break;
    }
    const bool isShown = !m_isOk && caption;
    ui->m_btn->setVisible(isShown);
    ui->m_btnLabel->setString(isShown ? getLang(caption) : "");
    setMaxScaleXByWidth(ui->m_btnLabel, kCaptionWidth);
}

void UpStarCell::check() {
    if (m_type == Kind::Queue) {
        tmpTime_ -= 1;
        writeQueueTime();
        // Removal comes last and is followed by a return, since the list may hold the last
        // reference to this row.
        if (tmpTime_ <= 0) removeFromParent();
        return;
    }
    if (m_type != Kind::Resource) return;
    // The message below is held back only while the amount was short and still is.
    const bool isOk = CCCommonUtilsForLua::isEnoughResourceByType(m_itemId, static_cast<std::int64_t>(m_value));
    ui->m_valueLabel->setColor(isOk ? colors::kWhite : kMissing);
    // The screen then makes its rows anew, this one among them.
    if (std::exchange(m_isOk, isOk) || isOk) CCSafeNotificationCenter::postNotification(MSG_REFREASH_BUILD_UPGRADE);
}

// The touch must lie both in the list's area and on the button, so a button that is scrolled out
// of the area can't be pressed.
bool UpStarCell::onTouchBegan(float x, float y) {
    if (!ui->m_btn->isVisible() || !isTouchInside(m_touchNode, x, y) || !isTouchInside(ui->m_touchBtn, x, y))
        return false;
    constexpr float kPressed = 1.1F;
    isPressed_ = true;
    ui->m_btn->setScale(kPressed);
    SoundController::playEffects(Music_Sfx_click_button);
    return true;
}

// Only the size goes back. isPressed_ stays set while the finger is down, so the screen keeps
// waiting before it replaces the rows.
void UpStarCell::onTouchMoved(float, float) { ui->m_btn->setScale(1); }

// onTouchEnded comes here too, so either way of ending a touch clears isPressed_ and lets the
// screen rebuild its list.
void UpStarCell::onTouchCancelled(float, float) {
    isPressed_ = false;
    ui->m_btn->setScale(1);
}

void UpStarCell::onTap(float, float) {
    switch (m_type) {
        case Kind::Resource:
        case Kind::Item: return buy();
        case Kind::BuildingLevel:
        case Kind::Stars: return goToBuilding();
        case Kind::Queue: return speedUp();
    }
}

void UpStarCell::buy() {
    if (m_type == Kind::Item) {
        // While this sale is open, the item gets a message in place of the buying window.
        if (m_itemId == kHonourBadge && isFunOpenByKey(kBadgeSale)) {
            YesNoDialog::show(getLang("160384"));
            return;
        }
        LuaController::openPopViewInLua(
            {{"name", "BatchBuyItemView"}, {"itemId", m_itemId}, {"value", static_cast<int>(m_value)}});
    } else if (CCCommonUtilsForLua::isTestPlatformAndServer("use_res_tool_ui")) {
        openDialog("UseResToolView", {m_itemId});
    } else {
        LuaController::openPopViewInLua({{"name", "UseResToolView"},
                                         {"priceType", m_itemId},
                                         {"itemId", CC_ITOA(m_buildId)},
                                         {"parentView", "ResBuildUpView"}});
    }
}

void UpStarCell::goToBuilding() {
    const host::ImperialScene city = host::ImperialScene::getInstance();
    if (m_gotoBuildId <= 0 || !city || !SceneController::currentScene()) return;
    // The wonder is a special building and needs its own call to move there.
    if (m_gotoBuildId == SPE_BUILD_QIJI) city.onMoveToSpeBuildAndPlay(m_gotoBuildId, true);
    else city.onMoveToBuildAndPlay(m_gotoBuildId, true);
    PopupViewController::removeAllPopupView();
}

/// The screen may make its rows anew while the player is asked.
void UpStarCell::speedUp() {
    const int qid = QueueController::getMinTimeQidByType(TYPE_BUILDING);
    const auto finish = [qid, remove = tied(this, [this] { removeFromParent(); })]() mutable {
        // Read again when the player confirms, as time has passed since the question. With 240
        // seconds left and a free limit of 300, the cost is 0. The row is removed only when costCD
        // succeeds; finishing itself needs just the captured qid.
        const QueueInfo queue = QueueController::getQueueInfoByQid(qid);
        const bool isFree = secondsLeft(queue) <= GlobalData::freeSpdT();
        if (FunBuildController::costCD(queue.key(), isFree ? 0 : QueueController::goldToFinish(qid))) remove();
    };
    QueueController::askToFinish(qid, getLang("102120"), finish, {.isBuild = {}});
}

void UpStarCell::flash() {
    if (m_type != Kind::Queue) return;
    constexpr float kFade = 0.4F;
    ui->m_rectPic->setVisible(true);
    ui->m_rectPic->setOpacity(0);
    // Stops a flash that is still running, so the new one starts from transparent. Two rounds of
    // 0.4 in and 0.4 out last 1.6 seconds.
    ui->m_rectPic->stopAllActions();
    ui->m_rectPic->runAction(actions::repeat(actions::sequence({actions::fadeIn(kFade), actions::fadeOut(kFade)}), 2));
}
