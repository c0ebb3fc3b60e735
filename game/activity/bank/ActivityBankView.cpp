// The investment bank: its offer, or what each day of the player's investment pays.
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "ActivityBankCell_ui.h"
#include "ActivityBankView_ui.h"
#include "CommonLib/AskToPay.h"
#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/activity/bank/ActivityBankController.h"
#include "game/utility/ScrolledText.h"
#include "host/CommonHints.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"

namespace {

/// What the configuration says now of the investment that runs or is offered.
std::optional<InvestBankOffer> getCurBankData() {
    // Looked up anew at each call, so the result follows the record. An id that has no row, as
    // when there is no offer, gives nullopt, and callers must be ready for that.
    const Dictionary rows = getGroupByKey("bank");
    const Value* row = rows.find(investments().record().id_table);
    return row ? std::optional<InvestBankOffer>(row->dictionary()) : std::nullopt;
}

/// One day of an investment.
struct InvestDay {
    int day = 0;       ///< counted from 1
    std::string gold;  ///< empty when the configuration doesn't name it
    bool isClaimed = false;
    // The day has come, whether or not it was claimed; the cell combines both flags.
    bool isDue = false;
    std::function<void()> told;
};

class InvestBankRecordCell : public TableViewCell {
public:
    void refreshCell(const InvestDay& day) {
        day_ = day.day;
        told_ = day.told;
        constexpr Color3 kDue{255, 244, 122};
        // One condition drives both colours and the button, so a highlighted day is exactly one
        // that can be claimed.
        const bool canClaim = day.isDue && !day.isClaimed;
        ui->m_dayLbl->setString(getLang("151132", day.day));
        ui->m_dayLbl->setColor(canClaim ? kDue : Color3{172, 136, 98});
        ui->m_goldLbl->setString(day.gold);
        ui->m_goldLbl->setColor(canClaim ? kDue : Color3{143, 133, 122});
        ui->m_rewardBtn->setTitle(getLang(day.isClaimed ? "180015" : "180014"));
        ui->m_rewardBtn->setEnabled(canClaim);
    }

    /// Off until the list is drawn anew.
    void onRewardClick() {
        ui->m_rewardBtn->setEnabled(false);
        // The cell counts days from 1 and the request from 0, so day 3 is sent as position 2.
        investments().getRewardData(day_ - 1, told_);
    }

    std::shared_ptr<ActivityBankCell_ui> ui;

private:
    int day_ = 0;
    std::function<void()> told_;
};

class ActivityBankView : public PopupBaseView {
public:
    static std::shared_ptr<ActivityBankView> create(const Value&) {
        auto view = std::make_shared<ActivityBankView>();
        if (!ActivityBankView_ui::create(*view)) return nullptr;
        view->setTitleName(getLang("9400563"));
        // Hidden until the first reply, since before it there is no telling whether to show the
        // offer or the days.
        view->ui->m_infoList->setVisible(false);
        const float height = view->ui->bg_nodeCenter->getPositionY();
        for (Node* side : {view->ui->bg_nodeLeft, view->ui->bg_nodeRight}) addWrapSprite(side, "Activity_bg.png", height);
        addWrapSprite(view->ui->bg_nodeCenter, "technology_09.png", height);
        // This drops the stored callbacks along with the record, so it has to happen before
        // onEnter() hands in a new one with getInfo().
        investments().clearData();
        return view;
    }

    void onEnter() override { investments().getInfo(told()); }

    void onConfirmClick();

    std::shared_ptr<ActivityBankView_ui> ui;

private:
    // The same callback goes with opening, buying and claiming, so any of these answers redraws
    // the whole screen from the record.
    std::function<void()> told() {
        return tied(this, [this] { onGetDataInfo(); });
    }
    void onGetDataInfo();
    void setTableViewData(const std::vector<double>& amounts);
};

const ScreenRows screens{{"ActivityBankView", creates<&ActivityBankView::create>, {}, Shown::Full}};

void ActivityBankView::onGetDataInfo() {
    const bool isRunning = investments().record().isRunning();
    const auto offer = getCurBankData();
    ui->m_infoList->setVisible(true);
    ui->m_rewardNode->setVisible(isRunning);
    ui->m_investNode->setVisible(!isRunning);
    // If the configuration has no row for a running investment, the days are still listed and can
    // be claimed, just without amounts.
    if (isRunning) return setTableViewData(offer ? offer->interest : std::vector<double>());
    ui->m_investLabel->setString(offer ? getLang("9400564", offer->gold, offer->time, offer->total()) : "");
    showScrolled(*ui->m_investScroll, *ui->m_investLabel);
}

void ActivityBankView::setTableViewData(const std::vector<double>& amounts) {
    const InvestBankRecord& record = investments().record();
    std::vector<InvestDay> days;
    // The record sets the number of rows, not the configuration: a day beyond the known amounts
    // gets an empty text. A day is due once the days before it have passed, so interval_day 2
    // makes days 1, 2 and 3 due and leaves day 4 closed.
    for (std::size_t i = 0; i < record.id_receive.size(); ++i) {
        const int day = static_cast<int>(i) + 1;
        days.push_back({day, i < amounts.size() ? CC_ITOA(amounts[i]) : "", record.id_receive[i],
                        day - 1 <= record.interval_day, told()});
    }
    ui->updateTableViewDataSource<InvestBankRecordCell>(ui->m_dayList, std::move(days));
}

void ActivityBankView::onConfirmClick() {
    const auto offer = getCurBankData();
    if (!offer) return;
    // Too little gold ends in a hint before the question is even asked.
    if (offer->gold > GlobalData::playerInfo().gold()) return CCCommonUtilsForLua::flyHint(getLang("104912"));
    // Copied, because a reply can change the record while the question is open. The copy is what
    // later replies are compared with and what is bought in the end.
    const std::string id = investments().record().id_table;
    const auto isStillOffered = [id] {
        // Fails when another investment has taken the offer's place, and also when this one is
        // already running.
        const InvestBankRecord& now = investments().record();
        return now.id_table == id && !now.isRunning();
    };
    // `holds` comes first: the price is that of the same investment.
    const auto price = [asked = offer->gold] {
        // The price is read again each time it is asked for; if the row has gone, the one first
        // shown stands in.
        const auto now = getCurBankData();
        return now ? now->gold : asked;
    };
    // Text and price are passed as functions, so they can be worked out again while the question
    // is open. The purchase sends the id alone, and its answer redraws this view through told().
    askToPay(this, {.text = [price] { return getLang("9400567", price()); },
                    .price = price,
                    .holds = isStillOffered,
                    .pay = [this, id](int) { investments().buyData(id, told()); }});
}

}  // namespace
