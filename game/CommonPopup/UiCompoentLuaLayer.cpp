#include "game/CommonPopup/UiCompoentLuaLayer.h"

#include <algorithm>

#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/UpToDate.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "game/UsernameLock/AccountLock.h"
#include "game/blog/BlogNotifications.h"
#include "game/civilization/CivilizationNotifications.h"
#include "game/controller/ActivityController.h"
#include "game/controller/ChapterController.h"
#include "game/controller/ChapterNotifications.h"
#include "game/controller/LiBaoController.h"
#include "game/newuserquest/NewUserQuestController.h"
#include "game/newuserquest/NewUserQuestNotifications.h"
#include "game/utility/UiCompoentParts.h"
#include "game/utility/gameConst.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/SceneId.h"

namespace {

constexpr float IconOffset = 15;
constexpr float libaoOffsetY = 15;
constexpr float kStepY = hudParts::kEntry.height + IconOffset;
constexpr float kStepX = hudParts::kEntry.width + IconOffset;
constexpr float kFirstX = 45, kFirstY = 40;

bool shows(const NodePtr& entry) { return entry && entry->isVisible(); }

const ScreenRows screens{
    {"UiCompoentLuaLayer", creates<&UiCompoentLuaLayer::create>, {}, Shown::Node},
};

}  // namespace

/// An entry that takes taps; `area` is what a finger must hit.
struct UiCompoentLuaLayer::Entry {
    int id;
    NodePtr UiCompoentLuaLayer::*node;
    void (*tap)(UiCompoentLuaLayer& layer);
    NodePtr UiCompoentLuaLayer::*area = node;

    bool isHit(const UiCompoentLuaLayer& layer, float x, float y) const {
        return shows(layer.*node) && shows(layer.*area) && isTouchInside((layer.*area).get(), x, y);
    }
};

/// In the order in which they are asked.
const std::vector<UiCompoentLuaLayer::Entry>& UiCompoentLuaLayer::entries() {
    using Layer = UiCompoentLuaLayer;
    static const std::vector<Entry> all = {
        {1, &Layer::m_rechargeNode, [](Layer& layer) { layer.openGiftPacks(); }},
        {2, &Layer::m_timePackageNode, [](Layer& layer) { layer.openTimePackage(); }},
        {3, &Layer::m_activityPanelNode, [](Layer& layer) { layer.openActivityPanel(); }},
        {7, &Layer::m_blogNode, [](Layer& layer) { layer.openNews(); }},
        {4, &Layer::m_luckyDayNode, [](Layer&) { ActivityController::shouActUIById("57091"); }},
        {5, &Layer::m_subscribeNode, [](Layer&) { openDialog("LuaSubscribeView"); }},
        {6, &Layer::m_randomNode, [](Layer&) { openDialog("RandomLibao"); }},
        {8, &Layer::m_kingCompensateNode, [](Layer&) { openKingRewards(); }},
        {9, &Layer::m_mergeServerNode, [](Layer&) { openFull("MergeServerView"); }},
        {10, &Layer::m_arenaNode, [](Layer&) { openArena(); }},
        {11, &Layer::m_17_wkNode, [](Layer& layer) { layer.openExpedition(); }},
        {14, &Layer::m_heroRouletteNode, [](Layer&) { openFull("HeroGetRotateView"); }},
        {100, &Layer::m_NeutralNode, [](Layer&) { openDialog("ActivityViewPlus", {"57131"}); }},
        {15, &Layer::m_timeLimitBuffNode, [](Layer&) { openDialog("TimeLimitBuffView"); }, &Layer::m_timeLimitBuffBg},
        {18, &Layer::m_newKingdomWarNode, [](Layer&) { openFull("NewKingdomWarView"); }, &Layer::m_newKingdomWarBg2},
        {19, &Layer::m_activityCarnivalNode, [](Layer&) { NewUserQuestController::getInstance().openView(); }},
    };
    return all;
}

std::shared_ptr<UiCompoentLuaLayer> UiCompoentLuaLayer::create(const Dictionary& hostNodes) {
    auto layer = std::make_shared<UiCompoentLuaLayer>();
    layer->initView(hostNodes);
    return layer;
}

void UiCompoentLuaLayer::initView(const Dictionary& hostNodes) {
    const auto place = hostNodes["node"].as<Node>();
    const Size size = place ? place->getContentSize() : Director::getInstance().getWinSize();
    setContentSize(size);
    setAnchorPoint(0, 0);
    setTouchEnabled(true);
    m_UIQuestNode = hostNodes["m_UIQuestNode"].as<Node>();
    m_chapterBaseNode = hostNodes["m_chapterBaseNode"].as<Node>();
    m_rechargeNode =
        makeEntry("m_rechargeNode", {size.width - 60, size.height - hudParts::kEntry.height - libaoOffsetY});
    m_worldFaveNode = makeEntry("m_worldFaveNode", {kFirstX, kFirstY});
    resetLuckyDayNode();
}

