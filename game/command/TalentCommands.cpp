/*
 * Sends changes of the lord's talents and brings the answers into the host's records.
 * TalentCommand sends the lord's id as "gUid"; handlers look the lord up again through lordOf()
 * and leave the records alone when it comes back empty. Once records have changed, workOutAgain()
 * derives the effects anew. Pages count from 0 here and from 1 in the requests.
 */
#include "game/command/TalentCommands.h"

#include <algorithm>

#include "game/skill/SkillController.h"
#include "game/skill/SkillNotifications.h"
#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PlayerInfo.h"
#include "host/ToolController.h"

namespace {

constexpr int kResetItem = 200040;

/// The lord that a request was sent for, unless another player is here by now.
LordInfo lordOf(const std::string& uuid) {
    const LordInfo lord = SkillController::getGeneralInfo();
    return lord.uuid() == uuid ? lord : LordInfo();
}

void takePaid(const Dictionary& reply) {
    if (reply.has("gold")) GlobalData::playerInfo().setGold(reply.number("gold"));
    showGold(reply);
}

// Call this after the lord's talents or current page have been changed, or the effects and
// cooldowns are worked out from the old state.
void workOutAgain() {
    GeneralManager::resetGeneralSkillEffectValue();
    GeneralManager::resetSkillCDMap();
}

/// The talents of a tree that have a level.
Dictionary levelsOf(const std::string& ability, int page) {
    Dictionary levels;
    for (const auto& [id, record] : SkillController::getGeneralInfo().skillsOf(page, ability)) {
        // Talents at level 0 are left out, so a save sends only those that have been learnt.
        if (const int level = GeneralSkillInfo(record).level(); level != 0) levels.set(id, level);
    }
    return levels;
}

}  // namespace

TalentCommand::TalentCommand(std::string name, const std::string& lord) : LuaCommandBase(std::move(name)) {
    putParam("gUid", lord);
}

bool TalentCommand::handleReceive(const Dictionary& reply) {
    if (!LuaCommandBase::handleReceive(reply)) return false;
    // An answer without a "params" dictionary brings no result, so it is treated like a refusal
    // and subclasses can undo what they did ahead.
    if (!reply["params"].isDictionary()) onFailure();
    return true;
}

void TalentCommand::errorCallBack(const Dictionary& params) {
    LuaCommandBase::errorCallBack(params);
    onFailure();
}

GeneralAbilityChooseCommand::GeneralAbilityChooseCommand(const std::string& lord, int index, std::string ability,
                                                         Done success, std::function<void()> failure)
    : TalentCommand("ability.confirm", lord),
      ability_(std::move(ability)),
      success_(std::move(success)),
      failure_(std::move(failure)) {
    putParam("aIndex", index);
}

void GeneralAbilityChooseCommand::onReply(const Dictionary& params) {
    if (const LordInfo lord = lordOf(getData().text("gUid"))) {
        GeneralManager::addGeneralAbility(lord, ability_);
        // The choice has been made, so the abilities on offer are cleared.
        lord.setAbilityToChoose({});
    }
    // Runs even when another lord is here by now, so the callback can't rely on the record having
    // changed.
    if (success_) success_(params);
}

GeneralAbilityResetCommand::GeneralAbilityResetCommand(const std::string& lord, std::string ability, int index,
                                                       const std::string& reset, int page)
    : TalentCommand("ability.random", lord), ability_(std::move(ability)), page_(page) {
    // -1 stands for no index. onReply() later checks whether the key was sent to decide if
    // kTreeExchanged is posted.
    if (index != -1) putParam("index", index);
    if (!reset.empty()) putParam("reset", reset);
}

void GeneralAbilityResetCommand::onReply(const Dictionary& params) {
    // Cleared before the lord is looked up, so that the flag doesn't stay set when the lord has
    // changed.
    GeneralManager::setSendingResetCommand(false);
    if (const LordInfo lord = lordOf(getData().text("gUid"))) {
        // The old ability goes first, then the new ones come in, and the effects are worked out
        // last, from the final state.
        GeneralManager::removeGeneralAbility(lord, ability_, page_);
        if (params.has("ids")) GeneralManager::resetGeneralAbility(lord, params["ids"]);
        workOutAgain();
    }
    if (getData().has("index")) CCSafeNotificationCenter::postNotification(kTreeExchanged);
    takePaid(params);
}

GeneralSkillResetCommand::GeneralSkillResetCommand(const std::string& lord, const std::string& itemUuid, int page,
                                                   Resetting resetting)
    : TalentCommand("skill.clear", lord), page_(page), resetting_(std::move(resetting)) {
    if (!itemUuid.empty()) putParam("itemUUid", itemUuid);
    // Page 0 is sent as 1, while page_ keeps the 0 for the host's own calls.
    putParam("page", page + 1);
}

