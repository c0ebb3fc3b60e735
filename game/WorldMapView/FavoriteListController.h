// The positions of the world map that the player has marked. The server keeps them; this is the client's copy.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "CommonLib/Controller.h"
#include "host/Value.h"

struct FavoriteItem {
    int index = 0;
    /// The tile's "x" and "y".
    Value point;
    std::string name;
    /// 0 to 3; others are kept and stand in no list.
    int type = 0;
    int serverId = 0;
    double createTime = 0;
    /// A `WorldCityType`.
    int cityType = 0;
    int resType = 0;
    int serverType = 0;
    /// Ticked while the player edits the list.
    bool selected = false;
};
using FavoriteList = std::map<std::int64_t, std::shared_ptr<FavoriteItem>>;

class FavoriteListController : public Controller<FavoriteListController> {
public:
    void favoriteListMsg(std::string_view newKey, const Value& data);
    void getInfo();
    /// Tile indexes and their kingdoms, in the same order.
    void delItems(const Array& points, const Array& servers);
    void parseFavoriteItem(const Dictionary& sent);

    /// One number for a tile of a kingdom.
    static std::int64_t getFavoriteKey(int serverId, int index) { return std::int64_t{serverId} * 10000000 + index; }
    const FavoriteList& getFavoriteList() const { return items_; }

private:
    void getInfoCallBack(const Dictionary& reply);
    void getDelItemCallBack(const Dictionary& reply);

    FavoriteList items_;
};

inline FavoriteListController& favorites() { return FavoriteListController::getInstance(); }
