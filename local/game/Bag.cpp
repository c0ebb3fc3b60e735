// The host's bags: what the player holds, with a button to use it, and the shop on the other page.

#include <algorithm>
#include <iterator>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "host/CCSafeNotificationCenter.h"
#include "host/FusedItems.h"
#include "host/Notifications.h"
#include "host/ResourceType.h"
#include "host/StoreBuyConfirmDialog.h"
#include "host/ToolController.h"
#include "local/Events.h"
#include "local/HostList.h"
#include "local/HostScreens.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"
#include "local/game/SpeedUps.h"

namespace {

constexpr int kSpeedUp = 2, kChest = 5, kDragonFood = 31, kDragonEgg = 32, kDragonEggPiece = 33, kDragonScroll = 34;

/// Some items open a screen of a feature; the game server knows what to do with those of these types.
bool isUsedAtOnce(int type) {
    return type == 3 || type == 4 || type == kChest || type == kDragonEgg || type == kDragonScroll || type == 42;
}

/// The event that a feature has for an item or for all items of its type: its name, or a record with its key and data.
Dictionary openerOf(const Dictionary& tools, const std::string& id, int type) {
    // An entry for the item itself wins over one for its type. With neither, the result is an
    // empty record, which heldItems() takes as having no opener.
    Value opener = tools.dictionary("bagOpens")[id];
    if (!opener) opener = tools.dictionary("bagOpensTypes")[std::to_string(type)];
    return opener.isText() ? Dictionary{{"event", opener}} : opener.dictionary();
}

std::string pictureOf(const std::string& id) {
    return HostRef::named("CCCommonUtilsForLua").call<std::string>("getIcon", id);
}

/// What came last stands first. Looks at the counts whenever they change.
class Newest : public LocalObject {
public:
    Newest() : LocalObject("Newest") {}
    static std::shared_ptr<Newest> of(LocalHost& host) {
        return std::dynamic_pointer_cast<Newest>(host.object("Newest"));
    }

