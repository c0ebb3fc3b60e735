/*
 * Keeps the state of the gold fountain from login to the last wish. The login data fills it,
 * getWishData() sends a request, and the reply comes back through the command class into the
 * controller, which advances the counters, appends the gain to a record in the device's key-value
 * store, books the gold and then notifies the screens. Without login data, replies are ignored.
 */
#include "game/LiBao/GoldVow/GoldVowController.h"

#include "CommonLib/Config.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Tables.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/utility/WelfareTips.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameClock.h"
#include "host/KeyValueStore.h"
#include "host/Notifications.h"

namespace {

// One record for each player id, so accounts on the same device do not mix.
std::string recordKey() { return "GoldVowRecord_" + GlobalDataCtr::getUuid(); }

}  // namespace

class getGoldVowWishCmd : public LuaCommandBase {
public:
    getGoldVowWishCmd() : LuaCommandBase("newcomer.wish") {}

protected:
    void onReply(const Dictionary& reply) override { goldVow().getWishDataCallBack(reply); }
};

std::optional<int> GoldVowController::Vow::nextCost() const {
    // wished counts the wishes made and so indexes the next price: with prices 100 and 200, wished
    // 1 gives 200 and wished 2 gives nothing.
    if (wished < 0 || wished >= static_cast<int>(confArr.size())) return std::nullopt;
    return confArr[wished];
}

void GoldVowController::initData(const Dictionary& login) {
    if (!login.has("newcomerFountain")) return;
    const Dictionary fountain = login.dictionary("newcomerFountain");
    Vow& vow = data_.emplace();
    for (const Dictionary& level : fountain.array("confArr").records())
        vow.confArr.push_back(level.integer("gold_num"));
    vow.remain = fountain.integer("remain");
    vow.wished = fountain.integer("wished");
    vow.endTime = secondsOf(fountain["endTime"]);
}

bool GoldVowController::getSwitchKey() { return isFunOpenByKey("newcomer_trevi_fountain"); }

/// No other wish before the answer: its price has not been shown yet.
bool GoldVowController::getWishData() {
    return std::make_shared<getGoldVowWishCmd>()->send({.about = "fountain of gold"});
}

void GoldVowController::getWishDataCallBack(const Dictionary& reply) {
    if (!data_) return;
    Vow& vow = *data_;
    // Taken before wished moves on, because nextCost() reads it.
    const int before = vow.remain, total = vow.remain + vow.wished, cost = vow.nextCost().value_or(0);
    const int gain = reply.integer("addGold");
    vow.addGold = gain;
    constexpr int kNoneLeft = -1;
    // nextLv counts from 1: with wished at 1, a reply of 3 makes it 2, and a missing nextLv falls
    // back to 1 + 2, which gives 2 as well.
    const int next = reply.integer("nextLv", vow.wished + 2);
    vow.wished = next == kNoneLeft ? total : next - 1;
    vow.remain = before > 0 ? before - 1 : total - vow.wished;

    const std::string record = KeyValueStore::text(recordKey());
    // Gains of 50 and then 80 are stored as 50;80.
    KeyValueStore::set(recordKey(), (record.empty() ? "" : record + ";") + std::to_string(gain));
    GlobalDataCtr::setPlayerGold(gain - cost, false);
    CCSafeNotificationCenter::postNotification(kGoldVowWished);
    pushUpdateTipCountMsg();
}

void GoldVowController::pushUpdateTipCountMsg() {
    tellWelfareTips("integrateGoldVow");
    CCSafeNotificationCenter::postNotification(MSG_UPDATE_WELFARE_ICON_TIP_DATA_READY);
}

std::vector<int> GoldVowController::getRecord() {
    std::vector<int> gains;
    for (const std::string& gain : splitString(KeyValueStore::text(recordKey()), ";")) {
        if (!gain.empty()) gains.push_back(Value(gain).integer());
    }
    return gains;
}
