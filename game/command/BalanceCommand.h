// The requests of the balance account. Gold is taken in here, whatever screen is open when the answer comes.
#pragma once

#include <functional>

#include "CommonLib/LuaCommandBase.h"

/// How the account stands.
class BalanceInitCmd : public LuaCommandBase {
public:
    explicit BalanceInitCmd(int type = 0);

protected:
    void onReply(const Dictionary& params) override;
    /// The screen asks again by itself.
    void errorCallBack(const Dictionary&) override {}
};

/// Puts gold into the account.
class BalanceInputCmd : public LuaCommandBase {
public:
    BalanceInputCmd(int type, int value);

protected:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;
};

/// Takes gold out of it.
class BalanceDrawCmd : public LuaCommandBase {
public:
    BalanceDrawCmd(int type, int value);

protected:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;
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
