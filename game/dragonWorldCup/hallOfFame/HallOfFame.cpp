/*
 * Draws an alliance and the background art for both hall of fame pages, and finds and updates the
 * player's entry in an alliance's record. keepAnnouncement() relies on ownMember() to reject
 * alliances he didn't fight for, and changes records that the pages share.
 */
#include "game/dragonWorldCup/hallOfFame/HallOfFame.h"

#include <algorithm>

#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/dragonWorldCup/WorldCupParts.h"
#include "host/CCLoadSprite.h"
#include "host/PlayerInfo.h"

namespace {

/// As large as it must be to leave nothing of its place bare.
void addCover(Node& parent, std::string_view frame) {
    const auto picture = CCLoadSprite::getSF(frame) ? CCLoadSprite::createSprite(frame) : nullptr;
    if (!picture) return;
    const Size area = parent.getContentSize(), own = picture->getContentSize();
    // The larger ratio wins: a 200 by 150 picture on an area of 600 by 300 has ratios 3 and 2, so
    // it grows to 600 by 450 and overlaps at top and bottom. An empty picture would divide by
    // zero.
    if (own.width > 0 && own.height > 0) picture->setScale(std::max(area.width / own.width, area.height / own.height));
    picture->setPosition(area.width / 2, area.height / 2);
    parent.addChild(picture, -1);
}

}  // namespace

void showChampion(const Dictionary& alliance, const ChampionNodes& nodes) {
    constexpr float kFlag = 0.71f, kPlainCountry = 0.4f;
    const bool isThere = !alliance.empty();
    nodes.alliance->setString(isThere ? "(" + alliance.text("abbr") + ") " + alliance.text("name") : std::string());
    nodes.leader->setString(alliance.text("leader"));
    nodes.kingdom->setString(alliance.text("kingdomName"));
    // The pages call this again after each change; without clearing, flags would pile up.
    nodes.flag->removeAllChildren();
    nodes.country->removeAllChildren();
    if (!isThere) return;
    showAllianceFlag(*nodes.flag, alliance.text("icon"), kFlag);
    showCountryFlag(*nodes.country, alliance.text("country"), hasWorldCupPack() ? 1 : kPlainCountry);
}

void showHallOfFameArt(Node& ground, std::initializer_list<Node*> ribbons) {
    constexpr std::string_view kGround = "mingrentangBG.png";
    // The pack may be there without this frame, and then the standard picture is used and the
    // ribbons get none.
    const bool hasPack = hasWorldCupPack() && CCLoadSprite::getSF(kGround);
    addCover(ground, hasPack ? kGround : "57009_ad1.png");
    if (!hasPack) return;
    for (Node* ribbon : ribbons) addCover(*ribbon, "mingrentangHong.png");
}

Dictionary ownMember(const Dictionary& alliance) {
    // A record without an id is turned away first, or it would match a player who has no alliance.
    if (alliance.text("allianceId").empty() || alliance.text("allianceId") != ownWorldCupAlliance()) return {};
    for (const Dictionary& member : alliance.array("battleMembers").records()) {
        if (member.text("uid") == GlobalData::playerInfo().uid()) return member;
    }
    return {};
}

// The dictionary is passed by value but refers to the same record, so set() reaches the caller's
// data.
void keepAnnouncement(Dictionary alliance, const Value& reply, bool ofAlliance) {
    const Value text = reply.dictionary().dictionary("infoDic")["announcement"];
    Dictionary member = ownMember(alliance);
    if (!text || member.empty()) return;
    if (ofAlliance) alliance.set("alliAnnouncement", text);
    else member.set("announcement", text);
}
