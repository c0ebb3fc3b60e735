/*
 * Keeps the state of the growth fund: its levels, whether it was bought and which levels were
 * claimed. Login data creates it; a payment for the matching pack marks it as bought, and a claim
 * goes to the server, whose reply adds the level to accepted, notifies the screens and updates the
 * welfare tips. Without login data the fund counts as disabled.
 */
#include "game/LiBao/GrowthFundController.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Request.h"
#include "CommonLib/Tables.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/WelfareTips.h"
#include "host/CCSafeNotificationCenter.h"

GrowthFundLevel::GrowthFundLevel(const Dictionary& record)
    : type(record.integer("type")), lv(record.integer("lv")), reward(readRewards(record.array("reward"))) {}

void GrowthFundController::initData(const Dictionary& login) {
    if (!login.has("growthFund")) return;
    const Dictionary record = login.dictionary("growthFund");
    Fund& fund = data_.emplace();
    for (const Dictionary& level : record.array("confArr").records()) fund.confArr.emplace_back(level);
    fund.exchangeId = record.text("exchangeId");
    fund.isBuy = record.text("isBuy") == "1";
    fund.limitLv = record.text("limitLv");
    // A text of 1,2,,5 gives the levels 1, 2 and 5; empty pieces are skipped.
    for (const std::string& level : splitString(record.text("accepted"), ",")) {
        if (!level.empty()) fund.accepted.insert(Value(level).integer());
    }
}

void GrowthFundController::onPayFinished(const std::string& packId) {
    if (data_ && !packId.empty() && packId == data_->exchangeId) setGoldItemBuy();
}

bool GrowthFundController::getSwitchKey() { return isFunOpenByKey("growth_fund"); }

bool GrowthFundController::checkEnableState() const {
    if (!getSwitchKey() || !data_) return false;
    // Before the purchase the fund shows only while its pack is on offer; afterwards it shows
    // until the last level is claimed, whatever the castle's level.
    if (!data_->isBuy) return packs().getGoldExchangeItemById(data_->exchangeId) != nullptr;
    return std::any_of(data_->confArr.begin(), data_->confArr.end(),
                       [&](const GrowthFundLevel& level) { return !data_->isClaimed(level); });
}

void GrowthFundController::getRewardData(const GrowthFundLevel& level) {
    request(this, "growthrefund.reward", {{"type", level.type}, {"lv", level.lv}},
            [](const Dictionary& reply) { getInstance().getRewardDataCallBack(reply); });
}

void GrowthFundController::getRewardDataCallBack(const Dictionary& reply) {
    if (reply.has("reward")) createTableFlyReward(reply.array("reward"));
    // Must come before the notification, whose listeners redraw from accepted.
    if (data_ && reply.has("lv")) data_->accepted.insert(reply.integer("lv"));
    CCSafeNotificationCenter::postNotification(kGrowthFundChanged);
    tellWelfareTips("integrateGrowthFundView");
}
