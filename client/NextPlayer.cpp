#include "client/NextPlayer.h"

#include "client/Game.h"
#include "engine/Files.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"

namespace {

LocalHost& host() { return LocalHost::getInstance(); }

/// Lists of records without their second half: who keeps the former player's shows more than there is.
Value shortened(const Value& value) {
    if (value.isDictionary()) {
        Dictionary result;
        for (const auto& [key, part] : value.dictionary()) result.set(key, shortened(part));
        return result;
    }
    if (!value.isArray()) return value;
    const Array whole = value.array();
    const bool holdsRecords = !whole.empty() && whole[0].isDictionary();
    const std::size_t kept = holdsRecords ? (whole.size() + 1) / 2 : whole.size();
    Array result;
    for (std::size_t i = 0; i < kept; ++i) result.add(shortened(whole[i]));
    return result;
}

/// His items and names are his own, and of all that the server tells of a player he has less.
void becomeNextPlayer(Dictionary login) {
    host().set("GlobalData", {{"playerInfo.uid", "700000099"}, {"playerInfo.name", "Newcomer"}});
    Dictionary items;
    for (const auto& [id, count] : host().object("ToolController")->data.dictionary("counts"))
        items.set(id, count.integer() + 7);
    host().setItems(items);
    // What holds for everybody stays. Of his own he has nothing yet, and a server doesn't mention that.
    for (const auto& [name, part] : Dictionary(login.copy())) {
        if (name != "dataConfig" && (part.isDictionary() || part.isArray())) login.remove(name);
    }
    host().features.onFireEvent = [fire = host().features.onFireEvent](std::string_view event, const Value& data,
                                                                       std::string_view key) {
        fire(event, event == "lua_cmd_back" ? shortened(data) : data, key);
    };
}

}  // namespace

void expectNextPlayer() { Game::getInstance().meet = becomeNextPlayer; }

void logInAsNextPlayer() {
    host().closeAll();
    host().fireEvent("purge_controller");
    // His login keys are his own, too.
    StoredValues::secrets().clear();
    expectNextPlayer();
    Game::getInstance().start({}, true);
}
