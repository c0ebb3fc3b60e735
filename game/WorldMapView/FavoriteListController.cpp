/*
 * Holds the client's copy of the marked positions and keeps it in step with the server. Named
 * messages enter through favoriteListMsg(); getInfo() replaces the whole copy when its reply
 * comes, while delItems() removes just the entries its reply names. After each of these changes
 * MSG_WORLD_FAVO_GET tells views to read the list again. parseFavoriteItem() posts nothing itself,
 * so its caller has to.
 */
#include "game/WorldMapView/FavoriteListController.h"

#include <algorithm>

#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "game/WorldMapView/FavoriteNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PlayerInfo.h"
#include "host/WorldController.h"

void FavoriteListController::favoriteListMsg(std::string_view newKey, const Value& data) {
    if (newKey == "initFavoriteInfo") {
        getInfo();
    } else if (newKey == "MoveToViewcreate") {
        openDialog("MoveToView");
    } else if (!data.isDictionary()) {
        return;
    } else if (newKey == "isInFavorite") {
        Dictionary question = data.dictionary();
        // "FavoriteKey" has to be the combined number that getFavoriteKey() builds, not a bare
        // tile index.
        if (question.has("FavoriteKey")) question.set("flag", items_.contains(question.integer64("FavoriteKey")));
    } else if (newKey == "addFavorite") {
        parseFavoriteItem(data.dictionary());
        CCSafeNotificationCenter::postNotification(MSG_WORLD_FAVO_GET);
    }
}

void FavoriteListController::getInfo() {
    request(this, "world.favo.get", {{"server", GlobalData::playerInfo().currentServerId()}},
            [this](const Dictionary& reply) { getInfoCallBack(reply); });
}

void FavoriteListController::getInfoCallBack(const Dictionary& reply) {
    // Cleared only now, so the former list stays readable while the request is under way.
    items_.clear();
    for (const Dictionary& item : reply.array("favo").records()) parseFavoriteItem(item);
    CCSafeNotificationCenter::postNotification(MSG_WORLD_FAVO_GET);
}

void FavoriteListController::parseFavoriteItem(const Dictionary& sent) {
    constexpr int kNone = -1;
    const int index = sent.integer("point", kNone);
    // An entry without a tile index cannot be keyed and is skipped.
    if (index == kNone) return;
    auto item = std::make_shared<FavoriteItem>();
    item->index = index;
    item->point = WorldController::getPointByIndex(index);
    item->name = sent.text("name");
    item->type = sent.integer("type", kNone);
    item->serverId = sent.integer("server");
    item->createTime = sent.number("createTime");
    item->cityType = std::max(0, enumNumber(sent["cityType"]));
    item->resType = sent.integer("resType");
    item->serverType = sent.integer("serverType");
    // Tile 345 of kingdom 12 gets the key 120000345. An entry for a tile already in the map
    // replaces the old item.
    items_[getFavoriteKey(item->serverId, index)] = std::move(item);
}

void FavoriteListController::delItems(const Array& points, const Array& servers) {
    request(this, "world.favo.delme", {{"point", points}, {"server", servers}},
            [this](const Dictionary& reply) { getDelItemCallBack(reply); });
}

/// The server says what it has deleted, which need not be all that was asked for.
void FavoriteListController::getDelItemCallBack(const Dictionary& reply) {
    const Array points = reply.array("pointArray");
    const Array servers = reply.array("serverArray");
    // The arrays are parallel: entry i of both names one tile. Erasing a key that is absent does
    // nothing.
    for (std::size_t i = 0; i < points.size(); ++i) {
        items_.erase(getFavoriteKey(servers[i].integer(), points[i].integer()));
    }
    CCSafeNotificationCenter::postNotification(MSG_WORLD_FAVO_GET);
}
