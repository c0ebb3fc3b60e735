/*
 * Keeps the presets as the server tells them, and brings the local game state in line once the
 * server has put one on. ask sends the request, and getInfoListBack fills settingList_ from the
 * answer, lays the saves in savedSince_ over it and then notifies the screens. startReloadInfo
 * orders a preset unless a pending request could change it or its price; retStartReloadInfo then
 * applies gold, pieces, title and talents, in that order. It prefers the copy in ordered_, which
 * holds the preset as it was ordered when it was edited afterwards.
 */
#include "game/QuickEquipment/QuickEquipmentController.h"

#include <algorithm>
#include <set>

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCmdController.h"
#include "CommonLib/Request.h"
#include "CommonLib/Tables.h"
#include "game/QuickEquipment/QuickEquipmentCommands.h"
#include "game/skill/SkillController.h"
#include "game/utility/TakeIn.h"
#include "game/utility/gameConst.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonItems.h"
#include "host/GeneralManager.h"
#include "host/Json.h"

namespace {

// Sites run from 0 to 6, one for each of the header's kSlots.
constexpr int kSites = 7;

// An empty hero id and "0" both mean the lord, so the result can be compared with the keys of a
// Preset.
std::string ownerOf(const EquipInfo& piece) {
    const std::string hero = piece.getHeroId();
    return hero.empty() || hero == "0" ? SettingListPlayerId : hero;
}

/// The current levels of a member; nothing for a talent that he hasn't.
std::optional<int> levelOf(const std::string& member, const std::string& tree, const std::string& talent) {
    // The lord's levels are read from his current page and need the tree. A hero's talents are
    // kept without trees, so for him the tree is ignored.
    if (member == SettingListPlayerId) {
        const LordInfo lord = SkillController::getGeneralInfo();
        const Dictionary talents = lord.skillsOf(lord.curMapIdx(), tree);
        if (!talents.has(talent)) return {};
        return GeneralSkillInfo(talents[talent]).level();
    }
    const HeroTalents* talents = heroes().getHeroTalentInfo(member);
    if (!talents || !talents->contains(talent)) return {};
    return talents->at(talent);
}

// Stops at the first talent that is missing or lower than planned. With 3 planned, a level of 2
// counts and a level of 5 doesn't.
bool learnsSomething(const std::string& member, const TalentPlan& plan) {
    for (const auto& [tree, talents] : plan) {
        for (const auto& [talent, level] : talents) {
            const std::optional<int> now = levelOf(member, tree, talent);
            if (!now || *now < level) return true;
        }
    }
    return false;
}

// talentPlanOf makes an entry even for a tree without talents, so it isn't enough that the plan
// has trees.
bool hasTalents(const PresetRow& row) {
    return std::ranges::any_of(talentPlanOf(row.skill), [](const auto& tree) { return !tree.second.empty(); });
}

}  // namespace

// A tree such as {"id": "50000", "a": "2"} becomes plan["50000"]["a"] = 2. The id stands among the
// talents in the text, so it has to be passed over when they are read.
TalentPlan talentPlanOf(const std::string& skill) {
    TalentPlan plan;
    const auto trees = json::parse(skill);
    if (!trees) return plan;
    for (const Dictionary& tree : trees->array().records()) {
        HeroTalents& talents = plan[tree.text("id")];
        for (const auto& [talent, level] : tree) {
            if (talent != "id") talents[talent] = level.integer();
        }
    }
    return plan;
}

// Drops the planned talents and the lists built for the editor, but not settingList_, which stays
// readable until the answer replaces it.
void QuickEquipmentController::initSettingListData() {
    heroList_.clear();
    settingCloneList_.clear();
    knightStoneList_.reset();
    getKnightInfoData();
    ask();
}

void QuickEquipmentController::ask() {
    // When a request is already out, its answer may lack the saves noted since, so the notes must
    // stay. Only a request that starts alone can begin with none.
    if (!isRequested("useronkey.get")) savedSince_.clear();
    std::make_shared<quikcEquipGetInfo>()->send();
}

void QuickEquipmentController::getInfoListBack(const Array& list) {
    settingList_.clear();
    int index = 0;
    for (const Value& rows : list) {
        // Counts before the check below, so a missing entry keeps its place: when the first of
        // three is null, the others are still presets 2 and 3.
        ++index;
        // One that isn't told hasn't arrived; an empty list is an empty preset.
        if (!rows) continue;
        Preset& preset = settingList_[index];
        for (const Dictionary& row : rows.array().records()) {
            if (row.has("id")) preset[row.text("id")] = {row.text("equip"), row.text("skill"), row.text("knight")};
        }
    }
    // Must come before the notification, or the screens would show the presets without the latest
    // saves.
    for (const auto& [changed, changes] : savedSince_) keep(changed, changes);
    CCSafeNotificationCenter::postNotification(MsgGetQuickEquipmentInfo);
}

const Preset* QuickEquipmentController::getSettingList(int index) const { return findIn(settingList_, index); }

// Counts members and not talents: a hero with three new talents counts once. It is 0 while the
// preset hasn't arrived.
int QuickEquipmentController::checkChangeData(int index) const {
    const Preset* preset = getSettingList(index);
    if (!preset) return 0;
    return static_cast<int>(std::count_if(preset->begin(), preset->end(), [](const auto& row) {
        return learnsSomething(row.first, talentPlanOf(row.second.skill));
    }));
}

