// The requests that wait for their replies.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Controller.h"
#include "CommonLib/LuaCommandBase.h"
#include "host/GameController.h"

class Control;

/// The button whose press sends a request is disabled until its answer, a refusal, a new login, or until none has come
/// in time; after a second it shows the waiting sign. What is on its way already is not sent by a second press.
class LuaCmdController : public Controller<LuaCmdController> {
public:
    /// False when nothing was sent: there is no command, it has no name, or the player has just sent the same.
    bool sendCmd(const std::shared_ptr<LuaCommandBase>& command, const std::string& subject = {});
    /// Offers a reply, { "cmd", "params" }, to the waiting commands until one claims it: first to the one whose
    /// parameters "infoDic" repeats, then in the order in which they were sent.
    void onGetCmdBack(const Dictionary& reply);
    /// Lets a command that has claimed a reply wait for another one, behind all others.
    void keepWaiting(const std::shared_ptr<LuaCommandBase>& command);
    /// A request of this name waits for its answer, whatever its parameters are.
    bool isOut(std::string_view command) const;
    /// The same, also when its answer is so late that no button waits for it any longer.
    bool isAwaited(std::string_view command) const;
    /// The one of this name that has waited longest, or nothing.
    std::shared_ptr<const LuaCommandBase> oldest(std::string_view command) const;
    std::size_t pendingCount() const { return pending_.size(); }
    /// Forgets every waiting command; their replies are then dropped. Its own, as the clock must be stopped.
    void purge();

private:
    struct Sent {
        explicit Sent(std::shared_ptr<LuaCommandBase> request) : command(std::move(request)) {}
        Sent(const Sent&) = delete;
        Sent& operator=(const Sent&) = delete;
        ~Sent() { release(); }
        void release();

        std::shared_ptr<LuaCommandBase> command;
        /// What it is about; see `sendAbout`.
        std::string subject;
        double since = 0;
        /// Nobody waits for it any longer, but its answer still counts.
        bool isLate = false;
        std::weak_ptr<Control> button;
        int hold = 0;
        WaitInterface sign;
    };
    using SentPtr = std::shared_ptr<Sent>;

    bool isSentAlready(const LuaCommandBase& command) const;
    void lookAtClock();

    /// The newest last.
    std::vector<SentPtr> pending_;
    int timer_ = 0;
};
