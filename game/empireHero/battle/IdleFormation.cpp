/*
 * Reads and saves the idle battle's formation. While a save is on its way, idleFormation answers
 * with what was sent, so a screen opened meanwhile doesn't fall back to the server's older state;
 * the reply updates the auto fight controller, which is the source again once the command is gone.
 */
#include "game/empireHero/battle/IdleFormation.h"

#include "CommonLib/LuaCommandBase.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/battle/BattleNotifications.h"
#include "game/empireHero/battle/HeroAutoFightController.h"
#include "host/CCSafeNotificationCenter.h"

namespace {

class CmdHeroEmbattle : public LuaCommandBase {
public:
    explicit CmdHeroEmbattle(HeroPicks picks) : LuaCommandBase("newheroes.emBattle"), formation(std::move(picks)) {
        // Slot first, unlike the lists of marches.
        std::string list;
        // Hero 205 in slot 1 and hero 310 in slot 2 become "1;205|2;310". An empty formation sends
        // an empty text.
        for (const auto& [slot, hero] : formation) {
            if (!list.empty()) list += "|";
            list += std::to_string(slot) + ";" + std::to_string(hero);
        }
        putParam("emBattle", list);
    }

    const HeroPicks formation;

private:
    void onReply(const Dictionary& reply) override {
        EmpireHeroManager::getInstance().getHeroAutoFightController()->processGetIdleInfo(reply, true);
        CCSafeNotificationCenter::postNotification(MSG_REF_AUTOBATTLE_TIP);
    }
};

/// The last one sent. It lives until it is answered, or forgotten with the player.
std::weak_ptr<CmdHeroEmbattle> saving;

}  // namespace

HeroPicks idleFormation() {
    if (const auto sent = saving.lock()) return sent->formation;
    HeroPicks formation;
    for (const auto& [slot, hero] :
         EmpireHeroManager::getInstance().getHeroAutoFightController()->m_heroFormationInfo) {
        // Slots outside the formation's range are left out.
        if (slot >= 1 && slot <= HeroAutoFightController::kFormationSlots) formation.set(slot, Value(hero).integer());
    }
    return formation;
}

void saveIdleFormation(const HeroPicks& formation) {
    const auto request = std::make_shared<CmdHeroEmbattle>(formation);
    // A command that couldn't be sent is not remembered, so idleFormation doesn't report it as the
    // player's choice.
    if (request->send()) saving = request;
}
