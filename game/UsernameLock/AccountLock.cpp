/*
 * Asks the server for the state of the account and, if it is locked, puts the lock screen over
 * everything. A screen that belongs to the lock registers through holdWith; when it leaves while
 * the lock is shut, the lock is shown again. Opening or purging resets the whole object, and with
 * it the flag that brings the screen back.
 */
#include "game/UsernameLock/AccountLock.h"

#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "engine/Director.h"
#include "game/command/UsernameLockCmd.h"
#include "host/PopupViewController.h"

void AccountLock::check() {
    const auto answered = [](const Dictionary& reply) {
        if (reply.text("locked") != "1" || getInstance().isClosed()) return;
        getInstance().isShut_ = true;
        getInstance().show();
    };
    const auto request = std::make_shared<UsernameLockCmd>("accountLock.getUnlockView", Dictionary(), answered);
    // What was true before the lock was opened doesn't shut it again.
    request->tieTo(getInstance().owner());
    request->send();
}

void AccountLock::show() {
    const NodePtr lock = Screens::getInstance().create("UserLockedView");
    // Goes before the lock is added, or the lock would be removed with the rest.
    PopupViewController::removeAllPopupView();
    PopupViewController::addPopupView(lock);
}

void AccountLock::holdWith(PopupBaseView& screen) {
    screen_ = ref(&screen);
    const auto comeBack = [this, left = std::weak_ptr(ref(&screen))] {
        const auto present = screen_.lock();
        // Another lock screen that is already running takes over, so none is added.
        if (!isShut_ || (present && present->isRunning())) return;
        if (const auto covered = left.lock()) covered->closeSelf();
        show();
    };
    // The host may be closing others still.
    screen.atExit([comeBack] { performWithDelay(Director::getInstance().getScene(), comeBack, 0); });
}

void AccountLock::open() {
    // Comes first: the screens closed next find isShut_ false and don't bring the lock back.
    purge();
    PopupViewController::removeAllPopupView();
}

void AccountLock::purge() {
    // Held here because the reset clears screen_. It is closed only afterwards, when its exit no
    // longer counts as an escape.
    const auto screen = screen_.lock();
    *this = AccountLock();
    if (screen) screen->closeSelf();
}
