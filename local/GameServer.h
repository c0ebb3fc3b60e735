// The local game server: answers what the feature layer and the host send, after the short delay that a real one has.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "host/Value.h"

class GameServer {
public:
    /// Makes the reply's "params" from those of the request; a value of no kind is a refusal.
    using Handler = std::function<Value(const Dictionary& params)>;
    /// Takes the reply's "params" in place of the feature layer: for what the host itself asks.
    using Answer = std::function<void(const Dictionary& params)>;

    GameServer() = default;
    GameServer(const GameServer&) = delete;
    GameServer& operator=(const GameServer&) = delete;

    /// Takes the beginning of the player's data from the data folder. Times count from `now`, and `younger` tells what
    /// differs in a younger account ("login", "replies").
    void load(double now, const Dictionary& younger);
    /// For a request of the host's own, `work` is what the server does about it, in place of the command's code.
    void send(std::string_view command, const Dictionary& params, Answer answer = {}, const Handler& work = {});

    /// A part of it stands as long as the server.
    void keep(std::shared_ptr<void> part) { parts_.push_back(std::move(part)); }
    /// Code in place of a canned reply.
    void handle(std::string command, Handler handler) { handlers_[std::move(command)] = std::move(handler); }
    /// What the first login of the account tells: the beginning of what each part of the server holds. A copy of its own.
    Dictionary beginning() const { return beginning_.copy(); }
    /// Each login begins with that, and then every part puts in what it holds by now.
    void addToLogin(std::function<void(Dictionary login)> fill) { loginParts_.push_back(std::move(fill)); }
    /// The data of a login. The feature layer forgets what it has asked for: answers on their way find nobody.
    Dictionary login();
    /// What a part of the server tells by itself at each login, once the player's data is taken in.
    void afterLogin(std::function<void()> tell) { greetings_.push_back(std::move(tell)); }
    void greet() const {
        for (const auto& tell : greetings_) tell();
    }
    /// What the code of a command answers at once: how one part of the server asks another.
    Value ask(std::string_view command, const Dictionary& params) const {
        const auto* handler = findIn(handlers_, command);
        return handler ? (*handler)(params) : Value();
    }
    /// The canned reply of a command, COMMAND.json: a copy of its own, empty when there is none.
    Dictionary canned(std::string_view command) const;
    /// Answers every request in place of everything else: for tests of what the feature layer survives.
    void answerAll(std::function<Value(std::string_view command, const Dictionary& params)> handler) {
        all_ = std::move(handler);
    }
    /// The next request of this command is refused with an error code; without one the line dies with it.
    void refuse(std::string command, std::string errorCode) { refusals_[std::move(command)] = std::move(errorCode); }
    /// From now on its answers are bare: without "params".
    void setBare(bool bare) { isBare_ = bare; }
    std::size_t waiting() const { return waiting_.size(); }
    /// The answer that tells the player's client of this work, by its uuid, is still on its way.
    bool isYetToTell(const std::string& work) const;
    /// Before the player leaves his account: what the host itself has asked for arrives now, and nobody waits for the rest.
    void answerHost();
    void setDelay(float seconds) { delay_ = seconds; }

private:
    /// A place in a reply that tells how much the player has: of an item, or of what `Player::totals` names.
    struct Total {
        Dictionary in;
        std::string key;
        std::string name;
        bool isItem;
    };
    struct Reply {
        std::string command;
        Value params = {};
        Answer answer = {};
        std::vector<Total> totals = {};
        double sent = 0, due = 0;
    };
    static void findTotals(const Dictionary& reply, const Dictionary& purse, std::vector<Total>& found);
    bool isCanned(std::string_view command) const;
    void wait(Reply reply, double delay);
    void deliverDue();
    void deliver(const Reply& reply) const;

    std::vector<std::shared_ptr<void>> parts_;
    std::map<std::string, Handler, std::less<>> handlers_;
    std::function<Value(std::string_view, const Dictionary&)> all_;
    std::vector<std::function<void(Dictionary)>> loginParts_;
    std::vector<std::function<void()>> greetings_;
    std::map<std::string, std::string, std::less<>> refusals_;
    Dictionary beginning_;
    /// When the sample data began; their times are counted from then.
    double startedAt_ = 0;
    /// What differs in the canned replies of a younger account.
    Dictionary changes_;
    std::deque<Reply> waiting_;
    static constexpr float kDelay = 0.3f;
    static constexpr double kLongestSilence = 12;
    float delay_ = kDelay;
    bool isBare_ = false;
};
