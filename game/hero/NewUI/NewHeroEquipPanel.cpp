/*
 * Fills a scrolling list with the equipment that a hero, or the lord in a preset, could wear in
 * one slot. Creation keeps the request, builds the table and calls the refresh, which later
 * callers use as well. A refresh takes the uuids from the player's own pieces or from the preset's
 * data, then adds marker rows that lead to more equipment. The table's callbacks read the rows by
 * index whenever they are asked, so the rows must be replaced before the table is reloaded.
 */
#include "game/hero/NewUI/NewHeroEquipPanel.h"

#include <algorithm>
#include <tuple>

#include "CommonLib/Screens.h"
#include "game/hero/HeroManager.h"
#include "game/hero/NewUI/HeroEquipCell.h"
#include "game/utility/TableViewExt.h"
#include "game/utility/gameConst.h"
#include "host/PlayerInfo.h"

namespace {

constexpr int kCrystalSlot = 7;

/// Without a node to fill, as large as the area that the hero's screen has for it.
constexpr Size kUsualSize{640, 480};

NodePtr open(const Args& args) {
    const Dictionary data = args.dictionary(0);
    HeroEquipParam param;
    param.heroId = data.text("heroId");
    param.equipType = data.integer("equipType");
    param.equipCall = args.function<std::string>();
    return NewHeroEquipPanel::create(param);
}

const ScreenRows screens{
    {"NewHeroEquipPanel", open, {Dictionary{{"heroId", "53503"}, {"equipType", 0}}}, Shown::Node},
};

}  // namespace

std::shared_ptr<NewHeroEquipPanel> NewHeroEquipPanel::create(const HeroEquipParam& param) {
    auto panel = std::make_shared<NewHeroEquipPanel>();
    panel->param_ = param;
    panel->hero_ = heroes().getHeroInfoById(param.heroId);
    // The lord has no hero record, so a preset with his id is let through below although the
    // lookup found nothing.
    const bool isForLord = param.isPreset() && param.heroId == SettingListPlayerId;
    const Size size = param.baseNode ? param.baseNode->getContentSize() : kUsualSize;
    panel->setAnchorPoint(0, 0);
    panel->setContentSize(size);
    // The panel comes back without a list rather than as null. refreshView tests for that and does
    // nothing.
    if (!panel->hero_ && !isForLord) return panel;

    TableViewExt::Param list;
    list.direction = Direction::Vertical;
    NewHeroEquipPanel* self = panel.get();
    list.cells<HeroEquipCell>([self](HeroEquipCell& cell, int idx) { cell.show(self->rows_[idx], idx == 0); },
                              [self] { return HeroEquipCell::create(*self); });
    list.cellSizeFunc = [self](TableView&, int idx) { return HeroEquipCell::sizeOf(self->rows_[idx]); };
    list.numFunc = [self] { return self->rows_.size(); };
    panel->list_ = TableViewExt::addTo(*panel, std::move(list), "m_list");
    panel->refreshView();
    return panel;
}

int NewHeroEquipPanel::wearerLevel() const { return hero_ ? hero_->getLevel() : GlobalData::playerInfo().level(); }

void NewHeroEquipPanel::refreshView() {
    if (!list_) return;
    rows_ = param_.isPreset() ? presetRows() : ownedRows();
    // Three pieces make four rows in this slot, but five in another one, which ends in two
    // markers.
    if (param_.equipType == kCrystalSlot) {
        rows_.emplace_back(HeroEquipCell::kMoreCrystal);
    } else {
        rows_.emplace_back(HeroEquipCell::kMoreEquip);
        rows_.emplace_back(HeroEquipCell::kMoreSuit);
    }
    list_->reloadData();
}

std::vector<std::string> NewHeroEquipPanel::ownedRows() const {
    std::vector<std::string> uuids;
    for (const Value& uuid : host::EquipmentController::FindEquipmentsByType(param_.equipType)) {
        const EquipInfo piece = host::EquipmentController::getMyEquipInfoByUuid(uuid.text());
        // Only what this hero wears himself is left out here. A piece worn by another hero stays
        // in the list.
        const bool isWornHere = piece.getBeOn() && piece.getHeroId() == param_.heroId;
        if (!isWornHere && piece.getUniversal() != 1) uuids.push_back(uuid.text());
    }
    return uuids;
}

std::vector<std::string> NewHeroEquipPanel::presetRows() const {
    std::vector<std::string> uuids;
    for (const auto& [uuid, preset] : param_.extendData) {
        if (!(preset.m_on && preset.m_heroId == param_.heroId)) uuids.push_back(uuid);
    }
    // Suits first, what is shown last at the end, then the strongest.
    const auto rank = [this](const std::string& uuid) {
        const HeroEquipPreset& preset = param_.extendData.at(uuid);
        // Tuples compare from the left, and false comes before true. A suit of level 8 therefore
        // precedes a single piece of level 50, and "no" sorts last only among suits or among the
        // rest. Level and colour are negated to put high values first.
        return std::make_tuple(!preset.isSuit, preset.equipData.getShowType() == "no", -preset.level,
                               -preset.equipData.getColor());
    };
    std::stable_sort(uuids.begin(), uuids.end(),
                     [&](const auto& one, const auto& other) { return rank(one) < rank(other); });
    return uuids;
}

NodePtr createHeroEquipPanel(const HeroEquipParam& param) { return NewHeroEquipPanel::create(param); }
