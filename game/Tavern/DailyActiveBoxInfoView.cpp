// What is in a box of the day's points, and whether it can be opened.
#include "CommonLib/Lang.h"
#include "CommonLib/Random.h"
#include "CommonLib/Screens.h"
#include "engine/Director.h"
#include "engine/Effects.h"
#include "game/utility/Particles.h"
#include "game/utility/QuestRewardInfoView.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/DailyActiveController.h"
#include "host/SoundController.h"

namespace {

// Every text and button depends on the box's state, which is looked up again at each reload and at
// the click instead of being kept. An earned box is celebrated and can be taken, a taken one can
// only be closed, and for any other the button is disabled.
class DailyActiveBoxInfoView : public PanelPopup {
public:
    /// `place` counts from 1.
    static std::shared_ptr<DailyActiveBoxInfoView> create(int box, int place);

    void onEnter() override;
    void onOkClick();

    std::shared_ptr<DailyActiveBoxInfoView_v2_ui> ui;

private:
    /// Nothing when the day has no such box any more.
    std::optional<DailyActiveBox> box() const;
    void reloadData();
    void celebrate();
    void firework();

    int box_ = 0;
    int place_ = 0;
    // The running series of bursts, kept so that a new celebration can stop the old one.
    int fireworks_ = 0;
};

const ScreenRows screens{{"DailyActiveBoxInfoView", creates<&DailyActiveBoxInfoView::create>, {2, 2}}};

std::shared_ptr<DailyActiveBoxInfoView> DailyActiveBoxInfoView::create(int box, int place) {
    constexpr int kSheets = 502;
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    auto view = std::make_shared<DailyActiveBoxInfoView>();
    // Must be set before box() is asked below, which searches by this number.
    view->box_ = box;
    view->place_ = place;
    if (!view->box() || !DailyActiveBoxInfoView_v2_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_touchNode, Closes::ReleasedOutside, kLessThan20);
    return view;
}

// Returns a copy, so the caller's box stays valid even if the controller's boxes change meanwhile.
std::optional<DailyActiveBox> DailyActiveBoxInfoView::box() const {
    const auto boxes = DailyActiveController::boxes();
    const auto* found = findIn(boxes, box_);
    return found ? std::optional(*found) : std::nullopt;
}

void DailyActiveBoxInfoView::onEnter() {
    CCSafeNotificationCenter::observe(this, DAILYQEUST_BOX_INIT, [this] { reloadData(); });
    reloadData();
}

void DailyActiveBoxInfoView::reloadData() {
    const auto box = this->box();
    // A notification may come after the day's boxes were replaced; then there is nothing left to
    // show.
    if (!box) return closeSelf();
    const bool isEarned = box->state == BOX_COMPLETE, isTaken = box->state == BOX_GET_REWARD;
    ui->m_titleTTF->setVisible(!isEarned);
    ui->m_titleTTF->setString(isTaken ? getLang("133109") : getLang("133267", place_));
    ui->m_congratureNode->setVisible(isEarned);
    ui->m_congratuTTF->setString(getLang("107502"));
    CCCommonUtilsForLua::setButtonTitle(ui->m_okBtn, getLang(isTaken ? "101312" : "137403"));
    // A taken box keeps its button enabled, since onOkClick then merely closes the dialog.
    ui->m_okBtn->setEnabled(isEarned || isTaken);
    ui->setTableViewDataSource<QuestRewardInfoCell>(ui->m_listNode, readRewards(box->reward));
    // Runs at each reload while the box is still waiting, so celebrate must cope with being called
    // repeatedly.
    if (isEarned) celebrate();
}

void DailyActiveBoxInfoView::celebrate() {
    constexpr int kBursts = 5;
    constexpr float kApart = 0.2f;
    for (int i = 1; i <= 6; ++i) {
        const NodePtr shine = addParticle(*ui->m_congratureNode, "DailyActivity_" + std::to_string(i));
        if (!shine) continue;
        // Finished effects remove themselves; otherwise each celebration would leave its nodes
        // behind.
        if (const auto particle = std::dynamic_pointer_cast<Particle>(shine)) particle->setAutoRemoveOnFinish(true);
        const Size size = ui->m_congratureNode->getContentSize();
        // Effects 1 to 3 go to the left edge and 4 to 6 to the right. With a width of 500 that is
        // x = 50 and x = 450.
        shine->setPosition(size.width * (i <= 3 ? 0.1f : 0.9f), size.height / 2);
    }
    // Without this a reload during the fireworks would run two series at once, and the number of
    // the first would be lost.
    unschedule(fireworks_);
    fireworks_ = scheduleInScene(
        [this, left = kBursts](float) mutable {
            firework();
            // The count lives in the function itself: it starts at 5, and the fifth burst brings
            // it to 0 and ends the series.
            if (--left == 0) unschedule(fireworks_);
        },
        kApart);
    SoundController::playEffects("daily_active_effect");
}

void DailyActiveBoxInfoView::firework() {
    const Size window = Director::getInstance().getWinSize();
    const auto anywhere = [](float length) { return static_cast<float>(randomBelow(static_cast<int>(length))); };
    // Chosen once, so that all four effects burst from the same point.
    const Vec2 at{anywhere(window.width), anywhere(window.height)};
    for (const char* effect : {"Fireworks_1", "Fireworks_2", "Fireworks_3", "Fireworks_4"}) {
        const NodePtr spark = addParticle(*this, effect);
        if (!spark) continue;
        if (const auto particle = std::dynamic_pointer_cast<Particle>(spark)) particle->setAutoRemoveOnFinish(true);
        // The point is in window coordinates, but the spark is a child of this dialog.
        spark->setPosition(convertToNodeSpace(at));
    }
}

void DailyActiveBoxInfoView::onOkClick() {
    // The state is checked again because it may have changed since the button was drawn. The
    // dialog closes without waiting for the reward.
    if (const auto box = this->box(); box && box->state == BOX_COMPLETE) DailyActiveController::getBoxReward(box_);
    closeSelf();
}

}  // namespace
