/*
 * Lays out milestones side by side, each a node with its stretch of the bar and a box for the
 * reward. The view creates the nodes, places them and scrolls to the first that matters;
 * afterwards each node follows the points and claims through notifications by itself. A tap on a
 * box opens its reward at once if the definition is cached, otherwise when the answer arrives.
 * What the popup's button then does depends on whether the reward is taken, reached or still
 * locked.
 */
#include "game/fortress/FortressProView.h"

#include <algorithm>
#include <array>
#include <utility>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "FortressProNode_ui.h"
#include "FortressProView_ui.h"
#include "engine/Effects.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/fortress/FortressController.h"
#include "game/fortress/FortressNotifications.h"
#include "game/utility/Particles.h"
#include "game/utility/RewardShowAndGetView.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/ExpeditionValues.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/ParticleController.h"
#include "host/PopupViewController.h"
#include "host/RewardData.h"

namespace {

// The width of one milestone. The places of the nodes, the sparks along the bar and the scroll
// offset are all reckoned with it, so they must change together.
constexpr float kStep = 166;

/// At the end of a bar that grows.
void addSparks(Node* to) {
    constexpr std::array<Color4, 3> kColors{{{255, 200, 100, 100}, {255, 200, 0, 100}, {255, 255, 255, 100}}};
    // Each colour belongs to one effect, "Loading_1" to "Loading_3". An effect that can't be made
    // is left out, and the others still show.
    for (std::size_t i = 0; i < kColors.size(); ++i) {
        const auto sparks =
            std::dynamic_pointer_cast<Particle>(ParticleController::createParticle("Loading_" + std::to_string(i + 1)));
        if (!sparks) continue;
        sparks->setColors(kColors[i], {0, 0, 0, 0});
        to->addChild(sparks);
    }
}

}  // namespace

class FortressProNode : public Node {
public:
    explicit FortressProNode(FortressMilestone milestone) : milestone_(std::move(milestone)) {}

    static std::shared_ptr<FortressProNode> create(const FortressMilestone& milestone, bool isSpecial);
    /// The player is on his way to it, or has not taken its reward yet.
    bool shouldBeShow() const;
    void refreshView();
    void onEnter() override;
    bool onTouchBegan(float x, float y) override { return isTouchInside(ui->m_touchNode, x, y); }
    void onTap(float x, float y) override;

    std::shared_ptr<FortressProNode_ui> ui;

private:
    // Read from the controller at each call, by the player's or the alliance's points as the type
    // says, so a refresh needs no stored score.
    double now() const { return expedition().pointsFor(milestone_.type); }
    void showBox(bool isReached);
    void showRwdGetView();

    // A copy of its own, so the node doesn't depend on the list it was made from.
    const FortressMilestone milestone_;
    /// A tap waits for the reward's definition.
    bool isWaiting_ = false;
};

std::shared_ptr<FortressProNode> FortressProNode::create(const FortressMilestone& milestone, bool isSpecial) {
    auto node = std::make_shared<FortressProNode>(milestone);
    if (!FortressProNode_ui::create(*node)) return nullptr;
    node->setTouchEnabled(true);
    node->ui->m_box->setScale(isSpecial ? 1.1f : 0.9f);
    node->refreshView();
    return node;
}

// Besides the points, a node listens only for the claims of its own kind, personal or alliance.
void FortressProNode::onEnter() {
    CCSafeNotificationCenter::observe(
        this,
        {kFortressPoints, milestone_.type == FortressMilestone::kPersonal ? kFortressMyReward : kFortressAllReward},
        [this] { refreshView(); });
    CCSafeNotificationCenter::observe(this, MSG_GET_REWARD_DETAIL_BACK, [this](const Value& reward) {
        if (isWaiting_ && reward.text() == milestone_.reward) showRwdGetView();
    });
}

// From 100 to 300 points, the answer is no at 50, yes at 200, and at 400 yes only until the reward
// is taken.
bool FortressProNode::shouldBeShow() const {
    if (now() < milestone_.bottom) return false;
    return now() < milestone_.target || !expedition().isHasGetReward(milestone_.id);
}

void FortressProNode::refreshView() {
    // The share of the way from the previous target to this one, kept between 0 and 1. From 100 to
    // 300 with 150 points, 50 of 200 are done: the bar stands at 25 percent and the sparks 41.5 to
    // the right of its start.
    const double span = milestone_.target - milestone_.bottom, done = std::max(0.0, now() - milestone_.bottom);
    // Two milestones at the same points are reached together.
    const auto part = static_cast<float>(span > 0 ? std::min(1.0, done / span) : now() >= milestone_.target);
    ui->m_topLabel->setString(CC_ITOA_K(milestone_.target));
    if (milestone_.bottom == 0) ui->m_bottomLabel->setString("0");
    ui->m_bar->setPercentage(part * 100);

    ui->m_parNode->removeAllChildren();
    ui->m_parNode->setPosition(ui->m_bar->getPosition().x + kStep * part, ui->m_bar->getPosition().y);
    // Sparks show only on the stretch where the points now stand, not on full ones or those still
    // ahead.
    const bool isUnderWay = part < 1 && now() >= milestone_.bottom;
    ui->m_parNode->setVisible(isUnderWay);
    if (isUnderWay) addSparks(ui->m_parNode);
    showBox(part >= 1);
}

