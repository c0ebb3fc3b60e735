// What the dialogs of the account's lock share: how long the server lets the player wait, after wrong passwords or between
// two codes.
#pragma once

#include <string>
#include <string_view>

#include "engine/Control.h"
#include "host/PopupBaseView.h"

class LockDialog : public PopupBaseView {
public:
    void onEnter() override;

protected:
    /// Each second. `left` is the time that is left, and empty when there is nothing to wait for.
    virtual void showWait(const std::string& left) = 0;
    /// A button that can't be pressed meanwhile, and shows why.
    static void showOn(Button* button, const std::string& left, std::string_view title);

    /// Sends what is answered with the end of a wait: the question of an opening screen, the wish for a code.
    void askForWait(std::string command, const Dictionary& input = {});
    void setWait(double seconds);
    void takeWait(const Dictionary& reply);
    static double secondsUntilEnd(const Dictionary& reply);
    /// What an attempt is about: the same wrong password counts once.
    static std::string attemptWith(const std::string& password) { return "password " + password; }

private:
    void refresh();

    double end_ = 0;
};
