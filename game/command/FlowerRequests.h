// Requests about calling for flowers in the chats.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"
#include "host/Notification.h"

/// When the next call is possible: the reply.
constexpr Notification GET_FLOWER_CANVASS_CD_COMMAND{"GET_FLOWER_CANVASS_CD_COMMAND"};
constexpr Notification GET_FLOWER_CANVASS_COMMAND{"GET_FLOWER_CANVASS_COMMAND"};

class FlowerCanvassCdCommand : public StrictCommand {
public:
    explicit FlowerCanvassCdCommand(const std::string& uid);

protected:
    void onReply(const Dictionary& reply) override;
    /// The button then keeps what it shows.
    void errorCallBack(const Dictionary&) override {}
};

/// Once it is granted, it posts the call itself: the screen may show somebody else by then.
class FlowerCanvassCommand : public FlyTextCommand {
public:
    FlowerCanvassCommand(const std::string& uid, std::string name);

protected:
    void onReply(const Dictionary& reply) override;

private:
    std::string name_;
};
