// The older choice of a civilization: one page at a time.
#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "RaceSettingView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/civilization/CivilizationController.h"
#include "game/civilization/raceSetting/RaceChoice.h"
#include "game/civilization/raceSetting/RaceSettingIconCell.h"
#include "host/CCLoadSprite.h"
#include "host/DynamicResourceController2.h"

namespace {

// Shows one row of the civilizations at a time. The arrow buttons and a sideways drag both go
// through step, which moves position_ and has refreshUI fill the whole page again. The buy button
// hands the current row to RaceChoice, which asks and sends.
class RaceSettingView : public RaceChoice {
public:
    /// `position` counts the civilizations from 1.
    static std::shared_ptr<RaceSettingView> create(int showType, const Value& position);

    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;

    void onLeftButtonClick() { step(-1); }
    void onRightButtonClick() { step(1); }
    void onBuyButtonClick() { choose(current(), "face_race_", *ui->m_buyButton); }

    std::shared_ptr<RaceSettingView_ui> ui;

private:
    void step(int by);
    void refreshUI();
    void showArt(int type) const;
    void showUnlocked() const;
    // Unchecked: it relies on create refusing an empty list and on step keeping position_ inside
    // it.
    const Dictionary& current() const { return rows_[position_]; }

    std::vector<Dictionary> rows_;
    int position_ = 0;
    // Belongs to m_middleNode, which holds it as a child.
    Node* particles_ = nullptr;
    /// Where a touch on the box began, in its coordinates.
    std::optional<Vec2> start_;
};

std::shared_ptr<RaceSettingView> RaceSettingView::create(int showType, const Value& position) {
    auto view = std::make_shared<RaceSettingView>();
    if (!RaceSettingView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->showType_ = showType;
    view->rows_ = civilizationRows();
    const int first = position.integer(1);
    if (view->rows_.empty() || first < 1) return nullptr;
    // Turns the count from 1 into an index and stops at the last row: 9 among three rows gives
    // index 2.
    view->position_ = std::min(first, static_cast<int>(view->rows_.size())) - 1;
    view->ui->m_selectLabel->setString(getLang("190055"));
    view->clearGuide();
    view->particles_ = addParticleHolder(*view->ui->m_middleNode);
    // Comes last, since it uses the rows, the position and the particle holder set above.
    view->refreshUI();
    return view;
}

void RaceSettingView::step(int by) {
    const int count = static_cast<int>(rows_.size());
    // Adding count keeps the sum from going negative: from 0 of three rows, a step of -1 gives 2,
    // and from 2 a step of 1 gives 0.
    position_ = (position_ + by + count) % count;
    refreshUI();
}

void RaceSettingView::refreshUI() {
    constexpr float kBanner = 1.25F;
    const Dictionary& row = current();
    const int type = row.integer("type", 1);
    // A row without a type keeps the ground shown before, while the rest of the page treats it as
    // type 1.
    if (row.has("type")) showArt(type);
    showChoice(type, *ui->m_selectLabel, *ui->node_cost, *ui->m_buyButton);
    // held() is brought up to date by showChoice, so that call has to come first. With 3 of 5
    // needed this reads 3/5.
    ui->m_numLabel->setString(std::to_string(held()) + "/" + std::to_string(civilizations().m_changeNeedItemNum));
    ui->m_titleLabel->setString(getLang(row.text("name")));
    ui->m_desLabel->setString(getLang(row.text("desc")));
    ui->m_picNode->removeAllChildren();
    if (const std::string banner = row.text("banner"); !banner.empty()) {
        if (const auto picture = CCLoadSprite::createSprite(banner + ".png")) {
            picture->setScale(kBanner);
            ui->m_picNode->addChild(picture);
        }
    }
    showUnlocked();
    showRaceParticles(*particles_, type);
}

void RaceSettingView::showArt(int type) const {
    constexpr int kMid = 1, kVik = 2, kJp = 3;
    if (type >= kMid && type <= kJp) {
        ui->m_midNode->setVisible(type == kMid);
        ui->m_vikNode1->setVisible(type == kVik);
        ui->m_vikNode2->setVisible(type == kVik);
        ui->m_jpNode->setVisible(type == kJp);
    }
    // The close button is offered only when the player opened the choice; otherwise the page gets
    // a ground of its own instead.
    ui->m_closeButton->setVisible(showType_ == ByPlayer);
    ui->m_bgNode->setVisible(showType_ != ByPlayer);
    ui->m_bgNode->removeAllChildren();
    if (showType_ == ByPlayer || !DynamicResourceController2::checkDynamicResource("race_base")) return;
    CCLoadSprite::loadDynamicResourceByName("race_base");
    // A type other than 2 or 3 falls back to the middle ground.
    const char* ground = type == kVik ? "big_bg_vik.png" : type == kJp ? "big_bg_jp.png" : "big_bg_mid.png";
    if (const auto picture = CCLoadSprite::createSprite(ground)) ui->m_bgNode->addChild(picture);
}

void RaceSettingView::showUnlocked() const {
    constexpr float kApart = 160, kLeft = 40;
    const Dictionary& row = current();
    const auto titles = splitString(row.text("unlock_dialog"), "|");
    const std::array labels{ui->m_featureLabel, ui->m_heroLabel, ui->m_animalLabel};
    // All three labels are set or none: another number of titles leaves them as they are.
    for (std::size_t i = 0; titles.size() == labels.size() && i < labels.size(); ++i)
        labels[i]->setString(getLang(titles[i]));

    const std::array places{ui->node_cell1, ui->node_cell2, ui->node_cell3};
    const auto groups = [&](const char* field) { return splitString(row.text(field), "|"); };
    constexpr std::array kFields{"unlock_id", "unlock_name", "unlock_desc", "unlock_icon"};
    const auto ids = groups(kFields[0]), names = groups(kFields[1]), words = groups(kFields[2]),
               icons = groups(kFields[3]);
    const bool isComplete = std::ranges::all_of(kFields, [&](const char* field) { return row.has(field); });
    // The shortest list decides, so three ids with two icons fill two places. If the row lacks a
    // field, the places are only emptied.
    const std::size_t count = isComplete ? std::min({ids.size(), names.size(), words.size(), icons.size()}) : 0;
    for (std::size_t i = 0; i < places.size(); ++i) {
        places[i]->removeAllChildren();
        if (i >= count) continue;
        const auto part = [&](const std::vector<std::string>& all) { return splitString(all[i], ";"); };
        const auto id = part(ids), name = part(names), text = part(words), icon = part(icons);
        const NodePtr line = Node::create();
        int placed = 0;
        for (std::size_t j = 0; j < std::min({id.size(), text.size(), icon.size()}); ++j) {
            if (id[j].empty() || text[j].empty() || icon[j].empty()) continue;
            // The names have no part in the loop's bound, so j can lie past their end; that is why
            // the name is fetched through pieceAt and not by index.
            const auto cell = RaceSettingIconCell::create(pieceAt(name, j), text[j], icon[j]);
            if (!cell) continue;
            // Counts only the cells really placed, so a skipped entry leaves no gap.
            cell->setPosition(kApart * static_cast<float>(placed++), 0);
            line->addChild(cell);
        }
        // Centres the cells on a point 40 left of the place's origin: three cells at 0, 160 and
        // 320 shift by -200 to -200, -40 and 120.
        line->setPositionX(-kLeft - static_cast<float>(placed - 1) * kApart / 2);
        places[i]->addChild(line);
    }
}

bool RaceSettingView::onTouchBegan(float x, float y) {
    // Forgets the last touch's start, so that one beginning outside the box can't count as a drag.
    start_.reset();
    if (isTouchInside(ui->m_buildBG, x, y)) start_ = ui->m_buildBG->convertToNodeSpace({x, y});
    // Touches outside the box are taken too, since onTouchEnded closes the page on them.
    return true;
}

void RaceSettingView::onTouchEnded(float x, float y) {
    constexpr float kAcross = 100, kLevel = 80;
    if (!isTouchInside(ui->m_buildBG, x, y)) {
        if (showType_ == ByPlayer) closeSelf();
        return;
    }
    if (!start_) return;
    const Vec2 way = ui->m_buildBG->convertToNodeSpace({x, y}) - *start_;
    // A drag to the right goes forward: from x 50 to 200 is 150, a step of 1. Exactly 100 across
    // is too little, and 80 or more up or down is no sideways drag.
    if (std::fabs(way.x) > kAcross && std::fabs(way.y) < kLevel) step(way.x < 0 ? -1 : 1);
}

// The two values match create's parameters in order: 0 is ByPlayer, and 1 the first civilization.
const ScreenRows screens{{"RaceSettingView", creates<&RaceSettingView::create>, {0, 1}}};

}  // namespace
