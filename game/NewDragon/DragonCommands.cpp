/*
 * Sends the pet dragons' requests and works their replies into the client's state. A constructor
 * puts the parameters; when the reply comes, onReply passes it to dragons(), and some commands
 * also set item counts, hand over rewards, show gold or post a notification. Order matters in
 * several replies: gains are worked out before the reward is handed over, and state is updated
 * before listeners are told. Some replies also need what was asked, so it is read back from the
 * request with getData() or kept in a member.
 */
#include "game/NewDragon/DragonCommands.h"

#include <algorithm>
#include <utility>

#include "CommonLib/Lang.h"
#include "game/NewDragon/DragonManager.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/controller/ActivityController.h"
#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/ChatController.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/GCMRewardController.h"
#include "host/Notifications.h"
#include "host/ResourceInfo.h"
#include "host/ToolController.h"

namespace {

/// What is left of the items that a request has used.
void takeItemCount(const Dictionary& reply) {
    // A reply that names no item leaves the counts alone. The count is the new total and not a
    // difference, so taking in the same reply twice does no harm.
    if (!reply.has("goodsItemId")) return;
    ToolController::getToolInfoByIdForLua(reply["goodsItemId"]).setCNT(reply.integer("goodsCurrCount"));
}

/// What a journey brings, before the player has got it: the reply tells his new totals.
std::string gainsOf(const Array& goods) {
    std::string gains;
    for (const Dictionary& item : goods.records()) {
        const ToolInfo tool = ToolController::getToolInfoByIdForLua(item["itemId"]);
        // The player held 3 and the reply says 5: he has gained 2. Once the new total is stored
        // the difference would be 0, so this has to run before the reward is handed over. An
        // unknown item counts as no gain.
        const int gained = tool ? item.integer("count") - tool.getCNT() : 0;
        // An item whose total has not risen is left out, so the text may be empty. Otherwise each
        // entry ends with a space.
        if (gained > 0) gains += tool.getName() + "x" + std::to_string(gained) + " ";
    }
    return gains;
}

}  // namespace

// Commands without an onReply of their own do just this. Those that override it call it themselves
// when the reply is to be taken in as a dragon.
void DragonCommand::onReply(const Dictionary& params) { dragons().refreshDragonInfo(params); }

void DragonGetInfoCommand::errorCallBack(const Dictionary& params) {
    const std::string refusal = params.text("errorCode");
    // The exchange stores the new refusal and gives back the last one, so replies A, A, B, A are
    // told as A, B, A. The last one is kept in dragons() because it has to outlive this request.
    if (std::exchange(dragons().toldRefusal, refusal) != refusal) DragonCommand::errorCallBack(params);
}

void DragonStartHatchCommand::onReply(const Dictionary& params) {
    DragonCommand::onReply(params);
    ActivityController::facebookPostMethod("dragon_egg");
}

void DragonBornCommand::onReply(const Dictionary& params) {
    DragonCommand::onReply(params);
    // Sorting comes after the reply is taken in, so that it sees the hatched dragon and not the
    // egg.
    dragons().sortDragonInfo();
    ActivityController::facebookPostMethod("dragon_hatch");
}

void DragonBornCommand::errorCallBack(const Dictionary& params) {
    DragonCommand::errorCallBack(params);
    CCSafeNotificationCenter::postNotification(MSG_DRAGON_REFRESH_VIEW);
}

DragonCommunicateCommand::DragonCommunicateCommand(std::string_view dragon, DragonIntimacyType type)
    : DragonCommand("petdragon.communicate", dragon) {
    putParam("communicateId", type);
}

DragonSendGiftCommand::DragonSendGiftCommand(std::string_view dragon, std::string_view itemUuid, int count)
    : DragonCommand("petdragon.sendgift", dragon) {
    putParam("goodsUuid", itemUuid);
    putParam("useGoodsNum", count);
}

void DragonSendGiftCommand::onReply(const Dictionary& params) {
    takeItemCount(params);
    DragonCommand::onReply(params);
}

DragonExploreCommand::DragonExploreCommand(std::string_view dragon, int type)
    : DragonCommand("petdragon.travel", dragon) {
    putParam("travelType", type);
}

// The dragon is refreshed first, then the gains are read from the old item counts, and the reward
// is handed over last.
void DragonExploreGetRewardCommand::onReply(const Dictionary& params) {
    DragonCommand::onReply(params);
    const Dictionary award = params.dictionary("awardItems");
    // tellKingdom uses the dragon without asking whether it is there, so this test must stay
    // around the call.
    if (award.has("goods") && dragons().getDragonInfoByUuid(params.text("uuid"))) {
        const std::string gains = gainsOf(award.array("goods"));
        GCMRewardController::flyToolReward(award["goods"]);
        if (share_) tellKingdom(params, gains);
    }
    // Outside the condition: a reward without goods, or for a dragon that is not known here, is
    // handed over as well.
    GCMRewardController::retReward(params["awardItems"]);
}

void DragonExploreGetRewardCommand::tellKingdom(const Dictionary& reply, const std::string& gains) {
    constexpr std::string_view kTeleport = "209680";
    for (const Dictionary& item : reply.dictionary("awardItems").array("goods").records()) {
        // Posted once for each matching entry of the goods, whatever its count.
        if (item.text("itemId") == kTeleport) ActivityController::facebookPostMethod("dragon_adv_teleport");
    }
    const DragonInfo* dragon = dragons().getDragonInfoByUuid(reply.text("uuid"));
    const std::string kind = CCCommonUtilsForLua::getNameById(dragon->baseId);
    // The message goes both as finished text and as its text id with the parts. Both need the same
    // order: kind, nickname, gains.
    ChatController::sendCountryChat(getLang("164575", kind, dragon->nickName, gains), "164575",
                                    {kind, dragon->nickName, gains});
}