    void look(const Dictionary& counts) {
        // Settled before the loop, because the loop fills known_. The first filled look only
        // records what is held, so old belongings don't count as new.
        const bool isFirst = known_.empty();
        for (const auto& [id, count] : counts) {
            // An id not seen before starts at 0, so its first piece counts as a rise.
            double& known = known_[id];
            if (count.number() > known && !isFirst) came_[id] = ++last_;
            // Falling counts are recorded too: after a drop from 5 to 2, a rise to 3 makes the
            // item new again.
            known = count.number();
        }
    }
    // Negative, so that an ascending sort puts the latest first: the item that came second has -2,
    // the first one -1, and all that never rose have 0.
    int placeOf(const std::string& id) const { return -valueIn(came_, id); }

private:
    std::map<std::string, double> known_;
    std::map<std::string, int> came_;
    int last_ = 0;
};

/// A player chooses how many; a played session uses one.
void useSome(const LocalHost& host, const std::string& id) {
    // The question is skipped for a single piece, where there is nothing to choose.
    if (host.isAnimated() && ToolController::getToolInfoForLua(id).getCNT() > 1)
        HostRef::named("ToolController").call("chooseCount", id);
    else ToolController::useTool(id);
}

// Builds a row for each item held, of one type if asked. The first rule that fits decides what the
// button does: an opener, then the special cases by type, then plain use. A row that fits none is
// listed without a button.
std::vector<HostListRow> heldItems(LocalHost& host, std::optional<int> ofType = {}) {
    const Dictionary tools = host.object("ToolController")->data;
    std::vector<HostListRow> rows;
    for (const Value& value : ToolController::allTools()) {
        const std::string id = value.text();
        const ToolInfo tool = ToolController::getToolInfoForLua(id);
        const int type = tool.type();
        if (!tool || tool.getCNT() <= 0 || (ofType && type != *ofType)) continue;
        HostListRow row{id, pictureOf(id), tool.getName() + "  x" + std::to_string(tool.getCNT()),
                        host.text(tool.des())};
        if (const Dictionary opener = openerOf(tools, id, type); !opener.empty()) {
            row.press = [&host, id, opener] {
                // Copied because itemId is added below; the opener's own record must stay as it is
                // for the next item.
                Dictionary data = opener.dictionary("data").copy();
                if (refusalAfter(host, data.text("id"))) return host.hint(host.text("host_event_over"));
                // The bag goes before the event is fired. The other way round, removeTop() could
                // close the screen that the event has just opened.
                host.popups().removeTop();
                data.set("itemId", id);
                host.fireEvent(opener.text("event"), data, opener.text("key"));
            };
        } else if (type == kChest && !tool.para1().empty()) {
            // Only chests with para1 offer a choice. Other chests fall through to isUsedAtOnce(),
            // which also lists their type.
            row.press = [&host, id] {
                host.popups().removeTop();
                // para2 is the number of pieces needed and para1 what they become. If para2 is 10,
                // nine pieces show no button and ten do.
                host.fireEvent("openChooseItemView", id);
            };
        } else if (type == kDragonEggPiece && tool.getCNT() >= Value(tool.para2()).integer()) {
            // A speed-up without a positive para gets no button, as its type isn't among those
            // used at once.
            row.press = [id, egg = tool.para1()] { useToolForFuse(id, 1, true, egg); };
        } else if (type == kSpeedUp && Value(host.configuration().field(id, "para")).number() > 0) {
            row.press = [&host, id] {
                host.popups().removeTop();
                listWorks(host, id);
            };
        } else if (isUsedAtOnce(type)) {
            row.press = [&host, id] { useSome(host, id); };
        }
        if (row.press) row.button = host.text("host_use");
        rows.push_back(std::move(row));
    }
    // Stable, so items that share place 0 keep the order in which allTools() names them.
    std::ranges::stable_sort(rows, {},
                             [newest = Newest::of(host)](const HostListRow& row) { return newest->placeOf(row.id); });
    return rows;
}

// Needs a price above 0, since the gold is divided by it; soldItems() lists no others.
void buy(LocalHost& host, const std::string& id) {
    constexpr int kMost = 99;
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(id);
    const int price = tool.price();
    // The slider ends at what the gold buys, between 1 and 99: 1000 gold at a price of 30 allow
    // 33. With 20 gold the division gives 0, and the slider still offers 1.
    StoreBuyConfirmDialog::showForLua2(
        pictureOf(id), tool.getName(), host.text(tool.des()), price, tool.color(),
        [&host, id, price](int count) {
            // Another price is asked for.
            if (ToolController::getToolInfoByIdForLua(id).price() == price) ToolController::buyTool(id, count, {});
            else buy(host, id);
        },
        {}, int{WorldResourceType::Gold})
        .showSliderBar(std::clamp(static_cast<int>(host.player().gold()) / price, 1, kMost));
}

std::vector<HostListRow> soldItems(LocalHost& host) {
    std::vector<HostListRow> rows;
    for (const auto& [id, item] : host.configuration().group("goods").dictionary()) {
        const ToolInfo tool = ToolController::getToolInfoByIdForLua(id);
        if (tool.price() <= 0) continue;
        // The lambda keeps its own copy of the id, because the button may be pressed long after
        // this loop's variable is gone.
        rows.push_back({id, pictureOf(id), tool.getName(), host.text(tool.des()),
                        host.text("host_buy") + std::to_string(tool.price()), [&host, id = id] { buy(host, id); }});
    }
    return rows;
}

/// The item that the feature layer wants to show, once.
std::string takeFocus(LocalHost& host) {
    // The focus is cleared as it is read, so that the next bag or shop to open doesn't point at
    // the same item again.
    Dictionary tools = host.object("ToolController")->data;
    std::string item = tools.text("bagFocusItemId");
    tools.set("bagFocusItemId", "");
    return item;
}

void openShop(LocalHost& host) {
    HostList::open(
        host, host.text("host_shop"), [&host] { return soldItems(host); }, takeFocus(host));
}

void openBag(LocalHost& host) {
    HostList::open(
        host, host.text("host_bag"), [&host] { return heldItems(host); }, takeFocus(host));
}

/// The bag, with the way to the shop on top.
void openStore(LocalHost& host) {
    HostList::open(host, host.text("host_bag"), [&host] {
        std::vector<HostListRow> rows = heldItems(host);
        // Put in after heldItems() has sorted, so the way to the shop stays on top however new the
        // items are.
        rows.insert(rows.begin(), {"shop", "icon_market.png", host.text("host_shop"), "", host.text("105850"),
                                   [&host] { openShop(host); }});
        return rows;
    });
}

/// Only what dragons come from, like and need.
void openDragonBag(LocalHost& host) {
    HostList::open(host, host.text("dragon_bag"), [&host] {
        std::vector<HostListRow> rows;
        // One call for each type fixes the order of the groups: eggs, pieces, scrolls, food.
        // Newest first holds only within a group.
        for (const int type : {kDragonEgg, kDragonEggPiece, kDragonScroll, kDragonFood})
            std::ranges::move(heldItems(host, type), std::back_inserter(rows));
        return rows;
    });
}

void addBag(LocalHost& host) {
    const auto door = host.object("LuaController");
    door->order("openStore", [&host] { openStore(host); });
    door->order("openDragonBag", [&host] { openDragonBag(host); });
    door->order("openBagView", [&host](int page) {
        constexpr int kItems = 0;
        // Without sample data the host's own screen is shown, whatever page was asked for.
        if (!host.hasSampleData()) showHostScreen(host, "StoreView");
        else if (page == kItems) openBag(host);
        else openShop(host);
    });
    const auto newest = std::make_shared<Newest>();
    host.add(newest);
    // Captures the bare pointer; the host owns the object through add(), and the observer is
    // registered under that same object.
    const auto look = [&host, newest = newest.get()](const Value&) {
        newest->look(host.object("ToolController")->data.dictionary("counts"));
    };
    // Takes the first record of the counts now. Otherwise the first change would serve as that
    // record, and the item it brought wouldn't count as new.
    look({});
    CCSafeNotificationCenter::registerScriptObserver(newest.get(), look, MSG_TOOL_CHANGE);
}

const LocalPart part(addBag);

}  // namespace
