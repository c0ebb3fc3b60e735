// Host events, pushes and login steps of the expedition, the throne wars and the resource battle.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/NewKingdomWar/NewKingdomRankCmd.h"
#include "game/controller/ActivityController.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/fortress/FortressController.h"
#include "game/fortress/effectValue.h"
#include "game/resBattleNew/NewResBattleData.h"

namespace {

// Answers the host's questions about the war events, opens their windows and hands their share of
// the login data to the managers. Three tables carry this: one keyed by event name, one by push
// name and one by login step. A question is answered by writing into the data that came with the
// event, with yes and no as the texts 1 and 0. The expedition's current stage decides which window
// an entry point opens.
const char* yesOrNo(bool answer) { return answer ? "1" : "0"; }

// Relies on the order of the stages: everything up to and including kMatched leads to the activity
// dialog, anything after it to the full view. A new stage has to be placed in the enumeration with
// this in mind.
void openExpedition() {
    if (expedition().getCurStage() <= FortressController::kMatched) {
        openDialog("ActivityViewPlus", {"57155"});
    } else {
        openFull("FortressSellView");
    }
}

// Makes the same stage test as openExpedition, but the later stages lead to FortressActView here,
// so the two entry points can't simply share one function.
const ActivityOpener opener("57155", [] {
    if (expedition().getCurStage() <= FortressController::kMatched) {
        openDialog("ActivityViewPlus", {"57155"});
    } else {
        openFull("FortressActView");
    }
});

const EventRows events{
    {"open_KingdomThroneQuestView", opensFull<"KingdomThroneQuestView">},
    {"open_FortressSellView", ignoringData<openExpedition>},
    {"getKingThroneQianChengCnt",
     withData<[](Dictionary data) { data.set("ret", std::to_string(expedition().getKingThroneQianChengCnt())); }>},
    {"checkServerCanJoin", withData<[](Dictionary data) {
         // Without a serverId no ret is written at all, so a caller can tell a missing argument
         // from a refusal, which is 0.
         if (data.has("serverId")) data.set("ret", yesOrNo(expedition().checkServerCanJoin(data.integer("serverId"))));
     }>},
    {"getKingThroneServerId",
     withData<[](Dictionary data) { data.set("serverId", std::to_string(expedition().getKingThroneServerId())); }>},
    {"getFortressStageName", withData<[](Dictionary data) {
         // A missing stage is passed on as -1, so it isn't mistaken for a stage numbered 0.
         constexpr int kNone = -1;
         data.set("name", FortressController::getFortressStageName(data.integer("stage", kNone)));
     }>},
    {"isInNewThroneBattle", withData<[](Dictionary data) {
         // Tests for equality, not order: stages after the throne battle answer 0 just as the
         // earlier ones do.
         data.set("ret", yesOrNo(expedition().getCurStage() == FortressController::kThroneBattle));
     }>},
    {"canJoinWKActivity",
     withData<[](Dictionary data) { data.set("ret", yesOrNo(expedition().canJoinWKActivity())); }>},
    {"getHealEff", withData<[](Dictionary data) { data.set("ret", std::to_string(expedition().m_healEff)); }>},
    {"getMaxAllot", withData<[](Dictionary data) { data.set("ret", std::to_string(expedition().m_maxAllot)); }>},
    {"getOpenLevel", withData<[](Dictionary data) { data.set("ret", std::to_string(expedition().openLevel)); }>},
    {"get_res_new_battle_point", withData<[](Dictionary data) {
         // The point is set only while the activity object exists; otherwise the data goes back
         // without that key.
         if (const ActivityObj battle = ActivityController::getActObj("57158"))
             data.set("point", std::to_string(battle.centerPoint()));
     }>},
    {"isSpeEffNumConditionOk", withData<[](Dictionary data) {
         // Writes an answer only for yes. A missing num and an unmet condition both leave ret
         // unset, so the caller has to read its absence as no.
         if (data.has("num") && isSpeEffNumConditionOk(data.integer("num"))) data.set("ret", "1");
     }>},
    {"openCrossThroneEntryView", opensFull<"CrossThroneEntryView">},
    {"openCrossThroneWorldView", opensFull<"CrossThroneWorldView">},
    {"openCrossThroneHonorView", opensFull<"CrossThroneHonorView">},
    {"openCrossThroneBuffView",
     withData<[](const Dictionary& data) { openFull("CrossThroneBuffView", {data.integer("battleType")}); }>},
    {"reqCrossThroneBattleRank", ignoringData<[] { thrones().requestBattleRankData(); }>},
    {"crossThroneOperation", withData<[](const Dictionary& data) { thrones().operation(data); }>},
};

const PushRows pushes{
    {"push.throne.occupy.change",
     [](const Value& data, std::string_view) {
         // The push is just a signal: its contents aren't read, and the ranking is asked for anew.
         // An empty push sends nothing.
         if (data) std::make_shared<NewKingdomRankCmd>()->send();
     }},
};

// Three steps hand the whole login dictionary to their manager. The effect numbers ignore it,
// because their list comes from a fixed table.
const LoginRows steps{
    {LoginStep::Expedition, [](const Dictionary& login) { expedition().parseConfig(login); }},
    {LoginStep::ResourceBattle, [](const Dictionary& login) { NewResBattleData::getInstance().parse(login); }},
    {LoginStep::CrossThrone, [](const Dictionary& login) { thrones().initConfig(login); }},
    {LoginStep::EffectNumbers, [](const Dictionary&) { fixFuncCorrelationEffNum(); }},
};

}  // namespace
