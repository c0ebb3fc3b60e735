// What configuration says of civilizations: their levels of prestige, their features and their buffs.
#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "game/civilization/CivilizationController.h"
#include "game/utility/HeroPictures.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"

namespace {

/// "100;300" or "100-300"; a leading minus is a sign, and a single number is both ends.
std::pair<double, double> rangeOf(const std::string& text) {
    // The semicolon is tried first, so "-5;-2" is cut there and both signs survive. The search for
    // a dash starts at the second character: "-5-10" is cut at index 2 and gives -5 and 10, while
    // "-5" finds no cut at all.
    std::size_t cut = text.find(';');
    if (cut == text.npos) cut = text.find('-', 1);
    const double first = Value(text.substr(0, cut)).number();
    // A separator with nothing behind it does not count as a range: "100;" gives 100 for both
    // ends.
    const bool isRange = cut != text.npos && cut + 1 < text.size();
    return {first, isRange ? Value(text.substr(cut + 1)).number() : first};
}

// Whether action_limit is configured is kept apart from its number, because a row without it means
// something else than a row that says 0. The initializers must stay in the order in which the
// struct declares its fields.
ReputationLevel levelOf(const Dictionary& row) {
    const auto [from, to] = rangeOf(row.text("reputation_point"));
    return {.reputation_level = row.integer("reputation_level"),
            .min_point = from,
            .max_point = to,
            .reputation_group = row.integer("reputation_group"),
            .limit = row.number("limit"),
            .action_limit = row.has("action_limit") ? std::optional(row.number("action_limit")) : std::nullopt,
            .icon = row.text("icon"),
            .building_ccb = row.text("building_ccb"),
            .dialog = row.text("dialog"),
            .value = row.text("value")};
}

/// "kind;id;level|kind;id;level".
std::vector<CivilizationFeature> featuresOf(const std::string& list) {
    std::vector<CivilizationFeature> features;
    for (const auto& parts : splitRows(list, "|", ";")) {
        // An entry without exactly three parts is dropped and the rest still count: "1;a;3|2;b"
        // gives a single hero feature, unlocked at level 3.
        if (parts.size() == 3) features.push_back({Value(parts[0]).integer(), parts[1], Value(parts[2]).integer()});
    }
    return features;
}

// The row's key serves as the id when the row has no field of that name. The effect holds two
// numbers in one text: "12;5" becomes effectId 12 and effectValue 5.
CivilizationBuff buffOf(const std::string& id, const Dictionary& row) {
    const auto effect = splitString(row.text("effect"), ";");
    return {.id = row.text("id", id),
            .type = row.integer("type"),
            .reputation_level = row.integer("reputation_level"),
            .effectId = Value(pieceAt(effect, 0)).integer(),
            .effectValue = Value(pieceAt(effect, 1)).number(),
            .effect_icon = row.text("effect_icon"),
            .dialog = row.text("dialog"),
            .effect_dialog = row.text("effect_dialog")};
}

}  // namespace

std::string ReputationLevel::title() const {
    return getLang(dialog) + (value.empty() ? std::string() : getLang(value));
}

std::string CivilizationBuff::text() const { return getLang(effect_dialog, effectValue); }

// The type decides which field holds the picture, and whatever is neither hero nor dragon is read
// as a buff. An empty name stays empty instead of becoming ".png", so callers can test for it.
std::string CivilizationFeature::icon() const {
    const char* field = type == Hero ? "pic" : type == Dragon ? "head_icon" : "effect_icon";
    const std::string picture = fieldOf(id, field);
    return picture.empty() ? picture : picture + ".png";
}

std::string CivilizationFeature::name() const { return getLang(fieldOf(id, type == Buff ? "dialog" : "name")); }

// A buff's words need its effect value filled in, so they come from the buff table. A buff that is
// not in the table has an empty text.
std::string CivilizationFeature::text() const {
    if (type != Buff) return getLang(fieldOf(id, "desc"));
    const CivilizationBuff* buff = civilizations().getCivilizationFeatureIdTbl(id);
    return buff ? buff->text() : std::string();
}

void CivilizationFeature::loadArt() {
    CCLoadSprite::loadDynamicResourceByName("dragonCave");
    HeroPictures::loadDynamicHeroResource();
    CCLoadSprite::loadDynamicResourceByName("science");
}

const std::vector<ReputationLevel>& CivilizationController::getReputationGroup() const {
    // An empty list is the sign that nothing was read yet, so a configuration without levels is
    // asked again at each call. The order by level matters to the searches below, which take the
    // front as the lowest level and the back as the highest. Rows of equal level keep their order
    // among themselves.
    if (levels_.empty()) {
        for (const auto& [id, row] : getGroupByKey("reputation_level").records()) levels_.push_back(levelOf(row));
        std::stable_sort(levels_.begin(), levels_.end(), [](const ReputationLevel& a, const ReputationLevel& b) {
            return a.reputation_level < b.reputation_level;
        });
    }
    return levels_;
}

const ReputationLevel* CivilizationController::getReputationLevelDatabyLevel(int level) const {
    const auto& all = getReputationGroup();
    // Searching from the back makes the last row win when several have the same level.
    const auto found = std::find_if(all.rbegin(), all.rend(),
                                    [&](const ReputationLevel& each) { return each.reputation_level == level; });
    return found == all.rend() ? nullptr : &*found;
}

