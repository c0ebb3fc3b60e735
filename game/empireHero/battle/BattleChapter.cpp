/*
 * Answers from a chapter's table row whether the player may enter it, by the story so far and by
 * the hall's level.
 */
#include "game/empireHero/battle/BattleChapter.h"

#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/battle/HeroAutoFightController.h"
#include "host/BuildingType.h"
#include "host/CommonConfig.h"
#include "host/FunBuildController.h"

namespace {

constexpr char kNone[] = "0";

}  // namespace

std::string BattleChapter::field(const char* name) const { return fieldOf(id_, name); }

bool BattleChapter::isNextInStory() const {
    const std::string before = field("chapter");
    // The chapter "0" means none, so the controller isn't asked about it.
    return before == kNone || heroHall().getHeroAutoFightController()->isChapterFinished(before);
}

int BattleChapter::hallLevel() const { return Value(field("unlock_lv")).integer(); }

bool BattleChapter::hasHall() const {
    const int hall = FunBuildController::getMaxLvBuildByType(FUN_BUILD_HEROHALL);
    return (hall ? FunBuildController::getFunbuildForLua(hall).level() : 0) >= hallLevel();
}

// A chapter that follows none is open whatever the hall's level.
bool BattleChapter::isOpen() const { return field("chapter") == kNone || (isNextInStory() && hasHall()); }
