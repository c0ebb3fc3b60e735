#include "game/civilization/raceSetting/RaceSettingMidCell.h"

#include <algorithm>
#include <array>
#include <string>

#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "engine/Label.h"
#include "game/civilization/raceSetting/RaceSettingBarCell.h"
#include "game/utility/Skeletons.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/DynamicResourceController2.h"
#include "host/ParticleController.h"

namespace {

constexpr float kDesignHeight = 1136, kAnySize = 9999;
constexpr std::array<Color3, 3> kNameColors{{{160, 175, 188}, {217, 211, 211}, {180, 158, 54}}};

struct Fire {
    std::string_view prefix;
    int count;
};
constexpr std::array<Fire, 3> kFires{{{"civil_mid_", 3}, {"civil_vik_", 3}, {"civil_jp_", 2}}};

/// The portrait that comes with the civilization's art.
NodePtr getSpine(int type) {
    constexpr std::array<const char*, 3> kNames{"race_mid", "race_vik", "race_jp"};
    const std::string name = kNames[static_cast<std::size_t>(type - 1)];
    if (!DynamicResourceController2::checkDynamicResource(name)) return nullptr;
    const NodePtr spine = createDownloadedSkeleton(name + ".json", name + ".atlas", "animation");
    if (spine) spine->setContentSize(kAnySize, kAnySize);
    return spine;
}

}  // namespace

std::shared_ptr<RaceSettingMidCell> RaceSettingMidCell::create(const Dictionary& civilization, Size size) {
    auto cell = std::make_shared<RaceSettingMidCell>();
    if (!RaceSettingMidCell_ui::create(*cell, ViewType::Titled, size)) return nullptr;
    const auto& u = *cell->ui;
    cell->barHeight_ = u.node_bottom->getContentSize().height;
    cell->top_ = u.node_top->getPositionY() - u.node_bottom->getPositionY();
    cell->unfoldY_ = u.m_unfoldNode->getPositionY();
    for (Node* part : {u.m_shrinkJpNode, u.m_shrinkVikNode, u.m_shrinkMidNode, u.m_commonNode, u.m_belowNode})
        part->setScale(size.height / kDesignHeight);
    cell->refresh(civilization);
    return cell;
}

void RaceSettingMidCell::refresh(const Dictionary& civilization) {
    row_ = civilization;
    type_ = std::clamp(civilization.integer("type", 1), 1, static_cast<int>(kFires.size()));
    open_ = Default;
    ui->m_noNode->setVisible(civilization.empty());
    ui->node_common->setVisible(!civilization.empty());
    if (civilization.empty()) return;
    addBars();
    if (const std::string name = row_.text("name"), words = row_.text("desc"); !name.empty() && !words.empty()) {
        ui->m_nameLabel->setString(getLang(name));
        ui->m_nameLabel->setColor(kNameColors[static_cast<std::size_t>(type_ - 1)]);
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
        ++barNum_;
        if (const auto bar = RaceSettingBarCell::create(barNum_, type_, title))
            ui->node_bottom->addChild(bar, 0, barNum_);
    }
}

void RaceSettingMidCell::showLook() const {
    constexpr int kBehind = -10, kMirrored = 2;
    ui->m_picNode->removeAllChildren();
    if (const NodePtr spine = row_.has("unlock_icon") ? getSpine(type_) : nullptr)
        ui->m_picNode->addChild(spine, kBehind);
    ui->m_picNode->setScaleX(type_ == kMirrored ? -1 : 1);

    const std::array grounds{ui->m_midNode, ui->m_vikNode, ui->m_jpNode};
    const std::array<std::array<Node*, 2>, 3> places{{{ui->m_midFireNode1, ui->m_midFireNode2},
                                                      {ui->m_vikFireNode1, ui->m_vikFireNode2},
                                                      {ui->m_jpFireNode1, ui->m_jpFireNode2}}};
    const auto shown = static_cast<std::size_t>(type_ - 1);
    for (std::size_t i = 0; i < grounds.size(); ++i) grounds[i]->setVisible(i == shown);
    for (Node* place : places[shown]) {
        place->removeAllChildren();
        for (int i = 1; i <= kFires[shown].count; ++i) {
            const NodePtr fire =
                ParticleController::createParticle(std::string(kFires[shown].prefix) + std::to_string(i));
            if (!fire) continue;
            fire->setContentSize(kAnySize, kAnySize);
            place->addChild(fire);
        }
    }
}

void RaceSettingMidCell::onEnter() {
    CCSafeNotificationCenter::observe(this, kRaceBarClicked, [this](const Value& bar) {
        const Dictionary clicked = bar.dictionary();
        if (!row_.empty() && clicked.integer("civilType") == type_) onBar(clicked.integer("barIndex"));
    });
}

void RaceSettingMidCell::onBar(int barIndex) {
    // Further bars have nothing to open.
    if (barIndex < Castle || barIndex > Dragon) return;
    open_ = barIndex == open_ ? Default : barIndex;
    layBars();
}

void RaceSettingMidCell::layBars() {
    constexpr float kClosedArrow = 0, kOpenArrow = 90;
    for (int i = 1; i <= barNum_; ++i) {
        auto* bar = static_cast<RaceSettingBarCell*>(ui->node_bottom->getChildByTag(i));
        if (!bar) continue;
        bar->setPosition(0, (i <= open_ ? top_ : 0) - barHeight_ * static_cast<float>(i - 1));
        bar->setArrorRotate(i == open_ ? kOpenArrow : kClosedArrow);
    }
    ui->m_unfoldNode->setPositionY(unfoldY_ - barHeight_ * static_cast<float>(open_));
    ui->m_desNode->setVisible(open_ == Default);
    ui->m_unfoldNode->setVisible(open_ != Default);
    // A portrait would show between the open bars. The painted one makes way for the one that comes with the art.
    const bool isAnimated = !ui->m_picNode->getChildren().empty();
    ui->m_picNode->setVisible(open_ == Default);
    for (Node* portrait : {ui->m_midPortrait, ui->m_vikPortrait, ui->m_jpPortrait})
        portrait->setVisible(open_ == Default && !isAnimated);
    features_ = open_ == Default ? std::vector<RaceFeature>() : featuresOf(open_);
    ui->setTableViewDataSource<RaceSettingCell>(ui->m_listTableView, features_);
}

std::vector<RaceFeature> RaceSettingMidCell::featuresOf(int barIndex) const {
    // The first group belongs to no bar.
    const auto group = [&](const char* field) {
        const auto groups = splitString(row_.text(field), "|");
        const auto index = static_cast<std::size_t>(barIndex);
        return index < groups.size() && !groups[index].empty() ? splitString(groups[index], ";")
                                                               : std::vector<std::string>();
    };
    const auto names = group("unlock_name"), words = group("unlock_desc"), icons = group("unlock_icon"),
               specials = group("unlock_special_dialog");
    std::vector<RaceFeature> features;
    if (names.size() != words.size() || names.size() != icons.size() || names.size() != specials.size())
        return features;
    for (std::size_t i = 0; i < names.size(); ++i)
        features.push_back({names[i], words[i], specials[i], icons[i], type_});
    return features;
}

Size RaceSettingMidCell::cellSizeForTable(TableView*, int idx) const {
    const auto row = static_cast<std::size_t>(idx);
    return row < features_.size() ? RaceSettingCell::sizeOf(features_[row]) : RaceSettingCell::kUsualSize;
}
