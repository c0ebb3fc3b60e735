/*
 * Makes a code for one receiver, shows it in a notice and checks what is typed against it. There
 * is one code at a time: `send` replaces the code, its receiver and the tries, and `take` uses
 * them up.
 */
#include "local/SentCode.h"

#include <functional>

#include "local/LocalHost.h"
#include "local/PopupStack.h"

void SentCode::send(LocalHost& host, const std::string& receiver, std::string_view textId) {
    constexpr std::size_t kFirst = 1000, kLast = 9999;
    constexpr double kPause = 60;
    constexpr int kTries = 5;
    const std::size_t number = numbers_() + std::hash<std::string>()(receiver);
    // The remainder lies in 0 to 8999, so the code always has four digits: a remainder of 5 gives
    // 1005.
    code_ = std::to_string(kFirst + number % (kLast - kFirst + 1));
    receiver_ = receiver;
    triesLeft_ = kTries;
    isTaken_ = false;
    nextAt_ = host.worldTime() + kPause;
    const std::string text = host.text(std::string(textId), code_);
    host.answerLater(
        [&host, text] { host.popups().show(HostRef::named("TipsView").call<NodePtr>("create", text), false); });
}

bool SentCode::take(const std::string& receiver, const std::string& typed) {
    // Typing for another receiver costs no try. After the fifth wrong code even the right one is
    // refused until `send` is called again.
    if (triesLeft_ == 0 || receiver != receiver_) return false;
    --triesLeft_;
    if (typed != code_) return false;
    triesLeft_ = 0;
    isTaken_ = true;
    return true;
}

bool SentCode::wasTaken(const std::string& receiver, const std::string& typed) const {
    return isTaken_ && receiver == receiver_ && typed == code_;
}
