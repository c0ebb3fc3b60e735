/*
 * Turns the reward bands of a ranking into one flat table. `create` writes a heading row for each
 * band, followed by a row for each of its rewards, and the table's callback hands the row of an
 * index to a cell, which shows either its heading part or its reward part. A band with three
 * rewards thus takes four rows of the same height.
 */
#include "game/utility/RankRewardWidget.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "RankRewardCell_ui.h"
#include "engine/ScrollView.h"
#include "game/utility/RewardLook.h"
#include "game/utility/TableViewExt.h"

namespace {

constexpr Size kRowSize{640, 60};

/// A band's heading, or one of its rewards.
struct RankRewardRow {
    // `title` and `tip` are used by headings only; a row with a `reward` leaves them empty.
    std::string title;
    std::string tip;
    std::optional<RewardEntry> reward;
};

class RankRewardWidgetCell : public TableViewCell {
public:
    // Both parts are switched on every call, since a cell may have shown the other kind of row
    // before.
    void setData(const RankRewardRow& row) {
        ui->m_titleNode->setVisible(!row.reward);
        ui->m_itemNode->setVisible(row.reward.has_value());
        if (!row.reward) {
            ui->m_titleLabel->setString(row.title);
            ui->m_stateNode->setVisible(!row.tip.empty());
            ui->m_stateLabel->setString(row.tip);
            return;
        }
        const RewardEntry& reward = *row.reward;
        const bool isItem = reward.isItem();
        const RewardLook look = isItem ? itemLook(reward) : typeLook(reward.type);
        // An amount has no frame, as 0 leaves it out, and no ground, as `typeLook` gives it the
        // colour -1. An item gets all three layers.
        look.draw(*ui->m_iconNode, {.picture = 50, .ground = 50, .frame = isItem ? 55.0F : 0.0F});
        ui->m_nameLabel->setString(isItem ? look.name : "");
        ui->m_numLabel->setString(reward.countText("×"));
    }
    std::shared_ptr<RankRewardCell_ui> ui;
};

// The open band must be ruled out first, as the later lines dereference `topRank`. `bottomRank` is
// the smaller number: 6 without a last rank gives "6+", 1 and 1 give the single rank 1, and 2 and
// 5 give the range from 2 to 5.
std::string headingOf(const RankRewardWidgetData& band) {
    if (!band.topRank) return getLang("171082", std::to_string(band.bottomRank) + "+");
    if (*band.topRank == band.bottomRank) return getLang("171082", band.bottomRank);
    return getLang("171083", band.bottomRank, *band.topRank);
}

// One record that is no dictionary rejects the whole list. A missing "topRank" is passed on as it
// is and makes the band open.
NodePtr open(const Args& args) {
    if (!args.value(1).isArray()) return nullptr;
    std::vector<RankRewardWidgetData> bands;
    for (const Value& record : args.array(1)) {
        if (!record.isDictionary()) return nullptr;
        const Dictionary band = record.dictionary();
        bands.emplace_back(band["bottomRank"], band["topRank"], rewardsOf(band["rewardData"]), band.text("tipStr"));
    }
    return RankRewardWidget::create(args.extent(0), bands);
}

const ScreenRows screens{
    {"RankRewardWidget",
     open,
     {Array{640, 800},
      Array{Dictionary{{"bottomRank", 1}, {"topRank", 1}, {"rewardData", "7001"}, {"tipStr", "You are here"}},
            Dictionary{{"bottomRank", 2}, {"topRank", 5}, {"rewardData", "7002"}},
            Dictionary{{"bottomRank", 6}, {"rewardData", "7001"}}}},
     Shown::Node},
};

}  // namespace

RankRewardWidgetData::RankRewardWidgetData(const Value& bottom, const Value& top, std::vector<RewardEntry> rewards,
                                           std::string tip)
    : bottomRank(bottom.integer()), rewardData(std::move(rewards)), tipStr(std::move(tip)) {
    // Left empty when there is no value, which `headingOf` takes for "this rank and all below it".
    if (top) topRank = top.integer();
}

std::shared_ptr<RankRewardWidget> RankRewardWidget::create(Size viewSize,
                                                           const std::vector<RankRewardWidgetData>& bands) {
    std::vector<RankRewardRow> list;
    // The rows copy what they need, so `bands` may go once `create` has returned.
    for (const RankRewardWidgetData& band : bands) {
        list.push_back({headingOf(band), band.tipStr, std::nullopt});
        for (const RewardEntry& reward : band.rewardData) list.push_back({{}, {}, reward});
    }

    auto widget = std::make_shared<RankRewardWidget>();
    widget->setContentSize(viewSize);
    TableViewExt::Param rows;
    rows.direction = Direction::Vertical;
    rows.cellSize = kRowSize;
    // Has to be read before the callback below takes the list over by move; afterwards the size
    // would no longer be that of the rows.
    rows.cellNum = static_cast<int>(list.size());
    // The callback owns the rows, because cells are still filled after `create` has returned.
    rows.cells<RankRewardWidgetCell>(
        [list = std::move(list)](RankRewardWidgetCell& cell, int idx) { cell.setData(list[idx]); });
    TableViewExt::addTo(*widget, std::move(rows));
    return widget;
}
