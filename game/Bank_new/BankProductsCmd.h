// The gold bank's requests. Gold and deposits are taken in here, whatever screen is open when the answer comes.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

/// What the bank offers, and the player's deposits.
class BankProductsCmd : public LuaCommandBase {
public:
    BankProductsCmd() : LuaCommandBase("bank.enter") {}

protected:
    void onReply(const Dictionary& params) override;
};

/// Lays gold into a product.
class BankProductsBuyCmd : public LuaCommandBase {
public:
    BankProductsBuyCmd(int product, int gold);

protected:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;

private:
    /// Also a refusal tells how much gold is left.
    static void end(const Dictionary& params);
};

/// What the player has laid in and taken out so far.
class BankBuyHistory : public LuaCommandBase {
public:
    BankBuyHistory() : LuaCommandBase("bank.history") {}

protected:
    void onReply(const Dictionary& params) override;
};

/// The player's deposits alone.
class BankGetDeposit : public LuaCommandBase {
public:
    BankGetDeposit() : LuaCommandBase("bank.getDeposit") {}

protected:
    void onReply(const Dictionary& params) override;
};

/// Pays a deposit out. It stays listed until the bank has done so.
class BankDrawMoneyCmd : public LuaCommandBase {
public:
    explicit BankDrawMoneyCmd(const std::string& key);

protected:
    void onReply(const Dictionary& params) override;
};

/// Takes a deposit out, once at a time.
void withdrawDeposit(const std::string& key);
