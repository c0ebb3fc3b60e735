// The welfare center's page of the week of rewards for paying players: its pack, and what each of the seven days brings.
#include <algorithm>

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/WelfareIntegrate/WelfareIntegrateMainController.h"
#include "game/activity/UserReward/UserRewardController.h"
#include "game/activity/UserReward/UserRewardNotifications.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/RewardLines.h"
#include "game/utility/WelfareTips.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"
#include "host/LogController.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "integrateDragonGiftCell_ui.h"
#include "integrateDragonGiftView_ui.h"

namespace {

// Draws seven day rows and a buy button from the week that userRewards() holds. On entering, the
// view either draws that week at once or asks for new data; the arrived and taken notifications
// lead to initData, which orders the rows and lets initRewardList set the button, the table and
// the page's tips. The cells work on copies of their rows, so a change in the week shows only
// after initData has run again.
constexpr char kKey[] = "integrateDragonGift";
constexpr int kDays = UserRewardController::kDays;

struct DayRow {
    UserRewardController::Day day;
    // Counts from 0 like currentDay, as an index into the week's days. The difference of the two
    // decides whether a row is past, today's or still to come.
    int myDay = 0;
    int currentDay = 0;
    bool isBuy = false;
};

class integrateDragonGiftCell : public TableViewCell {
public:
    static std::shared_ptr<integrateDragonGiftCell> create();

    // Needs only the row, not a cell. Each further line of icons adds 84 to the base of 140, so
    // two further lines make the row 140 + 2 * 84 = 308 high.
    static Size sizeOf(const DayRow& row) {
        constexpr float kWidth = 640, kHeight = 140, kLine = 84;
        return {kWidth, kHeight + static_cast<float>(furtherIconLines(row.day.rewards.size())) * kLine};
    }
    void refreshCell(const DayRow& row);
    void onGetButtonClick();

    std::shared_ptr<integrateDragonGiftCell_ui> ui;

private:
    static constexpr float kPitch = 80;
    void showState();

    // A copy of the row last shown, which showState and the claim button read after refreshCell
    // has returned.
    DayRow info;
    GrowingRow row_;
};

class integrateDragonGiftView : public Node {
public:
    static std::shared_ptr<integrateDragonGiftView> create(Size viewSize);

    void onEnter() override;
    void onBuyButtonClick();

    std::shared_ptr<integrateDragonGiftView_ui> ui;

private:
    void initData();
    void initRewardList(std::vector<DayRow> days);