void QuickEquipmentController::startReloadInfo(int index) {
    // A change to it may yet be refused.
    if (LuaCmdController::getInstance().isOut("useronkey.save", {{"type", index}})) return tellAnswerAwaited();
    // Talents cost gold: more than was shown when others are forgotten or learned meanwhile.
    const Preset* preset = getSettingList(index);
    // Only a preset that stores talents has to wait for a reset of talents; one with just pieces
    // or a title can go out.
    const bool teaches = preset && std::ranges::any_of(*preset, [](const auto& row) { return hasTalents(row.second); });
    if (teaches && (isRequested("skill.clear") || isRequested("newgeneral.resettalent"))) return tellAnswerAwaited();
    // A copy left from an earlier order of this preset would otherwise be applied when the new
    // reply comes.
    ordered_.erase(index);
    std::make_shared<quikcEquipReloadInfo>(index)->send({.about = teaches ? "loadout" : ""});
}

// A refusal comes inside an ordinary reply, as an "error_type" above 0, and leaves the local state
// as it was.
void QuickEquipmentController::retStartReloadInfo(const Dictionary& reply, int index) {
    if (const int refusal = reply.integer("error_type"); refusal > 0) {
        constexpr const char* kReasons[] = {"9440439", "9440438", "9440437", "9440441"};
        const std::string member = reply.text("error_heroId");
        const std::string name =
            member == SettingListPlayerId ? getLang("169702") : CCCommonUtilsForLua::getNameById(member);
        // Types 1 to 4 pick reasons 0 to 3 and name the member, so type 1 gives "9440439". A
        // higher type has no entry and gets the general text.
        return LuaController::flyHint(refusal <= 4 ? getLang(kReasons[refusal - 1], name) : getLang("loadout_refused"));
    }
    // Comes before the preset is looked up, so the gold is taken over even when no preset is known
    // here.
    takeGold(reply);
    LuaController::flyHint(getLang("105276"));
    const Preset* preset = findIn(ordered_, index);
    if (!preset) preset = getSettingList(index);
    if (!preset) return;
    dress(*preset, reply.array("generalList"));

    const auto* lord = findIn(*preset, SettingListPlayerId);
    // An empty text isn't a number, so the title stays as it is. One that is worn already isn't
    // put on again.
    double title = 0;
    if (lord && spellsNumber(lord->knight, title) && title != KnightTitleController::getCurrentOnId())
        KnightTitleController::retPutOnKnightTitle({{"knightId", lord->knight}});
    // Goes by the members that the reply names, not by those in the preset. Someone without a row,
    // or with an empty skill text, keeps his talents.
    for (const auto& [member, points] : reply.dictionary("skillgeneralList")) {
        const auto* row = findIn(*preset, member);
        if (!row || row->skill.empty()) continue;
        const TalentPlan plan = talentPlanOf(row->skill);
        if (member == SettingListPlayerId) {
            teachLord(plan);
            continue;
        }
        // A hero's talents are stored without trees, so those of all his trees are joined into one
        // map before they replace the old ones.
        HeroTalents all;
        for (const auto& [tree, talents] : plan) all.insert(talents.begin(), talents.end());
        heroes().replaceTalents(member, std::move(all), points.integer());
    }
}

/// Everyone whom the preset dresses first takes off what he wears.
void QuickEquipmentController::dress(const Preset& preset, const Array& heroes) const {
    std::set<std::string> members;
    // The lord comes from the preset, the heroes from the reply. Someone in neither keeps his
    // pieces, unless the preset gives one of them to another.
    if (preset.contains(SettingListPlayerId)) members.insert(SettingListPlayerId);
    for (const Value& hero : heroes) members.insert(hero.text());
    for (int site = 0; site < kSites; ++site) {
        for (const Value& uuid : host::EquipmentController::FindEquipmentsByType(site)) {
            const EquipInfo piece = host::EquipmentController::getMyEquipInfoByUuid(uuid.text());
            // This loop has to finish before the next begins. A piece that passes from one member
            // to another would otherwise be put on its new owner and then be taken off again.
            if (piece.getBeOn() && members.contains(ownerOf(piece))) piece.setBeOn(false);
        }
    }
    for (const std::string& member : members) {
        const auto* row = findIn(preset, member);
        if (!row) continue;
        for (const std::string& uuid : splitString(row->equip, ";")) {
            // An empty text, as from an empty row, and a uuid that finds no piece are both passed
            // over; the member's other pieces still go on.
            const EquipInfo piece = uuid.empty() ? EquipInfo() : host::EquipmentController::getMyEquipInfoByUuid(uuid);
            if (!piece) continue;
            piece.setBeOn(true);
            // The lord is written as an empty hero id, which ownerOf reads back as
            // SettingListPlayerId.
            piece.setHeroId(member == SettingListPlayerId ? "" : member);
        }
    }
}

// Replaces the talents on the lord's current page. The plan is first turned into the form of the
// server's text: one record for each tree, with its "id" and the levels as strings.
void QuickEquipmentController::teachLord(const TalentPlan& plan) {
    const LordInfo lord = SkillController::getGeneralInfo();
    if (!lord) return;
    Array trees;
    for (const auto& [tree, talents] : plan) {
        Dictionary levels{{"id", tree}};
        for (const auto& [talent, level] : talents) levels.set(talent, std::to_string(level));
        trees.add(levels);
    }
    const int page = lord.curMapIdx();
    // All three trees are reset, even those that the plan lacks, so no old talent remains. This
    // has to precede setAbilityByIdx, or the new levels would be lost.
    for (const char* tree : {"50000", "50001", "50002"}) lord.resetGsmLevel(page, tree);
    lord.setAbilityByIdx(trees, page);
    // The effects and the cooldowns follow from the levels, so they come after the new ones are in
    // place.
    GeneralManager::resetGeneralSkillEffectValue();
    GeneralManager::resetSkillCDMap();
}
