/*
 * Remembers one Facebook id and name in the device's key-value store, along with the uid they are
 * bound to. Both getters answer only while that uid is the present player's or none is stored;
 * otherwise they give an empty string, which makes isFacebookInUse false too.
 */
#include "game/utility/BoundFacebook.h"

#include "host/FBUtiliesInLua.h"
#include "host/KeyValueStore.h"
#include "host/PlayerInfo.h"

namespace {

constexpr std::string_view kId = "facebookUserID", kName = "FaceBook_Name", kPlayer = "facebookUserID_player";

/// What was stored before anybody noted whose it is counts as his who plays now.
bool isOwn() {
    const std::string player = KeyValueStore::text(kPlayer);
    return player.empty() || player == GlobalData::playerInfo().uid();
}

}  // namespace

std::string boundFacebookId() { return isOwn() ? KeyValueStore::text(kId) : ""; }
std::string boundFacebookName() { return isOwn() ? KeyValueStore::text(kName) : ""; }

void setBoundFacebook(const std::string& id, const std::string& name, const std::string& player) {
    // An empty `player` becomes the present uid, as isOwn would take an empty owner for anybody's.
    KeyValueStore::set(kPlayer, player.empty() ? GlobalData::playerInfo().uid() : player);
    KeyValueStore::set(kName, name);
    KeyValueStore::set(kId, id);
}

bool isFacebookInUse() { return !boundFacebookId().empty() && FBUtiliesInLua::fbIsLogin(); }
