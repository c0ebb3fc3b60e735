// Ties the player's game account to an account outside of the game, leads to the game account that one is tied to, or
// ends the tie.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"
#include "game/utility/LoginKeys.h"
#include "host/Notification.h"

constexpr Notification kAccountBound{"UserBindOK"};
/// Nothing came of it: "fb", "gp" or "cu" names the kind of account.
constexpr Notification kBindCancelled{"UserBindCancel"};
/// The server has answered, whatever it said.
constexpr Notification kBindAnswered{"userBindBack"};

/// Tells the server that the device turns to another account. Nobody waits for the answer.
class UserCleanPostCmd : public LuaCommandBase {
public:
    UserCleanPostCmd() : LuaCommandBase("user.clean.post") {}

private:
    void errorCallBack(const Dictionary&) override {}
};

class UserBindCmd : public LuaCommandBase {
public:
    enum Operation : std::uint8_t { Bind = 1, Switch = 2, CancelBinding = 3 };

    /// What doesn't apply stays empty.
    struct Input {
        Operation optType = Bind;
        std::string facebook = {}, facebookName = {};
        std::string googlePlay = {}, googlePlayName = {};
        /// An account of another platform, by the platform's code such as "vk".
        std::string bindPf = {}, bindId = {}, bindName = {};
        std::string mail = {}, pass = {};
        std::string device = {}, inputCode = {};
        /// Proves to the server that the player has signed in there.
        std::string accessToken = {};
    };
    explicit UserBindCmd(Input input);

    bool handleReceive(const Dictionary& reply) override;
    /// The answers to whether the tie that this request is about should end: a new request ends it.
    void continueAccountOKCallback() const;
    void cancelContinueAccountOkCallback() const { changeAccountCancelCallback(); }

protected:
    void onReply(const Dictionary& reply) override;
    void errorCallBack(const Dictionary& reply) override;

private:
    std::string accountName() const;
    std::string platformName() const;
    bool namesAccount() const;

    void onBound() const;
    void rememberPlatform() const;
    void refuseSwitch(const Dictionary& reply) const;

    void askToSwitch(const Dictionary& reply);
    void changeAccountOkCallback();
    void askAgain();
    void changeAccountSecondOkCallback() const;
    void changeAccountCancelCallback() const;

    Input input_;
    /// The game account that the outside account is tied to.
    LoginKeys found_;
};
