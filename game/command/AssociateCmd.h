// Binds the account to a phone number or an e-mail address: the server sends a code there, and hears it again.
#pragma once

#include <functional>
#include <string>

#include "CommonLib/LuaCommandBase.h"
#include "engine/Control.h"
#include "game/association/AssociationManager.h"

class AssociateCmd : public StrictCommand {
public:
    /// Without a code one is sent to `receiver`, a number or an address; with it that is bound. `done` runs when the server
    /// has done so. Until then `button` is off, under the waiting sign; a refusal brings it back.
    static void sendFrom(Control* button, BoundTo kind, const std::string& receiver, const std::string& code,
                         std::function<void()> done);

    AssociateCmd(BoundTo kind, std::string receiver, const std::string& code, std::function<void()> done);

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;
    void takeIn(const Dictionary& params) const;

    BoundTo kind_;
    std::string receiver_;
    bool binds_;
    std::function<void()> done_, refused_;
};