NodePtr UiCompoentLuaLayer::makeEntry(std::string_view name, Vec2 at) {
    NodePtr entry = Node::create();
    entry->setName(name);
    entry->setContentSize(hudParts::kEntry);
    entry->setAnchorPoint(0.5f, 0.5f);
    entry->setPosition(at);
    entry->setVisible(false);
    addChild(entry);
    return entry;
}

// --- Life in the scene

void UiCompoentLuaLayer::onEnter() {
    // Again after a refusal, which opens no lock.
    const auto askForLock = [this] { AccountLock::check(tied(this, [this] { isLockKnown_ = true; })); };
    if (!isLockKnown_) askForLock();
    followEnd(
        this, [this] { return !isLockKnown_; }, askForLock);
    scheduleInScene([this](float) { update(); }, 1);
    hasEnter_ = true;
    CCSafeNotificationCenter::observe(this, {GOLDEXCHANGE_LIST_CHANGE, kGiftPacksChanged},
                                      [this] { refreshGiftList(); });
    refreshGiftList();
    CCSafeNotificationCenter::observe(this, MSG_ACTIVITY_INIT, [this] { resetActivityPanelNode(); });
    CCSafeNotificationCenter::observe(this, MSG_REPAY_INFO_INIT, [this] { resetActivityPanelNode(); });
    resetActivityPanelNode();
    CCSafeNotificationCenter::observe(this, kNewsChanged, [this] { refreshViewBlog(); });
    CCSafeNotificationCenter::observe(this, kNewsOpened, [this] { refreshViewBlog(); });
    CCSafeNotificationCenter::observe(this, MSG_GET_TASK_INFO, [this] { refreshChapterMsg(); });
    CCSafeNotificationCenter::observe(this, MSG_carnival_data, [this] { refreshCarnivalTip(); });
    CCSafeNotificationCenter::observe(this, PAYMENT_COMMAND_RETURN,
                                      [this](const Value& packId) { refreshAfterPayment(packId.text()); });
    CCSafeNotificationCenter::observe(this, SET_TASK_NODE, [this](const Value& shown) {
        if (m_chapterNode) m_chapterNode->setVisible(shown.number() == 1);
    });
    createKingCompensate();
    CCSafeNotificationCenter::observe(this, MSG_BATTLE_COMPENSATE, [this] { resetKingCompensate(); });
    CCSafeNotificationCenter::observe(this, UICOMPONENT_QUESTNODE_CHANGE,
                                      [this] { refreshChapgerNode(!ChapterController::getInstance().isOldAccount()); });
    CCSafeNotificationCenter::observe(this, MSG_INTEGRATEICON_REFRESH, [this] { reLoadIconTbl(); });
    createMergeServer();
    createChapterNode();
    update();
    resetTimeLimitBuffNode();
    resetNewKingdomWarNode();
    CCSafeNotificationCenter::observe(this, MSG_TOWARD_AFTER_GIFTREWARD,
                                      [this](const Value& type) { towardAfterGiftReward(type.integer()); });
    CCSafeNotificationCenter::observe(this, kCivilizationRose, [this] { civLevelUp(); });
    reLoadIconTbl();
    NewUserQuestController::getInstance().sendGetQuestData();
    scheduleInScene([this](float) { onEnterFrame(); }, 1);
}

void UiCompoentLuaLayer::onExit() {
    hasEnter_ = false;
    // It stands in the host's node, which stays.
    if (m_chapterNode) std::exchange(m_chapterNode, nullptr)->removeFromParent();
    UiCompoentControoller::getInstance().exit(*this);
}

void UiCompoentLuaLayer::refreshGiftList() {
    resetGoldActivityBox();
    resetTimePackageNode();
    createSubscribeNode();
    resetRandomPackage();
    resetActivityPanelNode();
    resetAntiAddictionNode();
    placeEntries();
}

void UiCompoentLuaLayer::refreshAfterPayment(const std::string& packId) {
    const GiftPackPtr pack = LiBaoController::getInstance().getGoldExchangeItemById(packId);
    const bool isOfPlace = pack && pack->type == GiftPack::kShopPack;
    LiBaoController::getExchangeDataRefersh(isOfPlace ? Value(pack->show_type).integer() : 0);
}

void UiCompoentLuaLayer::update() {
    if (!isVisible()) return;
    updateLuckyDayState();
    updateRandomPackageNode();
    update_17_WK_Node();
    for (const auto& icon : std::vector(iconListDataTbl)) icon->updateEvent();
    placeEntries();
    updateDailyActivity();
    updateCarnivalNode();
}

bool UiCompoentLuaLayer::isInCity() const { return sceneId_ == SCENE_ID_MAIN; }
bool UiCompoentLuaLayer::isInWorld() const { return sceneId_ == SCENE_ID_WORLD; }

