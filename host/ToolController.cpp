#include "host/ToolController.h"

#include <utility>

#include "host/Notifications.h"
#include "host/OnItsWay.h"

// The same order isn't sent twice before the host has told of the item again. Another one about the item may follow, and
// so may the same one where the player has chosen it in a question.

namespace {

std::string orderOf(const char* what, const ItemId& id, int count) {
    return what + id.text() + " x" + std::to_string(count);
}

bool begin(const std::string& order, const ItemId& id) { return OnItsWay::begin(order, {MSG_REFREASH_TOOL_DATA}, id); }

/// The buyer's own next step.
Value afterwards(const std::string& order, std::function<void()> done) {
    if (!done) return {};
    return callback(std::function([order, done = std::move(done)] {
        OnItsWay::end(order);
        done();
    }));
}

}  // namespace

bool ToolController::useTool(const ItemId& id, int count, std::optional<bool> isByBuy,
                             std::optional<std::string_view> rewardIds) {
    const std::string order = orderOf("use ", id, count);
    if (!begin(order, id)) return false;
    const bool isSent = host().call<bool>("useTool", id, count, true, isByBuy, rewardIds);
    if (!isSent) OnItsWay::end(order);
    return isSent;
}

void ToolController::buyTool(const ItemId& id, int count, std::function<void()> done, std::string_view viewName) {
    const std::string order = orderOf("buy ", id, count);
    if (!begin(order, id)) return;
    host().call("buyTool", id, count, afterwards(order, std::move(done)), 0, true, false, viewName);
}

void ToolController::buyToolFor(const ItemId& id, int count, int totalPrice, std::function<void()> done,
                                std::string_view viewName) {
    host().call("buyTool", id, count, callback(std::move(done)), totalPrice, false, true, viewName, true);
}

void ToolController::buyProtection(const ItemId& id) {
    if (begin(orderOf("buy ", id, 1), id)) host().call("buyTool", id, 1, Value(), 0, false, false, "", false, true);
}

void ToolController::buyLongJingEquip(const ItemId& id) {
    host().call("buyLongJingEquip", id, 1, Value(), 0, false, true, "");
}

void ToolController::buyUseTool(const ItemId& id, int count, std::string_view viewName) {
    if (begin(orderOf("buy ", id, count), id)) host().call("buyUseTool", id, count, Value(), 0, false, viewName);
}

void ToolController::shopBuyTool(const ItemId& sellId, int count, int totalPrice, std::function<void()> done) {
    host().call("shopBuyTool", sellId.text(), count, totalPrice, callback(std::move(done)));
}

bool ToolController::checkUseStateTool(const ItemId& id, std::function<void()> action) {
    return host().call<bool>("checkUseStateTool", id, callback(std::move(action)));
}
