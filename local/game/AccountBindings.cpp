// What the game server answers about binding an account to a phone number and an e-mail address: it sends codes there, and
// pays "bind_phone" and "bind_email" once.
#include <algorithm>
#include <map>
#include <string>

#include "local/LocalObject.h"
#include "local/SentCode.h"
#include "local/ServerPart.h"
#include "local/game/Mails.h"

namespace {

// The "type" of a request. Whatever is not Bind asks for a code, and goes to the phone number
// unless it is CodeToMailbox.
enum Type : int { CodeToPhone = 1, Bind = 2, CodeToMailbox = 3 };
constexpr int kMailbox = 2;

// Keeps one code for each receiver, which a first request sends and a second one, Bind, has to
// name. What is bound is written to the account's record and put into each login.
class AccountBindings {
public:
    explicit AccountBindings(LocalHost& host) : host_(host) {
        host.server().addToLogin([this](const Dictionary& login) { logIn(login); });
    }

    void logIn(Dictionary login) {
        for (const char* kind : {kPhone, kMail}) login.set(kind, own().text(kind));
    }

    Value answer(const Dictionary& request) {
        if (request.integer("type") == Bind) return bind(request);
        const std::string receiver = request.text(request.integer("type") == CodeToMailbox ? "email" : "phoneNumber");
        SentCode& code = codes_[receiver];
        // Asked again too early, it sends nothing new, and the answer is the same.
        if (code.nextAt() <= host_.worldTime()) code.send(host_, receiver, "association_code");
        return Dictionary();
    }

private:
    static constexpr const char *kPhone = "phoneNumber", *kMail = "email";

    /// What they are bound to stands with the accounts of the device.
    Dictionary accounts() const { return host_.object("GameController")->data.dictionary("accounts"); }
    // bind() writes through what this returns, so it has to be the account's own record and not a
    // copy.
    Dictionary own() const { return accounts().dictionary(host_.player().record().text("uid")); }

    Value bind(const Dictionary& request) {
        const char* const kind = request.integer("deviceType") == kMailbox ? kMail : kPhone;
        // The receiver stands under "phoneNumber" even when "deviceType" says that it is a
        // mailbox.
        const std::string receiver = request.text("phoneNumber");
        const std::string bound = own().text(kind);
        const Dictionary done{{kind, receiver}};
        SentCode& code = codes_[receiver];
        // A request that comes a second time with the code already used is answered as done,
        // before the checks below could refuse it, and without a second reward.
        if (bound == receiver && code.wasTaken(receiver, request.text("code"))) return done;
        // Looked at before the code is taken, so a refusal for this reason doesn't reach take().
        if (isFull(receiver, kind)) return refusal("association_full");
        if (!bound.empty() || !code.take(receiver, request.text("code"))) return refusal("association_no_code");
        own().set(kind, receiver);
        giveByLetter(host_, host_.text("association_letter"),
                     host_.player().rewardsOf(kind == kMail ? "bind_email" : "bind_phone"));
        return done;
    }

    /// As many accounts share it as may.
    bool isFull(const std::string& receiver, const char* kind) const {
        constexpr int kMost = 3;
        // Counts the device's accounts with this receiver under the same kind: with three of them
        // bound, a fourth is refused.
        return std::ranges::count_if(accounts(), [&](const auto& account) {
                   return account.second.dictionary().text(kind) == receiver;
               }) >= kMost;
    }

    LocalHost& host_;
    std::map<std::string, SentCode> codes_;
};

const ServerPart<AccountBindings> part{{"associate.request", &AccountBindings::answer}};

}  // namespace