// A box has three looks: grey before it is reached, glowing while its reward waits, and with
// another picture and no glow once taken. Old effects are removed first, or they would pile up
// with each refresh.
void FortressProNode::showBox(bool isReached) {
    const bool isClaimed = expedition().isHasGetReward(milestone_.id);
    for (Node* effects : {ui->m_boxParNode, ui->m_boxParNode2}) effects->removeAllChildren();
    ui->m_boxParNode2->setScale(0.8f);
    ui->m_box->setFrame(isClaimed ? "ActivityBox_3.png" : "ActivityBox_1.png");
    CCCommonUtilsForLua::setSpriteGray(ui->m_box, !isReached);
    if (isClaimed || !isReached) return;
    for (const char* glow : {"Feedback_2", "Feedback_3", "Feedback_4"}) addParticle(*ui->m_boxParNode, glow);
    addParticle(*ui->m_boxParNode2, "Feedback_1");
}

void FortressProNode::onTap(float x, float y) {
    if (!isTouchInside(ui->m_touchNode, x, y)) return;
    if (!GlobalData::getCachedRewardData(milestone_.reward).empty()) return showRwdGetView();
    // Set before the request, so the answer finds the node waiting.
    isWaiting_ = true;
    GlobalData::checkAndRequestRewardData(milestone_.reward);
}

// Reached from a tap or from the answer to a request. Without rewards or a popup it stops, with
// the wait already ended, so a later tap can try again.
void FortressProNode::showRwdGetView() {
    isWaiting_ = false;
    const auto rewards = rewardsOf(milestone_.reward);
    const auto popup = rewards.empty() ? nullptr : RewardShowAndGetView::create(rewards, getLang(milestone_.name));
    if (!popup) return;
    const std::string target = CC_CMDITOA(milestone_.target);
    const bool lacksScience =
        !milestone_.scienceId.empty() && !expeditionValues::isResearched(milestone_.scienceId, milestone_.scienceLevel);
    popup->setMsgLabel1(getLang("170920", target));
    popup->setMsgLabel2(getLang("150304", CC_CMDITOA(milestone_.value)));
    if (lacksScience) {
        // Replaces the message about the target set above: a missing research is what the player
        // has to see first.
        popup->setMsgLabel1(getLang("170958", getLang(fieldOf(milestone_.scienceId, "name"))));
        popup->setButton1Visible(true);
        popup->setButton1Title(getLang("103658"));
        // The popup keeps this callback, so it holds a plain pointer. A shared one would make the
        // popup own itself and never be freed.
        popup->setButton1CallBack([view = popup.get(), science = milestone_.scienceId] {
            view->closeSelf();
            LuaController::openPopViewInLua({{"name", "SciencePopupView"}, {"scienceId", science}});
        });
    }
    // The order matters: a taken reward also has its target reached, so it must be tested before
    // the claim is offered.
    if (expedition().isHasGetReward(milestone_.id)) {
        popup->setButtonTitle(getLang("164236"));
    } else if (now() >= milestone_.target && !lacksScience) {
        popup->setButtonTitle(getLang("164234"));
        // Holds a copy of the milestone, since the node may be replaced by refreshPro while the
        // popup is open.
        popup->setCalllBack([milestone = milestone_] { FortressController::startGetReward(milestone); });
    } else {
        const char* lack = milestone_.type == FortressMilestone::kPersonal ? "170921" : "170922";
        popup->setButtonTitle(getLang("164235"));
        popup->setCalllBack(
            [hint = lacksScience ? getLang("170959") : getLang(lack, target)] { CCCommonUtilsForLua::flyHint(hint); });
    }
    PopupViewController::addPopupView(popup);
}

std::shared_ptr<FortressProView> FortressProView::create(std::vector<FortressMilestone> milestones) {
    if (milestones.empty()) return nullptr;
    auto view = std::make_shared<FortressProView>();
    if (!FortressProView_ui::create(*view)) return nullptr;
    view->milestones_ = std::move(milestones);
    ScrollView* list = view->ui->m_listNode;
    // The first box can't be dragged away from the left edge.
    list->scrolled = [list] {
        if (list->getContentOffset().x > 0) list->setContentOffset({0, 0});
    };
    view->refreshPro();
    return view;
}

void FortressProView::refreshPro() {
    constexpr float kLeft = 5, kRight = 100;
    constexpr int kInView = 3;
    // Counted from 1, like i in the loop below.
    constexpr std::array kSpecial = {3, 6, 9};
    ui->m_mountNode->removeAllChildren();
    const int count = static_cast<int>(milestones_.size());
    int first = 0;
    for (int i = 1; i <= count; ++i) {
        const auto node = FortressProNode::create(milestones_[i - 1], std::ranges::find(kSpecial, i) != kSpecial.end());
        if (!node) continue;
        node->setPosition(static_cast<float>(i - 1) * kStep, 0);
        if (first == 0 && node->shouldBeShow()) first = i;
        ui->m_mountNode->addChild(node);
    }
    // Keeps the last three boxes in view. Of five milestones, first is at most 3, which gives an
    // offset of -332, two steps. If no node asks to be shown, first stays 0 and the list starts at
    // its left edge.
    if (count >= kInView) first = std::min(first, count - kInView + 1);
    ui->m_listNode->setScrollSize(
        {static_cast<float>(count) * kStep + kLeft + kRight, ui->m_listNode->getContentSize().height});
    ui->m_listNode->setContentOffset({-kStep * static_cast<float>(std::max(0, first - 1)), 0});
}
