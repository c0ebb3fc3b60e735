/*
 * Asks the server what lies on the treasure wheel, sends an opening, and turns the answer into
 * booked items, a winning slot and prizes to fly in. A table comes through initReward and
 * takeTable, an opening through GenTreasureUseItemCmd and takeOpening. Both end in notifications,
 * by which a screen learns that the shared controller has new state. The winning slot is an index
 * into the table that the wheel showed, so it must be found before the answer's own table replaces
 * that one.
 */
#include "game/generalTreasureBox/GenTreasureBoxController.h"

#include <algorithm>

#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/Notifications.h"
#include "host/PortActController.h"
#include "host/ToolController.h"
#include "host/WheelRewards.h"

namespace {

/// What lies on the wheel of a box.
class GenTreasureBoxCmd : public StrictCommand {
public:
    explicit GenTreasureBoxCmd(const std::string& itemId) : StrictCommand("get.table.value") {
        // GenTreasureBoxTypeCmd uses the same request name; this number tells the two apart, 1 for
        // the table and 2 for the payment.
        constexpr int kTable = 1;
        putParam("type", kTable);
        putParam("params", itemId);
    }

protected:
    void onReply(const Dictionary& params) override {
        if (params["params"].isDictionary()) generalBoxes().takeTable(params.dictionary("params"));
    }
    /// A refusal is not told: the wheel just stays empty.
    void errorCallBack(const Dictionary&) override {}
};

/// Whether gold takes the place of the key.
class GenTreasureBoxTypeCmd : public LuaCommandBase {
public:
    GenTreasureBoxTypeCmd(TreasurePayment payment, std::function<void()> refused)
        : LuaCommandBase("get.table.value"), refused_(std::move(refused)) {
        constexpr int kPayment = 2;
        putParam("type", kPayment);
        putParam("params", payment == TreasurePayment::Gold ? "true" : "false");
    }

protected:
    void errorCallBack(const Dictionary& params) override {
        // The base class handles the refusal first. The caller's own step follows and may be
        // empty, as setBoxType allows.
        LuaCommandBase::errorCallBack(params);
        if (refused_) refused_();
    }

private:
    std::function<void()> refused_;
};

ToolInfo heldItem(const std::string& id) { return ToolController::getToolInfoByIdForLua(Value(id).integer()); }

// Skipped entries leave no gap: if the second of three has no id, the third takes index 1. Entries
// beyond kSlots are dropped. The resulting order is the one that resetThisRewardId counts by.
std::vector<WheelPrize> sectorsOf(const Array& list) {
    std::vector<WheelPrize> sectors;
    for (const Dictionary& entry : list.records()) {
        const std::string id = entry.text("id");
        if (id.empty() || sectors.size() == PrizeWheel::kSlots) continue;
        sectors.push_back({id, entry.integer("num"), Value(fieldOf(id, "color")).integer() + 1});
    }
    return sectors;
}

/// Everything that a box holds is an item.
void addFlying(Array& to, const Array& rewards) {
    constexpr char kGoods[] = "7";
    for (const Dictionary& reward : rewards.records()) {
        Dictionary value;
        for (const auto& [name, field] : reward.dictionary("value")) value.set(name, field.text());
        to.add(Dictionary{{"type", kGoods}, {"value", value}});
    }
}

}  // namespace

// A table already held for this box is announced at once without asking the server, so a caller
// has to observe kTreasureTable before calling this.
void GenTreasureBoxController::initReward(const std::string& itemId) {
    if (curRewardItemId == 0 || curRewardItemId != Value(itemId).integer())
        std::make_shared<GenTreasureBoxCmd>(itemId)->send();
    else CCSafeNotificationCenter::postNotification(kTreasureTable);
}

// baodi_rewardId keeps its former value when the table brings no sure prize. The notification goes
// last, since observers read these fields when it arrives.
void GenTreasureBoxController::takeTable(const Dictionary& table) {
    curRewardData = sectorsOf(table.array("reward_info"));
    curRewardItemId = table.integer("itemId");
    baodi_num = table.integer("baodi_num");
    special = table.integer("special") == 1;
    needGold = table.integer("para5");
    if (const Array sure = table.array("baodi_reward"); !sure.empty())
        baodi_rewardId = sure[0].dictionary().dictionary("value").text("id");
    CCSafeNotificationCenter::postNotification(kTreasureTable);
}

