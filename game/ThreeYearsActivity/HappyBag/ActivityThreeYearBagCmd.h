// What the lucky bag asks of the server. A refusal changes nothing.
#pragma once

#include <utility>

#include "CommonLib/LuaCommandBase.h"
#include "game/ThreeYearsActivity/ActivityTYController.h"

/// How the bag stands.
class ActivityThreeYearBagCmd : public FlyTextCommand {
public:
    ActivityThreeYearBagCmd() : FlyTextCommand("luckyBag.info") {}

protected:
    void onReply(const Dictionary& params) override { threeYears().takeInfo(params); }
};

/// The answer brings the next bag.
class ActivityOpenLuckyBagCmd : public FlyTextCommand {
public:
    static constexpr char kName[] = "luckyBag.openLuckyBag";
    // Takes the bag by value, so that the command still knows what was opened when the
    // controller's bag has been replaced.
    explicit ActivityOpenLuckyBagCmd(LuckyBag opened) : FlyTextCommand(kName), opened_(std::move(opened)) {}

protected:
    void onReply(const Dictionary& params) override {
        // The rewards come from the command's own copy; the reply describes the next bag, not the
        // opened one.
        ActivityTYController::addReward(opened_);
        threeYears().praseHappyBag(params);
    }

private:
    LuckyBag opened_;
};

/// Other rewards.
class ActivityRefreshCmd : public FlyTextCommand {
public:
    // isBusy looks for a request by this name, so the constructor has to send under the same one.
    static constexpr char kName[] = "luckyBag.flushLuckyBag";
    ActivityRefreshCmd() : FlyTextCommand(kName) {}

protected:
    void onReply(const Dictionary& params) override { threeYears().praseHappyBag(params); }
};

/// A multiplier.
class ActivityRadomCmd : public FlyTextCommand {
public:
    ActivityRadomCmd() : FlyTextCommand("luckyBag.doubleRandom") {}

protected:
    // Takes only the rate from the reply. The bag keeps its number, so the popup redraws without
    // treating it as another bag.
    void onReply(const Dictionary& params) override { threeYears().setRateScale(params["rate"]); }
};
