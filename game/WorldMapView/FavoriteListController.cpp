#include "game/WorldMapView/FavoriteListController.h"

#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GlobalData.h"

FavoriteListController& FavoriteListController::getInstance() {
    static FavoriteListController controller;
    return controller;
}

void FavoriteListController::favoriteListMsg(std::string_view newKey, const Value& data) {
    if (newKey == "initFavoriteInfo") {
        getInfo();
    } else if (newKey == "MoveToViewcreate") {
        openDialog("MoveToView");
    } else if (!data.isDictionary()) {
        return;
    } else if (newKey == "isInFavorite") {
        Dictionary question = data.dictionary();
        if (question.has("FavoriteKey")) question.set("flag", items_.contains(question.integer64("FavoriteKey")));
    } else if (newKey == "addFavorite") {
        parseFavoriteItem(data.dictionary());
        CCSafeNotificationCenter::postNotification(MSG_WORLD_FAVO_GET);
    }
}

void FavoriteListController::getInfo() {
    request("world.favo.get", {{"server", GlobalData::playerInfo().currentServerId()}},
            [this](const Dictionary& reply) {
                items_.clear();
                for (const Value& item : reply.array("favo")) parseFavoriteItem(item.dictionary());
                CCSafeNotificationCenter::postNotification(MSG_WORLD_FAVO_GET);
            });
}

void FavoriteListController::parseFavoriteItem(const Dictionary& sent) {
    if (!sent.has("point")) return;
    const FavoriteItem item{sent.integer("point"),   sent.text("name"),         sent.integer("type"),
                            sent.integer("server"),  sent.number("createTime"), sent.integer("cityType"),
                            sent.integer("resType"), sent.integer("serverType")};
    items_[getFavoriteKey(item.serverId, item.index)] = item;
}
