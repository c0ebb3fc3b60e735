// The player's quests: the recommended one on top, up to four others below it, and the stage that they count for.
#include <algorithm>
#include <cmath>
#include <memory>
#include <utility>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "QuestViewNewCCB_v2_ui.h"
#include "engine/AnimationManager.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/LayoutSchema.h"
#include "engine/Sprite.h"
#include "game/quest/QuestLook.h"
#include "game/quest/QuestNotifications.h"
#include "game/quest/QuestStageBar.h"
#include "game/quest/QuestViewCell.h"
#include "game/utility/DropRdAni.h"
#include "game/utility/HoldAtTop.h"
#include "game/utility/ParticleFireAni.h"
#include "game/utility/UiCompoentParts.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"
#include "host/GameController.h"
#include "host/GuideController.h"
#include "host/LiBaoController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/ResourceType.h"
#include "host/SoundController.h"
#include "host/UIComponent.h"

// The screen listens to `QuestController` and draws anew on its notices. A claim stores its place
// on the screen in `questList().claimPoint` and sends the request; the change that follows arrives
// in `refreshView`, which draws panel and list and lets the stage bar pick up that point. Taps
// outside the buttons come through a touch layer of its own, mainly for the quest's detail and the
// tutorial. `questList().guideKey` holds the step that the tutorial waits for; `getGuideNode` sets
// it and `endStep` clears it.
class QuestMainView : public PopupBaseView {
public:
    static std::shared_ptr<QuestMainView> create();

    Node* getGuideNode(std::string_view key) override;
    void onRewardBtnClick();
    void onClickStageBtn() { stage_->onClickStageBtn(); }
    void onEnter() override;

    std::shared_ptr<QuestViewNewCCB_v2_ui> ui;

private:
    void addBanner();
    void addTouchArea();
    void tapped(Vec2 at);
    void refreshView(const Value& claimed);
    void updatePanel();
    void drawPanel();
    void drawReward();
    void showRecommended(bool isShown);
    void dropReward(int kind, float tabletScale);
    /// The player did what the tutorial waits for.
    void endStep(const char* key);
    std::vector<QuestInfo> sortQuestInfo() const;
    static std::vector<QuestInfo> newSortQuestInfo();

    // Built in `create` once the layout exists, since it keeps references to this view and to
    // `ui`.
    std::unique_ptr<QuestStageBar> stage_;
    /// The quest that was recommended last.
    QuestInfo m_recommendInfo;
    /// The panel turns to its next quest.
    bool m_refreshAni = false;
    /// The tutorial's step for a claim was passed over once: there is nothing to claim.
    bool m_guideAutoSt = false;
    // Covers the reward button from a claim until the next `refreshView`.
    WaitInterface m_waitInterface;
};

namespace {

constexpr std::size_t kListed = 4;

const ScreenRows screens{{"QuestMainView", creates<&QuestMainView::create>, {}, Shown::Full}};

/// In these steps of the tutorial nothing else may move on the screen.
bool isStillStep() {
    const std::string step = GuideController::getCurGuideID();
    return step == "3076000" || step == "3404300";
}

/// Lets a node reach further down; its top stays.
void growDown(Node& node, float height) {
    // The shift depends on the anchor: for 100 more in height, a node anchored in its middle moves
    // down by 50, one anchored at its top stays, and one anchored at its bottom moves by the full
    // 100.
    const Size size = node.getContentSize();
    node.setContentSize(size.width, size.height + height);
    node.setPositionY(node.getPositionY() - height * (1 - node.getAnchorPoint().y));
}

}  // namespace

