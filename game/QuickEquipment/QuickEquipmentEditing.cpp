// The copies of a preset that the editor's pages change, and saving them.
#include <algorithm>

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCmdController.h"
#include "CommonLib/Tables.h"
#include "game/QuickEquipment/QuickEquipmentCommands.h"
#include "game/QuickEquipment/QuickEquipmentController.h"
#include "game/utility/gameConst.h"
#include "host/Json.h"
#include "host/PlayerInfo.h"
#include "host/ToolController.h"

namespace {

bool isOffered(const KnightTitle& title) {
    if (title.getType() == KnightType::Contract) return false;
    if (title.getType() == KnightType::Ancient) return title.getBeUnlocked();
    const Array badges = title.mateVec();
    return title.isBuildLvConditionOkToUnlock() && std::all_of(badges.begin(), badges.end(), [](const Value& badge) {
               return ToolController::getToolInfoByIdForLua(badge.text()).getCNT() > 0;
           });
}

}  // namespace

std::string PresetMember::id() const { return hero ? hero->id() : SettingListPlayerId; }
std::string PresetMember::name() const { return hero ? hero->getName() : GlobalData::playerInfo().name(); }

void QuickEquipmentController::setCurIndex(int index) {
    curIndex_ = index;
    initEquipData();
}

const std::vector<PresetMember>& QuickEquipmentController::getHeroList() {
    if (!heroList_.empty()) return heroList_;
    for (const auto& [id, hero] : heroes().getHeroInfo()) {
        if (hero->isObtain()) heroList_.push_back({hero});
    }
    std::stable_sort(heroList_.begin(), heroList_.end(), [](const PresetMember& one, const PresetMember& other) {
        return Value(one.id()).integer() < Value(other.id()).integer();
    });
    heroList_.insert(heroList_.begin(), PresetMember());
    return heroList_;
}

void QuickEquipmentController::initEquipData() {
    equipData_ = {};
    for (int site = 0; site < kSlots; ++site) {
        for (const Value& uuid : host::EquipmentController::FindEquipmentsByType(site)) {
            const EquipInfo piece = host::EquipmentController::getMyEquipInfoByUuid(uuid.text());
            if (!piece || piece.getUniversal() == 1) continue;
            equipData_[site][uuid.text()] = {.equipData = piece,
                                             .level = piece.getLevel(),
                                             .isSuit = piece.isSuitEquip(),
                                             .isHero = piece.isHeroEquip(),
                                             .m_heroId = ""};
        }
    }
    const Preset* preset = getSettingList(curIndex_);
    if (!preset) return;
    bool isMissing = false;
    const auto dress = [&](const std::string& member, const PresetRow& row) {
        for (const std::string& uuid : splitString(row.equip, ";")) {
            if (uuid.empty()) continue;
            const auto slot = std::find_if(equipData_.begin(), equipData_.end(),
                                           [&](const SlotPieces& pieces) { return pieces.contains(uuid); });
            if (slot == equipData_.end()) {
                isMissing = true;
                continue;
            }
            slot->at(uuid).m_on = true;
            slot->at(uuid).m_heroId = member;
        }
    };
    // Nobody saves the row of a hero who is gone: what it still names may have gone to another.
    for (const auto& [member, row] : *preset) dress(member, row);
    for (const PresetMember& member : getHeroList()) {
        if (const auto row = preset->find(member.id()); row != preset->end()) dress(member.id(), row->second);
    }
    if (isMissing) saveSettingData();
}

void QuickEquipmentController::saveSettingData() {
    const Preset* preset = getSettingList(curIndex_);
    if (!preset) return;
    std::map<std::string, std::string> worn;
    for (const SlotPieces& pieces : equipData_) {
        for (const auto& [uuid, piece] : pieces) {
            if (!piece.m_on) continue;
            std::string& list = worn[piece.m_heroId];
            list += (list.empty() ? "" : ";") + uuid;
        }
    }
    Array rows;
    for (const PresetMember& member : getHeroList()) {
        const auto row = preset->find(member.id());
        if (row == preset->end() || row->second.equip != worn[member.id()])
            rows.add(Dictionary{{"id", member.id()}, {"equip", worn[member.id()]}});
    }
    if (!rows.empty()) save(rows);
}

TalentPlan& QuickEquipmentController::getCloneSettingSkillData(const std::string& memberId, bool beRefresh) {
    if (beRefresh) settingCloneList_.erase(memberId);
    const auto [page, isNew] = settingCloneList_.try_emplace(memberId);
    const Preset* preset = isNew ? getSettingList(curIndex_) : nullptr;
    // Looking adds no row: putting the loadout on would undress a lord of whom the server has none.
    if (preset && preset->contains(memberId)) page->second = talentPlanOf(preset->at(memberId).skill);
    return page->second;
}

void QuickEquipmentController::saveTalentData(const std::string& memberId) {
    Array trees;
    for (const auto& [tree, talents] : getCloneSettingSkillData(memberId)) {
        Dictionary levels{{"id", tree}};
        for (const auto& [talent, level] : talents) levels.set(talent, level);
        trees.add(levels);
    }
    save(Array{Dictionary{{"id", memberId}, {"skill", json::write(trees)}}});
}

int QuickEquipmentController::getSettingKnightData() const {
    const Preset* preset = getSettingList(curIndex_);
    const auto lord = preset ? preset->find(SettingListPlayerId) : Preset::const_iterator();
    return preset && lord != preset->end() ? Value(lord->second.knight).integer() : 0;
}

std::vector<OfferedRank>& QuickEquipmentController::getKnightInfoData() {
    if (knightStoneList_) return *knightStoneList_;
    auto& ranks = knightStoneList_.emplace();
    for (const Value& rank : KnightTitleController::getShowKnightListRank()) {
        OfferedRank& group = ranks.emplace_back();
        group.rank = rank.integer();
        for (const Value& id : KnightTitleController::getShowKnightIdsByRank(group.rank)) {
            const KnightTitle title = KnightTitleController::getKnightInfoById(id.integer());
            if (!title || !isOffered(title)) continue;
            OfferedTitle& offered = group.dataList.emplace_back();
            offered.knightId = id.integer();
            offered.type = title.getType();
            for (const Value& badge : title.mateVec()) offered.bedgeIdVec.push_back(badge.integer());
        }
    }
    return ranks;
}

void QuickEquipmentController::saveKnightData(int knightId) {
    save(Array{Dictionary{{"id", SettingListPlayerId}, {"knight", std::to_string(knightId)}}});
}

/// Without the preset it is another player's screen, or an old one.
void QuickEquipmentController::save(const Array& rows) {
    const Preset* preset = getSettingList(curIndex_);
    if (!preset) return;
    if (LuaCmdController::getInstance().isOut("useronkey.reload", {{"type", curIndex_}}))
        ordered_.try_emplace(curIndex_, *preset);
    keep(curIndex_, rows);
    savedSince_.emplace_back(curIndex_, rows);
    std::make_shared<quikcEquipSaveInfo>(curIndex_, rows)->send();
}

void QuickEquipmentController::keep(int index, const Array& changes) {
    Preset& preset = settingList_[index];
    for (const Dictionary& change : changes.records()) {
        PresetRow& row = preset[change.text("id")];
        if (change.has("equip")) row.equip = change.text("equip");
        if (change.has("skill")) row.skill = change.text("skill");
        if (change.has("knight")) row.knight = change.text("knight");
    }
}
