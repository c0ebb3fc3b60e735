/*
 * Keeps the SVIP store's level, experience and points, which live in the player's data, and sends
 * the request that activates the store. The level thresholds come from the configuration and are
 * read anew on each call. Activation lowers the points, sets level 1 and then fetches the goods,
 * whose arrival tells waiting screens to go on. A purchase takes its points and adds experience,
 * which may raise the level.
 */
#include "game/Vip/VipStoreController.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/LuaCommandBase.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/PlayerInfo.h"
#include "host/ToolController.h"
#include "host/VipUtil.h"

namespace {

class ActiveSvipShop : public LuaCommandBase {
public:
    ActiveSvipShop() : LuaCommandBase("svipShop.active") {}

    bool handleReceive(const Dictionary& reply) override {
        if (!LuaCommandBase::handleReceive(reply)) return false;
        // A reply without a "params" dictionary is reported as a refusal too, so a screen waiting
        // for the goods can stop.
        if (!reply["params"].isDictionary()) tellRefusal();
        return true;
    }

private:
    void onReply(const Dictionary&) override {
        // The cost is taken off and the level set before the goods are requested, because the
        // store cell checks the level when their message arrives.
        const PlayerInfo player = GlobalData::playerInfo();
        player.setSVIPPoint(player.SVIPPoint() - VipStoreController::activationCost());
        player.setSvipShopLevel(1);
        ToolController::startGetSellItems();
    }
    void errorCallBack(const Dictionary& reply) override {
        LuaCommandBase::errorCallBack(reply);
        tellRefusal();
    }
    static void tellRefusal() { CCSafeNotificationCenter::postNotification(ToolController::RetGetSellItemMsg, false); }
};

}  // namespace

std::map<int, VipStoreController::Level> VipStoreController::getShopData() {
    std::map<int, Level> levels;
    for (const auto& [id, row] : getGroupByKey("svip_shop_building").records()) {
        levels[row.integer("level")] = {row.integer("exp"), row.integer("next_exp")};
    }
    return levels;
}

// Only points above those of the highest SVIP level can be spent: 65000 held with a maximum of
// 50000 leave 15000. Below the maximum the result is negative.
int VipStoreController::storePoints() { return GlobalData::playerInfo().SVIPPoint() - VipUtil::getMaxSpoint(); }

int VipStoreController::activationCost() {
    constexpr int kUsual = 10000;
    return Value(fieldOf("99033", "k1")).integer(kUsual);
}

void VipStoreController::activeSvipShip() { std::make_shared<ActiveSvipShop>()->send({.about = "SVIP store"}); }

// Caps the level at the number of configured levels, which presumes that they run from 1 without
// gaps. Without configuration the player's level is returned unchanged.
int VipStoreController::getSvipStoreLevel() {
    const int level = GlobalData::playerInfo().svipShopLevel(), highest = static_cast<int>(getShopData().size());
    return highest > 0 ? std::min(level, highest) : level;
}

VipStoreController::Progress VipStoreController::getSvipStoreExp() {
    const auto levels = getShopData();
    const PlayerInfo player = GlobalData::playerInfo();
    const int level = getSvipStoreLevel();
    // The host may know more levels than the configuration.
    if (level < player.svipShopLevel()) player.setSvipShopLevel(level);
    const auto now = levels.find(level), before = levels.find(level - 1);
    if (now == levels.end()) return {};
    // Experience is a running total, and nextExp is the total at which a level ends. With 250 held
    // at level 2 and level 1 ending at 100, the progress is 150 out of level 2's own `exp`. Level
    // 1 has none before it and starts from 0.
    const int reached = before == levels.end() ? 0 : before->second.nextExp;
    return {player.svipShopExp() - reached, now->second.exp};
}

bool VipStoreController::setSvipStoreExp(int addExp) {
    const PlayerInfo player = GlobalData::playerInfo();
    const int exp = player.svipShopExp() + addExp, before = player.svipShopLevel();
    player.setSvipShopExp(exp);
    const auto levels = getShopData();
    const int highest = static_cast<int>(levels.size());
    // One gain can pass several levels. With ends at 100 and 300 and three levels, a total of 330
    // lifts level 1 to 3, where the cap stops it. The level is never lowered here, and the result
    // tells whether it rose.
    int level = before;
    while (level < highest && levels.contains(level) && exp >= levels.at(level).nextExp) ++level;
    if (level > before) player.setSvipShopLevel(level);
    return level > before;
}

// Takes the points for `count` pieces and adds their experience: at 300 points each, two pieces
// cost 600. The returned value is true when the purchase raised the store's level.
Value VipStoreController::takePurchase(const SellItemInfo& good, double count) {
    const PlayerInfo player = GlobalData::playerInfo();
    player.setSVIPPoint(player.SVIPPoint() - static_cast<int>(good.m_value1 * count));
    return setSvipStoreExp(static_cast<int>(good.m_exp * count));
}
