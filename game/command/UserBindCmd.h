// Ties the player's city to an account outside of the game.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"
#include "host/Notification.h"

constexpr Notification kAccountBound{"UserBindOK"};

class UserBindCmd : public LuaCommandBase {
public:
    struct Facebook {
        std::string id, name;
        /// Proves to the server that the player has logged in there.
        std::string accessToken;
    };
    explicit UserBindCmd(Facebook account);

protected:
    void onReply(const Dictionary& reply) override;
    void errorCallBack(const Dictionary& reply) override;

private:
    std::string id_, name_;
};
