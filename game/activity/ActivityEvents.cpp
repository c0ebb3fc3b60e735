// Host events, pushes and login steps of the running events and their center.
#include <cmath>

#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/activity/ActivityPage/ActivityPageController.h"
#include "game/activity/UserReward/UserRewardController.h"
#include "game/activity/bank/ActivityBankController.h"
#include "game/activity/firstPop/LoginSloganController.h"
#include "game/activity/firstPop/firstPopController.h"
#include "game/controller/ActivityController.h"
#include "game/controller/LuaActivityController.h"
#include "game/controller/TriggerEventUtils.h"
#include "host/GameClock.h"

namespace {

/// For events that ask the activity object under "obj".
template <auto ask>
void askObject(const Value& data, std::string_view) {
    // When "obj" holds no usable object, the data stays as it came: the sender finds no answer
    // key, instead of a zero or an empty text.
    const ActivityEventObj object(data.dictionary()["obj"]);
    if (object) ask(object, data.dictionary());
}

/// When the count of the ice dragon starts anew: the first whole interval after the last known reset.
void answerBossReset(Dictionary data) {
    const std::string key = "S$long_worldboss_icedragon_count";
    // Brought down by 1000 to the seconds of getTimeStamp, which it is compared with below.
    const double reset = activityValues().getTimeByKey(key).number() / 1000;
    // A zero means that no reset is known. Counting on from it would yield a time that looks valid
    // but has nothing to do with the boss.
    if (reset == 0) return;
    const double now = getTimeStamp();
    // A reset still ahead is the answer itself. The formula below needs a reset in the past: with
    // reset 1000, now 900 and interval 300, std::fmod gives -100 and the result would be 1300, a
    // whole interval late.
    if (reset > now) {
        data.set("time", numberText(reset));
    } else if (const double interval = activityValues().getRealRefreshIntervalByKey(key).value_or(0); interval > 0) {
        // Takes off what has passed of the current interval. With reset 1000, interval 300 and now
        // 1700, 100 seconds have passed, so the answer is 1700 + 300 - 100 = 1900. Exactly on a
        // reset, at 1600, it is also 1900, the next one. An interval of 0 never gets here, where
        // std::fmod would give no number.
        data.set("time", numberText(now + interval - std::fmod(now - reset, interval)));
    }
}

// Maps the name of a host event to its handler. Handlers that answer do so by setting keys on the
// data that came with the event, and several leave the key out when they have nothing to tell, so
// a sender must be ready for its absence.
const EventRows events{
    {"objForLua_getCurActivityStageAndLeftTime", askObject<[](const ActivityEventObj& object, Dictionary data) {
         const auto now = object.getCurActivityStageAndLeftTime();
         // Stage and time left are set together or not at all.
         if (!now) return;
         data.set("stage", std::to_string(now->stage));
         data.set("left", numberText(now->left));
     }>},
    {"objForLua_getGameTickStr", askObject<[](const ActivityEventObj& object, Dictionary data) {
         if (const Value time = object.call("getGameTickStr")) data.set("str", time.text());
     }>},
    {"act_obj_getDyResName",
     askObject<[](const ActivityEventObj& object, Dictionary data) { data.set("resName", object.getDyResName()); }>},
    {"activity_getAdFrame", askObject<[](const ActivityEventObj& object, Dictionary data) {
         // An empty name is left out, so that the sender never takes it for a picture.
         if (const std::string frame = object.getAdFrame(); !frame.empty()) data.set("frame", frame);
     }>},
    {"activity_getIconFrame", askObject<[](const ActivityEventObj& object, Dictionary data) {
         if (const std::string frame = object.getIconFrame(); !frame.empty()) data.set("frame", frame);
     }>},
    {"objForLua_requestActivityDetail",
     [](const Value& object, std::string_view) { ActivityObj(object).requestActivityDetail(); }},
    {"createActLuaObj", withData<[](Dictionary data) {
         if (const auto object = ActivityController::createActObjByParams(data.dictionary("params")))
             data.set("obj", object);
     }>},
    {"get_act_monster_pro", withData<[](Dictionary data) {
         // The count may not be known yet and is then told as 0; the total is sent as it stands.
         data.set("nowCnt", std::to_string(activityValues().actValue.value_or(0)));
         data.set("totalCnt", std::to_string(activityValues().actMaxValue));
     }>},
    {"type_zero_tool_click", withData<[](const Dictionary& data) {
         constexpr int kPuzzleItem = 211276;
         // Other items that raise this event are ignored here.
         if (data.integer("id") == kPuzzleItem) ActivityController::shouActUIById("57127");
     }>},
    {"use_item_to_other", withData<[](const Dictionary& data) {
         // Both ids are needed; with just one of them nothing is used.
         if (data.has("uid") && data.has("itemId"))
             TriggerEventUtils::useItemToTarget(data.text("uid"), data.text("itemId"));
     }>},
    {"activityShowEnterView", ignoringData<[] { firstPopController::getInstance().activityShowEnterView(); }>},

    {"open_wish_act_view", opensDialog<"WishingActView">},
    {"open_ActivityListView", opensFull<"ActivityListView">},
    {"open_DailyActiveView", opensFull<"DailyActiveView">},
    {"open_NewPlayerSignInRewardView", opensFull<"NewPlayerSignInRewardView">},
    {"open_GroupActivityView", withData<[](const Dictionary& data) { openDialog("groupActCell", {data["id"]}); }>},
    {"open_ActivityView", withData<[](const Dictionary& data) {
         if (data.has("id")) openFull("ActivityView", {data.text("id")});
     }>},
    {"open_ActivityViewPlus", withData<[](const Dictionary& data) {
         if (data.has("id")) openDialog("ActivityViewPlus", {data.text("id")});
     }>},
    {"open_ActivityUI", withData<[](const Dictionary& data) {
         // Tests the text and not just the key, so an id that is present but empty opens nothing
         // either.
         if (!data.text("id").empty()) ActivityController::openActUI(data.text("id"));
     }>},
    {"ActivityListView_New", opensFull<"ActivityListView_New">},
    {"requestActValueAndTime", withData<[](const Dictionary& data) {
         if (data.has("key")) activityValues().requestServerActValue(data.text("key"));
     }>},
    {"get_act_key_value", withData<[](Dictionary data) {
         if (const Value value = activityValues().getValueByKey(data.text("key"))) data.set("value", value);
     }>},
    {"get_act_key_time", withData<[](Dictionary data) {
         // Handed on undivided, unlike in answerBossReset, which divides by 1000 first.
         if (const Value time = activityValues().getTimeByKey(data.text("key"))) data.set("time", time);
     }>},
    {"get_29_boss_resetTime", withData<answerBossReset>},
    {"newActivityShowEnterView", ignoringData<[] { LoginSloganController::getInstance().showEnterView(); }>},
    {"onActivityPageController",
     [](const Value& data, std::string_view key) { activityPages().fireCommonEvent(key, data); }},
    {"onPayUserRewardEvent", [](const Value& data, std::string_view key) { userRewards().fireCommonEvent(key, data); }},
};

// Each push goes with its data straight to TriggerEventUtils; nothing is kept or checked on the
// way.
const PushRows pushes{
    {"push.server.action", withData<TriggerEventUtils::handleEvent>},
    {"push.overlap.status", withData<TriggerEventUtils::handleOverLap>},
    {"push.city.status", withData<TriggerEventUtils::handleWorldCityAvatar>},
};

// These steps ignore the dictionary they are handed and just start a call on their controller, so
// they don't depend on its fields.
const LoginRows steps{
    {LoginStep::BankOffers, [](const Dictionary&) { investments().getInvestBankState(); }},
    {LoginStep::MonsterProgress, [](const Dictionary&) { TriggerEventUtils::triggerMonsterProGet(); }},
    {LoginStep::LoginSlogan, [](const Dictionary&) { LoginSloganController::getInstance().sendGetData(); }},
};

}  // namespace
