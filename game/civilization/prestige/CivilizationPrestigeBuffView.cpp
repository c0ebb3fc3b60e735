// What each level of prestige gives in one civilization.
#include <algorithm>
#include <vector>

#include "CivilizationPrestigeBuffCell_ui.h"
#include "CivilizationPrestigeBuffView_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/civilization/CivilizationController.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"

namespace {

constexpr float kWidth = 550, kLine = 40;

// One row of the table, covering one level and its buffs.
struct LevelEntry {
    int level = 0;
    bool isCurrent = false;
    std::vector<CivilizationBuff> buffs;

    // A row is 40 high for each buff, so a level with three buffs takes 120. The cell's layout,
    // the table's row size and the scrolling in showLevel() all use this value and must keep
    // agreeing.
    float height() const { return kLine * static_cast<float>(buffs.size()); }
};

}  // namespace

class CivilizationPrestigeBuffCell : public Layer {
public:
    static std::shared_ptr<CivilizationPrestigeBuffCell> create() {
        auto cell = std::make_shared<CivilizationPrestigeBuffCell>();
        if (!CivilizationPrestigeBuffCell_ui::create(*cell)) return nullptr;
        // The title's place in the layout is kept before any refresh moves it. refreshCell()
        // counts from this value, so a cell that is filled again doesn't drift further each time.
        cell->titleY_ = cell->ui->m_desNode->getPositionY();
        return cell;
    }

    void refreshCell(const LevelEntry& entry) {
        constexpr float kIcon = 40, kIconX = -194, kTextX = -170, kRim = 6;
        const Size size{kWidth, entry.height()};
        // What lies beneath the first line: with three buffs 120 - 40 = 80, with one buff 0.
        const float below = size.height - kLine;
        const ReputationLevel* level = civilizations().getReputationLevelDatabyLevel(entry.level);
        setContentSize(size);
        ui->m_iconNode->removeAllChildren();
        // Visibility is settled before the early return, so a cell that showed another row earlier
        // doesn't keep its title or background when the level is unknown.
        ui->m_desNode->setVisible(level != nullptr);
        ui->m_curBgsprite->setVisible(level && entry.isCurrent);
        // Even levels get a background, which makes stripes. The current level has its own
        // background instead, so the two are not shown together.
        ui->m_bgSprite->setVisible(level && !entry.isCurrent && entry.level % 2 == 0);
        if (!level) return;
        ui->m_curBgsprite->setContentSize(size);
        ui->m_bgSprite->setContentSize(size);
        for (Label* label : {ui->m_desLabel, ui->m_desLabel1}) label->setString(level->title());
        ui->m_desLabel->setColor(civilizations().getTitleColorByLevel(entry.level));
        // The base moves up by the height of the other lines, since y grows upwards and the buff
        // lines run down from 0. The title goes down by half of that: with three buffs the base
        // stands at 80 and the title 40 below its place in the layout.
        ui->m_baseNode->setPositionY(below);
        ui->m_desNode->setPositionY(titleY_ - below / 2);
        float y = 0;
        for (const CivilizationBuff& buff : entry.buffs) {
            const auto line = Node::create();
            line->setPosition(kIconX, y);
            addPicture(*line, CCLoadSprite::createSprite(buff.effect_icon + ".png"), kIcon);
            const auto text = Label::create(buff.text(), 20);
            text->setColor({0, 0, 0});
            text->setAnchorPoint(0, 0.5F);
            text->setPosition(kTextX - kIconX, 0);
            // The width is what remains of the row to the right of the text's start, less a rim of
            // 6. With m_iconNode at x 300 that is 550 - 300 + 170 - 6 = 414. Longer text shrinks
            // to stay within its one line.
            text->setDimensions({kWidth - ui->m_iconNode->getPositionX() - kTextX - kRim, kLine});
            text->setAlignment(HAlign::Left);
            text->setShrinkToFit(true);
            line->addChild(text);
            ui->m_iconNode->addChild(line);
            y -= kLine;
        }
    }

    std::shared_ptr<CivilizationPrestigeBuffCell_ui> ui;

private:
    float titleY_ = 0;
};

class CivilizationPrestigeBuffView : public PanelPopup {
public:
    /// Nothing for a civilization without buffs.
    static std::shared_ptr<CivilizationPrestigeBuffView> create(int civilization, double prestige);

    // Rows differ in height, so the table has to ask for each one by its index.
    Size cellSizeForTable(TableView*, int idx) { return {kWidth, levels_[idx].height()}; }

    std::shared_ptr<CivilizationPrestigeBuffView_ui> ui;

private:
    void showLevel(int level);

    std::vector<LevelEntry> levels_;
};

namespace {

const ScreenRows screens{{"CivilizationPrestigeBuffView", creates<&CivilizationPrestigeBuffView::create>, {1, 150}}};

}  // namespace

// Gathers the rows first and builds the layout only if there are some. The level reached with the
// given prestige marks the row that is shown as current.
std::shared_ptr<CivilizationPrestigeBuffView> CivilizationPrestigeBuffView::create(int civilization, double prestige) {
    const int reached = civilizations().getReputaTionLevelByPoint(prestige);
    auto view = std::make_shared<CivilizationPrestigeBuffView>();
    for (const auto& [level, buffs] : civilizations().getCivilizationFeatureData(civilization)) {
        LevelEntry entry{level, level == reached, buffs};
        // Ids are compared as integers, which puts 9 before 10. The sort works on the entry's own
        // copy and leaves the controller's data in its order.
        std::sort(entry.buffs.begin(), entry.buffs.end(), [](const CivilizationBuff& a, const CivilizationBuff& b) {
            return Value(a.id).integer() < Value(b.id).integer();
        });
        view->levels_.push_back(std::move(entry));
    }
    if (view->levels_.empty() || !CivilizationPrestigeBuffView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    const auto& ui = *view->ui;
    ui.m_titleLabel->setString(getLang("190366"));
    ui.m_lvLabel->setString(getLang("190364"));
    ui.m_buffLabel->setString(getLang("190406"));
    view->watchOutside(ui.m_touchNode);
    // The rows must be in the table before showLevel(), which starts from the table's content
    // offset.
    view->ui->setTableViewDataSource<CivilizationPrestigeBuffCell>(ui.m_listTableView, view->levels_);
    view->showLevel(civilizations().getCurCivilizationPrestigeLevel());
    return view;
}

/// Scrolls to the first row of at least that level, and into the middle as far as the list goes.
void CivilizationPrestigeBuffView::showLevel(int level) {
    // The search takes the first match in list order, so it relies on the levels rising from row
    // to row. When every level is lower, all heights are added up and the target is the end of the
    // list.
    const auto found =
        std::find_if(levels_.begin(), levels_.end(), [&](const LevelEntry& entry) { return entry.level >= level; });
    float above = 0;
    for (auto entry = levels_.begin(); entry != found; ++entry) above += entry->height();
    const float height = found == levels_.end() ? 0 : found->height();
    const Vec2 top = ui->m_listTableView->getContentOffset();
    const float room = ui->m_listNode->getContentSize().height - height;
    // Half of the free room goes above the row. With 400 of rows above it, a row of 120 and a list
    // of 500, room is 380 and the list moves by 400 - 190 = 210, leaving 190 on either side. For
    // the first row the same sum gives -190, beyond the start, hence the range check afterwards.
    ui->m_listTableView->setContentOffset({top.x, top.y + above - room / 2});
    checkTableViewOffsetRange(ui->m_listTableView);
}