void GeneralSkillResetCommand::onReply(const Dictionary& params) {
    takePaid(params);
    if (getData().has("itemUUid")) {
        const ToolInfo item = ToolController::getToolInfoByIdForLua(kResetItem);
        // The request tells that an item was used, so one is taken off the local count: 3 becomes
        // 2, and 0 stays 0.
        item.setCNT(std::max(0, item.getCNT() - 1));
    }
    // Runs before the levels are reset below, so the callback can still count the points from
    // them. Without a callback isShown is false.
    const bool isShown = resetting_ && resetting_(params);
    const LordInfo lord = lordOf(getData().text("gUid"));
    if (!lord) return;
    // The page's three trees are emptied before the effects are worked out.
    for (const char* tree : {"50000", "50001", "50002"}) lord.resetGsmLevel(page_, tree);
    workOutAgain();
    // A screen tells so itself when it has counted the points.
    if (!isShown) CCSafeNotificationCenter::postNotification(kTalentsChanged);
}

GeneralSkillSaveCommand::GeneralSkillSaveCommand(const std::string& lord, const std::string& ability, int page)
    : TalentCommand("skill.save", lord), page_(page) {
    putParam("abilityId", ability);
    // The whole tree is sent, with the levels that the current lord's record holds at this moment.
    // A new level must therefore be written there before the command is made.
    putParam("skill", levelsOf(ability, page));
    putParam("page", page + 1);
}

GeneralSkillSaveCommand::GeneralSkillSaveCommand(const std::string& lord, const std::string& ability, int page,
                                                 std::string skillId, int levelBefore)
    : GeneralSkillSaveCommand(lord, ability, page) {
    skillId_ = std::move(skillId);
    // The record already holds the new level, so the caller has to supply the old one for a
    // possible refusal.
    before_ = levelBefore;
    sent_ = getData().dictionary("skill").integer(skillId_);
}

void GeneralSkillSaveCommand::onReply(const Dictionary&) {
    // An earlier refusal may have taken back what this one has saved since.
    const LordInfo lord = lordOf(getData().text("gUid"));
    const GeneralSkillInfo skill =
        skillId_.empty() ? GeneralSkillInfo() : lord.getSkill(getData().text("abilityId"), skillId_, page_);
    // The level is only ever raised here: with 5 sent, a record at 3 goes back to 5, but one that
    // has since reached 6 stays at 6.
    if (skill && skill.level() < sent_) skill.setLevel(sent_);
    CCSafeNotificationCenter::postNotification(kTalentSaved, skillId_);
}

void GeneralSkillSaveCommand::onFailure() {
    // A save that wasn't made for a single talent has no earlier level to go back to.
    if (skillId_.empty()) return;
    if (const LordInfo lord = lordOf(getData().text("gUid"))) {
        const GeneralSkillInfo skill = lord.getSkill(getData().text("abilityId"), skillId_, page_);
        // Read before saveSkillFail() changes the record. With 3 before and 4 now, 3 is kept; if
        // an earlier refusal has already brought it down to 2, the 2 stays.
        const int kept = std::min(skill.level(), before_);
        // The host takes back one level, whatever was asked for.
        GeneralManager::saveSkillFail(getData().text("abilityId"), skillId_, page_);
        // Replaces whatever level saveSkillFail() has left.
        if (skill) skill.setLevel(kept);
        // For a page that isn't the current one, correcting the record is enough.
        if (page_ == lord.curMapIdx()) GeneralManager::resetGeneralSkillEffectValue();
    }
    CCSafeNotificationCenter::postNotification(kTalentNotSaved, skillId_);
}

GeneralSkillSwitchCommand::GeneralSkillSwitchCommand(const std::string& lord, int page, Done done)
    : TalentCommand("skill.switch", lord), page_(page), done_(std::move(done)) {
    putParam("page", page + 1);
}

void GeneralSkillSwitchCommand::onReply(const Dictionary& params) {
    // Gold tells that the page was paid for.
    if (const LordInfo lord = lordOf(getData().text("gUid")); lord && params.has("gold")) {
        if (done_) showGold(params);
        else takeGold(params);
        // Must come before finish(), which works the effects out and would otherwise do so with
        // the old page.
        lord.setCurMapIdx(page_);
    }
    finish(params);
    CCSafeNotificationCenter::postNotification(kPageSwitched, params);
}

void GeneralSkillSwitchCommand::finish(const Dictionary& reply) {
    // Comes before the callback, so that it finds the new effects and cooldowns.
    workOutAgain();
    if (done_) done_(reply);
}
