// The requests of the merchant's older stall: the host keeps its goods.
#pragma once

#include <functional>

#include "CommonLib/LuaCommandBase.h"

/// `callback` gets a good answer's parameters, when the host has taken the goods in.
class ToolMerchantGetCommand : public LuaCommandBase {
public:
    using Callback = std::function<void(const Dictionary& reply)>;
    static constexpr char kName[] = "hot.item.v2.get";

    explicit ToolMerchantGetCommand(Callback callback) : LuaCommandBase(kName), callback_(std::move(callback)) {}

protected:
    void onReply(const Dictionary& reply) override;

private:
    Callback callback_;
};

/// Other goods, for gold or for nothing. Nobody hears of a refusal.
class ToolMerchantRefreshCommand : public ToolMerchantGetCommand {
public:
    static constexpr char kName[] = "hot.item.refresh";

    explicit ToolMerchantRefreshCommand(Callback callback) : ToolMerchantGetCommand(std::move(callback)) {
        initWithName(kName);
    }

protected:
    bool isRefusal(const Dictionary& reply) const override { return reply.has("errorCode"); }
    void errorCallBack(const Dictionary&) override {}
};
