#include "game/crossThrone/ThronePlayer.h"

#include "engine/Node.h"
#include "game/utility/HeadPicture.h"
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
    return {{"uid", uid}, {"name", displayName()}, {"pic", pic}, {"picVer", picVer}};
}

void showThroneHead(Node* place, const ThronePlayer& player, float size) {
    place->removeAllChildren();
    if (player.uid.empty()) return;
    addHead(place, player.pic, size);
    HFHeadImgNode::create().load(place, player.uid, player.picVer, size);
}
