// Entries of the main screen that lead to gift packs and timed events.
#include <algorithm>

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Openers.h"
#include "game/CommonPopup/UiCompoentLuaLayer.h"
#include "game/LiBao/GiftPackBox.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/controller/LiBaoController.h"
#include "game/dailyActivity/DailyActivityManager.h"
#include "game/utility/UiCompoentParts.h"
#include "host/ActivityBox.h"
#include "host/ActivityController.h"
#include "host/AppLibHelper.h"
#include "host/CLuckdayController.h"
#include "host/FunBuildController.h"
#include "host/MonthCardRecord.h"

namespace {

// Fills the entries for gift packs, running events and the subscription, and opens what lies
// behind them. Several methods share one pattern: make the node if it is missing, empty it, hide
// it, and show it only once there is something in it, so that an early return leaves a hidden,
// empty slot. Content that has to be found again later is added under a tag. What is on offer
// comes from LiBaoController and the host's controllers and is asked for anew at each call.
constexpr int kBoxTag = 999;
constexpr int kRedDotTag = 666;
/// Pack types and places in the shop.
constexpr char kShopPack[] = "3";
constexpr char kSubscriptionPack[] = "300";
constexpr char kRandomPacks[] = "20";

LiBaoController& packs() { return LiBaoController::getInstance(); }

}  // namespace

// --- Gift packs

void UiCompoentLuaLayer::resetGoldActivityBox() {
    // Nothing is drawn before hasEnter_ is set; from then on m_rechargeNode has to exist.
    if (!hasEnter_) return;
    m_rechargeNode->removeAllChildren();
    m_rechargeNode->setVisible(false);
    // The node is already empty and hidden here, so a shop that has run out of packs also takes
    // the old box off the screen.
    if (GlobalDataCtr::getAnalyticID() == "common" || !packs().hasItemByType(kShopPack)) return;
    const NodePtr box = createGiftPackBox();
    if (!box) return;
    constexpr Vec2 kPlace{55, 50};
    box->setPosition(kPlace);
    m_rechargeNode->addChild(box);
    m_rechargeNode->setVisible(true);
}

void UiCompoentLuaLayer::openGiftPacks() {
    openGiftPackPopup();
    AppLibHelper::triggerEventPromotionForAdwords1(eTriggerEventPromotion_ClickOnGift);
}

// --- Running events

void UiCompoentLuaLayer::resetActivityPanelNode() {
    // While the other list is open this method leaves the node as it is, and does not make one
    // either.
    if (isFunOpenByKey("ActivityPageList_New")) return;
    const Size size = getContentSize();
    if (!m_activityPanelNode) {
        m_activityPanelNode =
            makeEntry("m_activityPanelNode", {size.width - 45, size.height - hudParts::kEntry.height});
    }
    m_activityPanelNode->removeAllChildren();
    m_activityPanelNode->setVisible(false);
    if (host::ActivityController::getSortedActivityPageIds().empty()) return;
    const NodePtr panel = ActivityBox_v2::create();
    if (!panel) return;
    panel->setPosition(45, 0);
    // openActivityPanel finds the panel by this tag to pass a tap on to it.
    m_activityPanelNode->addChild(panel, 0, kBoxTag);
    m_activityPanelNode->setVisible(true);
}

void UiCompoentLuaLayer::openActivityPanel() {
    // Two or more events open the list, while a single one gets the tap itself. With none left the
    // tap goes to the panel still in the node, or nowhere if that is gone.
    if (host::ActivityController::getSortedActivityPageIds().size() > 1) {
        openDialog("ActivityPageView");
    } else if (Node* panel = m_activityPanelNode->getChildByTag(kBoxTag)) {
        ActivityBox_v2::onTouchFunc(panel);
    }
}

void UiCompoentLuaLayer::resetLuckyDayNode() {
    m_luckyDayNode = makeEntry("m_luckyDayNode", {45, 40});
    if (const NodePtr box = ActivityBox::create(ActivityBox::LuckyDay)) {
        box->setScale(0.9f);
        box->setPosition(hudParts::kMiddle);
        m_luckyDayNode->addChild(box, 0, kBoxTag);
    }
    m_luckyDayNode->setVisible(true);
}

// Needs the node from resetLuckyDayNode, so that has to run first. With 0 turns left the entry
// goes.
void UiCompoentLuaLayer::updateLuckyDayState() { m_luckyDayNode->setVisible(CLuckdayController::getRemainTimes() > 0); }

// --- The slot in the corner: it keeps its place for a box, which no feature puts in so far.

void UiCompoentLuaLayer::resetTimePackageNode() {
    if (!m_timePackageNode) m_timePackageNode = makeEntry("m_timePackageNode", {45, 40});
    m_timePackageNode->removeAllChildren();
    m_timePackageNode->setVisible(false);
}

