// What the lucky bag asks of the server. A refusal changes nothing.
#pragma once

#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "game/ThreeYearsActivity/ActivityTYController.h"
#include "host/CommonHints.h"

class LuckyBagCmd : public LuaCommandBase {
public:
    using LuaCommandBase::LuaCommandBase;

protected:
    void errorCallBack(const Dictionary& refusal) override {
        CCCommonUtilsForLua::flyText(getLang(refusal.text("errorCode")));
    }
};

/// How the bag stands.
class ActivityThreeYearBagCmd : public LuckyBagCmd {
public:
    ActivityThreeYearBagCmd() : LuckyBagCmd("luckyBag.info") {}

protected:
    void onReply(const Dictionary& params) override { ActivityTYController::getInstance().takeInfo(params); }
};

/// The answer brings the next bag.
class ActivityOpenLuckyBagCmd : public LuckyBagCmd {
public:
    explicit ActivityOpenLuckyBagCmd(LuckyBag opened)
        : LuckyBagCmd("luckyBag.openLuckyBag"), opened_(std::move(opened)) {}

protected:
    void onReply(const Dictionary& params) override {
        ActivityTYController::addReward(opened_);
        ActivityTYController::getInstance().praseHappyBag(params);
    }

private:
    LuckyBag opened_;
};

/// Other rewards.
class ActivityRefreshCmd : public LuckyBagCmd {
public:
    ActivityRefreshCmd() : LuckyBagCmd("luckyBag.flushLuckyBag") {}

protected:
    void onReply(const Dictionary& params) override { ActivityTYController::getInstance().praseHappyBag(params); }
};

/// A multiplier.
class ActivityRadomCmd : public LuckyBagCmd {
public:
    ActivityRadomCmd() : LuckyBagCmd("luckyBag.doubleRandom") {}

protected:
    void onReply(const Dictionary& params) override {
        if (params.has("rate")) ActivityTYController::getInstance().setRateScale(params.integer("rate"));
    }
};
