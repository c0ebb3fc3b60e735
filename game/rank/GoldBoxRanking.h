// What the gold wheel's rankings show alike, while it runs and after it.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "game/rank/ActivityRankListCells.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PlayerInfo.h"

/// Asks for the rankings, and tells everybody what they are.
class GoldBoxRankCmd : public LuaCommandBase {
public:
    explicit GoldBoxRankCmd(Notification told, std::string name = "goldwheel.rank")
        : LuaCommandBase(std::move(name)), told_(told) {}

protected:
    void onReply(const Dictionary& reply) override { CCSafeNotificationCenter::postNotification(told_, reply); }

private:
    Notification told_;
};

/// The rows of one list. `ownChoice` tells in place of his row whether the player hides his name: "1" or "0".
inline std::vector<ActivityRankListRankCell::Row> goldBoxRanking(const Array& list, const std::string& ownChoice) {
    std::vector<ActivityRankListRankCell::Row> ranking;
    for (const Dictionary& row : list.records()) {
        const bool isOwn = row.text("uid") == GlobalData::playerInfo().uid();
        const std::string hides = isOwn && !ownChoice.empty() ? ownChoice : row.text("hideKing");
        ActivityRankListRankCell::Row shown{"", "", row.text("count"), isOwn};
        if (hides == "1") shown.name = getLang("140473");
        if (hides == "0") {
            shown.name = row.text("name");
            shown.about = getLang("111895", row.text("kingId"));
        }
        ranking.push_back(std::move(shown));
    }
    return ranking;
}