std::shared_ptr<QuestMainView> QuestMainView::create() {
    for (const int sheets : {101, 504, 505, 513, 310, 8, 7}) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    CCLoadSprite::loadDynamicResourceByName("quest");
    auto view = std::make_shared<QuestMainView>();
    // Without its layout there is no screen: the caller gets null. All steps below use `ui` and
    // need this one first.
    if (!QuestViewNewCCB_v2_ui::create(*view)) return nullptr;
    view->setTitleName(getLang("107500"));
    view->addBanner();
    view->stage_ = std::make_unique<QuestStageBar>(*view, *view->ui);
    for (Node* place : {view->ui->m_fireNode1, view->ui->m_fireNode2}) place->addChild(ParticleFireAni::create());
    view->addTouchArea();
    // Comes after `addBanner`, which may still lengthen the list.
    holdAtTop(*view->ui->m_listContainer);
    return view;
}

// Shows the shop's banner, or gives its room to the quests, both when the store bar is off and
// when the banner can't be created. In the second case, with a room of 120, the content moves up
// by 120 while background and list grow down by as much, so their lower ends stay where they were.
void QuestMainView::addBanner() {
    if (host::LiBaoController::isStoreBarOn()) {
        if (const NodePtr banner = Screens::getInstance().create("LuaGoldExchangeAdView", {"0", true})) {
            ui->m_advNode->addChild(banner);
            return;
        }
    }
    ui->m_advBaseNode->setVisible(false);
    const float room = ui->m_advBaseNode->getContentSize().height;
    ui->m_viewBaseNode->setPositionY(ui->m_viewBaseNode->getPositionY() + room);
    growDown(*ui->m_viewBg, room);
    growDown(*ui->m_listContainer, room);
}

/// Follows every touch and leaves it to the buttons and the list.
void QuestMainView::addTouchArea() {
    struct Area : TouchLayer {
        // Only the vertical way counts, so scrolling the list is no tap, while a sideways slip
        // still is one.
        bool isTap(const Touch& touch) const override { return std::fabs(touch.way().y) < QuestViewCell::kTapHeight; }
    };
    const auto area = std::make_shared<Area>();
    area->setTouchEnabled(true);
    area->setSwallowsTouches(false);
    area->began = [this](Vec2 at) {
        // The list and the stage matter here only while the tutorial waits for exactly them; the
        // recommended quest can be tapped at any time.
        return isTouchInside(ui->m_recommandBG, at.x, at.y) ||
               (questList().guideKey == "AC_normal" && isTouchInside(ui->m_listContainer, at.x, at.y)) ||
               (questList().guideKey == "AC_stage" && isTouchInside(ui->m_stageGuideNode, at.x, at.y));
    };
    area->tapped = [this](Vec2 at) { tapped(at); };
    addChild(area, 1);
}

void QuestMainView::tapped(Vec2 at) {
    const auto isOn = [at](const Node* node) { return isTouchInside(node, at.x, at.y); };
    // Without a recommended quest no tap counts, not even one for the tutorial. The reward button
    // is left out because it handles its own press and would otherwise open the detail as well.
    if (!m_recommendInfo || isOn(ui->m_btnReward)) return;
    // While the panel turns, `m_recommendInfo` is already the next quest but the old one may still
    // be seen, so a tap would open the wrong detail.
    if (isOn(ui->m_recommandBG) && !m_refreshAni) {
        SoundController::playEffects("ui_confirm");
        openQuestDetail(m_recommendInfo);
    }
    if (isOn(ui->m_listContainer)) endStep("AC_normal");
    if (isOn(ui->m_stageGuideNode)) endStep("AC_stage");
}

void QuestMainView::endStep(const char* key) {
    if (questList().guideKey != key) return;
    // Cleared before the notice goes out: a listener that asks `getGuideNode` for the next step at
    // once sets a new key, and clearing later would wipe that out.
    questList().guideKey.clear();
    CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, key);
}

