/*
 * Picks a reply for a command and hands it over later from a scheduler callback. `send` tries its
 * sources in a fixed order, and the first that fits settles the reply, which then joins a queue
 * with the time it falls due. `deliverDue` empties the queue from the front, and `release` hands
 * over the whole of it at once. The sender's own callback gets the reply if there is one,
 * otherwise the host does.
 */
#include "local/server/GameServer.h"

#include <algorithm>

#include "engine/Director.h"
#include "engine/Log.h"
#include "local/LocalHost.h"
#include "local/Tables.h"

GameServer::GameServer() {
    timer_ = Director::getInstance().scheduler().schedule([this](float) { deliverDue(); }, 0);
}

GameServer::~GameServer() { Director::getInstance().scheduler().unschedule(timer_); }

void GameServer::load(const std::string& folder) {
    canned_ = readFolder(folder, LocalHost::getInstance().worldTime(), true);
}

void GameServer::send(std::string_view command, const Dictionary& params, Answer answer) {
    Value reply;
    if (all_) {
        reply = all_(command, params);
    } else if (const auto refusal = refusals_.find(command); refusal != refusals_.end()) {
        // Without a code the answer is lost on its way.
        const std::string code = refusal->second;
        // A refusal serves one request. The code is copied out beforehand, since erasing destroys
        // the entry that holds it.
        refusals_.erase(refusal);
        if (code.empty()) return;
        reply = Dictionary{{"errorCode", code}};
    } else if (const auto handler = handlers_.find(command); handler != handlers_.end()) {
        reply = handler->second(params);
    } else if (const Value* canned = canned_.find(command)) {
        reply = canned->dictionary().copy();
    } else if (answer) {
        // What the host itself asks is granted when no feature has more to say.
        reply = Dictionary();
    }
    if (!reply) {
        logging::warn("the local game server has no answer to " + std::string(command));
        return;
    }
    // Handlers read back from the reply what they asked for.
    if (reply.isDictionary() && !reply.dictionary().has("infoDic")) reply.dictionary().set("infoDic", params.copy());
    waiting_.push_back(
        {std::string(command), std::move(reply), std::move(answer), Director::getInstance().now() + delay_});
}

void GameServer::release(bool newestFirst) {
    holding_ = false;
    // Moved out first, so that a command sent by a receiver joins `waiting_` and not the deque
    // being walked. Due times play no part here.
    std::deque<Reply> replies = std::move(waiting_);
    waiting_.clear();
    if (newestFirst) std::reverse(replies.begin(), replies.end());
    for (const Reply& reply : replies) deliver(reply);
}

void GameServer::deliverDue() {
    const double now = Director::getInstance().now();
    // Only the front is tested: a reply due at 5.0 behind one due at 5.3 waits for it, which keeps
    // the order of sending. Each is taken off before its delivery, as the receiver may call `send`
    // and add to the queue.
    while (!holding_ && !waiting_.empty() && waiting_.front().due <= now) {
        const Reply reply = std::move(waiting_.front());
        waiting_.pop_front();
        deliver(reply);
    }
}

void GameServer::deliver(const Reply& reply) {
    if (reply.answer) {
        reply.answer(reply.params.dictionary());
    } else {
        LocalHost::getInstance().reply(reply.command, reply.params);
    }
}
