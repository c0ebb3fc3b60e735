// Requests of the golden eggs. Each takes in what the player gets, whether or not the screen is still open.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

/// Its refusals float over the screen beside the usual hint.
class EggBoardCmd : public LuaCommandBase {
protected:
    using LuaCommandBase::LuaCommandBase;
    void errorCallBack(const Dictionary& params) override;
};

/// The board as it is, or a new one.
class EggGetListCmd : public EggBoardCmd {
public:
    explicit EggGetListCmd(bool isNew) : EggBoardCmd(isNew ? "goldeggs.flush" : "goldeggs.info") {}
    /// The server may answer either with either.
    bool isAnsweredBy(const Dictionary& reply) const override {
        return reply.text("cmd") == "goldeggs.info" || reply.text("cmd") == "goldeggs.flush";
    }

private:
    void onReply(const Dictionary& params) override;
};

class EggSmashingCmd : public EggBoardCmd {
public:
    /// Positions count from 0.
    explicit EggSmashingCmd(int position);

private:
    /// Any answer ends it, also a refusal or one that says nothing.
    bool handleReceive(const Dictionary& reply) override;
    void onReply(const Dictionary& params) override;
};

class EggSmashingAllCmd : public EggBoardCmd {
public:
    EggSmashingAllCmd() : EggBoardCmd("goldeggs.smashingall") {}

private:
    void onReply(const Dictionary& params) override;
};

class EggBoxRewardCmd : public LuaCommandBase {
public:
    EggBoxRewardCmd(int box, std::string rewardId);

private:
    /// The server may agree without a word.
    bool handleReceive(const Dictionary& reply) override;
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;

    std::string rewardId_;
};

class EggRankListCmd : public LuaCommandBase {
public:
    /// As the rankings number them.
    enum class Of : int { ThisServer = 8, AllServers = 9 };
    explicit EggRankListCmd(Of of) : LuaCommandBase(of == Of::ThisServer ? "goldeggs.rank" : "goldeggs.rankAll") {}
    /// Here, too, either answers either.
    bool isAnsweredBy(const Dictionary& reply) const override {
        return reply.text("cmd") == "goldeggs.rank" || reply.text("cmd") == "goldeggs.rankAll";
    }

private:
    /// Tells whichever ranking came. In a refusal, whoever shows it finds no list.
    bool handleReceive(const Dictionary& reply) override;
};
