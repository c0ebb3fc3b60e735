/*
 * Fills a civilization's card and opens its bars into lists. refresh takes a row, builds the bars
 * and the look, and lays everything out closed. A tapped bar posts a notification, which comes
 * back through onEnter's observer to onBar; that sets open_, and layBars places the bars and shows
 * either the description or the open bar's list. open_ and barNum_ carry the state between these
 * steps, and the measures taken in create are the base of each layout.
 */
#include "game/civilization/raceSetting/RaceSettingMidCell.h"

#include <array>
#include <string>

#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "engine/Label.h"
#include "game/civilization/raceSetting/RaceSettingBarCell.h"
#include "game/utility/Particles.h"
#include "game/utility/Skeletons.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/DynamicResourceController2.h"

namespace {

constexpr float kDesignHeight = 1136;
constexpr std::array<Color3, 3> kNameColors{{{160, 175, 188}, {217, 211, 211}, {180, 158, 54}}};

struct Fire {
    std::string_view prefix;
    int count;
};
// The count is the last suffix, which starts at 1: civil_jp_1 and civil_jp_2.
constexpr std::array<Fire, 3> kFires{{{"civil_mid_", 3}, {"civil_vik_", 3}, {"civil_jp_", 2}}};

/// The portrait that comes with the civilization's art.
NodePtr getSpine(std::size_t look) {
    constexpr std::array<const char*, 3> kNames{"race_mid", "race_vik", "race_jp"};
    constexpr float kAnySize = 99999;
    const std::string name = kNames[look];
    // The portrait is shown only when its pack is there; otherwise the card does without it.
    if (!DynamicResourceController2::checkDynamicResource(name)) return nullptr;
    const NodePtr spine = createDownloadedSkeleton(name + ".json", name + ".atlas", "animation");
    if (spine) spine->setContentSize(kAnySize, kAnySize);
    return spine;
}

}  // namespace

std::shared_ptr<RaceSettingMidCell> RaceSettingMidCell::create(Size size) {
    auto cell = std::make_shared<RaceSettingMidCell>();
    if (!RaceSettingMidCell_ui::create(*cell, ViewType::Titled, size)) return nullptr;
    // Its ground is wider.
    cell->setClipping(true);
    const auto& u = *cell->ui;
    cell->barHeight_ = u.node_bottom->getContentSize().height;
    // The bars are children of node_bottom, so the upper place is needed relative to that node.
    cell->top_ = u.node_top->getPositionY() - u.node_bottom->getPositionY();
    cell->unfoldY_ = u.m_unfoldNode->getPositionY();
    // These parts are drawn for a height of 1136; a card 852 high shows them at 0.75.
    for (Node* part : {u.m_shrinkJpNode, u.m_shrinkVikNode, u.m_shrinkMidNode, u.m_commonNode, u.m_belowNode})
        part->setScale(size.height / kDesignHeight);
    return cell;
}

void RaceSettingMidCell::refresh(const Dictionary& civilization) {
    row_ = civilization;
    type_ = civilization.integer("type", 1);
    // A card can be filled again with another row, and must not keep the earlier one's bar open.
    open_ = Default;
    ui->m_noNode->setVisible(civilization.empty());
    ui->node_common->setVisible(!civilization.empty());
    if (civilization.empty()) return;
    addBars();
    if (const std::string name = row_.text("name"), words = row_.text("desc"); !name.empty() && !words.empty()) {
        ui->m_nameLabel->setString(getLang(name));
        // For type 0, look() wraps round to the largest size_t, so this one comparison turns away
        // types below 1 as well as those above 3.
        if (look() < kNameColors.size()) ui->m_nameLabel->setColor(kNameColors[look()]);
        ui->m_desLabel->setString(getLang(words));
    }
    showLook();
    layBars();
}

void RaceSettingMidCell::addBars() {
    ui->node_bottom->removeAllChildren();
    barNum_ = 0;
    const std::string titles = row_.text("unlock_dialog");
    if (titles.empty()) return;
    for (const std::string& title : splitString(titles, "|")) {
        // Counted even if the bar can't be made, so index and tag still match the title's place;
        // layBars steps over the gap.
        ++barNum_;
        if (const auto bar = RaceSettingBarCell::create(barNum_, type_, title))
            ui->node_bottom->addChild(bar, 0, barNum_);
    }
}

