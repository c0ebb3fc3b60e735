// The gold wheel's figure in the city. It leads to the wheel, and after the event to its final ranking.
#include <memory>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "game/controller/ActivityController.h"
#include "game/goldBox/GoldBoxConfig.h"
#include "game/utility/CityFigure.h"
#include "host/CCLoadSprite.h"
#include "host/CommonDevice.h"
#include "host/LuaController.h"

// Two areas, the box and the figure, take touches. onEnterFrame decides ten times a second whether
// the bubble shows, the end of a touch hides it for a while, and a tap opens the screen that fits
// the event's stage.
class ActivityGoldBox : public Layer {
public:
    static std::shared_ptr<ActivityGoldBox> create();

    void onEnter() override;
    bool onTouchBegan(float x, float y) override {
        return isTouchInside(boxArea_, x, y) || isTouchInside(figureArea_, x, y);
    }
    void onTouchEnded(float x, float y) override;
    bool isTap(const Touch& touch) const override { return touch.isWithin(10); }
    void onTap(float x, float y) override;

private:
    bool checkCanOpenActivity();
    bool checkIsInEndRankTime() const;
    void onEnterFrame() { bubble_->setVisible(checkCanOpenActivity() && getWorldTime() >= nextBubble_); }

    Node* boxArea_ = nullptr;
    Node* figureArea_ = nullptr;
    Node* bubble_ = nullptr;
    /// The event's end, 0 until it is known.
    double end_ = ActivityController::getActObj(kGoldBoxEvent).endTime();
    /// The rewards are sent out from this time on.
    double rewardsFrom_ = ActivityController::goldBoxEndTime();
    /// A tap hides the bubble until this time.
    double nextBubble_ = 0;
};

namespace {

const ScreenRows screens{{"ActivityGoldBox", creates<&ActivityGoldBox::create>, {}, Shown::Node}};

}  // namespace

std::shared_ptr<ActivityGoldBox> ActivityGoldBox::create() {
    constexpr int kSheet = 7, kOrder = 2000;
    constexpr float kBox = 150, kFigure = 180, kBoxY = 125, kIconY = 180, kScale = 0.7f;
    constexpr Vec2 kPlaces[] = {{813, 1337}, {960, 1220}, {560, 1736}};

    auto entry = std::make_shared<ActivityGoldBox>();
    // Asks for the event's details when its end isn't known yet. checkCanOpenActivity then looks
    // for the end again at each call until it has one.
    if (entry->end_ <= 0) ActivityController::getActivityDetailInfo();
    CCLoadSprite::doResourceByCommonIndex(kSheet, true);
    entry->addChild(createAngel());
    entry->boxArea_ = addFigureArea(*entry, kBox, kBoxY);
    entry->figureArea_ = addFigureArea(*entry, kFigure, 0);
    const NodePtr bubble = Node::create();
    addFigurePicture(*bubble, "but_03.png", kBoxY, 1.5f);
    addFigurePicture(*bubble, "daily_shortmen.png", kIconY, 0.8f);
    bubble->setVisible(false);
    entry->bubble_ = bubble.get();
    entry->addChild(bubble);

    entry->setTouchEnabled(true);
    // The node itself has no size; touches are tested against the two area nodes.
    entry->setContentSize(0, 0);
    entry->setAnchorPoint(0, 0);
    entry->setScale(kScale);
    entry->setZOrder(kOrder);
    const int race = CCCommonUtilsForLua::RACETYPE();
    // Races 1 and 2 have places of their own, and any other value takes the first: race 2 stands
    // at 560, 1736.
    entry->setPosition(kPlaces[race == 1 || race == 2 ? race : 0]);
    return entry;
}

void ActivityGoldBox::onEnter() {
    // Sets the bubble right away instead of a tenth of a second later.
    onEnterFrame();
    scheduleInScene([this](float) { onEnterFrame(); }, 0.1f);
}

bool ActivityGoldBox::checkCanOpenActivity() {
    if (end_ <= 0) end_ = ActivityController::getActObj(kGoldBoxEvent).endTime();
    // With an end that is still 0 this is false, so an unknown event counts as closed.
    return getWorldTime() < end_;
}

bool ActivityGoldBox::checkIsInEndRankTime() const {
    // A send time of 30 keeps the ranking open for 1800 seconds after rewardsFrom_. Only the upper
    // limit is tested, so this is also true before rewardsFrom_, even while the event runs.
    return rewardsFrom_ > 0 && getWorldTime() < rewardsFrom_ + goldBoxRewardSendTime() * SEC_OF_MIN;
}

void ActivityGoldBox::onTouchEnded(float, float) {
    constexpr int kPause = 30 * SEC_OF_MIN;
    // Half an hour in seconds. onEnterFrame compares against this time, so the bubble returns by
    // itself if the event is still open.
    nextBubble_ = getWorldTime() + kPause;
    bubble_->setVisible(false);
}

void ActivityGoldBox::onTap(float, float) {
    // The event has to be asked about first, because the ranking's check can hold during the event
    // too.
    if (checkCanOpenActivity()) {
        openFull("GoldBoxView", {kGoldBoxEvent});
    } else if (checkIsInEndRankTime()) {
        openFull("GoldBoxEndRankView");
    } else {
        LuaController::flyHint(getLang("105801"));
    }
}