void QuestMainView::onEnter() {
    // The value is set after a claim and empty otherwise; `refreshView` uses it to decide whether
    // the stage bar has to follow.
    CCSafeNotificationCenter::observe(this, QuestController::kChanged,
                                      [this](const Value& claimed) { refreshView(claimed); });
    CCSafeNotificationCenter::observe(this, QuestController::kStageChanged, [this] { stage_->onUpdateStageInfo(); });
    CCSafeNotificationCenter::observe(this, QuestController::kStageRewardKnown, [this] { stage_->onRetRewardInfo(); });
    // Rows post this when they are claimed. Passing `kTabletScale` gives a scale of 1 in
    // `dropReward`, while the panel's own claim passes 2.
    CCSafeNotificationCenter::observe(
        this, MSG_PLAY_DROP_RD, [this](const Value& kind) { dropReward(enumNumber(kind), layout::kTabletScale); });
    // An empty value means that nothing was claimed, so this leaves the stage bar alone and the
    // next line has to draw it.
    refreshView({});
    stage_->onUpdateStageInfo();
    // Must follow `refreshView`, which shows this text again whenever the list is empty.
    if (isStillStep()) ui->m_noQuestText->setVisible(false);
}

void QuestMainView::refreshView(const Value& claimed) {
    m_waitInterface.remove();
    // The panel goes first: `sortQuestInfo` leaves out the quest in `m_recommendInfo`, which is
    // set here. The other way round, a newly recommended quest could stand in the list as well.
    updatePanel();
    const bool mixesCategories = CCCommonUtilsForLua::isTestPlatformAndServer("Quest_sort");
    std::vector<QuestInfo> listed = mixesCategories ? newSortQuestInfo() : sortQuestInfo();
    ui->m_noQuestText->setVisible(listed.empty());
    ui->m_noQuestText->setString(getLang("107530"));
    const TableView& table = *ui->m_listContainer;
    // Has to be read before the data source is replaced, as it is about the list in which the
    // player made the claim. An empty list doesn't count as one that ended early.
    const bool endedEarly = table.getCellCount() > 0 && table.getContentOffset().y > 0;
    ui->updateTableViewDataSource<QuestViewCell>(ui->m_listContainer, std::move(listed));
    // Without a claim, or in a still step of the tutorial, the stage bar is not touched from here.
    if (!claimed || isStillStep()) return;
    // From a list that didn't fill its place nothing flies to the stage's bar.
    if (endedEarly) stage_->onUpdateStageInfo();
    else stage_->onStageRdUpdate(questList().claimPoint);
}

// Takes the quests with a positive `order2`, except the recommended one, and puts those that are
// no longer in progress first. The list holds at most `kListed` of them.
std::vector<QuestInfo> QuestMainView::sortQuestInfo() const {
    std::vector<QuestInfo> quests;
    for (const Value& record : QuestController::currentAchList()) {
        const QuestInfo quest(record);
        if (quest.order2() > 0 && quest.itemId() != m_recommendInfo.itemId()) quests.push_back(quest);
    }
    // False sorts before true, so the state outweighs the order: a complete quest with `order2` 9
    // stands above an accepted one with 1. Among quests of the same kind the smaller `order2`
    // wins.
    const auto rank = [](const QuestInfo& quest) {
        return std::pair(quest.state() == QuestState::ACCEPT, quest.order2());
    };
    std::stable_sort(quests.begin(), quests.end(),
                     [&](const QuestInfo& a, const QuestInfo& b) { return rank(a) < rank(b); });
    // The minimum keeps `resize` from adding empty quests: 7 are cut to 4, but 2 stay 2.
    quests.resize(std::min(quests.size(), kListed));
    return quests;
}

