// What the game server answers about the lock of an account. It is shut at every start of play, and stays open from the
// right password to the next start.
#include <algorithm>
#include <cctype>
#include <string>

#include "local/LocalObject.h"
#include "local/SentCode.h"
#include "local/ServerPart.h"

namespace {

constexpr const char* kNoCode = "account_lock_no_code";

struct Lock {
    /// Empty: the account has none.
    std::string password;
    std::string mailbox;
    bool isOpen = true;
    int wrong = 0;
    /// After several wrong passwords, on the world clock.
    double shutUntil = 0;
    SentCode code;

    void letIn() {
        isOpen = true;
        wrong = 0;
        shutUntil = 0;
    }
};

class AccountLocks {
public:
    explicit AccountLocks(LocalHost& host) : host_(host) {
        host.server().addToLogin([this](const Dictionary&) { logIn(); });
    }

    void logIn() {
        // A trip to a battle and back is no new start of play.
        Dictionary game = host_.object("GameController")->data;
        if (!game.boolean("travels")) lock_.isOpen = lock_.password.empty();
        game.set("travels", false);
        player().set("usernameLockOn", lock_.password.empty() ? 0 : 1);
    }

    Value tell() { return Dictionary{{"locked", lock_.isOpen ? 0 : 1}, {"expireTime", lock_.shutUntil * 1000}}; }
    Value codeWait() { return Dictionary{{"expireTime", lock_.code.nextAt() * 1000}}; }

    /// While the lock is shut, no password is looked at.
    Value tryPassword(const Dictionary& typed) {
        constexpr int kFreeTries = 3;
        constexpr double kShut = 60;
        const double now = host_.worldTime();
        if (lock_.shutUntil <= now) {
            if (lock_.password.empty() || typed.text("password") == lock_.password) {
                lock_.letIn();
                return Dictionary{{"passwordError", 0}};
            }
            if (++lock_.wrong >= kFreeTries) lock_.shutUntil = now + kShut;
        }
        return Dictionary{{"passwordError", 1}, {"expireTime", lock_.shutUntil * 1000}};
    }
    Value takeOff(const Dictionary& typed) {
        const Value answer = tryPassword(typed);
        if (answer.dictionary().integer("passwordError") == 0) lock_.password.clear();
        return answer;
    }

    Value sendCode(const std::string& mailbox) {
        if (mailbox.find('@') == std::string::npos) return refusal("account_lock_no_address");
        if (lock_.code.nextAt() <= host_.worldTime()) lock_.code.send(host_, mailbox, "account_lock_code");
        return codeWait();
    }
    /// Where there is a lock already, as its owner may not have heard, this changes it: from its own mailbox alone.
    Value setUp(const Dictionary& typed) {
        const std::string address = typed.text("emailAddr");
        return lock_.password.empty() || address == mailbox() ? setPassword(typed, address) : refusal(kNoCode);
    }
    Value change(const Dictionary& typed) { return setPassword(typed, mailbox()); }
    const std::string& mailbox() { return lock_.mailbox; }

private:
    Dictionary player() const { return host_.player().record(); }

    Value setPassword(const Dictionary& typed, const std::string& mailbox) {
        constexpr std::size_t kLongest = 6;
        const std::string password = typed.text("password1");
        const bool isNumber = std::ranges::all_of(password, [](unsigned char c) { return std::isdigit(c) != 0; });
        if (password.empty() || password.size() > kLongest || !isNumber || password != typed.text("password2"))
            return refusal("account_lock_no_password");
        const std::string code = typed.text("verifCode");
        const bool isRepeated = lock_.password == password && lock_.code.wasTaken(mailbox, code);
        if (!isRepeated && !lock_.code.take(mailbox, code)) return refusal(kNoCode);
        lock_.password = password;
        lock_.mailbox = mailbox;
        lock_.letIn();
        return Dictionary{{"success", true}};
    }

    LocalHost& host_;
    Lock lock_;
};

const ServerPart<AccountLocks> part{
    {"accountLock.getUnlockView", &AccountLocks::tell},
    {"accountLock.getCloseLockView", &AccountLocks::tell},
    {"accountLock.getSetPasswordView", &AccountLocks::codeWait},
    {"accountLock.unlock", &AccountLocks::tryPassword},
    {"accountLock.closeLock", &AccountLocks::takeOff},
    {"accountLock.sendVerifCode", &AccountLocks::sendCode, "emailAddr"},
    {"accountLock.sendVerifCode4Modify", [](AccountLocks& locks) { return locks.sendCode(locks.mailbox()); }},
    {"accountLock.setPassword", &AccountLocks::setUp},
    {"accountLock.modifyPassword", &AccountLocks::change}};

}  // namespace
