// The requests that wait for their replies.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Controller.h"
#include "CommonLib/LuaCommandBase.h"

/// The host answers or refuses each request, or ends them all with "purge_controller". What a press sends holds its
/// button until then, and the same goes out once; what only asks for a screen (`tieTo`) is sent each time.
class LuaCmdController : public Controller<LuaCmdController> {
public:
    /// See `LuaCommandBase::send`.
    bool sendCmd(const std::shared_ptr<LuaCommandBase>& command, const std::string& about = {});
    /// Offers a reply, { "cmd", "params" }, to the waiting commands until one claims it: first to the one whose
    /// parameters "infoDic" repeats, then in the order in which they were sent.
    void onGetCmdBack(const Dictionary& reply);
    /// A request of this name waits for its answer, whatever its parameters are.
    bool isOut(std::string_view command) const;
    std::size_t pendingCount() const { return pending_.size(); }
    /// Forgets every waiting command; their replies are then dropped.
    void purge();

private:
    struct Sent {
        std::shared_ptr<LuaCommandBase> command;
        /// What it is about; see `OnItsWay`.
        std::string subject;
    };
    /// The newest last.
    std::vector<Sent> pending_;
};