void UiCompoentLuaLayer::onSceneChanged(int sceneId) {
    sceneId_ = sceneId;
    m_worldFaveNode->setVisible(isInWorld());
    if (isInWorld()) {
        if (m_mergeServerNode) m_mergeServerNode->setVisible(false);
    } else {
        createMergeServer();
    }
    update_17_WK_Node();
    for (const auto& icon : std::vector(iconListDataTbl)) icon->onSceneChanged(sceneId);
    if (m_subscribeNode) {
        const bool isOffered = isInCity() && canSubscribe();
        if (isOffered) drawSubscription();
        m_subscribeNode->setVisible(isOffered);
    }
    refreshViewBlog();
    refreshArenaNode();
    resetKingCompensate();
    refreshChapgerNode();
    refreshHeroRoulette();
    placeEntries();
}

// --- Places

void UiCompoentLuaLayer::placeEntries() {
    updateDownLeftPos();
    updateRightUpPos();
}

void UiCompoentLuaLayer::updateRightUpPos() {
    const Size size = getContentSize();
    // The box of gift packs stands 10 to the right in its entry.
    const float x = size.width - 50;
    float y = size.height - kStepY;
    for (const NodePtr& entry : {m_rechargeNode, m_activityCarnivalNode, m_activityPanelNode, m_randomNode}) {
        if (!shows(entry)) continue;
        entry->setPosition(entry == m_rechargeNode ? x - 10 : x, y);
        y -= kStepY;
    }
    for (std::size_t i = 0; i < iconListDataTbl.size(); ++i) {
        if (iconRows_[i]->iconType != IconPlace::RightTop || !shows(iconListDataTbl[i])) continue;
        iconListDataTbl[i]->setPosition(x, y - 5);
        y -= kStepY + 5;
    }
}

void UiCompoentLuaLayer::updateDownLeftPos() {
    // Without the host's quests the entries come down into their place.
    const float foot = m_UIQuestNode && !m_UIQuestNode->isVisible() ? kFirstY - kStepY : kFirstY;
    float y = foot;
    m_downLeftNodeNum = shows(m_chapterNode) ? 1 : 0;
    const auto place = [&](const NodePtr& entry) {
        if (!shows(entry)) return 0;
        entry->setPosition(kFirstX, y);
        y += kStepY;
        return 1;
    };
    for (const NodePtr& entry : {m_timePackageNode, m_17_wkNode, m_subscribeNode, m_blogNode})
        m_downLeftNodeNum += place(entry);
    refreshHeroRoulette();
    for (const NodePtr& entry :
         {m_heroRouletteNode, m_kingCompensateNode, m_mergeServerNode, m_arenaNode, m_NeutralNode})
        place(entry);
    for (std::size_t i = 0; i < iconListDataTbl.size(); ++i) {
        if (iconRows_[i]->iconType == IconPlace::LeftColumn) place(iconListDataTbl[i]);
    }

    // The column and the row share the corner: whoever stands in it moves the rest of the row on.
    m_worldFaveNode->setPosition(kFirstX, foot);
    float x = y > foot || shows(m_worldFaveNode) ? kFirstX + kStepX : kFirstX;
    const auto placeInRow = [&](const NodePtr& entry) {
        if (!shows(entry)) return;
        entry->setPosition(x, foot);
        x += kStepX;
    };
    placeInRow(m_luckyDayNode);
    for (std::size_t i = 0; i < iconListDataTbl.size(); ++i) {
        if (iconRows_[i]->iconType == IconPlace::LeftRow) placeInRow(iconListDataTbl[i]);
    }
}

void UiCompoentLuaLayer::reLoadIconTbl() {
    for (const auto& icon : iconListDataTbl) icon->removeFromParent();
    iconListDataTbl.clear();
    iconRows_.clear();
    for (const HudIconRow& row : iconListFileTbl()) {
        const auto icon = row.create(hudParts::kEntry, getContentSize());
        if (!icon) continue;
        icon->setAnchorPoint(0.5f, 0.5f);
        iconListDataTbl.push_back(icon);
        iconRows_.push_back(&row);
        addChild(icon);
    }
    placeEntries();
}

// --- Touches

bool UiCompoentLuaLayer::onTouchBegan(float x, float y) {
    touchType_ = 0;
    touchedIcon_ = nullptr;
    if (!hasEnter_ || PopupViewController::getCurrViewCount() > 0) return false;
    for (const Entry& entry : entries()) {
        if (!entry.isHit(*this, x, y)) continue;
        touchType_ = entry.id;
        return true;
    }
    for (std::size_t i = 0; i < iconListDataTbl.size(); ++i) {
        const auto& icon = iconListDataTbl[i];
        if (!shows(icon) || !icon->takesTouches() || !isTouchInside(icon.get(), x, y)) continue;
        touchedIcon_ = iconRows_[i];
        return true;
    }
    return false;
}

void UiCompoentLuaLayer::onTap(float x, float y) {
    for (const Entry& entry : entries()) {
        if (entry.id == touchType_ && entry.isHit(*this, x, y)) return entry.tap(*this);
    }
    for (std::size_t i = 0; i < iconListDataTbl.size(); ++i) {
        const auto icon = iconListDataTbl[i];
        if (iconRows_[i] == touchedIcon_ && shows(icon) && isTouchInside(icon.get(), x, y)) return icon->touchEvent();
    }
}
