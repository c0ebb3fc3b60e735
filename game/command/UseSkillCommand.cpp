/*
 * Sends the use or the end of a skill and brings the reply into the game's state. The reply to a
 * use is parked in one shared slot, announced with `kLordSkillUsed`, and then taken in by
 * `takeOutcome()`, which picks what to do by the skill's type. Cooldowns are updated before a
 * notification goes out, so listeners see the new ones.
 */
#include "game/command/UseSkillCommand.h"

#include <algorithm>

#include "game/skill/SkillController.h"
#include "game/skill/SkillNotifications.h"
#include "game/skill/SkillType.h"
#include "host/ArmyInfo.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/DragonController.h"
#include "host/GCMRewardController.h"
#include "host/Notifications.h"
#include "host/SkillOutcome.h"
#include "host/ToolController.h"

namespace {

/// Whom a skill is used for, as every request tells it.
void putSkill(FlyTextCommand& command, const std::string& skillId) {
    command.putParam("skillId", skillId);
    // Without a lord the request goes out with no "gUid".
    if (const LordInfo lord = SkillController::getGeneralInfo()) command.putParam("gUid", lord.uuid());
}

// `kStaminaGained` goes out while the old stamina still stands, `kStaminaChanged` after the new
// one is set. The order lets a listener compare the two.
void takeStamina(const Dictionary& stamina) {
    if (!stamina.has("stamina")) return;
    CCSafeNotificationCenter::postNotification(kStaminaGained);
    skillOutcome::setStamina(stamina.integer("stamina"), stamina.number("lastStaminaTime"));
    CCSafeNotificationCenter::postNotification(kStaminaChanged);
}

/// The reply to a use whose outcome isn't the player's yet.
Dictionary& outcome() {
    // One slot for all uses: a later reply replaces one that wasn't taken yet.
    static Dictionary reply;
    return reply;
}

void takeTraps(const Dictionary& traps) {
    const ArmyInfo kind = ArmyInfo::byId(traps.text("id"));
    // 40 free traps of power 0.5 add 20 to the fort; a negative product adds 0.
    skillOutcome::addFortPower(std::max(0.0, traps.integer("free") * kind.power()));
    CCSafeNotificationCenter::postNotification(MSG_COLLECT_SOLDIER_ADD_POWER);
}

}  // namespace

UseSkillCommand::UseSkillCommand(std::string skillId, const std::string& itemUuid)
    : FlyTextCommand("skill.use"), skillId_(std::move(skillId)) {
    putSkill(*this, skillId_);
    if (!itemUuid.empty()) putParam("useItem", itemUuid);
    // Noted when the request is made, as another dragon may be the active one when the reply
    // comes.
    if (skillId_ == kDragonBond) dragon_ = DragonController::getActiveDragonInfo().getUuid();
}

// `takeOutcome()` chooses its case by "cacheSkillId", so the key has to be in the parameters
// before the base class handles the reply.
bool UseSkillCommand::handleReceive(const Dictionary& reply) {
    // Whoever hears of the outcome looks there for the skill.
    if (reply.text("cmd") == getName() && reply["params"].isDictionary())
        reply.dictionary("params").set("cacheSkillId", skillId_);
    return FlyTextCommand::handleReceive(reply);
}

void UseSkillCommand::errorCallBack(const Dictionary& params) {
    FlyTextCommand::errorCallBack(params);
    CCSafeNotificationCenter::postNotification(kLordSkillRefused, params);
}

void UseSkillCommand::onReply(const Dictionary& params) {
    if (params.text("skillId").empty()) return;
    GeneralManager::updateOneSkillCDInfo(params);
    constexpr char kNoPlunder[] = "501051";
    const Dictionary effects = params.dictionary("effectState");
    if (effects.has(kNoPlunder)) skillOutcome::setResourceProtectTimeStamp(effects.number(kNoPlunder));
    if (params.has("use_item")) ToolController::pushAddTool(params.dictionary("use_item"));
    // Parked before the post, so that a listener can call `takeOutcome()` itself during it. The
    // call after the post then finds an empty reply.
    outcome() = params;
    CCSafeNotificationCenter::postNotification(kLordSkillUsed, params);
    takeOutcome();
    // Only `kDragonBond` fills `dragon_`. Its dragon goes straight to the top limit; no number is
    // read from the reply.
    if (dragon_.empty()) return;
    if (const DragonObject dragon = DragonController::getDragonInfoByUuid(dragon_))
        dragon.setIntimacy(dragon.getIntimacyTopLimit());
    CCSafeNotificationCenter::postNotification(MSG_DRAGON_REFRESH_VIEW);
}

void UseSkillCommand::takeOutcome() {
    // Emptied before anything is taken in, so a second call, even from a listener further down,
    // can't add the same gains twice.
    const Dictionary params = std::exchange(outcome(), {});
    switch (skillType(params.text("cacheSkillId"))) {
        case SkillType::Traps: takeTraps(params.dictionary("trap")); break;
        case SkillType::Items:
        case SkillType::MoreItems: skillOutcome::retUseTool(params); break;
        case SkillType::Stamina: takeStamina(params.dictionary("itemEffectObj")); break;
        case SkillType::Feast:
            if (params.has("reward")) GCMRewardController::retReward2(params["reward"], true);
            // A feast has its stamina under "stamina", a stamina skill under "itemEffectObj".
            takeStamina(params.dictionary("stamina"));
            break;
        default: break;
    }
}

CancelSkillCommand::CancelSkillCommand(const std::string& skillId) : FlyTextCommand("skill.del") {
    putSkill(*this, skillId);
}

void CancelSkillCommand::onReply(const Dictionary& params) {
    const std::string skillId = params.text("skillId");
    if (skillId.empty()) return;
    GeneralManager::updateOneSkillCDInfo(params);
    CCSafeNotificationCenter::postNotification(kHostSkillEnded);
    CCSafeNotificationCenter::postNotification(kLordSkillEnded, skillId);
}
