#include "game/UsernameLock/AccountLock.h"

#include <utility>

#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "game/command/UsernameLockCmd.h"
#include "host/MustChoose.h"
#include "host/PopupViewController.h"

namespace {

constexpr char kCheck[] = "accountLock.getUnlockView";

}  // namespace

void AccountLock::check() {
    const auto answered = [](const Dictionary& reply) {
        getInstance().isKnown_ = true;
        if (reply.number("locked") != 1 || getInstance().isClosed()) return;
        PopupViewController::removeAllPopupView();
        openDialog("UserLockedView");
    };
    const auto request = UsernameLockCmd::create(kCheck, {}, answered);
    // What was true before the lock was opened doesn't shut it again.
    request->tieTo(getInstance().owner());
    request->send();
}

void AccountLock::checkUntilKnown() {
    if (!isKnown_ && !isRequested(kCheck)) check();
}

void AccountLock::holdWith(PopupBaseView& screen) {
    mustChoose::setHoldsPlayer(screen);
    screen_ = ref(&screen);
}

void AccountLock::open() {
    purge();
    PopupViewController::removeAllPopupView();
}

void AccountLock::purge() {
    const auto screen = screen_.lock();
    *this = AccountLock();
    if (screen) screen->closeSelf();
}