void RaceSettingMidCell::showLook() const {
    constexpr int kBehind = -10, kMirrored = 2;
    constexpr float kAnySize = 9999;
    const std::size_t shown = look();
    ui->m_picNode->removeAllChildren();
    // Must come before the arrays are indexed with shown.
    if (shown >= kFires.size()) return;
    ui->m_picNode->addChild(row_.has("unlock_icon") ? getSpine(shown) : nullptr, kBehind);
    ui->m_picNode->setScaleX(type_ == kMirrored ? -1 : 1);

    const std::array grounds{ui->m_midNode, ui->m_vikNode, ui->m_jpNode};
    const std::array<std::array<Node*, 2>, 3> places{{{ui->m_midFireNode1, ui->m_midFireNode2},
                                                      {ui->m_vikFireNode1, ui->m_vikFireNode2},
                                                      {ui->m_jpFireNode1, ui->m_jpFireNode2}}};
    for (std::size_t i = 0; i < grounds.size(); ++i) grounds[i]->setVisible(i == shown);
    for (Node* place : places[shown]) {
        place->removeAllChildren();
        for (int i = 1; i <= kFires[shown].count; ++i) {
            const NodePtr fire = addParticle(*place, std::string(kFires[shown].prefix) + std::to_string(i));
            if (!fire) continue;
            fire->setContentSize(kAnySize, kAnySize);
        }
    }
}

void RaceSettingMidCell::onEnter() {
    CCSafeNotificationCenter::observe(this, kRaceBarClicked, [this](const Value& bar) {
        const Dictionary clicked = bar.dictionary();
        // The notification reaches each card that is listening, so a card answers only for its own
        // type, and an empty card not at all.
        if (!row_.empty() && clicked.integer("civilType") == type_) onBar(clicked.integer("barIndex"));
    });
}

void RaceSettingMidCell::onBar(int barIndex) {
    // Further bars have nothing to open.
    if (barIndex < Castle || barIndex > Dragon) return;
    // A second tap on the open bar closes it: with 2 open, tapping 2 gives 0 and tapping 3 gives
    // 3.
    open_ = barIndex == open_ ? Default : barIndex;
    layBars();
}

void RaceSettingMidCell::layBars() {
    constexpr float kClosedArrow = 0, kOpenArrow = 90;
    for (int i = 1; i <= barNum_; ++i) {
        auto* bar = static_cast<RaceSettingBarCell*>(ui->node_bottom->getChildByTag(i));
        if (!bar) continue;
        // Bars up to the open one move up by top_, the rest stay below. With bar 2 of three open,
        // they stand at top_, top_ less one bar height, and minus two bar heights.
        bar->setPosition(0, (i <= open_ ? top_ : 0) - barHeight_ * static_cast<float>(i - 1));
        bar->setArrorRotate(i == open_ ? kOpenArrow : kClosedArrow);
    }
    // Reckoned from the layout's place, not the present one, so repeated taps don't add up. With
    // bar 2 open the list starts two bar heights lower.
    ui->m_unfoldNode->setPositionY(unfoldY_ - barHeight_ * static_cast<float>(open_));
    if (open_ == Default) unfold(false);
    else showFeatures();
}

void RaceSettingMidCell::unfold(bool open) const {
    ui->m_desNode->setVisible(!open);
    ui->m_unfoldNode->setVisible(open);
}

/// What the open bar offers: its names, words, lines and pictures stand in four lists. Lists that don't fit together
/// change nothing.
void RaceSettingMidCell::showFeatures() {
    constexpr std::array kFields{"unlock_name", "unlock_desc", "unlock_special_dialog", "unlock_icon"};
    std::array<std::vector<std::string>, kFields.size()> parts;
    for (std::size_t i = 0; i < kFields.size(); ++i) {
        // The first group belongs to no bar.
        const auto groups = splitString(row_.text(kFields[i]), "|");
        // Bar 1 reads the second group: from "x|a;b|c" it gets a and b, and bar 2 gets c.
        const auto group = static_cast<std::size_t>(open_);
        if (group >= groups.size()) return;
        parts[i] = splitString(groups[group], ";");
    }
    unfold(true);
    const auto& [names, words, specials, icons] = parts;
    if (names.size() != words.size() || names.size() != icons.size() || names.size() != specials.size()) return;
    features_.clear();
    for (std::size_t i = 0; i < names.size(); ++i)
        features_.push_back({names[i], words[i], specials[i], icons[i], type_});
    // cellSizeForTable reads features_ for the row heights, so the vector is filled before the
    // table is set up.
    ui->setTableViewDataSource<RaceSettingCell>(ui->m_listTableView, features_);
}

Size RaceSettingMidCell::cellSizeForTable(TableView*, int idx) const {
    const auto row = static_cast<std::size_t>(idx);
    // A negative index turns into a huge one in the cast and gets the usual size as well.
    return row < features_.size() ? RaceSettingCell::sizeOf(features_[row]) : RaceSettingCell::kUsualSize;
}
