/*
 * Changes the local host's world while screens are open, then lets them catch up. The table at the
 * end pairs a name with a function; the functions raise the host's prices, use up the player's
 * resources and items, or shorten the lists on the topmost screen. tellEverybody() is the part
 * they share: it posts the news and runs one frame. They work on the singletons LocalHost and
 * Game, and none puts back what it changed.
 */
#include "client/WorldChanges.h"

#include <algorithm>

#include "client/Game.h"
#include "client/Stage.h"
#include "engine/Files.h"
#include "engine/ScrollView.h"
#include "host/Notifications.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Player.h"
#include "local/Tables.h"

namespace {

LocalHost& host() { return LocalHost::getInstance(); }

void tellEverybody() {
    for (const Notification& news : {MSG_TOOL_CHANGE, MSG_REFREASH_TOOL_DATA, MSG_CITY_RESOURCES_UPDATE})
        host().postNotification(news);
    Game::getInstance().frame(0.25F);
}

/// In every list, what stood at the top is gone, and its cell shows what stood below.
void loseFirstRows(Node& node) {
    // Walks a copy that shares ownership of the children, so the loop stays valid if refreshing a
    // list below changes them.
    for (const NodePtr& child : std::vector(node.getChildren())) loseFirstRows(*child);
    auto* list = dynamic_cast<TableView*>(&node);
    // A list of one row stays as it is, since nothing would be left to show.
    if (!list || list->getCellCount() < 2 || !list->source.cell || !list->source.count) return;
    // The new functions hold the old ones by value; if they read list->source instead, count would
    // call itself without end. Of five rows four remain: cell 0 asks for old row 1, cell 3 for old
    // row 4.
    const TableView::Source whole = list->source;
    list->source.count = [whole] { return whole.count() - 1; };
    list->source.cell = [whole](int idx) { return whole.cell(idx + 1); };
    if (whole.size) list->source.size = [whole](int idx) { return whole.size(idx + 1); };
    list->refreshData();
}

// The news goes first: a screen that rebuilds its lists in answer to it would otherwise replace
// the shortened sources.
void loseRows() {
    tellEverybody();
    loseFirstRows(topmostScreen());
}

bool isPrice(std::string_view field) {
    constexpr std::string_view kNames[] = {"price", "gold", "cost"};
    return std::any_of(std::begin(kNames), std::end(kNames),
                       [&](std::string_view name) { return field.find(name) != std::string_view::npos; });
}

void raisePrices() {
    constexpr double kDearer = 7;
    Dictionary dearer;
    // The folder only supplies the group names; the rows come from the host's present
    // configuration.
    for (const auto& [group, unused] : readFolder(files::dataPath() + "/config", host().worldTime())) {
        Dictionary rows;
        for (const auto& [id, row] : host().configuration().group(group).dictionary().records()) {
            Dictionary fields;
            for (const auto& [name, value] : row) {
                // A list of prices, or a text, is left alone.
                const bool isNumber = value.number() > 0 && Value(value.number()).text() == value.text();
                // The number has to read back as the same text: "12" passes and becomes 84, while
                // 0 is left out.
                if (isPrice(name) && isNumber) fields.set(name, Value(value.number() * kDearer).text());
            }
            if (!fields.empty()) rows.set(id, fields);
        }
        if (!rows.empty()) dearer.set(group, rows);
    }
    host().setConfig(dearer);
    for (auto [id, offer] : host().object("ToolController")->data.dictionary("m_SellItemInfoMap").records()) {
        offer.set("m_price", offer.number("m_price") * kDearer);
    }
    tellEverybody();
}

/// Everything but the gold.
void spendAll() {
    const Dictionary totals = host().player().totals();
    Dictionary left;
    // Names what is left, not what is spent: gold keeps its amount and the others get 0.
    for (const auto& [name, amount] : totals) left.set(name, name == "gold" ? amount : Value(0));
    host().player().take(left);
    Dictionary items;
    for (const auto& [id, count] : host().object("ToolController")->data.dictionary("counts")) items.set(id, 0);
    host().setItems(items);
    tellEverybody();
}

constexpr WorldChange kChanges[] = {
    {"a refresh", tellEverybody},
    {"a row above it has gone", loseRows},
    {"the prices have risen", raisePrices},
    {"all resources and items are spent", spendAll},
};

}  // namespace

std::span<const WorldChange> worldChanges() { return kChanges; }
