#include "game/CivFortress/CivFortressMarches.h"

#include "CommonLib/Lang.h"
#include "game/CivFortress/CivFortressController.h"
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

bool stationTroops(const CivFortress& fortress, CivFortressRelation relation, int tileIndex) {
    if (isTooEarly(fortress)) return false;
    if (relation == CivFortressRelation::Own) {
        WorldController::openMarchDeploy(tileIndex, 0, MarchMethodType::CIVILIZATION_DEF);
        return true;
    }
    int room = 0;
    if (fortress.maxAidSoldierCount > 0) {
        const CivFortressLevel* level = CivFortressController::getInstance().getCivFortressXmlData(fortress.level);
        room = fortress.maxAidSoldierCount - fortress.alliedSoldiers();
        const bool isFull = level && fortress.alliedMarches() >= level->garrison_quantity;
        if (isFull || room <= 0) {
            CCCommonUtilsForLua::flyHint(getLang(isFull ? "310050" : "115598"));
            return false;
        }
    }
    WorldController::openMarchDeploy(tileIndex, room, MarchMethodType::CIVILIZATION_AID);
    return true;
}

bool attackFortress(const CivFortress& fortress, int tileIndex) {
    if (isTooEarly(fortress)) return false;
    afterWarning([tileIndex] { WorldController::openMarchDeploy(tileIndex, 0, MarchMethodType::CIVILIZATION_ATTACK); });
    return true;
}

Recall recallTroops(int tileIndex, Dictionary& march) {
    if (!WorldMapView::instance()) return Recall::Nobody;
    const std::string there = WorldController::isSelfMarchAtCityIndex(tileIndex);
    const std::string onTheWay = there.empty() ? WorldController::getMyMarchUuidToIndex(tileIndex) : "";
    if (there.empty() && onTheWay.empty()) return Recall::Nobody;
    march.set("marchId", there.empty() ? onTheWay : there);
    if (there.empty()) return Recall::ByItem;
    WorldMapView::afterMarchCancel(march);
    return Recall::AtOnce;
}