// Takes the first level whose upper bound lies above the points. With 0-100, 100-300 and 300-600,
// 100 points are no longer below the first bound and give the second level, while 700 give the
// last, since it has no upper end here. Points in a gap between two ranges count for the level
// after the gap, and points below the first range for the first level.
const ReputationLevel* CivilizationController::getReputationLevelDatabyPoint(double points) const {
    const auto& all = getReputationGroup();
    if (all.empty()) return nullptr;
    if (points >= all.back().min_point) return &all.back();
    const auto level =
        std::find_if(all.begin(), all.end(), [&](const ReputationLevel& each) { return each.max_point > points; });
    return level == all.end() ? &all.front() : &*level;
}

int CivilizationController::getReputaTionLevelByPoint(double points) const {
    const ReputationLevel* level = getReputationLevelDatabyPoint(points);
    return level ? level->reputation_level : 0;
}

// Comparing addresses works because both pointers lead into the same cached list. The null test
// must come first: with no level configured, back() would be called on an empty vector.
bool CivilizationController::getIsTopLevel(double points) const {
    const ReputationLevel* level = getReputationLevelDatabyPoint(points);
    return level && level == &getReputationGroup().back();
}

std::string CivilizationController::getCivPrestigeNameByLevel(int level) const {
    const ReputationLevel* found = getReputationLevelDatabyLevel(level);
    return found ? found->title() : std::string();
}

std::string CivilizationController::getIconNameByLevel(int level) const {
    const ReputationLevel* found = getReputationLevelDatabyLevel(level);
    return found ? found->icon : std::string();
}

Color3 CivilizationController::getTitleColorByLevel(int level) const {
    constexpr Color3 colors[] = {{181, 181, 181}, {43, 118, 42}, {68, 182, 67}, {92, 255, 91}, {247, 139, 51}};
    const ReputationLevel* found = getReputationLevelDatabyLevel(level);
    // Groups count from 1 and the colours from 0, so group 2 takes the second colour. An unknown
    // level becomes group 0 and, like any group above 5, gets the colour outside the list.
    const int group = found ? found->reputation_group : 0;
    return group >= 1 && group <= static_cast<int>(std::size(colors)) ? colors[group - 1] : Color3{172, 48, 42};
}

const std::map<int, CivilizationRow>& CivilizationController::getCivilizationXMLData() const {
    if (civilizations_.empty()) {
        for (const auto& [id, row] : getGroupByKey("civilization").records()) {
            const int type = row.integer("type");
            // The type is the key, so a later row of the same type replaces an earlier one. The
            // whole row is kept because names, texts and icons are read from it on demand.
            civilizations_[type] = {type, featuresOf(row.text("feature")), row};
        }
    }
    return civilizations_;
}

std::string CivilizationController::getCivilizationNameByType(int type) const {
    const auto& all = getCivilizationXMLData();
    const auto* found = findIn(all, type);
    return found ? getLang(found->row.text("name")) : "";
}

// Type 1 shares the last colour with every other value, also with 0 for a player without a
// civilization.
Color3 CivilizationController::getCivilizationColorByType(int type) {
    if (type == 2) return {213, 144, 18};
    if (type == 3) return {200, 69, 48};
    return {57, 135, 190};
}

const std::map<int, std::vector<CivilizationBuff>>& CivilizationController::getCivilizationFeatureData(int type) const {
    // All civilizations are read at once and sorted by type, then by level. Several buffs of one
    // level stay in the order in which their rows were read.
    if (buffs_.empty()) {
        for (const auto& [id, row] : getGroupByKey("civilization_feature").records()) {
            const CivilizationBuff buff = buffOf(id, row);
            buffs_[buff.type][buff.reputation_level].push_back(buff);
        }
    }
    // Static, because the caller gets a reference that must outlive this call.
    static const std::map<int, std::vector<CivilizationBuff>> none;
    const auto* found = findIn(buffs_, type);
    return found ? *found : none;
}

const CivilizationBuff* CivilizationController::getCivilizationFeatureIdTbl(std::string_view id) const {
    // Called for its side effect alone: it fills the cache that the loop goes through. The type
    // does not matter, so the result is dropped.
    getCivilizationFeatureData(0);
    for (const auto& [type, levels] : buffs_) {
        for (const auto& [level, buffs] : levels) {
            const auto found =
                std::find_if(buffs.begin(), buffs.end(), [&](const CivilizationBuff& buff) { return buff.id == id; });
            // The first match ends the search, by ascending type and then level. The pointer leads
            // into the cache and is not the caller's to delete.
            if (found != buffs.end()) return &*found;
        }
    }
    return nullptr;
}

const std::vector<CivilizationBuff>& CivilizationController::getCivilizationBuffByLevel(int type, int level) const {
    static const std::vector<CivilizationBuff> none;
    // Nothing is carried over from lower levels: with buffs at levels 1 and 3, level 2 gives an
    // empty list.
    const auto& levels = getCivilizationFeatureData(type);
    const auto* found = findIn(levels, level);
    return found ? *found : none;
}
