// The week of rewards for paying players: its pack, and on each of its days a chest that can be taken on that day only.
#include <algorithm>
#include <array>
#include <memory>
#include <optional>
#include <string>

#include "CommonLib/Analytics.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "UserRewardCell_ui.h"
#include "UserRewardViewBoxCell_ui.h"
#include "UserRewardView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/activity/UserReward/UserRewardController.h"
#include "game/activity/UserReward/UserRewardNotifications.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/ItemTip.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/Notifications.h"

namespace {

constexpr int kDays = UserRewardController::kDays;

// One day's chest with its marks. It keeps no state of its own: showBoxes() pushes the day's state
// into it at each redraw.
class DayBox : public Node {
public:
    static std::shared_ptr<DayBox> create(int day);
    void refresh(bool isTaken, bool isSelected, bool glows) const;

    std::shared_ptr<UserRewardViewBoxCell_ui> ui;
};

class UserRewardCell : public TableViewCell {
public:
    void refreshCell(const RewardEntry& reward) const {
        constexpr float kIcon = 58, kReach = 14.14F, kAboveFinger = 50;
        LibaoCommonFunc::createItemInfoShow(
            reward,
            {.iconNode = ui->m_iconNode, .iconSize = kIcon, .nameLabel = ui->m_nameLabel, .numLabel = ui->m_numLabel});
        std::optional<ItemTip> tip;
        // A tip is built for goods alone; for other kinds of reward the optional goes on empty.
        if (reward.type == R_GOODS) {
            tip = goodsTip(reward.id);
            tip->reach = kReach;
            tip->above = kAboveFinger;
        }
        setItemTip(*ui->m_contentNode, std::move(tip));
    }

    std::shared_ptr<UserRewardCell_ui> ui;
};

class UserRewardView : public PanelPopup {
public:
    static std::shared_ptr<UserRewardView> create();

    void onEnter() override;
    /// On the day where it began, however far the finger went.
    bool isTap(const Touch& touch) const override { return dayAt(touch.start) == dayAt(touch.location); }
    void onTap(float x, float y) override;
    void onGetButtonClick();
    void onBuyButtonClick();

    std::shared_ptr<UserRewardView_ui> ui;

private:
    void addBoxes();
    /// The day whose box lies there; `kDays` beside the boxes.
    int dayAt(Vec2 at) const;
    void showWeek();
    void afterClaim();
    void refresh();
    void showBoxes() const;
    void showRewards();
    void showButtons();