void UiCompoentLuaLayer::updateDailyActivity() {
    if (!isFunOpenByKey("event_conform_open") || !m_timePackageNode) return;
    // Looked up at each call instead of being kept, since resetTimePackageNode removes the
    // children and a kept pointer would outlive its node.
    if (Node* dot = m_timePackageNode->getChildByTag(kRedDotTag))
        dot->setVisible(DailyActivityManager::getInstance().showTip());
}

void UiCompoentLuaLayer::openTimePackage() {
    // The same key that lets updateDailyActivity touch the dot decides here which view opens and
    // which event is logged.
    if (isFunOpenByKey("event_conform_open")) {
        postEventLog("EventConformHandle");
        openFull("DailyActivityView");
    } else {
        postEventLog(LOG_TIME_REWARD_ENTERANCE);
        openDialog("TimeRewardView");
    }
}

// --- The subscription

bool UiCompoentLuaLayer::checkSubscribeCanBuy() const {
    if (!isFunOpenByKey("subscribe_window")) return false;
    const auto pack = packs().hasItemByType(kSubscriptionPack);
    if (!pack) return false;
    // The month card is found by the id of the pack on sale, so the pack has to be known first.
    const MonthCardRecord card(GlobalDataCtr::getMonthCardInfoList()[pack->id]);
    // A pack without a card record cannot be bought, and the record is tested before it is asked
    // whether the card was bought already.
    return card && !card.getBuy();
}

bool UiCompoentLuaLayer::canSubscribe() const {
    // Stops at the first condition that fails, so the packs are searched only when the feature is
    // open and the building is not locked.
    return isFunOpenByKey("subscribe") && !FunBuildController::checkSpeBuildLock(SPE_BUILD_EXCHANGE_UI) &&
           checkSubscribeCanBuy();
}

void UiCompoentLuaLayer::createSubscribeNode() {
    if (!m_subscribeNode) m_subscribeNode = makeEntry("m_subscribeNode", {45, 40});
    m_subscribeNode->removeAllChildren();
    m_subscribeNode->setVisible(false);
    if (!canSubscribe()) return;
    // Outside the city the picture is drawn all the same and just kept hidden, so showing the node
    // later needs no new drawing.
    m_subscribeNode->setVisible(isInCity());
    drawSubscription();
}

void UiCompoentLuaLayer::drawSubscription() {
    // Keeps a second call from laying another picture over the first; createSubscribeNode gets
    // past it because it has emptied the node.
    if (m_subscribeNode->getChildByTag(kBoxTag)) return;
    NodePtr picture = Node::create();
    picture->setPosition(hudParts::kMiddle);
    picture->setScale(0.9f);
    hudParts::addPicture(*picture, "subscribeIcon.png", 84, {});
    for (const char* effect : {"England_0", "England_1", "England_2"}) hudParts::addParticle(*picture, effect, {});
    m_subscribeNode->addChild(std::move(picture), 0, kBoxTag);
}

// --- Random packs

bool UiCompoentLuaLayer::checkRandomPackageCanBuy() const {
    // Until the pack data has arrived the answer is no, and the list is not read.
    if (!isFunOpenByKey("random_package") || !packs().getHasInitdata()) return false;
    const GiftPacks offers = packs().getExchangeListByShowType(kRandomPacks);
    // Read once, so that all packs are judged at the same moment.
    const double now = getWorldTime();
    return std::any_of(offers.begin(), offers.end(), [now](const GiftPackPtr& pack) { return pack->canBeBought(now); });
}

void UiCompoentLuaLayer::resetRandomPackage() {
    if (!m_randomNode) {
        const Size size = getContentSize();
        m_randomNode = makeEntry("m_randomNode", {size.width - 45, size.height - hudParts::kEntry.height});
    }
    // Emptied so that updateRandomPackageNode, which draws only into a node without children,
    // draws afresh.
    m_randomNode->removeAllChildren();
    updateRandomPackageNode();
}

void UiCompoentLuaLayer::updateRandomPackageNode() {
    const bool isOffered = checkRandomPackageCanBuy();
    // The picture is drawn when a pack is first on offer and stays in the node while it is hidden.
    // Later calls therefore change only the visibility. The node has to exist already.
    if (isOffered && m_randomNode->getChildren().empty()) drawRandomPackage();
    m_randomNode->setVisible(isOffered);
}

void UiCompoentLuaLayer::drawRandomPackage() {
    hudParts::addPlate(*m_randomNode);
    hudParts::addPicture(*m_randomNode, "suiji_xiang_zi.png", 66);
}

void UiCompoentLuaLayer::towardAfterGiftReward(int towardType) {
    constexpr int kGoldCoinCarnival = 1;
    constexpr int kAfterPurchase = 1;
    // Other values of towardType are ignored.
    if (towardType == kGoldCoinCarnival) openDialog("Activity_GoldCoinCarnival", {"57161", kAfterPurchase});
}

// Takes its place from m_rechargeNode, which has to be made before.
void UiCompoentLuaLayer::resetAntiAddictionNode() {
    // The host reminds players of their time itself: the slot stays empty.
    if (!m_aaNode) m_aaNode = makeEntry("m_aaNode", m_rechargeNode->getPosition());
}