    // Set only while the week is unbought and its pack is found, and null otherwise. The buy
    // button is visible only when this is set.
    GiftPackPtr m_itemData;
};

class integrateDragonGiftController : public WelfarePage {
public:
    // Without a week there is nothing to list, so the page stays closed even when its switch is
    // on.
    bool checkOpen() const override { return isFunOpenByKey("pay_user_reward") && userRewards().getWeek(); }
    int getTipsCount() const override { return userRewards().canGetReward() ? 1 : 0; }
    NodePtr createView(Size viewSize) const override { return integrateDragonGiftView::create(viewSize); }
    std::string getObjName() const override { return getLang("9440596"); }
    NodePtr getObjIcon() const override { return CCLoadSprite::createSprite("n_icon_mingshengfuli.png"); }
};

const WelfarePageRow page(kKey, [] { return std::make_shared<integrateDragonGiftController>(); });
const ScreenRows screens{
    {"integrateDragonGiftView", creates<&integrateDragonGiftView::create>, {Array{640, 900}}, Shown::Node}};

std::shared_ptr<integrateDragonGiftCell> integrateDragonGiftCell::create() {
    auto cell = std::make_shared<integrateDragonGiftCell>();
    if (!integrateDragonGiftCell_ui::create(*cell)) return nullptr;
    // Has to follow the layout's creation, since it takes the backgrounds and the label from ui.
    cell->row_ = GrowingRow({cell->ui->m_bg1, cell->ui->m_bg2}, cell->ui->m_pLabelDay);
    return cell;
}

void integrateDragonGiftCell::refreshCell(const DayRow& row) {
    constexpr int kFirstDayName = 9401204;
    info = row;
    row_.growFor(row.day.rewards.size(), kPitch);
    // The names of the days have consecutive text ids: myDay 0 reads 9401204 and myDay 6 reads
    // 9401210.
    ui->m_pLabelDay->setString(getLang(std::to_string(kFirstDayName + row.myDay)));
    showRewardIcons(*ui->m_iconNode, row.day.rewards, {.pitch = kPitch, .frame = "nn_icon_kuang.png", .scale = 0.85F});
    showState();
}

void integrateDragonGiftCell::showState() {
    // Negative for a past day, 0 for today, positive for a day to come: myDay 2 with currentDay 4
    // gives -2.
    const int left = info.myDay - info.currentDay;
    // The order of the tests matters. An unbought week gives every row the same title as today's
    // untaken reward; after that a taken day is told apart first, so that only untaken days reach
    // the choice between past (108805) and future (9401347).
    const char* title = !info.isBuy || (left == 0 && !info.day.isTaken) ? "164234"
                        : info.day.isTaken                              ? "164236"
                        : left < 0                                      ? "108805"
                                                                        : "9401347";
    CCCommonUtilsForLua::setButtonTitle(ui->m_getButton, getLang(title));
    // Sharing a title isn't enough to be claimable: in an unbought week the rows read like
    // today's, but their buttons stay disabled.
    ui->m_getButton->setEnabled(info.isBuy && left == 0 && !info.day.isTaken);
}

void integrateDragonGiftCell::onGetButtonClick() {
    // Disabled before the claim goes out, so that a second tap can't claim again while the row
    // still shows its old state. A later refreshCell sets the button anew through showState.
    ui->m_getButton->setEnabled(false);
    userRewards().getReward();
    postEventLog("dragon_gift", {{"type", info.myDay}}, false);
}

std::shared_ptr<integrateDragonGiftView> integrateDragonGiftView::create(Size viewSize) {
    constexpr int kSheets = 11;
    auto view = std::make_shared<integrateDragonGiftView>();
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    CCLoadSprite::loadDynamicResourceByName("ArtUseRes");
    if (!integrateDragonGiftView_ui::create(*view, ViewType::Titled, viewSize)) return nullptr;
    const bool hasBanner = CCLoadSprite::getSF("Daily-log_tu2.png");
    if (const auto banner = CCLoadSprite::createSprite(hasBanner ? "Daily-log_tu2.png" : "banner.png")) {
        // Mirrored with the layout, so that the banner leaves room for the price.
        banner->setFlippedX(CCCommonUtilsForLua::isFlip());
        view->ui->m_pNodePic->addChild(banner);
    }
    // Hidden until initRewardList knows whether there is a pack to sell, as onEnter may only ask
    // for data and draw nothing yet.
    view->ui->m_buyButton->setVisible(false);
    postEventLog("ShowIntegrateDragonGiftView");
    return view;
}

void integrateDragonGiftView::onEnter() {
    CCSafeNotificationCenter::observe(this, {kUserRewardArrived, kUserRewardTaken}, [this] { initData(); });
    // A payment's return doesn't redraw from the week at hand, which may still say unbought; it
    // asks for the data again.
    CCSafeNotificationCenter::observe(this, PAYMENT_COMMAND_RETURN, [] { UserRewardController::getDataInfo(); });
    const auto& week = userRewards().getWeek();
    // It may have been paid for while the player was elsewhere.
    const bool isOld = !week || (userRewards().isPackOrdered && !week->isBuy);
    // The week at hand is drawn at once only if it isn't old and the switch is on. In the other
    // cases the page waits for a notification to run initData.
    if (!isOld && CCCommonUtilsForLua::isFunOpenByKey("DRewardUIOptimization")) initData();
    else UserRewardController::getDataInfo();
}

/// Today comes first, then the days that follow it.
void integrateDragonGiftView::initData() {
    // Stays empty when there is no week, and the table is then given no rows.
    std::vector<DayRow> days;
    if (const auto& week = userRewards().getWeek()) {
        for (int day = 0; day < kDays; ++day) days.push_back({week->days[day], day, week->curDay, week->isBuy});
        // With curDay 2 the rows run 2, 3, 4, 5, 6, 0, 1, so the days gone by end up last. curDay
        // must not be negative or above kDays, or the iterator would leave the vector.
        std::rotate(days.begin(), days.begin() + week->curDay, days.end());
    }
    initRewardList(std::move(days));
}

void integrateDragonGiftView::initRewardList(std::vector<DayRow> days) {
    const auto& week = userRewards().getWeek();
    // The pack is looked up afresh on each draw. A bought week or an unknown exchangeId leaves it
    // null, which hides the button.
    m_itemData = week && !week->isBuy ? packs().getGoldExchangeItemById(week->exchangeId) : nullptr;
    ui->m_buyButton->setVisible(m_itemData != nullptr);
    if (m_itemData) {
        CCCommonUtilsForLua::setButtonTitle(ui->m_buyButton,
                                            LuaController::getDollarString(m_itemData->dollar, m_itemData->product_id));
        // Undoes the disabling in onBuyButtonClick, as the same button is used again after a
        // redraw.
        ui->m_buyButton->setEnabled(true);
        LogController::postSingleLibaoShowLog(Value(m_itemData->id).integer());
    }
    ui->updateTableViewDataSource<integrateDragonGiftCell>(ui->m_listTableView, std::move(days));
    tellWelfareTips(kKey);
}

void integrateDragonGiftView::onBuyButtonClick() {
    if (!m_itemData) return;
    // If the pack is no longer as the page shows it, the tap only redraws the page and no payment
    // is started.
    if (!packs().isAsShown(m_itemData, *this)) return initData();
    ui->m_buyButton->setEnabled(false);
    // Remembered outside the view, so that onEnter can tell a week that still says unbought after
    // an order and ask for fresh data. It is set only when callPayment reports success.
    if (packs().callPayment(m_itemData->id)) userRewards().isPackOrdered = true;
    postEventLog("dragon_gift_buy", {{"type", 0}}, false);
}

}  // namespace
