/*
 * Decides how the player's troops go to a fortress and come back. Stationing and attacking both
 * end in the march screen, told apart by the march type, and an unfinished fortress stops an
 * attack with a hint. Calling back prefers troops that stand there over troops on their way.
 */
#include "game/CivFortress/CivFortressMarches.h"

#include "CommonLib/Lang.h"
#include "game/utility/EndOfPeace.h"
#include "host/CommonHints.h"
#include "host/WorldMapView.h"

bool hasTroopsAt(int tileIndex) {
    return !WorldController::getMyMarchUuidToIndex(tileIndex).empty() ||
           !WorldController::getMyMarchUuidAtIndex(tileIndex).empty();
}

bool isTooEarly(const CivFortress& fortress) {
    if (fortress.isUnderConstruction()) CCCommonUtilsForLua::flyHint(getLang("310008"));
    return fortress.isUnderConstruction();
}

void openStationing(CivFortressRelation relation, int tileIndex, int soldiers) {
    const bool isOwn = relation == CivFortressRelation::Own;
    WorldController::openMarchDeploy(tileIndex, soldiers,
                                     isOwn ? MarchMethodType::CIVILIZATION_DEF : MarchMethodType::CIVILIZATION_AID);
}

bool attackFortress(const CivFortress& fortress, int tileIndex) {
    if (isTooEarly(fortress)) return false;
    afterWarning([tileIndex] { WorldController::openMarchDeploy(tileIndex, 0, MarchMethodType::CIVILIZATION_ATTACK); });
    // Tells that the fortress could be attacked, not that the player has agreed to march.
    return true;
}

Recall recallTroops(int tileIndex, Dictionary& march) {
    // Without the world map nothing is called back, even if troops are there.
    if (!WorldMapView::instance()) return Recall::Nobody;
    const std::string there = WorldController::isSelfMarchAtCityIndex(tileIndex);
    const std::string onTheWay = there.empty() ? WorldController::getMyMarchUuidToIndex(tileIndex) : "";
    if (there.empty() && onTheWay.empty()) return Recall::Nobody;
    march.set("marchId", there.empty() ? onTheWay : there);
    if (there.empty()) return Recall::ByItem;
    WorldMapView::afterMarchCancel(march);
    return Recall::AtOnce;
}
