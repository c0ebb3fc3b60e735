/*
 * Shows the tools that the player holds as rows of a `HostList` and decides what the button of
 * each does. A tool listed in `bagOpens` closes the bag and fires its event, one of the types used
 * at once goes to `ToolController`, and the others get no button. `openBag` passes `heldItems` as
 * a function, so the rows can be built anew from the present counts.
 */
#include "local/Bag.h"

#include <string>
#include <vector>

#include "host/ToolController.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"

namespace {

/// Some items open a screen of a feature; the game server knows what to do with those of these types.
bool isUsedAtOnce(int type) { return type == 3 || type == 4 || type == 42; }

std::vector<HostListRow> heldItems(LocalHost& host) {
    const Dictionary tools = host.object("ToolController")->data;
    std::vector<HostListRow> rows;
    for (const Value& value : ToolController::allTools()) {
        const std::string id = value.text();
        const ToolInfo tool = ToolController::getToolInfoForLua(id);
        // Leaves out ids without a tool and tools of which none are left.
        if (!tool || tool.getCNT() <= 0) continue;
        const std::string picture = HostRef::named("CCCommonUtilsForLua").call<std::string>("getIcon", id);
        HostListRow row{id, picture, tool.getName() + "  x" + std::to_string(tool.getCNT()), host.text(tool.des())};
        // An event named here goes before the tool's type, even for a type that is used at once.
        const std::string opens = tools.dictionary("bagOpens").text(id);
        if (!opens.empty()) {
            row.press = [&host, id, opens] {
                // The bag is removed first, since the event may put a new screen on top.
                host.popups().removeTop();
                host.fireEvent(opens, Dictionary{{"itemId", id}});
            };
        } else if (isUsedAtOnce(tool.type())) {
            row.press = [id] { ToolController::useTool(id); };
        }
        if (row.press) row.button = host.text("host_use");
        rows.push_back(std::move(row));
    }
    return rows;
}

}  // namespace

void openBag(LocalHost& host) {
    // The last argument names the item that the list should turn to, as the tool records give it.
    HostList::open(host, host.text("host_bag"), [&host] { return heldItems(host); },
                   host.object("ToolController")->data.text("bagFocusItemId"));
}
