// The requests of the military rank.
#pragma once

#include <functional>
#include <string>
#include <utility>

#include "CommonLib/LuaCommandBase.h"
#include "host/Notification.h"

/// What a reply brings reaches the host whether or not its screen is still open; the screen's part is to show it.
class ArmedCommand : public LuaCommandBase {
public:
    using Callback = std::function<void(const Dictionary& reply)>;

    /// `callback` gets a successful reply for as long as `screen` is there.
    ArmedCommand(std::string name, const Object* screen, Callback callback = {});

    /// Honour may have gone in the shop.
    static constexpr Notification kChanged{"msg_refresh_armed_pts"};

private:
    void onReply(const Dictionary& reply) override;
    void takeIn(const Dictionary& reply) const;

    Callback callback_;
};

/// Asks for the military skills and effects of a civilization.
class ArmedEffectCommand : public ArmedCommand {
public:
    ArmedEffectCommand(std::string name, int type, const Object* screen, Callback callback)
        : ArmedCommand(std::move(name), screen, std::move(callback)) {
        putParam("type", type);
    }
};