    // Plain pointers to children of m_boxListNode, which keeps the boxes alive. The index is the
    // day, and an entry stays null when its box could not be built, so check before use.
    std::array<DayBox*, kDays> boxes_{};
    /// Nothing before the first record.
    std::optional<int> selected_;
    // The pack on sale as showButtons() last found it; null once the week is bought or when no
    // such pack is found. onBuyButtonClick() pays for this one.
    GiftPackPtr pack_;
};

const ScreenRows screens{{"UserRewardView", creates<&UserRewardView::create>}};

std::shared_ptr<DayBox> DayBox::create(int day) {
    // The names of the days have consecutive text keys, so day 0 reads 9401204 and day 6 reads
    // 9401210.
    constexpr int kSunday = 9401204;
    auto box = std::make_shared<DayBox>();
    if (!UserRewardViewBoxCell_ui::create(*box)) return nullptr;
    box->ui->m_day->setString(getLang(std::to_string(kSunday + day)));
    box->refresh(false, false, false);
    addGlow(*box->ui->m_glow);
    return box;
}

void DayBox::refresh(bool isTaken, bool isSelected, bool glows) const {
    ui->m_closed->setVisible(!isTaken);
    ui->m_taken->setVisible(isTaken);
    ui->m_selected->setVisible(isSelected);
    ui->m_glow->setVisible(glows);
}

std::shared_ptr<UserRewardView> UserRewardView::create() {
    auto view = std::make_shared<UserRewardView>();
    if (!UserRewardView_ui::create(*view)) return nullptr;
    // The resource is loaded before its picture is looked up. Without the picture the view still
    // opens, just with a bare background node.
    CCLoadSprite::loadDynamicResourceByName("ArtUseRes");
    constexpr char kPicture[] = "UserDragonReward.png";
    if (const auto picture = CCLoadSprite::getSF(kPicture) ? CCLoadSprite::createSprite(kPicture) : nullptr) {
        // Mirrored with the layout, so that the picture leaves room for the text.
        picture->setFlippedX(CCCommonUtilsForLua::isFlip());
        view->ui->m_BGNode->addChild(picture);
    }
    view->addBoxes();
    view->watchOutside(view->ui->m_bg);
    return view;
}

void UserRewardView::addBoxes() {
    constexpr float kPitch = 72;
    for (int day = 0; day < kDays; ++day) {
        const auto box = DayBox::create(day);
        if (!box) continue;
        box->setName("m_day" + std::to_string(day));
        // The place follows from the day and not from the number of boxes built: day 3 stands at
        // 216 even if an earlier box is missing.
        box->setPosition(kPitch * static_cast<float>(day), 0);
        boxes_[day] = box.get();
        ui->m_boxListNode->addChild(box);
    }
}

void UserRewardView::onEnter() {
    // The observers are set before the first request, so its answer finds them. A finished payment
    // asks for the week again, and that answer comes back through showWeek() like the first.
    CCSafeNotificationCenter::observe(this, kUserRewardArrived, [this] { showWeek(); });
    CCSafeNotificationCenter::observe(this, kUserRewardTaken, [this] { afterClaim(); });
    CCSafeNotificationCenter::observe(this, PAYMENT_COMMAND_RETURN, [] { UserRewardController::getDataInfo(); });
    UserRewardController::getDataInfo();
}

void UserRewardView::showWeek() {
    const auto& week = userRewards().getWeek();
    if (!week) return;
    // Today is chosen for the first answer only; later ones, such as the one after a payment, keep
    // the day the player is looking at.
    if (!selected_) selected_ = week->curDay;
    refresh();
}

void UserRewardView::afterClaim() {
    const auto& week = userRewards().getWeek();
    if (!week || !selected_) return;
    // Unlike showWeek(), this goes back to the current day even if the player has tapped another
    // one while the claim was under way.
    selected_ = week->curDay;
    refresh();
}

// Needs a week and a selected day: showBoxes() and showRewards() read both without a check, so
// each caller makes sure of them first.
void UserRewardView::refresh() {
    showBoxes();
    showRewards();
    showButtons();
}

void UserRewardView::showBoxes() const {
    const auto& week = *userRewards().getWeek();
    int day = 0;
    for (const DayBox* box : boxes_) {
        const bool isTaken = week.days[day].isTaken;
        // Chests that can still bring something glow. With curDay 3 these are days 3 to 6, or 4 to
        // 6 once today's is taken; past days stay dark, taken or not.
        if (box) box->refresh(isTaken, day == selected_, day > week.curDay || (day == week.curDay && !isTaken));
        ++day;
    }
}

void UserRewardView::showRewards() {
    ui->setTableViewDataSource<UserRewardCell>(ui->m_listTableView, userRewards().getWeek()->days[*selected_].rewards);
}

void UserRewardView::showButtons() {
    const auto& week = userRewards().getWeek();
    // Checked here as well, because onBuyButtonClick() calls this method without going through
    // refresh().
    if (!week || !selected_) return;
    pack_ = week->isBuy ? nullptr : packs().getGoldExchangeItemById(week->exchangeId);
    ui->m_buyButton->setVisible(pack_ != nullptr);
    if (pack_) {
        CCCommonUtilsForLua::setButtonTitle(ui->m_buyButton,
                                            LuaController::getDollarString(pack_->dollar, pack_->product_id));
    }
    const bool isTaken = week->days[*selected_].isTaken;
    // Negative for a past day, 0 for today, positive for a day to come. With curDay 3 and day 5
    // selected it is 2, so the button is off and reads 9401347. A day that was taken shows its own
    // text whatever this number is.
    const int ahead = *selected_ - week->curDay;
    ui->m_getButton->setVisible(week->isBuy);
    // This also switches the button on again after onGetButtonClick() turned it off, provided that
    // today's reward is still there to take.
    ui->m_getButton->setEnabled(!isTaken && ahead == 0);
    CCCommonUtilsForLua::setButtonTitle(ui->m_getButton, getLang(isTaken      ? "164236"
                                                                 : ahead < 0  ? "108805"
                                                                 : ahead == 0 ? "164234"
                                                                              : "9401347"));
}

int UserRewardView::dayAt(Vec2 at) const {
    // When no box is hit the search ends at boxes_.end(), whose distance from the start is kDays.
    // isTap() therefore accepts a touch that starts and ends beside the boxes, and onTap() has to
    // sort it out.
    const auto box =
        std::ranges::find_if(boxes_, [at](const DayBox* each) { return each && isTouchInside(each, at.x, at.y); });
    return static_cast<int>(box - boxes_.begin());
}

void UserRewardView::onTap(float x, float y) {
    const int day = dayAt({x, y});
    // The test for an empty selected_ must stand before the comparison that reads it. A tap on the
    // day already shown changes nothing and saves a redraw.
    if (day == kDays || !selected_ || day == *selected_ || !userRewards().getWeek()) return;
    selected_ = day;
    refresh();
}

void UserRewardView::onBuyButtonClick() {
    if (!pack_) return;
    // If the pack is no longer as shown, no payment starts; the buttons are drawn anew with what
    // the pack list holds now.
    if (!packs().isAsShown(pack_, *this)) return showButtons();
    ui->m_buyButton->setEnabled(false);
    // The order is noted only when callPayment() reports success, so a payment that didn't start
    // leaves the flag as it was.
    if (packs().callPayment(pack_->id)) userRewards().isPackOrdered = true;
    postEventLog("dragon_gift_buy", {{"type", 1}}, false);
}

void UserRewardView::onGetButtonClick() {
    constexpr int kFromHere = 10;
    ui->m_getButton->setEnabled(false);
    // The request names no day. It fits the selected one because showButtons() enables this button
    // for today alone.
    UserRewardController::getReward();
    // Days are logged from 10 on: day 0 gives 10 and day 6 gives 16.
    postEventLog("dragon_gift", {{"type", *selected_ + kFromHere}}, false);
}

}  // namespace
