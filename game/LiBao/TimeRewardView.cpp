// A gift that comes again after some time, and the monthly cards in a carousel that turns by itself.
#include <cmath>

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "Lua_TimeRewardMonthCell_ui.h"
#include "Lua_TimeRewardView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/LiBao/MonthCard/MonthCardController.h"
#include "game/LiBao/MonthCard/MonthCardLook.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/PageDots.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/TableViewCircle.h"
#include "game/utility/gameConst.h"
#include "host/AllianceManager.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/LuaController.h"
#include "host/PortActController.h"

namespace {

/// Which screen led to the cards, for the event log.
constexpr int kFromTimedReward = 2;

// One card of the carousel. It keeps the entry it was last given, and a tap acts on that one.
class newMonthCardCell : public TableViewCell {
public:
    static constexpr Size kSize{516, 250};

    void refresh(const MonthCardEntry& card) {
        constexpr float kMargin = 6;
        card_ = card;
        const GiftPack& pack = *card.goldItem;
        ui->m_lblTitle1->setString(getLang(pack.name));
        monthCardLook::showDailyGift(card, *ui->m_ItemIcon, *ui->m_goldLabel);
        ui->m_desTxt->setString(pack.m_slogan.empty() ? std::string() : getLang(pack.m_slogan));
        const float height = ui->m_desTxt->getContentSize().height + kMargin;
        // The ground follows the height of the text. A text 40 high gives a ground of 46, placed
        // 23 below the text's position.
        ui->m_desBg->setContentSize(ui->m_desBg->getContentSize().width, height);
        ui->m_desBg->setPositionY(ui->m_desTxt->getPositionY() - height / 2);
        monthCardLook::showBackground(*ui->m_monthCardBg, pack, "newMonthCardBg_", pack.popup_image);
    }

    void touchFunc() const {
        const std::string& id = card_.goldItem->id;
        // A card with options leads to the list of its group, where one can be chosen; a card
        // without them shows its rewards directly.
        if (card_.monthData->options) openDialog("MonthCardGroupListView", {id, false});
        else monthCardLook::showRewards(card_);
        postEventLog(LOG_MONTH_CARD_DETAIL, {{"itemId", id}, {"pos", kFromTimedReward}});
    }

    std::shared_ptr<Lua_TimeRewardMonthCell_ui> ui;

private:
    MonthCardEntry card_;
};

// The timed gift and the carousel share the screen but run on separate timers: a repeating one for
// the gift's countdown, and a single one that is set again after each turn of the cards.
class TimeRewardView : public PanelPopup {
public:
    static std::shared_ptr<TimeRewardView> create();

    void onDailyRwdBtnClick();
    void onGoToMonthClick();
    void onEnter() override;

    std::shared_ptr<Lua_TimeRewardView_ui> ui;

private:
    void initTimeReward();
    void updateTimeRewardTime();
    void initMonthListView();
    /// The next card comes a while after this one came to rest.
    void recoverScroll();
    // A group is shown by its last card, so a group must hold at least one.
    const MonthCardEntry& cardAt(int item) const { return groups_[item].data.back(); }

