/*
 * Keeps the moment when a wait ends and tells the derived dialog once a second how much is left.
 * Replies with an expireTime move that moment. It starts at 0, which lies in the past, so a dialog
 * without an answer shows no wait.
 */
#include "game/UsernameLock/LockDialog.h"

#include <cmath>
#include <utility>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "game/command/UsernameLockCmd.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"

void LockDialog::onEnter() {
    scheduleInScene([this](float) { refresh(); }, 1);
    refresh();
}

void LockDialog::refresh() {
    // With 2.3 seconds left this shows 2, and with 0.4 it shows 0; the text turns empty only once
    // the end is reached.
    const double left = end_ - getTimeStamp();
    // The second that is running isn't counted.
    showWait(left > 0 ? format_time(std::ceil(left) - 1) : std::string());
}

void LockDialog::showOn(Button* button, const std::string& left, std::string_view title) {
    button->setEnabled(left.empty());
    CCCommonUtilsForLua::setButtonTitle(button, left.empty() ? getLang(title) : left);
}

void LockDialog::askForWait(std::string command, const Dictionary& input) {
    const auto request = std::make_shared<UsernameLockCmd>(std::move(command), input,
                                                           [this](const Dictionary& reply) { takeWait(reply); });
    // The callback holds a bare pointer to this dialog, so the request is bound to its life.
    request->tieTo(this);
    request->send();
}

void LockDialog::takeWait(const Dictionary& reply) {
    if (reply.has("expireTime")) setWait(secondsUntilEnd(reply));
}

void LockDialog::setWait(double seconds) { end_ = getTimeStamp() + seconds; }

double LockDialog::secondsUntilEnd(const Dictionary& reply) { return secondsOf(reply["expireTime"]) - getTimeStamp(); }
