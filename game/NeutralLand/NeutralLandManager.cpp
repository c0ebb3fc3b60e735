/*
 * Keeps what the server reports of the neutral land and sends the player there and back. Login and
 * pushes run through refreshData() and refreshMiracleData(), which overwrite only the values they
 * find, so a partial message leaves the rest standing. Entering and leaving are commands whose
 * replies go to the host for the change of server, while the reply about a tower is passed on as a
 * notification. The limits and buffs are looked up anew at each question, from the config table
 * and the stored list.
 */
#include "game/NeutralLand/NeutralLandManager.h"

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/HostFunctions.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "game/NeutralLand/NeutralLandNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/FunBuildController.h"
#include "host/GameController.h"
#include "host/PlayerInfo.h"
#include "host/YesNoDialog.h"

namespace {

/// A way to another server.
class NeutralLandJourney : public LuaCommandBase {
public:
    using LuaCommandBase::LuaCommandBase;

private:
    void onReply(const Dictionary& params) override { GameController::crossServerHandler(params); }
};

class NeutralLandEnterCommand : public NeutralLandJourney {
public:
    explicit NeutralLandEnterCommand(int serverId) : NeutralLandJourney("neutral.enter") {
        putParam("neutralServerId", serverId);
    }
};

class NeutralLandLeaveCommand : public NeutralLandJourney {
public:
    NeutralLandLeaveCommand() : NeutralLandJourney("neutral.leave") {}
};

class NeutralLandTowerDetailCommand : public LuaCommandBase {
public:
    NeutralLandTowerDetailCommand(int worldId, const std::string& towerUuid)
        : LuaCommandBase("neutral.kingdom.tower.info") {
        putParam("worldid", worldId);
        putParam("uuid", towerUuid);
    }

private:
    void onReply(const Dictionary& params) override {
        CCSafeNotificationCenter::postNotification(kNeutralTowerData, params);
    }
};

double getNeutralLandEffect(int effectId) { return neutralLand().effect(effectId); }

const HostFunctionRows functions{{"getNeutralLandEffect", answers<&getNeutralLandEffect>}};

/// What doesn't read as a number leaves a value alone.
void take(const Dictionary& data, const std::string& key, double& value, double unit = 1) {
    // The old value in the message's unit is the fallback: with unit 1000 and a stored 5, an
    // unreadable text gives 5000 / 1000, which is 5 again.
    if (data.has(key)) value = data.number(key, value * unit) / unit;
}
template <class Enum>
void take(const Dictionary& data, const std::string& key, Enum& value) {
    value = static_cast<Enum>(data.integer(key, static_cast<int>(value)));
}

}  // namespace

void NeutralLandManager::refreshData(const Dictionary& data) {
    take(data, "neutralload", m_curLoad);
    take(data, "addiload", m_addLoad);
    take(data, "neutralstate", m_state);
    // An empty list clears the buffs; a message without one keeps them.
    if (data["neutralbufflist"].isArray()) m_effect = data.array("neutralbufflist");
    take(data.dictionary("dataConfig"), "neutral_CD_time", m_neutralEnterCD);
    // With this prefix takeMiracle() reads "miraclemaxdef"; the push about the building has no
    // prefix and is read by "maxdef".
    takeMiracle(data, "miracle");
}

void NeutralLandManager::refreshMiracleData(const Dictionary& data) { takeMiracle(data, ""); }

void NeutralLandManager::takeMiracle(const Dictionary& data, const std::string& prefix) {
    take(data, prefix + "maxdef", m_miracleMaxDef);
    take(data, prefix + "curdef", m_miracleDef);
    take(data, prefix + "state", m_miracleState);
    take(data, prefix + "speed", m_miracleSpeed);
    take(data, prefix + "starttime", m_miracleStartTime, kMilliseconds);
    take(data, prefix + "updatetime", m_miracleUpdateTime, kMilliseconds);
}

void NeutralLandManager::enterNeutralLand(int serverId) {
    // Asked again here, though the lists ask before the dialog, because time passes until the
    // "yes".
    if (GlobalData::playerInfo().isAwayFromHome()) CCCommonUtilsForLua::flyHint(getLang("115869"));
    else std::make_shared<NeutralLandEnterCommand>(serverId)->send({.covers = true});
}

void NeutralLandManager::leaveNeutralLand() { std::make_shared<NeutralLandLeaveCommand>()->send({.covers = true}); }

void NeutralLandManager::askToGoHome() {
    YesNoDialog::show(getLang("165271", format_time(getInstance().m_neutralEnterCD)), [] { leaveNeutralLand(); });
}

void NeutralLandManager::getTowerDetail(int worldId, const std::string& towerUuid) {
    std::make_shared<NeutralLandTowerDetailCommand>(worldId, towerUuid)->send();
}

double NeutralLandManager::loadLimit(double bonus) {
    constexpr int kLevels = 100;
    const int castle = FunBuildController::getMainCityLv() + FunBuildController::getMainCityHonorLv();
    for (const auto& [id, row] : getGroupByKey("sp_load").records()) {
        // The last two digits of a row's id are the castle level, so 1030 serves level 30, the sum
        // of both levels. An unmatched level gives 0.
        if (Value(id).integer() % kLevels == castle) return portion(row.number("load"), 100 + bonus);
    }
    return 0;
}

double NeutralLandManager::effect(int effectId) const {
    for (const Dictionary& buff : m_effect.records()) {
        // The first buff with the id counts; later ones with the same id aren't added.
        if (buff.has("id") && buff.integer("id") == effectId) return buff.number("value");
    }
    return 0;
}