/// One of each category in turn, then those with a reward to claim first.
std::vector<QuestInfo> QuestMainView::newSortQuestInfo() {
    constexpr const char* kCategories[] = {"speAchArray", "castleAchArray", "worldAchArray", "monsterAchArray",
                                           "otherAchArray"};
    std::vector<QuestInfo> quests;
    std::vector<Array> categories;
    std::size_t longest = 0;
    // `emplace_back` returns the new array, so one pass both collects the categories and finds the
    // number of rounds.
    for (const char* name : kCategories)
        longest = std::max(longest, categories.emplace_back(QuestController::category(name)).size());
    // Round i takes the i-th quest of each category that has one. With 3, 0 and 1 quests in the
    // first three categories and none in the others, the list gets the first of the first, the
    // first of the third, then the second and third of the first.
    for (std::size_t i = 0; i < longest; ++i) {
        for (const Array& category : categories) {
            if (i < category.size() && quests.size() < kListed) quests.emplace_back(category[i]);
        }
    }
    // Works on the quests already chosen, so it changes their order but not the choice. Within
    // both groups the order of the rounds is kept.
    std::stable_partition(quests.begin(), quests.end(),
                          [](const QuestInfo& quest) { return quest.state() == QuestState::COMPLETE; });
    return quests;
}

// Four cases: with no quest the parts of the panel are hidden; the same quest as before only shows
// them again; the very first quest is drawn at once; and a different one is drawn when the
// "Refresh" animation ends.
void QuestMainView::updatePanel() {
    const QuestInfo next = QuestController::getRecommendQuest();
    ui->m_noRecommendTxt->setVisible(!next);
    ui->m_noRecommendTxt->setString(getLang("106220"));
    if (!next) return showRecommended(false);
    // Has to be noted before `m_recommendInfo` is overwritten below.
    const bool isFirst = !m_recommendInfo;
    if (next.is(m_recommendInfo)) return showRecommended(true);
    m_recommendInfo = next;
    if (isFirst) return drawPanel();
    // The callback is set before the animation starts, so that its end can't be missed. If there
    // is no such sequence to run, the panel is drawn directly.
    ui->mAnimationManager->setAnimationCompletedCallback([this] { drawPanel(); });
    m_refreshAni = ui->mAnimationManager->runAnimationsForSequenceNamed("Refresh");
    if (!m_refreshAni) drawPanel();
}

void QuestMainView::showRecommended(bool isShown) {
    for (Node* part : std::initializer_list<Node*>{ui->m_btnReward, ui->m_proNode, ui->m_descTxt, ui->m_rewardNum,
                                                   ui->m_rewardIcon, ui->m_splitString, ui->m_recommentBg})
        part->setVisible(isShown);
}

void QuestMainView::drawPanel() {
    m_refreshAni = false;
    // When this runs at the end of an animation, a later `updatePanel` may have found no quest at
    // all. The text for that case tells, so the parts aren't shown again by mistake.
    showRecommended(!ui->m_noRecommendTxt->isVisible());
    ui->m_questNode->setOpacity(255);
    ui->m_nameTxt->setString(getLang("107528"));
    const bool claims = m_recommendInfo.state() == QuestState::COMPLETE || isReached(m_recommendInfo);
    CCCommonUtilsForLua::setButtonTitle(ui->m_btnReward, getLang(claims ? "107516" : "2000214"));
    CCCommonUtilsForLua::setButtonSprite(ui->m_btnReward, claims ? "btn_green3.png" : "but_blue.png");
    // Undoes the lock that `onRewardBtnClick` sets on a claim.
    ui->m_btnReward->setEnabled(true);
    ui->m_descTxt->setString(m_recommendInfo.name());
    showProgress(m_recommendInfo, *ui->m_progressTxt, *ui->m_progress);
    showQuestIcon(m_recommendInfo, *ui->m_headNode);
    drawReward();
}

static const char* pictureOfResource(int kind) {
    switch (kind) {
        case R_WOOD: return "item400.png";
        case R_FOOD: return "item403.png";
        case R_IRON: return "item402.png";
        case R_STONE: return "item401.png";
        default: return "item406.png";
    }
}

