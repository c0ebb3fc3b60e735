// Active skills of the heroes: which ones there are, and using them.
#include <algorithm>
#include <set>

#include "CommonLib/Config.h"
#include "CommonLib/Random.h"
#include "CommonLib/Request.h"
#include "CommonLib/Tables.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/PopupViewController.h"
#include "host/ResourceType.h"
#include "host/SceneController.h"
#include "host/WorldController.h"
#include "host/WorldMapView.h"

namespace {

/// What the world map lets the player pick a tile for.
enum OpenType : int { kNone = 0, kWoodOrIron = 5, kStoneOrFood = 6 };

// Tells the skills that need a tile on the map from those used at once. kNone must stay 0, because
// useSkill() tests the result as a condition.
OpenType openTypeOf(std::string_view skillId) {
    for (const char* id : {"86252", "86260", "86270"}) {
        if (skillId == id) return kWoodOrIron;
    }
    for (const char* id : {"86202", "86214", "86221"}) {
        if (skillId == id) return kStoneOrFood;
    }
    return kNone;
}

/// Either kind of skill brings one of two resources, with equal chance.
int pickResource(int openType) {
    const bool first = randomBelow(2) == 0;
    if (openType == kWoodOrIron) return first ? WorldResourceType::Wood : WorldResourceType::Iron;
    return first ? WorldResourceType::Stone : WorldResourceType::Food;
}

// Sends the order for both ways of using a skill. Without `points` the request carries neither a
// tile nor a resource, and the type is ignored; with them the resource is drawn here, at the
// moment of sending.
void sendUse(int heroId, const std::string& skillId, const Value& points, int openType) {
    Dictionary params{{"id", heroId}, {"skillId", skillId}};
    if (points) {
        params.set("points", luaToArray({points}));
        params.set("resType", pickResource(openType));
    }
    request(&heroes(), "newgeneral.skilluse", params,
            [needNotify = static_cast<bool>(points)](const Dictionary& reply) {
                // The reply is stored before anyone is notified, so observers that read the heroes
                // find the new state. kSkillUsed follows only for skills that were used on a tile.
                heroes().initHeroInfo(reply);
                CCSafeNotificationCenter::postNotification(kHeroesChanged);
                if (needNotify) CCSafeNotificationCenter::postNotification(kSkillUsed);
            });
}

/// Those that a hero of the game can learn; `ofHero` empty for all heroes.
std::vector<std::string> skillsOf(const std::string& ofHero) {
    std::vector<std::string> ids;
    for (const auto& [id, row] : getGroupByKey("general_skill").records()) {
        const std::string owner = row.text("general");
        const HeroPtr hero = heroes().getHeroInfoById(owner);
        const double type = row.number("type");
        // Left out are types 0 and 2, skills whose owner has no hero record, and those whose
        // learning level lies above the hero's maximum: with a maximum of 50, a skill learned at
        // 60 is dropped.
        if (type == 0 || type == 2 || !hero || row.number("learn_lv") > hero->getMaxLevel()) continue;
        if (ofHero.empty() || owner == ofHero) ids.push_back(id);
    }
    return ids;
}

/// The advanced versions that take a skill's place once they are learned.
std::vector<std::string> successorsOf(const std::string& skillId) {
    return splitString(fieldOf(skillId, "replace"), ";");
}

}  // namespace

// Decides between a skill and its successors by what is learned. If A is replaced by B or C and
// only C is learned, B is hidden as unlearned and A as replaced, which leaves C. If neither is
// learned, both are hidden and A stays.
std::vector<std::string> HeroManager::getAllActiveSkillIds() const {
    std::vector<std::string> ids = skillsOf({});
    std::set<std::string> hidden;
    for (const std::string& id : ids) {
        for (const std::string& successor : successorsOf(id))
            hidden.insert(skills_.contains(successor) ? id : successor);
    }
    std::erase_if(ids, [&](const std::string& id) { return hidden.contains(id); });
    return learnedFirst(std::move(ids));
}

// Like getAllActiveSkillIds(), but for one hero if asked, and with hidden skills dropping out
// during the walk, so that they no longer decide about others. With A, B and C in this order, each
// replaced by the next and none learned, B removes C, then A removes B, and A is left.
std::vector<std::string> HeroManager::getListedSkillIds(const std::string& ofHero) const {
    std::vector<std::string> ids = skillsOf(ofHero);
    std::set<std::string> shown(ids.begin(), ids.end());
    // The latest versions first, so that a whole row of them folds into its first.
    for (auto id = ids.rbegin(); id != ids.rend(); ++id) {
        if (!shown.contains(*id)) continue;
        for (const std::string& successor : successorsOf(*id)) {
            if (!shown.contains(successor)) continue;
            const bool isLearned = skills_.contains(successor);
            // Only the set changes here; `ids` is still being walked and is thinned out after the
            // loop. Once a learned successor has removed the skill itself, its other successors
            // are left alone.
            shown.erase(isLearned ? *id : successor);
            if (isLearned) break;
        }
    }
    std::erase_if(ids, [&](const std::string& id) { return !shown.contains(id); });
    return learnedFirst(std::move(ids));
}

std::vector<std::string> HeroManager::learnedFirst(std::vector<std::string> ids) const {
    // The partition is stable, so the order of the table survives within the learned and within
    // the unlearned skills.
    std::stable_partition(ids.begin(), ids.end(), [this](const std::string& id) { return skills_.contains(id); });
    return ids;
}

void HeroManager::useSkill(int heroId, const std::string& skillId) {
    if (skillId.empty()) return;
    if (const OpenType openType = openTypeOf(skillId)) {
        onUseAddResSkill(heroId, skillId, openType);
    } else {
        sendUse(heroId, skillId, {}, kNone);
    }
}

// First half of using a skill on a tile: nothing is sent yet. The skill is kept, the map is told
// what kind of tile to offer, and the player is taken to his own castle. useHeroSkillBySaveData()
// sends the order once a tile is known.
void HeroManager::onUseAddResSkill(int heroId, const std::string& skillId, int openType) {
    savedSkill_ = {heroId, skillId, openType};
    WorldController::setOpenAddResourceType(openType);
    PopupViewController::forceClearAll(true);
    const int castle = WorldController::selfIndex();
    // On the world map the view only has to move; from another scene the map must be entered
    // first, with the castle as its target.
    if (SceneController::getCurrentSceneId() == SCENE_ID_WORLD) {
        WorldMapView::instance().gotoTilePoint(WorldController::getPointByIndex(castle), true);
    } else {
        SceneController::gotoWorldTile(castle);
    }
}

// Second half, reached through the "useHeroSkill" event: joins the chosen tile in `data` with the
// skill kept by onUseAddResSkill(). Without a kept skill the event does nothing.
void HeroManager::useHeroSkillBySaveData(const Dictionary& data) {
    if (!savedSkill_.skillId.empty())
        sendUse(savedSkill_.heroId, savedSkill_.skillId, data["points"], savedSkill_.openType);
}
