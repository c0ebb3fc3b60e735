// The requests of the military rank.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "CommonLib/LuaCommandBase.h"
#include "host/Notification.h"

/// What a reply brings reaches the host whether or not its screen is still open; the screen's part is to show it.
class ArmedCommand : public LuaCommandBase {
public:
    using Callback = std::function<void(const Dictionary& reply)>;
    using LuaCommandBase::LuaCommandBase;

    /// `callback` gets a successful reply for as long as `screen` is there.
    static std::shared_ptr<ArmedCommand> create(std::string name, const Object* screen, Callback callback = {});

    /// Honour may have gone in the shop.
    static constexpr Notification kChanged{"msg_refresh_armed_pts"};

private:
    void onReply(const Dictionary& reply) override;
    void takeIn(const Dictionary& reply) const;

    Callback callback_;
};

/// Asks for the military skills and effects of a civilization.
class ArmedEffectCommand {
public:
    static std::shared_ptr<ArmedCommand> create(std::string name, int type, const Object* screen,
                                                ArmedCommand::Callback callback);
};