// Shows the one reward that matches the resource the quest is known for. Icon and number stay
// hidden if the quest names no known resource or if its rewards contain none of that type.
void QuestMainView::drawReward() {
    const int kind = shownResource(m_recommendInfo);
    const Array rewards = m_recommendInfo.reward();
    const auto found = std::find_if(rewards.begin(), rewards.end(), [&](const Value& reward) {
        // The test for -1 keeps a quest without a known resource from matching a reward whose type
        // happens to read as -1.
        return kind != -1 && enumNumber(reward.dictionary()["type"]) == kind;
    });
    const bool isKnown = found != rewards.end();
    ui->m_rewardIcon->removeAllChildren();
    ui->m_rewardIcon->setVisible(isKnown);
    ui->m_rewardNum->setVisible(isKnown);
    ui->m_rewardNum->setString("");
    if (!isKnown) return;
    const Size place = ui->m_rewardIcon->getContentSize();
    // The frame is added first, so that the resource's picture lies on top of it.
    for (const char* frame : {"icon_kuang.png", pictureOfResource(kind)})
        hudParts::addScaled(*ui->m_rewardIcon, frame, 0.6F, {place.width / 2, place.height / 2});
    ui->m_rewardNum->setString("+" + CC_ITOA_K((*found).dictionary().number("value")));
}

/// On a tablet the screen itself is larger, too.
void QuestMainView::dropReward(int kind, float tabletScale) {
    const auto shower = DropRdAni::create(kind);
    if (CCCommonUtilsForLua::isIosAndroidPad()) shower->setScale(tabletScale / layout::kTabletScale);
    addChild(shower, 2);
}

void QuestMainView::onRewardBtnClick() {
    // A copy, because closing all popups below may take this screen and its members with it while
    // the quest is still needed for `goToQuestTarget`.
    const QuestInfo quest = m_recommendInfo;
    if (!quest || QuestController::isGettingReward()) return;
    // A claim needs both the complete state and a reached goal. Anything else closes the popups
    // and leads to the place where the quest is done.
    if (quest.state() != QuestState::COMPLETE || !isReached(quest)) {
        PopupViewController::removeAllPopupView();
        QuestController::goToQuestTarget(quest);
        return;
    }
    ui->m_btnReward->setEnabled(false);
    if (const int kind = shownResource(quest); kind != -1) dropReward(kind, 2);
    m_waitInterface.show(ui->m_btnReward);
    const Size button = ui->m_btnReward->getContentSize();
    // Kept in world coordinates, which the stage bar converts into its own space. It is set before
    // the request, since the refresh that answers it reads the point.
    questList().claimPoint = ui->m_btnReward->convertToWorldSpace({button.width / 2, button.height / 2});
    QuestController::getRecommendedReward(quest.itemId());
    CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, "AC_reward");
}

// Gives the tutorial the node to point at and notes the step it waits for. Unknown keys return
// null and leave `guideKey` as it was.
Node* QuestMainView::getGuideNode(std::string_view key) {
    if (key == "AC_reward" && m_recommendInfo.state() != QuestState::COMPLETE) {
        // There is nothing to claim: the tutorial goes on by itself, once.
        if (!std::exchange(m_guideAutoSt, true))
            CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, "AC_reward");
        return nullptr;
    }
    if (key != "AC_back" && key != "AC_reward" && key != "AC_normal" && key != "AC_stage") return nullptr;
    // From here on the touch layer also accepts taps on the list or the stage, and `endStep`
    // reacts to this key alone.
    questList().guideKey = key;
    if (key == "AC_normal") return ui->m_listContainer;
    if (key == "AC_stage") return ui->m_stageGuideNode;
    if (key == "AC_back") {
        // Replaces the plain way back: the tutorial is told first, then the popup goes.
        GuideController::setCallback([] {
            CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, "AC_back");
            PopupViewController::goBackPopupView();
        });
        return UIComponent::popupReturnBtn().get();
    }
    m_guideAutoSt = false;
    GuideController::setCallback(tied(this, [this] { onRewardBtnClick(); }));
    return ui->m_btnReward;
}
