/*
 * Sends the investment bank's three kinds of request and keeps the one record that their answers
 * fill. A caller's callback is stored before its request goes out; the reply handler rewrites the
 * record through takeStates(), sets the fields that differ by kind of reply, and then runs the
 * callback, so that a listener reads the new record. Buying and claiming use command objects that
 * hand their reply back through investments(), while opening uses request() directly.
 * getInvestBankState() sends the opening request too, but just tells the host whether there is an
 * offer and leaves the record alone.
 */
#include "game/activity/bank/ActivityBankController.h"

#include <memory>
#include <numeric>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Request.h"
#include "CommonLib/Tables.h"
#include "game/utility/TakeIn.h"
#include "host/CommonHints.h"
#include "host/FunBuildController.h"

namespace {

/// The first of the investments that are open to the player; empty when there is none.
std::string offerOf(const Dictionary& reply) { return reply.array("id_list")[0].text(); }

class ActivityBankBuyCmd : public LuaCommandBase {
public:
    explicit ActivityBankBuyCmd(const std::string& id) : LuaCommandBase("invest.add") { putParam("id", id); }

protected:
    void onReply(const Dictionary& params) override { investments().getBuyDataCallBack(params); }
};

class ActivityBankRewardCmd : public LuaCommandBase {
public:
    explicit ActivityBankRewardCmd(int pos) : LuaCommandBase("invest.receive") { putParam("pos", pos); }

protected:
    void onReply(const Dictionary& params) override { investments().getRewardDataCallBack(params); }
};

}  // namespace

InvestBankOffer::InvestBankOffer(const Dictionary& row) : gold(row.integer("gold")), time(row.integer("time")) {
    // One amount for each day in order: "10;20;30" gives three days and a total() of 60.
    for (const std::string& day : splitString(row.text("interest"), ";")) interest.push_back(tonumber(day));
}

double InvestBankOffer::total() const { return std::accumulate(interest.begin(), interest.end(), 0.0); }

void ActivityBankController::getInvestBankState() {
    if (!isFunOpenByKey("bank")) return;
    request(this, "invest.open.ui", {},
            [](const Dictionary& reply) { FunBuildController::setInvestBankState(!offerOf(reply).empty()); });
}

void ActivityBankController::getInfo(Told told) {
    infoTold_ = std::move(told);
    request(this, "invest.open.ui", {}, [](const Dictionary& reply) { investments().getInfoCallBack(reply); });
}

void ActivityBankController::buyData(const std::string& id, Told told) {
    buyTold_ = std::move(told);
    std::make_shared<ActivityBankBuyCmd>(id)->send({.about = "investment"});
}

void ActivityBankController::getRewardData(int pos, Told told) {
    rewardTold_ = std::move(told);
    std::make_shared<ActivityBankRewardCmd>(pos)->send();
}

void ActivityBankController::getInfoCallBack(const Dictionary& reply) {
    takeStates(reply);
    // Must follow takeStates(), which fills id_table from another field of the reply and would
    // overwrite the offer.
    bankData.id_table = offerOf(reply);
    bankData.interval_day = reply.integer("interval_day");
    if (infoTold_) infoTold_();
}

void ActivityBankController::getBuyDataCallBack(const Dictionary& reply) {
    takeStates(reply);
    // A new investment is zero days old, which already makes its first day due in the view.
    bankData.interval_day = 0;
    if (buyTold_) buyTold_();
}

void ActivityBankController::getRewardDataCallBack(const Dictionary& reply) {
    takeStates(reply);
    bankData.interval_day = reply.integer("interval_day");
    if (rewardTold_) rewardTold_();
    // The record is renewed and the listener told by now; a reply without gold just skips the hint
    // and the booking.
    if (!reply.has("gold")) return;
    CCCommonUtilsForLua::flyHint(getLang("137452") + CC_ITOA(reply["gold"]) + getLang("101134"));
    takeGold(reply);
}

void ActivityBankController::takeStates(const Dictionary& reply) {
    bankData.id_table = reply.text("id_table");
    bankData.id_receive.clear();
    // Leaves the list empty, which is what isRunning() takes for "nothing invested". Otherwise
    // "1;0;0" becomes one claimed day and two open ones.
    if (reply.text("id_receive").empty()) return;
    for (const std::string& state : splitString(reply.text("id_receive"), ";"))
        bankData.id_receive.push_back(state != "0");
}
