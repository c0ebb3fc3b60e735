#include "host/ToolController.h"

#include <utility>

#include "host/Notifications.h"
#include "host/OnItsWay.h"

// What is asked about an item belongs to the item: until the host has told of it again, nothing else about it is sent.

namespace {

/// The buyer's own next step, which may be about the same thing.
Value afterwards(std::function<void()> answered, std::function<void()> done) {
    if (!done) return {};
    return callback(std::function([answered = std::move(answered), done = std::move(done)] {
        answered();
        done();
    }));
}
Value afterItem(const ItemId& id, std::function<void()> done) {
    return afterwards([id] { OnItsWay::endItem(id); }, std::move(done));
}

}  // namespace

bool ToolController::useTool(const ItemId& id, int count, std::optional<bool> isByBuy,
                             std::optional<std::string_view> rewardIds) {
    if (!OnItsWay::beginItem(id)) return false;
    const bool isSent = host().call<bool>("useTool", id, count, true, isByBuy, rewardIds);
    if (!isSent) OnItsWay::endItem(id);
    return isSent;
}

void ToolController::buyTool(const ItemId& id, int count, std::function<void()> done, std::string_view viewName) {
    if (!OnItsWay::beginItem(id)) return;
    host().call("buyTool", id, count, afterItem(id, std::move(done)), 0, true, false, viewName);
}

void ToolController::buyToolFor(const ItemId& id, int count, int totalPrice, std::function<void()> done,
                                std::string_view viewName) {
    if (!OnItsWay::beginItem(id)) return;
    host().call("buyTool", id, count, afterItem(id, std::move(done)), totalPrice, false, true, viewName, true);
}

void ToolController::buyLongJingEquip(const ItemId& id) {
    host().call("buyLongJingEquip", id, 1, Value(), 0, false, true, "");
}

void ToolController::buyUseTool(const ItemId& id, int count, std::string_view viewName) {
    if (OnItsWay::beginItem(id)) host().call("buyUseTool", id, count, Value(), 0, false, viewName);
}

void ToolController::shopBuyTool(const ItemId& sellId, int count, int totalPrice, std::function<void()> done) {
    const std::string offer = "offer " + sellId.text();
    // The first tells what was bought, the others of a refusal.
    const Value item = getSellItemInfoBySellId(sellId.number()).get("m_item_id");
    if (!OnItsWay::begin(offer, {MSG_REFREASH_TOOL_DATA, MSG_REFREASH_DRAGONTOOL_DATA, MSG_TOOL_HOT_GET_RETURN}, item))
        return;
    host().call("shopBuyTool", sellId.text(), count, totalPrice,
                afterwards([offer] { OnItsWay::end(offer); }, std::move(done)));
}

bool ToolController::checkUseStateTool(const ItemId& id, std::function<void()> action) {
    return host().call<bool>("checkUseStateTool", id, callback(std::move(action)));
}
