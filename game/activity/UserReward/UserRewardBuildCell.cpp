// The chest of the weekly rewards in the city: open while today's reward waits. It leads to the week's screen.
#include <memory>

#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "engine/Sprite.h"
#include "game/activity/UserReward/UserRewardController.h"
#include "game/activity/UserReward/UserRewardNotifications.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"

namespace {

class UserRewardBuildCell : public Node {
public:
    static std::shared_ptr<UserRewardBuildCell> create();

    void onEnter() override;

private:
    void refresh() const;

    // These point to nodes owned by the tree below this cell. Either chest picture may be null if
    // its sprite couldn't be made.
    Node* base_ = nullptr;
    Node* closed_ = nullptr;
    Node* open_ = nullptr;
};

const ScreenRows screens{{"UserRewardBuildCell", creates<&UserRewardBuildCell::create>, {}, Shown::Node}};

std::shared_ptr<UserRewardBuildCell> UserRewardBuildCell::create() {
    constexpr float kScale = 0.6F;
    constexpr Size kArea{120, 120};
    auto cell = std::make_shared<UserRewardBuildCell>();
    // Attaches a node and hands back a plain pointer to it, which stays valid as the parent now
    // owns it. A missing sprite is passed over and gives null.
    const auto add = [](Node& to, const NodePtr& node) {
        if (node) to.addChild(node);
        return node.get();
    };
    cell->base_ = add(*cell, Node::create());
    cell->base_->setScale(kScale);
    // Hidden until the first refresh, so that no chest appears before its state is known.
    cell->base_->setVisible(false);
    cell->closed_ = add(*cell->base_, CCLoadSprite::createSprite("bigSell_guan.png"));
    cell->open_ = add(*cell->base_, CCLoadSprite::createSprite("bigSell_kai.png"));
    addGlow(*add(*cell->base_, Node::create()));
    const auto button = Button::create("", 0, "", kArea);
    button->setName("m_weekChest");
    // Goes through the controller's event, so the check that the function is open applies to the
    // tap too.
    button->addHandler(kTouchUpInside, [](Node*, int) { userRewards().fireCommonEvent("showPayUserReward", {}); });
    cell->base_->addChild(button);
    return cell;
}

void UserRewardBuildCell::onEnter() {
    // Observed before the data is requested, so the notification that answers the request finds
    // its listener.
    CCSafeNotificationCenter::observe(this, {kUserRewardArrived, kUserRewardTaken}, [this] { refresh(); });
    UserRewardController::getDataInfo();
}

// Runs both when the week arrives and when a reward is taken. Without a week, canGetReward is
// false and the chest shows closed.
void UserRewardBuildCell::refresh() const {
    const bool isOpen = userRewards().canGetReward();
    base_->setVisible(true);
    if (closed_) closed_->setVisible(!isOpen);
    if (open_) open_->setVisible(isOpen);
}

}  // namespace
