// The requests about the travelling merchant. Those of the hot store have commands of their own.
#pragma once

#include "CommonLib/LuaCommandBase.h"
#include "game/CommonPopup/Merchant/MerchantOffer.h"

/// Any answer, also a refusal, first takes the waiting signs away.
class MerchantCommand : public LuaCommandBase {
public:
    using LuaCommandBase::LuaCommandBase;

    bool handleReceive(const Dictionary& reply) override;
};

class NewMerchantInfoCmd : public MerchantCommand {
public:
    NewMerchantInfoCmd() : MerchantCommand("hot.item.v2.get") {}

protected:
    void onReply(const Dictionary& reply) override;
};

/// Other goods, for gold or for nothing.
class NewMerchantRefreshCmd : public MerchantCommand {
public:
    explicit NewMerchantRefreshCmd(const char* command = "hot.item.refresh") : MerchantCommand(command) {}

protected:
    void onReply(const Dictionary& reply) override;
};

class NewMerchantV3RefreshCmd : public NewMerchantRefreshCmd {
public:
    NewMerchantV3RefreshCmd() : NewMerchantRefreshCmd("hot.item.refreshV3") {}
};

/// One purchase of an offer. No reply says what was bought, nor which items were paid: the request knows.
class NewMerchantV2BuyCmd : public MerchantCommand {
public:
    explicit NewMerchantV2BuyCmd(const MerchantOffer& offer, const char* command = "hot.item.v2.buy");

protected:
    void onReply(const Dictionary& reply) override;

private:
    void takeGoods() const;

    MerchantOffer offer_;
};

class NewMerchantV3BuyCmd : public NewMerchantV2BuyCmd {
public:
    explicit NewMerchantV3BuyCmd(const MerchantOffer& offer) : NewMerchantV2BuyCmd(offer, "hot.item.v3.buy") {}
};
