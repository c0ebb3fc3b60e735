// Two lists of the military rank: what each place of the week wins, and what each rank does for its player.
#include <algorithm>
#include <string>
#include <vector>

#include "ArmedPrizeCell_ui.h"
#include "ArmedPrizeView_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/MilitaryRank/ArmedPrizeNode.h"
#include "game/MilitaryRank/RankedPlayer.h"
#include "game/civilization/CivilizationController.h"
#include "game/command/ArmedCommand.h"
#include "game/utility/PanelPopup.h"
#include "host/ArmedRankController.h"
#include "host/GameController.h"
#include "host/ResourceType.h"

/// A band of places, or a rank when there is no band.
struct ArmedPrizeRow {
    // Read for "min", "max" and "item". Rows of ranks leave it empty.
    Dictionary band = {};
    // Above 0 it marks a row of a rank, and refreshCell() chooses by this alone. Ranks therefore
    // have to start at 1.
    int rank = 0;
    std::string effect = {};
    // Rows of bands keep this height; rows of ranks replace it with what heightOf() measures.
    float height = 108;
    // Set for bands alone, whose items can be tapped.
    ArmedPrizeNode::Pressed pressed = {};
};

class ArmedPrizeCell : public Layer {
public:
    // Taken from the row, since the heights of ranks differ within one list.
    static Size sizeOf(const ArmedPrizeRow& row) { return {562.5f, row.height}; }
    void refreshCell(const ArmedPrizeRow& row, int idx);

    std::shared_ptr<ArmedPrizeCell_ui> ui;

private:
    void showBand(const ArmedPrizeRow& row);
    void showRank(const ArmedPrizeRow& row);
};

/// Any release beside its panel closes it, also after the list was scrolled.
class ArmedPrizeView : public PanelPopup {
public:
    static std::shared_ptr<ArmedPrizeView> create(bool isLevelState);

    void onEnter() override;
    // The screen can be left before the reply to its request has come, and the wait interface must
    // not outlast it.
    void onExit() override { GameController::removeWaitInterface(); }

    std::shared_ptr<ArmedPrizeView_ui> ui;

private:
    void listBands(const Array& bands);
    void listRanks();

    // True lists the ranks, false the bands of places. It is set in create(), before onEnter()
    // reads it.
    bool isLevelState_ = false;
};

namespace {

constexpr int kRanks = 14;
constexpr float kBadge = 50;

/// What a rank does for the player.
std::string effectOf(int rank) {
    constexpr int kBeforeFirst = 770000, kCivilization = 100;
    // A player without a civilization reads what the first one would bring.
    const int type = std::max(1, CivilizationController::getCivilizationType());
    // Each civilization has its own block of 100 ids. Rank 1 of type 1 gives 770000 + 1 + 0 =
    // 770001, and rank 14 of type 3 gives 770000 + 14 + 200 = 770214. A rank of 100 or more would
    // run into the next block.
    const std::string effect = ArmedRankController::effectOfRank(kBeforeFirst + rank + kCivilization * (type - 1));
    return effect.empty() ? getLang("171075") : effect;
}

/// A rank's row is as high as its description, and a little more.
float heightOf(const std::string& effect) {
    // The label is made for measuring and then dropped. Its width is 270 - 50 = 220 and its height
    // of 0 lets it grow with the lines, so a text 60 high makes a row of 90. The font and the
    // width have to match the description in the cell's layout, or the text and the row drift
    // apart.
    constexpr float kFont = 20, kWidth = 270, kMore = 30;
    const auto text = Label::create(effect, kFont);
    text->setDimensions({kWidth - kBadge, 0});
    return text->getContentSize().height + kMore;
}

const ScreenRows screens{{"ArmedPrizeView", creates<&ArmedPrizeView::create>, {true}}};

}  // namespace

std::shared_ptr<ArmedPrizeView> ArmedPrizeView::create(bool isLevelState) {
    auto view = std::make_shared<ArmedPrizeView>();
    if (!ArmedPrizeView_ui::create(*view)) return nullptr;
    view->isLevelState_ = isLevelState;
    view->watchOutside(view->ui->m_clickArea, Closes::ReleasedOutside);
    view->ui->m_labelTitle->setString(getLang(isLevelState ? "171078" : "171024"));
    return view;
}

