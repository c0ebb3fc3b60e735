// What the item dialogs ask of the game server.
#pragma once

#include <functional>

#include "CommonLib/LuaCommandBase.h"

/// Makes an item from others by a recipe. What changed goes into the bag, then "notify_item_compose_end" is posted.
class ComposeLuaCommand : public FlyTextCommand {
public:
    ComposeLuaCommand(int recipe, int count) : FlyTextCommand("item.compose2") {
        putParam("id", recipe);
        putParam("count", count);
    }

private:
    void onReply(const Dictionary& params) override;
};

/// Asks which statuses of the city run; the item store keeps the answer. A refusal changes nothing.
class ShowStatusItemCmd : public StrictCommand {
public:
    explicit ShowStatusItemCmd(std::function<void()> answered)
        : StrictCommand("show.status.item"), answered_(std::move(answered)) {}

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary&) override {}

    std::function<void()> answered_;
};
