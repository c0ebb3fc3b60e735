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

GenTreasureBoxController& boxes() { return GenTreasureBoxController::getInstance(); }

/// What lies on the wheel of a box.
class GenTreasureBoxCmd : public StrictCommand {
public:
    explicit GenTreasureBoxCmd(const std::string& itemId) : StrictCommand("get.table.value") {
        constexpr int kTable = 1;
        putParam("type", kTable);
        putParam("params", itemId);
    }

protected:
    void onReply(const Dictionary& params) override {
        if (params["params"].isDictionary()) boxes().takeTable(params.dictionary("params"));
    }
    /// The wheel stays empty.
    void errorCallBack(const Dictionary&) override {}
};

/// Whether gold takes the place of the key.
class GenTreasureBoxTypeCmd : public LuaCommandBase {
public:
    explicit GenTreasureBoxTypeCmd(TreasurePayment payment) : LuaCommandBase("get.table.value") {
        constexpr int kPayment = 2;
        putParam("type", kPayment);
        putParam("params", payment == TreasurePayment::Gold ? "true" : "false");
    }

protected:
    void onReply(const Dictionary&) override { boxes().takePayment(*this, true); }
    void errorCallBack(const Dictionary& params) override {
        LuaCommandBase::errorCallBack(params);
        boxes().takePayment(*this, false);
    }
};

std::vector<WheelPrize> sectorsOf(const Array& list) {
    std::vector<WheelPrize> sectors;
    for (const Value& entry : list) {
        const std::string id = entry.dictionary().text("id");
        if (id.empty() || sectors.size() == PrizeWheel::kSlots) continue;
        sectors.push_back({id, entry.dictionary().integer("num"),
                           Value(CCCommonUtilsForLua::getPropById(id, "color")).integer() + 1});
    }
    return sectors;
}

/// Everything that a box holds is an item.
void addFlying(Array& to, const Array& rewards) {
    constexpr char kGoods[] = "7";
    for (const Value& reward : rewards) {
        Dictionary value;
        for (const auto& [name, field] : reward.dictionary().dictionary("value")) value.set(name, field.text());
        to.add(Dictionary{{"type", kGoods}, {"value", value}});
    }
}

}  // namespace

// --- The wheel and what it takes.

void GenTreasureBoxController::initReward(const std::string& itemId) {
    if (curRewardData.empty()) std::make_shared<GenTreasureBoxCmd>(itemId)->send();
    else CCSafeNotificationCenter::postNotification(kTreasureTable);
}

void GenTreasureBoxController::takeTable(const Dictionary& table) {
    curRewardData = sectorsOf(table.array("reward_info"));
    baodi_num = table.integer("baodi_num");
    special = table.integer("special") == 1;
    needGold = table.integer("para5");
    if (const Array sure = table.array("baodi_reward"); !sure.empty())
        baodi_rewardId = sure[0].dictionary().dictionary("value").text("id");
    CCSafeNotificationCenter::postNotification(kTreasureTable);
}

GenTreasureBoxController::Held GenTreasureBoxController::getItemCount(const std::string& itemId) {
    Held held{ToolController::getToolInfoByIdForLua(itemId).getCNT(), 0, {}};
    const int key = Value(CCCommonUtilsForLua::getPropById(itemId, "para4")).integer();
    if (key <= 0) return held;
    held.key = std::to_string(key);
    held.keys = ToolController::getToolInfoByIdForLua(held.key).getCNT();
    return held;
}

bool GenTreasureBoxController::canLottery(const std::string& itemId) {
    const Held held = getItemCount(itemId);
    return held.boxes > 0 && (held.key.empty() || held.keys > 0);
}

void GenTreasureBoxController::setBoxType(TreasurePayment payment) {
    if (agreed_) agreedBefore_ = agreed_;
    agreed_.reset();
    const auto request = std::make_shared<GenTreasureBoxTypeCmd>(payment);
    asked_ = request;
    request->send();
}

void GenTreasureBoxController::takePayment(const LuaCommandBase& request, bool isGranted) {
    if (isGranted)
        agreedBefore_ = request.getData().text("params") == "true" ? TreasurePayment::Gold : TreasurePayment::Key;
    // Only the last word counts.
    if (asked_.lock().get() != &request) return;
    asked_.reset();
    agreed_ = agreedBefore_;
    CCSafeNotificationCenter::postNotification(kTreasurePayment);
}

// --- What an opening brings.

int GenTreasureBoxController::resetThisRewardId(const Dictionary& prize) const {
    const auto slot = std::find_if(curRewardData.begin(), curRewardData.end(), [&](const WheelPrize& sector) {
        return sector.itemId == prize.text("itemId") && sector.count == prize.integer("rewardAdd");
    });
    return slot == curRewardData.end() ? 0 : static_cast<int>(slot - curRewardData.begin()) + 1;
}

void GenTreasureBoxController::resetReward(const Dictionary& effect) {
    if (const Array next = effect.array("reward_info"); !next.empty()) curRewardData = sectorsOf(next);
    baodi_num = effect.integer("baodi_num");
    special = effect.integer("special") == 1;
    if (const Array sure = effect.array("baodi_reward"); !sure.empty())
        baodi_rewardId = sure[0].dictionary().dictionary("value").text("itemId");
}

Array GenTreasureBoxController::takeOpening(const Dictionary& reply) {
    const Dictionary effect = reply.dictionary("itemEffectObj");
    const Array won = effect.array("reward");
    thisRewardIndex = won.empty() ? 0 : resetThisRewardId(won[0].dictionary().dictionary("value"));
    Array prizes;
    addFlying(prizes, won);
    if (effect.has("reward") && effect.has("baodi_num") && effect.integer("baodi_num") == 0)
        addFlying(prizes, effect.array("baodi_reward"));

    if (reply.has("itemId") && reply.has("count"))
        ToolController::addTool(reply.integer("itemId"), reply.integer("count"));
    takeGold(effect);
    if (!prizes.empty()) takeWheelRewards(prizes);
    CCSafeNotificationCenter::postNotification(MSG_REFREASH_TOOL_DATA);
    resetReward(effect);
    CCSafeNotificationCenter::postNotification(MSG_TOOL_CHANGE);
    return prizes;
}

std::shared_ptr<GenTreasureUseItemCmd> GenTreasureUseItemCmd::create(const std::string& itemId) {
    return std::make_shared<GenTreasureUseItemCmd>(ToolController::getToolInfoByIdForLua(itemId).uuid());
}

GenTreasureUseItemCmd::GenTreasureUseItemCmd(const std::string& uuid) : LuaCommandBase("item.use") {
    putParam("num", 1);
    putParam("uuid", uuid);
}

void GenTreasureUseItemCmd::onReply(const Dictionary& params) {
    const Array prizes = boxes().takeOpening(params);
    if (shows && shows(boxes().getCurTurnItemIndex(), prizes)) return;
    if (!prizes.empty()) PortActController::flyReward(prizes, false);
}

void GenTreasureUseItemCmd::errorCallBack(const Dictionary& params) {
    LuaCommandBase::errorCallBack(params);
    if (refused) refused();
}
