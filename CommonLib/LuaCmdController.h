// The requests that wait for their replies.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "CommonLib/Controller.h"
#include "CommonLib/LuaCommandBase.h"

/// A wait ends with the answer or a refusal, and with "purge_controller".
class LuaCmdController : public Controller<LuaCmdController> {
public:
    /// False when nothing was sent.
    bool sendCmd(const std::shared_ptr<LuaCommandBase>& command, const Sending& sending = {});
    /// Offers a reply, { "cmd", "params" }, to the waiting commands until one claims it: first to the one whose
    /// parameters "infoDic" repeats, then in the order in which they were sent: what was told before a purchase must not
    /// count for what was asked after it.
    void onGetCmdBack(const Dictionary& reply);
    /// A request of this name waits for its answer: one with these parameters, whatever the others are.
    bool isOut(std::string_view command, const Dictionary& with = {}) const;
    /// So does one about this thing; see `Sending`.
    bool isOutAbout(std::string_view thing) const;
    /// The waiting sign over this node goes before the answer.
    void takeSignOff(const Node* node);
    std::size_t pendingCount() const { return pending_.size(); }
    /// Forgets every waiting command; their replies are then dropped.
    void purge() { std::exchange(pending_, {}); }

private:
    struct Sent {
        std::shared_ptr<LuaCommandBase> command;
        std::string about;
        /// The waiting sign, and what it lies on.
        std::shared_ptr<void> sign;
        const Node* under;
        double at;
    };
    /// The same press sent them: who has just got his reward reads no refusal.
    void hushDoublesOf(const Sent& granted) const;

    /// The newest last.
    std::vector<Sent> pending_;
};