DragonAddExpCommand::DragonAddExpCommand(std::string_view dragon, bool gold, int count)
    : DragonCommand("petdragon.eat.exp", dragon) {
    putParam("eatExpType", gold ? 1 : 0);
    // A count of one is not sent at all.
    if (count > 1) putParam("count", count);
}

void DragonAddExpCommand::onReply(const Dictionary& params) {
    CCCommonUtilsForLua::flyHint(getLang("164452"));
    // A reply without resource totals skips this block, but its dragon is still taken in below.
    if (const Value& totals = params["userResource"]; totals.isDictionary()) {
        showGold(totals.dictionary());
        GlobalData::resourceInfo().setResourceData(totals.dictionary());
    }
    DragonCommand::onReply(params);
}

DragonUpgradeCommand::DragonUpgradeCommand(std::string_view dragon) : DragonCommand("petdragon.level.up", dragon) {
    // Looked up now because the reply may move the dragon on to another itemId, whose price would
    // be a different one. For an unknown dragon the price stays empty and no items are taken off.
    if (const DragonInfo* info = dragons().getDragonInfoByUuid(dragon)) price_ = dragonLevelItems(info->itemId);
}

void DragonUpgradeCommand::onReply(const Dictionary& params) {
    for (const DragonLevelItem& item : price_) {
        const ToolInfo tool = ToolController::getToolInfoByIdForLua(item.id);
        // The reply's item counts are not used here, so the price is subtracted locally. It stops
        // at zero: 3 held and 5 needed leave 0.
        tool.setCNT(std::max(0, tool.getCNT() - item.needed));
    }
    DragonCommand::onReply(params);
    // Read after the reply has been taken in, so this is the new level. Only an exact match posts:
    // reaching 25 posts "dragon_lv25", and 26 posts nothing.
    if (const DragonInfo* info = dragons().getDragonInfoByUuid(dragon())) {
        for (const int level : {5, 25, 35}) {
            if (info->level == level) ActivityController::facebookPostMethod("dragon_lv" + std::to_string(level));
        }
    }
    CCSafeNotificationCenter::postNotification(MSG_DRAGON_UPGRADE_VIEW);
}

void DragonGetAllCommand::onReply(const Dictionary& params) {
    dragons().initDragonInfo(params);
    CCSafeNotificationCenter::postNotification(MSG_DRAGON_REFRESH_VIEW);
}

// The base is left out on purpose of the reply's shape: a change of the active dragon has its own
// way into dragons().
void DragonChangeActiveCommand::onReply(const Dictionary& params) { dragons().updateActiveDragonInfo(params); }

DragonEggSpeedUpCommand::DragonEggSpeedUpCommand(std::string_view dragon, std::string_view itemUuid, int count)
    : DragonCommand("petdragon.speed.incubate", dragon) {
    putParam("goddsUuid", itemUuid);  // so the server spells it
    putParam("useGoodsNum", count);
}

// Dragon and item count are both up to date before the notification goes out, so a listener can
// read either.
void DragonEggSpeedUpCommand::onReply(const Dictionary& params) {
    DragonCommand::onReply(params);
    takeItemCount(params);
    CCSafeNotificationCenter::postNotification(MSG_QUEUE_TIME_UPDATE);
}

DragonChangeNicknameCommand::DragonChangeNicknameCommand(std::string_view dragon, std::string_view name, bool share)
    : DragonCommand("petdragon.modify.nickName", dragon) {
    putParam("nickName", name);
    // Put only when the player wants it; onReply reads it back from the request.
    if (share) putParam("share", true);
}

void DragonChangeNicknameCommand::onReply(const Dictionary& params) {
    showGold(params);
    // Whether to share comes from what was sent, so the reply need not repeat it.
    dragons().updateDragonNickName(params, getData().boolean("share"));
}

// Stores nothing: the whole reply goes to whoever listens for the notification.
void DragonCheckNicknameCommand::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(MSG_NICKNAME_CHECKED, params);
}

DragonUpgradeSkillCommand::DragonUpgradeSkillCommand(std::string_view skill, std::vector<std::string> eaten)
    : LuaCommandBase("petdragon.upgrade.skill"), eaten_(std::move(eaten)) {
    putParam("uuid", skill);
    // Reads the member, because the parameter has been moved from by now.
    putParam("materialArr", Array(Values(eaten_.begin(), eaten_.end())));
}

void DragonUpgradeSkillCommand::onReply(const Dictionary& params) {
    CCCommonUtilsForLua::flyHint(getLang("164826"));
    // The eaten skills go first, by the list kept from the request, and then the reply's skills
    // are taken in.
    for (const std::string& skill : eaten_) dragons().removeDragonSkillInfoByUuid(skill);
    dragons().initDragonSkillInfo(params);
}

DragonChangeSkillCommand::DragonChangeSkillCommand(std::string_view skill, std::string_view replacement,
                                                   std::string_view dragon)
    : LuaCommandBase("petdragon.change.skill") {
    putParam("uuid", skill);
    putParam("replaceUuid", replacement);
    putParam("dragonUuid", dragon);
}

void DragonChangeSkillCommand::onReply(const Dictionary& params) {
    CCCommonUtilsForLua::flyHint(getLang("164825"));
    showGold(params);
    // The dragon's uuid comes from the request. A reply without "skillInfo" leaves that dragon's
    // own skills as they are, and the skill list is still taken in below.
    if (params.has("skillInfo"))
        dragons().refreshDragonSkillByUuid(getData().text("dragonUuid"), params.text("skillInfo"));
    dragons().initDragonSkillInfo(params);
}
