// The local game server: answers what the feature layer sends, after the short delay that a real one has.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "host/Value.h"

class GameServer {
public:
    /// Makes the reply's "params" from those of the request; a value of no kind leaves the request unanswered.
    using Handler = std::function<Value(const Dictionary& params)>;

    ~GameServer();

    /// Takes the canned replies of a folder, a file a command.
    void load(const std::string& folder);
    void clear();

    void send(std::string_view command, const Dictionary& params);

    /// Code in place of a canned reply.
    void handle(std::string command, Handler handler) { handlers_[std::move(command)] = std::move(handler); }
    /// The next reply to this command carries this error code instead.
    void refuse(std::string command, std::string errorCode) { refusals_[std::move(command)] = std::move(errorCode); }
    /// While holding back, replies wait until they are released, the oldest or the newest first.
    void holdBack(bool hold);
    void release(bool newestFirst = false);
    std::size_t waiting() const { return waiting_.size(); }
    void setDelay(float seconds) { delay_ = seconds; }

private:
    struct Reply {
        std::string command;
        Value params;
        double due;
    };
    void deliver(const Reply& reply);
    void step();

    std::map<std::string, Handler, std::less<>> handlers_;
    std::map<std::string, std::string, std::less<>> refusals_;
    std::map<std::string, std::string, std::less<>> canned_;
    std::deque<Reply> waiting_;
    float delay_ = 0.3f;
    int timer_ = 0;
    bool holding_ = false;
};
