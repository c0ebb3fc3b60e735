// The requests that wait for their replies.
#pragma once

#include <memory>
#include <vector>

#include "CommonLib/Controller.h"
#include "CommonLib/LuaCommandBase.h"

class LuaCmdController : public Controller<LuaCmdController> {
public:
    /// False when there is nothing to send or it has no name.
    bool sendCmd(const std::shared_ptr<LuaCommandBase>& command);
    /// Offers a reply, { "cmd", "params" }, to the waiting commands, the newest first, until one claims it.
    void onGetCmdBack(const Dictionary& reply);
    /// Lets a command that has claimed a reply wait for another one, behind all others.
    void keepWaiting(const std::shared_ptr<LuaCommandBase>& command);
    std::size_t pendingCount() const { return pending_.size(); }
    /// Forgets every waiting command; their replies are then dropped.

private:
    /// The newest last.
    std::vector<std::shared_ptr<LuaCommandBase>> pending_;
};
