// The requests of the balance account. Gold is taken in here, whatever screen is open when the answer comes.
#pragma once

#include <functional>
#include <string>
#include <utility>

#include "CommonLib/LuaCommandBase.h"

/// How the account stands.
class BalanceInitCmd : public LuaCommandBase {
public:
    explicit BalanceInitCmd(std::function<void()> told, int type = 0);

protected:
    void onReply(const Dictionary& params) override;
    /// A refusal is not told.
    void errorCallBack(const Dictionary&) override {}

private:
    std::function<void()> told_;
};

/// Gold that goes into the account or out of it.
class BalanceChangeCmd : public LuaCommandBase {
protected:
    BalanceChangeCmd(std::string name, int type, int value);
    void onReply(const Dictionary& params) override;
};

class BalanceInputCmd : public BalanceChangeCmd {
public:
    BalanceInputCmd(int type, int value) : BalanceChangeCmd("balance.input", type, value) {}
};

class BalanceDrawCmd : public BalanceChangeCmd {
public:
    BalanceDrawCmd(int type, int value) : BalanceChangeCmd("balance.draw", type, value) {}
};

/// What the account has earned, and what went in and out.
class BalanceHistoryCmd : public LuaCommandBase {
public:
    explicit BalanceHistoryCmd(std::function<void(const Dictionary& reply)> told)
        : LuaCommandBase("balance.history"), told_(std::move(told)) {}

protected:
    void onReply(const Dictionary& params) override { told_(params); }

private:
    std::function<void(const Dictionary&)> told_;
};
