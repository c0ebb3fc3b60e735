/*
 * Turns a server record into a player and draws him for the throne screens. The texts for his home
 * and whole name are put together from the stored fields when asked for, and showThroneHolder
 * builds on showThroneHead.
 */
#include "game/crossThrone/ThronePlayer.h"

#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/HFHeadImgNode.h"

ThronePlayer::ThronePlayer(const Dictionary& record)
    : uid(record.text("uid")),
      name(record.text("name")),
      pic(record.text("pic")),
      picVer(record.integer("picVer")),
      kingdom(record.text("kingdom")),
      abbr(record.text("abbr")) {}

std::string ThronePlayer::home() const {
    return (kingdom.empty() ? "" : "#" + kingdom) + (abbr.empty() ? "" : "(" + abbr + ")");
}

Dictionary ThronePlayer::record() const {
    // The name goes out with the home already in it, and kingdom and abbr stay behind. A player
    // rebuilt from this record has an empty home(), so displayName() doesn't put "#12(ABC)" in
    // front twice.
    return {{"uid", uid}, {"name", displayName()}, {"pic", pic}, {"picVer", picVer}};
}

void showThroneHead(Node* place, const ThronePlayer& player, float size) {
    // Clearing comes before the check for nobody, so a place that showed an earlier player ends up
    // empty.
    place->removeAllChildren();
    if (player.uid.empty()) return;
    addPicture(*place, CCLoadSprite::createSprite((player.pic.empty() ? "g044" : player.pic) + ".png"), size);
    HFHeadImgNode::create().load(place, player.uid, player.picVer, size);
}

void showThroneHolder(Node* head, Label* name, const ThronePlayer& holder) {
    constexpr float kHead = 67;
    showThroneHead(head, holder, kHead);
    // Past this line the server is a despot one. On others the name label and the head's
    // visibility stay as they were.
    if (!thrones().isDespotServer()) return;
    head->setVisible(!holder.name.empty());
    name->setString(holder.name.empty() ? getLang("138329") : getLang("138312") + " " + holder.name);
}
