/*
 * Turns the rates of a reward's entries into percentages of their sum and lists them in a popup.
 * create() adds up the rates and gives the sum to every row, since a cell is handed nothing but
 * its own row when it draws.
 */
#include "commonView/RewardListRateView.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "RewardListRateCell_ui.h"
#include "engine/ScrollView.h"
#include "game/utility/LibaoCommonFunc.h"

namespace {

struct RateRow {
    RewardEntry reward;
    double sumRate;
};

class RewardListRateCell : public TableViewCell {
public:
    void refreshCell(const RateRow& row) {
        LibaoCommonFunc::createRewardItemTouchNode(
            row.reward, {.iconNode = ui->m_iconNode, .iconSize = 60, .nameLabel = ui->m_nameLabel});
        // A rate of 5 in a sum of 20 shows 25 percent. A sum of 0 shows 0 instead of dividing by
        // it. Each row is rounded on its own, so three equal rates show 33.33 each and don't add
        // up to 100.
        ui->m_rateLabel->setString(decimals(row.sumRate > 0 ? row.reward.rate / row.sumRate * 100 : 0, 2) + "%");
    }
    std::shared_ptr<RewardListRateCell_ui> ui;
};

const ScreenRows screens{
    {"RewardListRateView",
     [](const Args& args) { return RewardListRateView::create(rewardsOf(args.value(0))); },
     {"7001"}},
};

}  // namespace

std::shared_ptr<RewardListRateView> RewardListRateView::create(const std::vector<RewardEntry>& rewards) {
    auto view = std::make_shared<RewardListRateView>();
    if (!RewardListRateView_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_sprBG);
    view->setModelLayerOpacity(0);
    view->ui->m_titleLabel->setString(getLang("9200221"));

    // Needs a pass of its own: the first row already has to carry the full sum.
    double sumRate = 0;
    for (const RewardEntry& reward : rewards) sumRate += reward.rate;
    std::vector<RateRow> list;
    for (const RewardEntry& reward : rewards) list.push_back({reward, sumRate});
    view->ui->setTableViewDataSource<RewardListRateCell>(view->ui->m_pTableView1, list);
    return view;
}
