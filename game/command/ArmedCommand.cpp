#include "game/command/ArmedCommand.h"

#include <algorithm>
#include <utility>

#include "CommonLib/Lang.h"
#include "engine/Node.h"
#include "game/controller/EquipmentController.h"
#include "host/ArmedRankController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/GCMRewardController.h"
#include "host/Notifications.h"
#include "host/ToolController.h"

namespace {

void tellOfPurchase(const std::string& itemId, const std::string& name) {
    CCCommonUtilsForLua::flyHint(CCCommonUtilsForLua::getIcon(itemId), "", getLang("104918", name));
}

void takeInPurchase(const Dictionary& bought) {
    if (bought["equips"].isArray()) {
        const Array pieces = bought.array("equips");
        EquipmentController::addEquip(pieces);
        const auto named = std::find_if(pieces.begin(), pieces.end(),
                                        [](const Value& piece) { return piece.dictionary().integer("itemId") > 0; });
        if (named != pieces.end()) {
            const std::string id = (*named).dictionary().text("itemId");
            tellOfPurchase(id, CCCommonUtilsForLua::getNameById(id));
        }
    }
    if (bought["goods"].isDictionary()) {
        const Dictionary goods = bought.dictionary("goods");
        const ToolInfo tool = ToolController::getToolInfoByIdForLua(goods.integer("itemId"));
        tool.SetInfoFromServer(goods);
        CCSafeNotificationCenter::postNotification(MSG_TOOL_CHANGE);
        if (tool) tellOfPurchase(goods.text("itemId"), tool.getName() + " x 1");
    }
}

}  // namespace

ArmedCommand::ArmedCommand(std::string name, const Object* screen, Callback callback)
    : LuaCommandBase(std::move(name)) {
    if (callback) callback_ = tied(screen, std::move(callback));
}

void ArmedCommand::onReply(const Dictionary& reply) {
    takeIn(reply);
    if (callback_) callback_(reply);
}

void ArmedCommand::takeIn(const Dictionary& reply) const {
    // These two tell nothing of the player himself.
    if (getName() == "military.rank.effect") return;
    if (getName() == "military.rank.award.config") {
        // Without any they are asked for again.
        if (reply["awardArr"].isArray()) ArmedRankController::updateArmedPrizeArr(reply.array("awardArr"));
        return;
    }
    ArmedRankController::updateArmedRankData(reply);
    if (getName() == "military.rank.info") return;
    if (getName() == "military.rank.award.receive") {
        if (reply["awardArr"].isArray()) GCMRewardController::retReward2(reply["awardArr"], true);
        return;
    }
    CCSafeNotificationCenter::postNotification(kChanged);
    if (reply["skillBuffArr"].isArray()) ArmedRankController::updateArmedBuffArr(reply.array("skillBuffArr"));
    takeInPurchase(reply.dictionary("shopInfo"));
}
