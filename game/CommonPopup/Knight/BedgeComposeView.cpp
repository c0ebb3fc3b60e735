// Composes badges into the next tier, and breaks them up again.
#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "BedgeComposeView_lua_ui.h"
#include "CommonLib/Analytics.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "engine/AnimationManager.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/LayoutSchema.h"
#include "engine/Sprite.h"
#include "game/CommonPopup/Knight/BedgeBagNode.h"
#include "game/utility/KnightTitles.h"
#include "game/utility/Particles.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/FaqHelper.h"
#include "host/FloatingText.h"
#include "host/GuideController.h"
#include "host/KeyValueStore.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/ToolController.h"
#include "host/UIComponent.h"

namespace {

constexpr char kComposeStep[] = "Bedge_Compose", kSelectStep[] = "Bedge_Sel";

// The screen on which a chosen badge is worked on. BEDGE_COMPOSE_MSG brings the choice, the button
// asks for a number, and send starts the work. Two things then have to finish in either order: the
// host's answer, kept in isAnswered_, and the animation, kept in hasPlayed_. answered and
// onAnimationClose each set their own flag and copy the other into the bench's canChange, so the
// later of them frees the bag again.
class BedgeComposeView : public PopupBaseView {
public:
    static std::shared_ptr<BedgeComposeView> create(int type);

    void onEnter() override;
    void onClickTab1();
    void onClickTab2() { turnTo(false); }
    void onClickComposeBtn();
    void onHelpBtnClick() { FaqHelper::showSingleFAQ("45225"); }
    void onAnimationClose();
    Node* getGuideNode(std::string_view key) override;

    std::shared_ptr<BedgeComposeView_lua_ui> ui;

private:
    void showTab(bool composes);
    void turnTo(bool composes);
    void clearSlots();
    void choose(const Value& badge);
    void showPair();
    void showParts();
    /// All that are free, in pairs; the very first time one pair, to show what it does.
    int usualCount() const;
    void showCount();
    // Brings a number into what the mode can use. Composing takes whole pairs and at least one: 5
    // becomes 4, and 0 or 1 becomes 2. Taking apart starts from 1.
    int fitted(int count) const { return bench_->composes ? std::max(2, count) / 2 * 2 : std::max(1, count); }
    bool isRefused() const;
    void send();
    void answered();
    void burst();
    void showResult(int badge);
    void tell(Node& place, Node& holder, const std::string& text);

