// The positions of the world map that the player has marked. The server keeps them; this is the client's copy.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "host/Value.h"

struct FavoriteItem {
    int index = 0;
    std::string name;
    int type = 0;
    int serverId = 0;
    double createTime = 0;
    int cityType = 0;
    int resType = 0;
    int serverType = 0;
};

class FavoriteListController {
public:
    /// Posted when the list has changed.
    static constexpr std::string_view MSG_WORLD_FAVO_GET = "world_favo_get";

    static FavoriteListController& getInstance();

    void favoriteListMsg(std::string_view newKey, const Value& data);
    void getInfo();
    void parseFavoriteItem(const Dictionary& sent);
    void purge() { items_.clear(); }

    /// One number for a tile of a kingdom.
    static std::int64_t getFavoriteKey(int serverId, int index) { return std::int64_t{serverId} * 10000000 + index; }
    const std::map<std::int64_t, FavoriteItem>& getFavoriteList() const { return items_; }

private:
    std::map<std::int64_t, FavoriteItem> items_;
};
