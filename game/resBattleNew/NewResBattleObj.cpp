// The resource battle among the running events.
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "game/resBattleNew/ResBattle.h"
#include "host/GameClock.h"

namespace {

/// The present times, and what is left to be found. The screens look at the event again by themselves.
class NewResBattleDetailCmd : public StrictCommand {
public:
    NewResBattleDetailCmd() : StrictCommand("newResourcebattle.activity.show") {}

private:
    void onReply(const Dictionary& reply) override {
        const ResBattle battle = ResBattle::current();
        // The event may have ended while the request was on its way; the reply is then dropped.
        if (!battle) return;
        for (const char* time : {"startTime", "endTime"}) {
            // A time that the reply doesn't carry keeps its present value.
            if (reply.has(time)) battle.set(time, changeTime(secondsOf(reply[time])));
        }
        if (reply.has("centerPoint")) battle.set("centerPoint", reply.integer("centerPoint"));
        battle.set("remainResInfo", reply.text("remainResInfo"));
    }
    /// A refusal is not told, as no press has sent this.
    void errorCallBack(const Dictionary&) override {}
};

// Adds three properties to those the host keeps: the state, the center point and the remains.
// Reading and writing look into own_ first, so a name there hides the host's.
class NewResBattleObj : public ActivityEventObjForLua {
public:
    std::optional<Stage> getCurActivityStageAndLeftTime() override {
        // Just the collecting state counts as running; the states before it are told as preparing.
        return Stage{state() == ResBattle::Collecting ? ActivityStage_Running : ActivityStage_Preparing, left()};
    }
    std::string getGameTickStr() override {
        constexpr const char* kUntil[] = {"149644", "149645", "149646"};
        // The test keeps the index within the three texts; another state gives an empty one.
        return state() < 0 || state() > ResBattle::Collecting ? std::string()
                                                              : getLang(kUntil[state()], format_time(left()));
    }
    void requestActivityDetail() override { std::make_shared<NewResBattleDetailCmd>()->send(); }

    Value getProperty(std::string_view name) override {
        return own_.has(name) ? own_[name] : ActivityEventObjForLua::getProperty(name);
    }
    void setProperty(std::string_view name, Value value) override {
        // Just names that parse() has put into own_ are kept there; a new name goes to the host.
        if (own_.has(name)) own_.set(name, std::move(value));
        else ActivityEventObjForLua::setProperty(name, std::move(value));
    }

private:
    void parse(const Dictionary& params) override {
        ActivityEventObjForLua::parse(params);
        // Replaces all three at once, so each parse empties the remains until a detailed reply
        // fills them again. The event's page reads the empty text as "not known yet".
        own_ = {
            {"state", params.integer("state")}, {"centerPoint", params.integer("centerPoint")}, {"remainResInfo", ""}};
    }
    bool isRelatedSwitchOpen() override { return isFunOpenByKey("new_spr_open"); }
    int state() { return getProperty("state").integer(); }
    // Never negative: an end at 100 with the clock at 130 gives 0.
    double left() const { return std::max(0.0, endTime() - getWorldTime()); }

    /// What the host doesn't know of its events.
    Dictionary own_;
};

const ActivityType<NewResBattleObj> type(ResBattle::kType);

}  // namespace