    std::shared_ptr<BadgeBench> bench_ = std::make_shared<BadgeBench>();
    // Belongs to m_bagNode, to which create adds it; this is just a way to reach it.
    BedgeBagNode* bag_ = nullptr;
    /// The chosen one, 0 for none, and how many go into the work.
    int badge_ = 0, count_ = 0;
    /// How many were held when the work began.
    int heldBefore_ = 0;
    bool isAnswered_ = true, hasPlayed_ = true;
    /// What the tutorial asked for last.
    std::string guideKey_;
};

const ScreenRows screens{
    {"BedgeComposeView", creates<&BedgeComposeView::create>, {1}, Shown::Full},
    {"BedgeComposeView.decompose", creates<&BedgeComposeView::create>, {2}, Shown::Full},
};

int heldOf(int badge) { return ToolController::getToolInfoByIdForLua(badge).getCNT(); }

/// What is yet to be made.
void pulse(Node& icon) {
    constexpr float kHalf = 0.5f;
    // Never ends by itself, so whoever sets a fixed opacity has to stop the icon's actions first,
    // as tell does.
    icon.runAction(actions::repeatForever(actions::sequence({actions::fadeTo(kHalf, 0), actions::fadeTo(kHalf, 180)})));
}

// Adds to what the holder already has, so the slots have to be cleared before. Badge 0 empties the
// name and adds no icon.
void showBadge(Node& holder, Label& name, int badge, float size, bool isPromised) {
    name.setString(badge > 0 ? badgeShortName(badge) : std::string());
    const auto icon = badge > 0 ? createBadgeIcon(badge, size) : nullptr;
    if (!icon) return;
    if (isPromised) pulse(*icon);
    holder.addChild(icon);
}

/// Draws a line from a side slot to the middle one.
void join(Node& line, const Node& side, const Node& middle) {
    // With the side at (0, 0) and the middle at (30, 40) the line gets a length of 50 and a
    // rotation of about -53 degrees. The sign is turned because atan2 counts anticlockwise.
    const Vec2 way = middle.getPosition() - side.getPosition();
    line.setPosition(side.getPosition());
    line.setContentSize(std::hypot(way.x, way.y), line.getContentSize().height);
    line.setRotation(-std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
}

std::shared_ptr<BedgeComposeView> BedgeComposeView::create(int type) {
    auto view = std::make_shared<BedgeComposeView>();
    if (!BedgeComposeView_lua_ui::create(*view)) return nullptr;
    view->setTitleName("");
    // Has to come before the bag is created, which lists only ids found in this set. Ids that are
    // already in it from an earlier visit change nothing.
    for (const std::string& badge : splitString(KnightTitleController::DrogenStoneIds(), ";"))
        UnlockedBadges::getInstance().ids.insert(badge);
    const BedgeComposeView_lua_ui& ui = *view->ui;
    join(*ui.m_lLine, *ui.m_lNode, *ui.m_midHNode);
    join(*ui.m_rLine, *ui.m_rNode, *ui.m_midHNode);
    const auto bag = BedgeBagNode::create(view->bench_, ui.m_bagNode->getContentSize());
    view->bag_ = bag.get();
    ui.m_bagNode->addChild(bag);
    // Type 2 opens with taking apart, any other with composing. turnTo isn't needed, as there is
    // no choice yet to clear.
    view->showTab(type != 2);
    return view;
}

void BedgeComposeView::onEnter() {
    constexpr int kBesideBadges = 4;
    UIComponent::showEquipOrBagBtn(kBesideBadges);
    atExit([] { UIComponent::showEquipOrBagBtn(0); });
    CCSafeNotificationCenter::observe(this, BEDGE_COMPOSE_MSG, [this](const Value& badge) { choose(badge); });
    CCSafeNotificationCenter::observe(this, MSG_BEDGE_UPDATE, [this] { answered(); });
    CCSafeNotificationCenter::observe(this, MAG_TOOLNUMSELVIEW_CALLBACK, [this](const Value& count) {
        // Flowers are counted so, too.
        if (!isRunning()) return;
        // The number comes from the number screen that onClickComposeBtn opened. It is fitted
        // before it is shown, so that the label and the request agree.
        count_ = fitted(count.integer());
        showCount();
        send();
    });
    // If an animation was still under way, the bag stays locked and the button as it was until
    // onAnimationClose.
    bench_->canChange = hasPlayed_;
    if (hasPlayed_) ui->m_composeBtn->setEnabled(false);
}

void BedgeComposeView::showTab(bool composes) {
    bench_->composes = composes;
    // The tab of the current mode is disabled, so a second tap on it can't throw the choice away.
    ui->m_tab1->setEnabled(!composes);
    ui->m_tab2->setEnabled(composes);
    CCCommonUtilsForLua::setButtonTitle(ui->m_composeBtn, getLang(composes ? "160303" : "160304"));
}

void BedgeComposeView::turnTo(bool composes) {
    showTab(composes);
    clearSlots();
    badge_ = 0;
    ui->m_composeBtn->setEnabled(false);
    // Takes the mark off in the bag and its cells. Our own choose drops messages while work is
    // under way, which is why the slots, the badge and the button are reset directly above.
    CCSafeNotificationCenter::postNotification(BEDGE_COMPOSE_MSG, "0");
    ui->m_markLSpr->setVisible(false);
    ui->m_markRSpr->setVisible(false);
}

void BedgeComposeView::onClickTab1() {
    turnTo(true);
    // showParts makes these arrows visible for taking apart, so they have to be hidden on the way
    // back to composing.
    for (Node* arrow : {ui->m_cr1Spr, ui->m_cr2Spr, ui->m_cr3Spr, ui->m_cr4Spr}) arrow->setOpacity(0);
}

void BedgeComposeView::clearSlots() {
    for (Node* holder : {ui->m_s1BedgeNode, ui->m_s2BedgeNode, ui->m_pBedgeNode}) holder->removeAllChildren();
    for (Label* name : {ui->m_s1TitleLabel, ui->m_s2TitleLabel, ui->m_pTitleLabel, ui->m_numLabel}) name->setString("");
}

void BedgeComposeView::choose(const Value& badge) {
    // The slots must keep the badge that is being worked on until both the answer and the
    // animation are through.
    if (!bench_->canChange) return;
    if (!badge) return ui->m_composeBtn->setEnabled(false);
    badge_ = badge.integer();
    clearSlots();
    // Comes before showPair, which may disable the button again when fewer than two are held.
    ui->m_composeBtn->setEnabled(badge_ != 0);
    if (badge_ == 0) return;
    if (bench_->composes) showPair();
    else showParts();
    showCount();
}

void BedgeComposeView::showPair() {
    constexpr float kSide = 75, kMiddle = 120;
    const bool isPair = heldOf(badge_) >= 2;
    showBadge(*ui->m_s1BedgeNode, *ui->m_s1TitleLabel, badge_, kSide, false);
    showBadge(*ui->m_s2BedgeNode, *ui->m_s2TitleLabel, badge_, kSide, false);
    showBadge(*ui->m_pBedgeNode, *ui->m_pTitleLabel, bench_->target(badge_), kMiddle, true);
    ui->m_markLSpr->setVisible(true);
    ui->m_markRSpr->setVisible(isPair);
    // With one badge held the second slot keeps its name but loses its icon, and the button is
    // off: the player sees what is missing.
    if (!isPair) ui->m_s2BedgeNode->removeAllChildren();
    ui->m_composeBtn->setEnabled(isPair);
    count_ = usualCount();
}

void BedgeComposeView::showParts() {
    constexpr float kSide = 75, kMiddle = 120;
    constexpr std::uint8_t kShown = 225;
    const int part = bench_->target(badge_);
    showBadge(*ui->m_pBedgeNode, *ui->m_pTitleLabel, badge_, kMiddle, false);
    showBadge(*ui->m_s1BedgeNode, *ui->m_s1TitleLabel, part, kSide, true);
    showBadge(*ui->m_s2BedgeNode, *ui->m_s2TitleLabel, part, kSide, true);
    for (Node* arrow : {ui->m_cr1Spr, ui->m_cr2Spr, ui->m_cr3Spr, ui->m_cr4Spr}) arrow->setOpacity(kShown);
    // One is enough to take apart, so the button stays as choose left it and the number starts at
    // 1.
    count_ = 1;
}

int BedgeComposeView::usualCount() const {
    constexpr char kHasChosen[] = "sel";
    // Badges in the worn title don't count as free. With 6 held and one worn, 5 are free and the
    // usual count is 4.
    const int free = heldOf(badge_) - KnightTitleController::GetUseBedgeById(badge_);
    if (KeyValueStore::boolean(kHasChosen)) return free / 2 * 2;
    // This call uses up the first time, even if it returns 0 for want of a pair. Calling the
    // method just to look would therefore change what the player sees.
    KeyValueStore::set(kHasChosen, true);
    return free < 2 ? 0 : 2;
}

void BedgeComposeView::showCount() {
    // Composing shows how many badges will come out, not how many go in: a count of 6 reads "3".
    ui->m_numLabel->setString(std::to_string(bench_->composes ? count_ / 2 : count_));
}

void BedgeComposeView::onClickComposeBtn() {
    // In this tutorial step the work starts at once with the count from choose, without the number
    // screen.
    if (guideKey_ == kComposeStep) return send();
    if (GuideController::isInTutorial() || badge_ == 0 || isRefused()) return;
    LuaController::openPopViewInLua({{"name", "ToolNumSelectView"},
                                     {"itemId", std::to_string(badge_)},
                                     {"opFrom", bench_->composes ? "21" : "22"},
                                     {"targetId", ""}});
}

bool BedgeComposeView::isRefused() const {
    const std::string refusal = bench_->refusal(badge_, true);
    // The test also tells the player, so each call with a refusal lets a hint fly.
    if (!refusal.empty()) CCCommonUtilsForLua::flyHint(refusal);
    return !refusal.empty();
}

void BedgeComposeView::send() {
    // Checked again although the button did so before, because the counts may have changed while
    // the number screen was open.
    if (badge_ == 0 || isRefused()) return;
    if (guideKey_ == kComposeStep) CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, kComposeStep);
    // A second request can't go out until the first has been answered; the exchange tests and sets
    // the flag in one step.
    if (std::exchange(isAnswered_, false)) {
        // The amount is kept apart because the answer may arrive within the calls below and lower
        // count_, while the statistic has to give the number that was sent. Fitting again turns a
        // usual count of 0 into 2.
        const int amount = count_ = fitted(count_);
        // Must be read before the request, as answered compares with it to recognise a refusal.
        heldBefore_ = heldOf(badge_);
        if (bench_->composes) KnightTitleController::startComposeBedge(badge_, count_);
        else KnightTitleController::startDecBedge(badge_, count_);
        sendAdjustStatistic(bench_->composes ? "ComposeTalisman" : "DecomposeTalisman",
                            Dictionary{{"bedgeId", badge_}, {"amount", amount}});
    }
    // Also when the host has answered already.
    bench_->canChange = false;
    // Doesn't restart an animation that is still playing.
    if (std::exchange(hasPlayed_, false))
        ui->mAnimationManager->runAnimationsForSequenceNamed(bench_->composes ? "compose" : "uncompose");
}

/// Counts have changed, by this work or from elsewhere; or the work was refused.
void BedgeComposeView::answered() {
    constexpr float kUntilResult = 0.5f;
    const int held = heldOf(badge_);
    // An open request that leaves the count unchanged was refused. If 4 of 6 were composed, 2 are
    // held against 6 before, so the result is shown.
    const bool isRefusal = !std::exchange(isAnswered_, true) && held == heldBefore_;
    bench_->canChange = hasPlayed_;
    if (badge_ == 0 || isRefusal) return;
    burst();
    scheduleOnce([this, badge = badge_] { showResult(badge); }, kUntilResult);
    // The next round can't use more than is left. After composing 6 with 3 left the count becomes
    // 2; in taking apart it would become 3.
    if (count_ > held) count_ = bench_->composes ? held / 2 * 2 : held;
    showCount();
}

void BedgeComposeView::onAnimationClose() {
    hasPlayed_ = true;
    // An animation that ends before the answer leaves the bag locked; answered then frees it.
    bench_->canChange = isAnswered_;
}

/// From the badges that were used to those that were made.
void BedgeComposeView::burst() {
    constexpr int kUsed = 4, kMade = 8;
    ui->m_parNode->removeAllChildren();
    const auto add = [this](const std::string& name, int count, const std::vector<Node*>& places) {
        for (const Node* place : places) addParticles(*ui->m_parNode, name, count, 1, place->getPosition());
    };
    const std::vector<Node*> sides{ui->m_lNode, ui->m_rNode}, middle{ui->m_midHNode};
    // The direction turns with the mode: composing starts at both sides and ends in the middle,
    // taking apart the other way round.
    add("Crown_", kUsed, bench_->composes ? sides : middle);
    add("CollectionIn_", kMade, bench_->composes ? middle : sides);
}

/// Another one may have been chosen meanwhile.
void BedgeComposeView::showResult(int badge) {
    ui->m_parNode->removeAllChildren();
    // badge is the one that was worked on when the result was scheduled. If the slots now hold
    // another, its icons must not be announced as made.
    if (badge_ != badge) return;
    const std::string made = CCCommonUtilsForLua::getNameById(bench_->target(badge_));
    if (bench_->composes) return tell(*ui->m_midHNode, *ui->m_pBedgeNode, getLang("111663", made));
    tell(*ui->m_lNode, *ui->m_s1BedgeNode, getLang("160375", made));
    tell(*ui->m_rNode, *ui->m_s2BedgeNode, getLang("160375", made));
}

/// What was made swells while its name rises.
void BedgeComposeView::tell(Node& place, Node& holder, const std::string& text) {
    constexpr Color3 kMade{235, 146, 0};
    constexpr float kSwells = 0.3f;
    constexpr std::uint8_t kShown = 225;
    CCCommonUtilsForLua::flyUiResText(text, place, {}, kMade);
    // A copy of the list, shared with the callback below. It keeps the icons alive even if
    // clearSlots removes them from the holder before the swelling ends.
    const std::vector<NodePtr> icons = holder.getChildren();
    for (const NodePtr& icon : icons) {
        // The endless pulse would overwrite the opacity set next; pulseAgain brings it back after
        // 0.6 seconds.
        icon->stopAllActions();
        icon->setOpacity(kShown);
    }
    const auto pulseAgain = [icons] {
        for (const NodePtr& icon : icons) pulse(*icon);
    };
    holder.runAction(
        actions::sequence({actions::scaleTo(kSwells, 2), actions::scaleTo(kSwells, 1), actions::call(pulseAgain)}));
}

Node* BedgeComposeView::getGuideNode(std::string_view key) {
    constexpr float kTablet = layout::kTabletScale;
    if (key == "AC_back") return UIComponent::popupReturnBtn().get();
    if (key != kComposeStep && key != kSelectStep) return nullptr;
    // Remembered beyond this call: onClickComposeBtn and send behave differently while the compose
    // step is the last one asked for.
    guideKey_ = key;
    if (key == kSelectStep) return bag_->getGuideNode();
    Button* button = ui->m_composeBtn;
    if (!CCCommonUtilsForLua::isIosAndroidPad()) return button;
    // On tablets the tutorial gets a larger area at the button's position instead of the button.
    // The parent owns it, which keeps the returned pointer valid.
    const NodePtr area = Node::create();
    area->setAnchorPoint(0.5f, 0.5f);
    area->setContentSize(button->getContentSize().width * kTablet, button->getContentSize().height * kTablet);
    area->setPosition(button->getPosition());
    button->getParent()->addChild(area);
    return area.get();
}

}  // namespace
