/*
 * Puts flags into the places that the screens provide and answers what the player may do for his
 * alliance. Both flag functions only choose a picture; showFlag replaces what the place held. The
 * rank checks share isRanked, which shows the refusal itself, so a caller just stops on false.
 */
#include "game/dragonWorldCup/WorldCupParts.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Sprite.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "host/AllianceManager.h"
#include "host/CCLoadSprite.h"
#include "host/DynamicResourceController2.h"
#include "host/PlayerInfo.h"
#include "host/YesNoDialog.h"

namespace {

void showFlag(Node& place, const NodePtr& flag, float scale) {
    // Cleared before the test for a flag, so a missing picture leaves the place empty and not with
    // the previous alliance's flag.
    place.removeAllChildren();
    if (!flag) return;
    flag->setScale(scale);
    flag->setPosition(place.getContentSize().width / 2, place.getContentSize().height / 2);
    place.addChild(flag);
}

bool isRanked(int rank) {
    // Higher numbers rank higher: a 4 passes as officer (4) but not as leader (5).
    if (AllianceInfo::own().rank() >= rank) return true;
    YesNoDialog::show(getLang("E100119"));
    return false;
}

}  // namespace

void showAllianceFlag(Node& place, const std::string& icon, float scale) {
    showFlag(place, AllianceFlagPar::create((icon.empty() ? "Allance_flay" : icon) + ".png"), scale);
}

void showCountryFlag(Node& place, const std::string& country, float scale) {
    if (hasWorldCupPack())
        showFlag(place, CCLoadSprite::createSprite(DragonWorldCupManager::getCountryIcon(country)), scale);
    else showFlag(place, CCLoadSprite::createSprite(country + ".png", CCLoadSpriteType_COUNTRY_ICON), scale);
}

bool hasWorldCupPack() {
    constexpr std::string_view kPack = "dragonGlobal";
    // The pack is loaded only if the check finds it, and the answer is yes only when loading
    // succeeds too. Asking therefore also makes the pictures ready for showCountryFlag.
    return DynamicResourceController2::checkDynamicResource(kPack) && CCLoadSprite::loadDynamicResourceByName(kPack);
}

std::string worldCupPlace(int rank) { return rank > 0 ? CC_CMDITOA(rank) : "10000+"; }

bool mayLeadWorldCup() {
    constexpr int kLeader = 5;
    if (GlobalData::playerInfo().isInAlliance()) return isRanked(kLeader);
    YesNoDialog::show(getLang("E100119"));
    return false;
}

bool mayActAsWorldCupOfficer() {
    constexpr int kOfficer = 4;
    return !GlobalData::playerInfo().isInAlliance() || isRanked(kOfficer);
}

std::string ownWorldCupAlliance() {
    return GlobalData::playerInfo().isInAlliance() ? GlobalData::playerInfo().allianceId() : std::string();
}
