// What the game server answers about binding an account to a phone number and an e-mail address: it sends codes there, and
// pays "bind_phone" and "bind_email" once.
#include <algorithm>
#include <map>
#include <memory>
#include <string>

#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/SentCode.h"
#include "local/game/Mails.h"

namespace {

enum Type : int { CodeToPhone = 1, Bind = 2, CodeToMailbox = 3 };
constexpr int kMailbox = 2;

/// What an account is bound to; an empty one is still free.
struct Bindings {
    std::string phone;
    std::string mailbox;
};

class AccountBindings {
public:
    explicit AccountBindings(LocalHost& host) : host_(host) {}

    void logIn(Dictionary login) {
        login.set("phoneNumber", own().phone);
        login.set("email", own().mailbox);
    }

    Value answer(const Dictionary& request) {
        if (request.integer("type") == Bind) return bind(request);
        const std::string receiver = request.text(request.integer("type") == CodeToMailbox ? "email" : "phoneNumber");
        SentCode& code = codes_[receiver];
        if (code.nextAt() <= host_.worldTime()) code.send(host_, receiver, "association_code");
        return Dictionary();
    }

private:
    Bindings& own() { return bindings_[host_.player().record().text("uid")]; }

    Value bind(const Dictionary& request) {
        const bool isMailbox = request.integer("deviceType") == kMailbox;
        const std::string receiver = request.text("phoneNumber");
        std::string& bound = isMailbox ? own().mailbox : own().phone;
        const Dictionary done{{isMailbox ? "email" : "phoneNumber", receiver}};
        SentCode& code = codes_[receiver];
        if (bound == receiver && code.wasTaken(receiver, request.text("code"))) return done;
        if (isFull(receiver, isMailbox ? &Bindings::mailbox : &Bindings::phone)) return refusal("association_full");
        if (!bound.empty() || !code.take(receiver, request.text("code"))) return refusal("association_no_code");
        bound = receiver;
        giveByLetter(host_, host_.text("association_letter"),
                     host_.player().rewardsOf(isMailbox ? "bind_email" : "bind_phone"));
        return done;
    }

    /// As many accounts share it as may.
    bool isFull(const std::string& receiver, std::string Bindings::*place) const {
        constexpr int kMost = 3;
        return std::ranges::count_if(bindings_, [&](const auto& each) { return each.second.*place == receiver; }) >=
               kMost;
    }

    LocalHost& host_;
    std::map<std::string, SentCode> codes_;
    /// By the player's number.
    std::map<std::string, Bindings> bindings_;
};

void addAccountBindings(LocalHost& host) {
    if (!host.hasSampleData()) return;
    const auto bindings = std::make_shared<AccountBindings>(host);
    host.server().addToLogin([bindings](const Dictionary& login) { bindings->logIn(login); });
    host.server().handle("associate.request",
                         [bindings](const Dictionary& request) { return bindings->answer(request); });
}

const LocalPart part(addAccountBindings);

}  // namespace