// The box's para4 names its key item. Zero or less means no lock: key then stays empty and keys 0,
// which canLottery takes as needing none.
GenTreasureBoxController::Held GenTreasureBoxController::getItemCount(const std::string& itemId) {
    Held held{heldItem(itemId).getCNT(), 0, {}};
    const int key = Value(fieldOf(itemId, "para4")).integer();
    if (key <= 0) return held;
    held.key = std::to_string(key);
    held.keys = heldItem(held.key).getCNT();
    return held;
}

bool GenTreasureBoxController::canLottery(const std::string& itemId) {
    const Held held = getItemCount(itemId);
    return held.boxes > 0 && (held.key.empty() || held.keys > 0);
}

void GenTreasureBoxController::setBoxType(TreasurePayment payment, std::function<void()> refused) {
    std::make_shared<GenTreasureBoxTypeCmd>(payment, std::move(refused))->send();
}

// Item and amount must both match, as one item may lie on the wheel in several amounts. With 5 and
// 10 of the same item in the first two slots, a win of 10 gives 2; a win that isn't on the wheel
// gives 0.
int GenTreasureBoxController::resetThisRewardId(const Dictionary& prize) const {
    const auto slot = std::find_if(curRewardData.begin(), curRewardData.end(), [&](const WheelPrize& sector) {
        return sector.itemId == prize.text("itemId") && sector.count == prize.integer("rewardAdd");
    });
    return slot == curRewardData.end() ? 0 : static_cast<int>(slot - curRewardData.begin()) + 1;
}

// The sure prize's id stands under itemId here, but under id in takeTable. An empty list of
// sectors leaves the wheel's table as it was, and needGold keeps the price from the last table.
void GenTreasureBoxController::resetReward(const Dictionary& reply) {
    const Dictionary effect = reply.dictionary("itemEffectObj");
    if (const Array next = effect.array("reward_info"); !next.empty()) curRewardData = sectorsOf(next);
    curRewardItemId = reply.integer("itemId");
    baodi_num = effect.integer("baodi_num");
    special = effect.integer("special") == 1;
    if (const Array sure = effect.array("baodi_reward"); !sure.empty())
        baodi_rewardId = sure[0].dictionary().dictionary("value").text("itemId");
}

void GenTreasureBoxController::takeOpening(const Dictionary& reply) {
    const Dictionary effect = reply.dictionary("itemEffectObj");
    const Array won = effect.array("reward");
    // Has to run before resetReward below, which may replace the sectors that this win is looked
    // up in.
    thisRewardIndex = won.empty() ? 0 : resetThisRewardId(won[0].dictionary().dictionary("value"));
    prizes_ = {};
    if (effect.has("reward")) {
        addFlying(prizes_, won);
        // A counter back at 0 means that the sure prize came with this opening. The check for its
        // presence keeps an answer without a counter from counting as one.
        if (effect.has("baodi_num") && effect.integer("baodi_num") == 0)
            addFlying(prizes_, effect.array("baodi_reward"));
    }
    ToolController::addTool(reply.integer("itemId"), reply.integer("count"));
    takeGold(effect);
    if (!prizes_.empty()) takeWheelRewards(prizes_);
    // Set before the post, because the screen's observer calls takeAnswer to tell an opening from
    // other item changes.
    isAnswered_ = true;
    CCSafeNotificationCenter::postNotification(MSG_REFREASH_TOOL_DATA);
    resetReward(reply);
    CCSafeNotificationCenter::postNotification(MSG_TOOL_CHANGE);
}

void GenTreasureBoxController::showRewardTip() const {
    if (!prizes_.empty()) PortActController::flyReward(prizes_, false);
}

GenTreasureUseItemCmd::GenTreasureUseItemCmd(const std::string& itemId) : LuaCommandBase("item.use") {
    // One command opens one box; a series is made by the screen sending a new command after each
    // result.
    putParam("num", 1);
    putParam("uuid", heldItem(itemId).uuid());
}

void GenTreasureUseItemCmd::onReply(const Dictionary& params) { generalBoxes().takeOpening(params); }
