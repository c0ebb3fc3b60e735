/*
 * Turns the server's answer to a challenge into data that a replay can play. Sending
 * beginChallenge leads, once the answer arrives, to a new controller in the manager; its
 * processBeginChallenge reads the report, passes a winner's award on and opens the replay's
 * dialog. initScene builds a scene that reads the camps and rounds back through a reference to
 * this controller, so the report must be taken in before it. The outcome is kept apart from the
 * report: reset leaves tempBattleResult alone, and showBattleResaultView picks the closing popup
 * by it.
 */
#include "game/empireHero/battle/HeroChallengeController.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Openers.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/battle/BattleNotifications.h"
#include "game/empireHero/battle/HeroAutoFightController.h"
#include "game/empireHero/battle/HeroChallengeScene.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/ResourceType.h"
#include "host/RewardController.h"

namespace {

/// The replay has as many seats a camp.
constexpr int kSeats = 6;

bool isSeat(int seat) { return seat >= 1 && seat <= kSeats; }

/// Other camps than the two fight on the monsters' side, too.
CampType campOf(const Dictionary& entry) { return static_cast<CampType>(std::max(entry.integer("side"), 0)); }

class CmdHeroBeginChallenge : public StrictCommand {
public:
    explicit CmdHeroBeginChallenge(const std::string& id) : StrictCommand("newheroes.beginChallenge") {
        putParam("phaseId", id);
    }

private:
    void onReply(const Dictionary& reply) override {
        // The new controller must be in place before the next line fetches it. It takes the place
        // of the previous one, along with that one's report, outcome and scene.
        heroHall().initChallengeController();
        heroHall().getHeroChallengeController()->processBeginChallenge(reply);
    }
};

}  // namespace

void EmpireHeroManager::beginChallenge(const std::string& stage) {
    std::make_shared<CmdHeroBeginChallenge>(stage)->send();
}

void EmpireHeroManager::initChallengeController() { challenge_ = std::make_shared<HeroChallengeController>(); }

// Does nothing until a report has been taken in. A win hands over just the goods of the award, a
// defeat hands over nothing.
void EmpireHeroManager::showBattleResaultView() const {
    if (!challenge_ || !challenge_->tempBattleResult) return;
    if (challenge_->tempBattleResult->win) openDialog("EmpireHeroBattleWinView", {challenge_->wonItems()});
    else openDialog("EmpireHeroBattleFailView");
}

void HeroChallengeController::processBeginChallenge(const Dictionary& reply) {
    takeReport(reply);
    // takeReport has just set tempBattleResult, so it is read here without a check. An award that
    // comes with a lost fight is not passed on.
    if (tempBattleResult->win && reply.has("award")) RewardController::retReward(reply["award"], false);
    if (reply.has("idleInfo")) {
        heroHall().getHeroAutoFightController()->processBeginIdle(reply.dictionary("idleInfo"));
    }
    CCSafeNotificationCenter::postNotification(MSG_REF_AUTOBATTLE_VIEW);
    openDialog("EmpireHeroBattleChallengeView");
}

HeroChallengeController::HeroChallengeController() = default;
HeroChallengeController::~HeroChallengeController() = default;

void HeroChallengeController::reset() {
    m_embattleInfo = {};
    m_roundInfos.clear();
}

void HeroChallengeController::initScene(const std::vector<Node*>& heroSeats, const std::vector<Node*>& monsterSeats,
                                        Node* bloodBarLayer) {
    m_scene = std::make_shared<HeroChallengeScene>(*this, heroSeats, monsterSeats, bloodBarLayer);
    m_scene->startFight();
}

// The reset comes first because fighters are merged into the seat maps and rounds are appended:
// without it, those of an earlier report would stay among the new ones.
void HeroChallengeController::takeReport(const Dictionary& reply) {
    reset();
    takeFighters(reply.array("emInfos"));
    const Dictionary battle = reply.dictionary("battle");
    for (const Dictionary& round : battle.array("rounds").records()) {
        RoundInfo info = processRound(round);
        // A round without actions is dropped. Round needs at least one stage: with none it would
        // stay before its first stage, never count as finished and hold up the replay.
        if (!info.m_stageInfos.empty()) m_roundInfos.push_back(std::move(info));
    }
    tempBattleResult =
        Result{.win = battle.integer("win") == static_cast<int>(CampType::Player), .reward = reply.array("award")};
}

const CampInfos& HeroChallengeController::getCampInfos(CampType camp) const {
    return camp == CampType::Player ? m_embattleInfo.m_playerCampInfos : m_embattleInfo.m_monsterCampInfos;
}

// Empty before a report. It doesn't look at the win flag, so the caller has to.
Array HeroChallengeController::wonItems() const {
    Array items;
    if (!tempBattleResult) return items;
    for (const Value& reward : tempBattleResult->reward) {
        if (reward.dictionary().integer("type") == R_GOODS) items.add(reward);
    }
    return items;
}

void HeroChallengeController::takeFighters(const Array& fighters) {
    for (const Dictionary& sent : fighters.records()) {
        // m_curHp isn't given here and takes its default, so a fighter sent with a maxHp of 1200
        // also enters with 1200.
        const BattleMemberInfo member{.m_objTableId = sent.text("id"),
                                      .m_camp = campOf(sent),
                                      .m_seatIdx = sent.integer("pos"),
                                      .m_level = sent.integer("level"),
                                      .m_maxHp = sent.number("maxHp")};
        // The scene uses the seat minus one as an index into its places, so a seat outside 1 to 6
        // must not get through. If two fighters of a camp share a seat, the later one stays.
        if (!isSeat(member.m_seatIdx)) continue;
        CampInfos& camp =
            member.m_camp == CampType::Player ? m_embattleInfo.m_playerCampInfos : m_embattleInfo.m_monsterCampInfos;
        camp[member.m_seatIdx] = member;
    }
}

RoundInfo HeroChallengeController::processRound(const Dictionary& round) const {
    RoundInfo info;
    for (const Dictionary& action : round.array("actions").records()) {
        StageInfo stage{.m_attackCamp = campOf(action),
                        .m_attackSeatIdx = action.integer("pos"),
                        .m_attackTargetSeatIdx = action.integer("target"),
                        .m_affectObjsInfos = {}};
        for (const Dictionary& hit : action.array("ret").records()) {
            // A hit without "hurt" gets NaN instead of 0: Stage then neither changes the target's
            // hit points nor shows a damage text.
            stage.m_affectObjsInfos.push_back({.m_camp = campOf(hit),
                                               .m_seatIdx = hit.integer("pos"),
                                               .m_remainHp = hit.number("hp"),
                                               .m_isCri = hit.number("isCri"),
                                               .m_damage = hit.number("hurt", std::nan(""))});
        }
        // What has no effect is not shown.
        if (!stage.m_affectObjsInfos.empty()) info.m_stageInfos.push_back(std::move(stage));
    }
    return info;
}