    std::vector<MonthCardGroup> groups_;
    TableViewCircle* cards_ = nullptr;
    PageDots* dots_ = nullptr;
    int shown_ = 0;
    int timer_ = 0;
};

std::shared_ptr<TimeRewardView> TimeRewardView::create() {
    auto view = std::make_shared<TimeRewardView>();
    // The ui must be there before the two init methods, which fill its nodes. The carousel must
    // exist before onEnter, which starts its timer.
    if (!Lua_TimeRewardView_ui::create(*view)) return nullptr;
    CCLoadSprite::loadDynamicResourceByName("ArtUseRes");
    view->initTimeReward();
    view->initMonthListView();
    view->watchOutside(view->ui->m_touchNode);
    return view;
}

void TimeRewardView::onEnter() {
    scheduleInScene([this](float) { updateTimeRewardTime(); }, 1);
    // The schedule first fires after a second, so the button is set by hand until then.
    updateTimeRewardTime();
    recoverScroll();
}

void TimeRewardView::initTimeReward() {
    constexpr float kIconSize = 86;
    // Only the first entry before a "|" is shown. From "goods,200,3|goods,201,1" come the item 200
    // and the count 3.
    const auto fields = splitString(splitString(PortActController::getRewardInfo(), "|").front(), ",");
    const bool isGoods = fields.size() > 1 && fields[0] == "goods";
    const std::string count = isGoods ? pieceAt(fields, 2) : std::string();
    // A single item shows no number. Without goods the count is empty, and the label is hidden as
    // well.
    ui->m_dailyItemNum->setVisible(tonumber(count) > 1);
    if (!isGoods) {
        ui->m_dailyItemTitile->setString("");
        return;
    }
    LibaoCommonFunc::createItemInfoShow({R_GOODS, fields[1], count},
                                        {.iconNode = ui->m_timeBgNode, .iconSize = kIconSize});
    ui->m_dailyItemNum->setString("X" + count);
    ui->m_dailyItemTitile->setString(LibaoCommonFunc::itemName(fields[1]));
}

void TimeRewardView::updateTimeRewardTime() {
    // getRemainTimes is used as a moment, from which the present is taken. Rounding up makes 0.2
    // seconds count as 1, so the button doesn't open before the time is over.
    const double left = std::ceil(PortActController::getRemainTimes() - getTimeStamp());
    ui->m_dailyRwdBtn->setEnabled(left <= 0);
    CCCommonUtilsForLua::setButtonTitle(ui->m_dailyRwdBtn, left <= 0 ? getLang("180153") : format_time(left));
}

void TimeRewardView::onDailyRwdBtnClick() {
    postEventLog("logRewardBigSell");
    // Off before the gift is asked for, so that a second tap can't ask again.
    ui->m_dailyRwdBtn->setEnabled(false);
    // The alliance that the host suggests stays open.
    AllianceManager::showRecAlliance();
    PortActController::startTimeRwd();
    closeSelf();
}

void TimeRewardView::onGoToMonthClick() {
    // Holds the view until the method ends, since closing may drop the last other owner.
    const auto alive = ref(this);
    closeSelf();
    if (isFunOpenByKey("month_card")) openFull("MonthCardView");
    else LuaController::openPopViewInLua({{"name", "MonthCardView"}});
    postEventLog(LOG_MONTH_CARD, {{"pos", kFromTimedReward}});
}

void TimeRewardView::initMonthListView() {
    // Filled before the table is made, because its functions read the number of cards and the
    // cards from here.
    groups_ = monthCards().getGroupMonthCardList();
    const auto dots = PageDots::create();
    dots_ = dots.get();
    ui->m_dotsNode->addChild(dots);
    dots_->setCount(static_cast<int>(groups_.size()));

    TableViewCircle::Param param;
    param.size = newMonthCardCell::kSize;
    param.cellSize = newMonthCardCell::kSize;
    param.numFunc = [this] { return groups_.size(); };
    param.cells<newMonthCardCell>([this](newMonthCardCell& cell, int item) { cell.refresh(cardAt(item)); });
    // Runs when the carousel comes to a card, whether the timer or the player moved it. Starting
    // the wait anew gives each card its full time.
    param.cellMoveEvent = [this](TableViewCell*, int item) {
        shown_ = item;
        dots_->show(item);
        recoverScroll();
    };
    param.cellTouchedEvent = [](TableViewCell& cell, int) { static_cast<newMonthCardCell&>(cell).touchFunc(); };
    cards_ = TableViewCircle::addTo(*ui->m_listNode, std::move(param), "m_cardList");
}

// Keeps at most one turn pending: the earlier timer is cancelled and its number cleared before a
// new one is set.
void TimeRewardView::recoverScroll() {
    constexpr float kWait = 4;
    unschedule(std::exchange(timer_, 0));
    // A single card has nowhere to turn, so no timer is started.
    if (groups_.size() < 2) return;
    timer_ = scheduleOnce(
        [this] {
            // This timer has fired, so its number is forgotten before the move, which leads back
            // to recoverScroll and would otherwise cancel a spent timer.
            timer_ = 0;
            cards_->moveNextCell(shown_ + 1);
        },
        kWait);
}

const ScreenRows screens{
    {"TimeRewardView", creates<&TimeRewardView::create>},
};

}  // namespace
