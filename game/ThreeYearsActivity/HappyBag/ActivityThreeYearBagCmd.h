// What the lucky bag asks of the server. A refusal changes nothing.
#pragma once

#include <utility>

#include "CommonLib/LuaCommandBase.h"
#include "game/ThreeYearsActivity/ActivityTYController.h"

/// How the bag stands.
class ActivityThreeYearBagCmd : public LuaCommandBase {
public:
    ActivityThreeYearBagCmd() : LuaCommandBase("luckyBag.info") {}

protected:
    void onReply(const Dictionary& params) override { ActivityTYController::getInstance().takeInfo(params); }
};

/// What changes the bag; gold may be paid for it.
class LuckyBagChange : public LuaCommandBase {
protected:
    using LuaCommandBase::LuaCommandBase;
    void errorCallBack(const Dictionary& params) override {
        ActivityTYController::getInstance().refused();
        LuaCommandBase::errorCallBack(params);
    }
};

/// The answer brings the next bag.
class ActivityOpenLuckyBagCmd : public LuckyBagChange {
public:
    explicit ActivityOpenLuckyBagCmd(LuckyBag opened)
        : LuckyBagChange("luckyBag.openLuckyBag"), opened_(std::move(opened)) {}

protected:
    void onReply(const Dictionary& params) override {
        ActivityTYController::addReward(opened_);
        ActivityTYController::getInstance().praseHappyBag(params);
    }

private:
    LuckyBag opened_;
};

/// Other rewards.
class ActivityRefreshCmd : public LuckyBagChange {
public:
    ActivityRefreshCmd() : LuckyBagChange("luckyBag.flushLuckyBag") {}

protected:
    void onReply(const Dictionary& params) override { ActivityTYController::getInstance().praseHappyBag(params); }
};

/// A multiplier.
class ActivityRadomCmd : public LuckyBagChange {
public:
    ActivityRadomCmd() : LuckyBagChange("luckyBag.doubleRandom") {}

protected:
    void onReply(const Dictionary& params) override {
        if (params.has("rate")) ActivityTYController::getInstance().setRateScale(params.integer("rate"));
    }
};