// Ranks are listed without a request. Bands come from the controller when it has them, else they
// are asked for first.
void ArmedPrizeView::onEnter() {
    if (isLevelState_) return listRanks();
    // The bands are asked for once.
    if (const auto bands = ArmedRankController::getArmedPrizeArr()) return listBands(*bands);
    // The callback doesn't look at its reply but asks the controller again, so the controller must
    // have taken the bands in by then. If it still has none, the list is empty.
    std::make_shared<ArmedCommand>("military.rank.award.config", this, [this](const Dictionary&) {
        listBands(ArmedRankController::getArmedPrizeArr().value_or(Array()));
    })->send({.covers = true});
}

void ArmedPrizeView::listBands(const Array& bands) {
    std::vector<ArmedPrizeRow> rows;
    for (const Dictionary& band : bands.records()) {
        // Every band gets the same handler, which opens the bubble on this view and not inside the
        // scrolled cell.
        rows.push_back({.band = band, .pressed = [this](const ArmedPrizeNode& icon) { showItemBubble(*this, icon); }});
    }
    ui->setTableViewDataSource<ArmedPrizeCell>(ui->m_scrollNode, std::move(rows));
}

void ArmedPrizeView::listRanks() {
    std::vector<ArmedPrizeRow> rows;
    for (int rank = 1; rank <= kRanks; ++rank) {
        const std::string effect = effectOf(rank);
        // The text is kept in the row, so that the cell shows the very string that was measured
        // for the height.
        rows.push_back({.rank = rank, .effect = effect, .height = heightOf(effect)});
    }
    ui->setTableViewDataSource<ArmedPrizeCell>(ui->m_scrollNode, std::move(rows));
}

// A cell may be filled again for another row. Visibility is therefore set both ways, and the old
// icons are removed before new ones are added.
void ArmedPrizeCell::refreshCell(const ArmedPrizeRow& row, int idx) {
    const bool isRank = row.rank > 0;
    // Rows 0, 2, 4 and so on have a ground, which makes stripes. It takes the row's height and
    // keeps its own width.
    ui->m_back->setVisible(idx % 2 == 0);
    ui->m_back->setContentSize(ui->m_back->getContentSize().width, row.height);
    ui->m_titleLabel->setVisible(!isRank);
    ui->m_itemNode->removeAllChildren();
    ui->m_levelNode->setVisible(isRank);
    if (isRank) showRank(row);
    else showBand(row);
}

void ArmedPrizeCell::showBand(const ArmedPrizeRow& row) {
    constexpr std::size_t kMost = 5;
    constexpr float kIcon = 0.6f, kApart = 76;
    const int first = row.band.integer("min"), last = row.band.integer("max");
    // A band of one place, such as 1 to 1, has a text with one number; 4 to 10 has a text with
    // both.
    ui->m_titleLabel->setString(first == last ? getLang("171082", first) : getLang("171083", first, last));
    const Array items = row.band.array("item");
    // Items after the fifth aren't shown. An icon is 110 * 0.6 = 66 wide and the next begins 76
    // further on, so 10 stays free between them; the fifth stands at x 304.
    for (std::size_t i = 0; i < std::min(items.size(), kMost); ++i) {
        const Dictionary item = items[i].dictionary();
        const auto icon =
            ArmedPrizeNode::create({R_GOODS, item["item"], item["num"]}, ArmedPrizeNode::Look::Plain, row.pressed);
        icon->setScale(kIcon);
        icon->setPosition(static_cast<float>(i) * kApart, 0);
        ui->m_itemNode->addChild(icon);
    }
}

void ArmedPrizeCell::showRank(const ArmedPrizeRow& row) {
    // Centres the block in a row of any height: a row of 130 and a block of 100 leave 15 below it.
    ui->m_levelNode->setPositionY((row.height - ui->m_levelNode->getContentSize().height) / 2);
    showBadge(ui->m_levelIcon, row.rank, kBadge);
    ui->m_levelName->setString(ArmedRankController::getArmedLevelName(row.rank));
    ui->m_levelDesc->setString(row.effect);
}
