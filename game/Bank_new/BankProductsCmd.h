// The gold bank's requests. Gold and deposits are taken in here, whatever screen is open when the answer comes.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

/// Asks for offers or deposits. What a refusal brings is taken in, too.
class BankListCommand : public FlyTextCommand {
public:
    using FlyTextCommand::FlyTextCommand;
    bool handleReceive(const Dictionary& reply) override;

protected:
    void errorCallBack(const Dictionary& params) override;
};

/// What the bank offers, and the player's deposits.
class BankProductsCmd : public BankListCommand {
public:
    BankProductsCmd() : BankListCommand("bank.enter") {}

protected:
    void onReply(const Dictionary& params) override;
};

/// Lays gold into a product.
class BankProductsBuyCmd : public FlyTextCommand {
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
    /// A refusal is not told: the list is empty.
    void errorCallBack(const Dictionary& params) override { onReply(params); }
};

/// The player's deposits alone.
class BankGetDeposit : public BankListCommand {
public:
    BankGetDeposit() : BankListCommand("bank.getDeposit") {}

protected:
    void onReply(const Dictionary& params) override;
};

/// Pays a deposit out.
class BankDrawMoneyCmd : public FlyTextCommand {
public:
    explicit BankDrawMoneyCmd(const std::string& key);

protected:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;

private:
    static void end(const Dictionary& params);
};

/// Takes a deposit out. It leaves the list at once; after a refusal it is back when the bank is asked next.
void withdrawDeposit(const std::string& key);
