// The host's confirmation dialogs.
#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "host/HostObject.h"

/// A dialog that may outlive the screen that asked: tie its call-backs to the screen (`tied(this, ...)`).
class YesNoDialog : public HostRef {
public:
    using HostRef::HostRef;
    using Action = std::function<void()>;

    /// What a plain question rarely needs.
    struct Options {
        std::optional<std::string> gold = {};
        std::optional<bool> canShowMulti = {};
        Action no = {};
        Action closed = {};
        std::optional<std::string> button = {};
        std::optional<std::string> icon = {};
        std::optional<bool> showFAQ = {};
    };

    static YesNoDialog show(std::string_view text, Action yes = {});
    static YesNoDialog show(std::string_view text, Action yes, const Options& options);
    /// About the game on this device, whoever plays it: the "yes" also holds after a new login.
    static YesNoDialog showForDevice(std::string_view text, Action yes);
    /// A plain message; with an action, a question that can be refused unless `canCancel` is off.
    static YesNoDialog showYesDialog(std::string_view text, Action yes = {}, bool canCancel = true);
    /// Under a title of its own.
    static YesNoDialog showVariableTitle(std::string_view text, Action yes, std::string_view title);
    /// A question with a countdown, and the gold that ends it at once.
    static YesNoDialog showTime(std::string_view text, Action yes = {}, std::optional<int> seconds = {},
                                std::optional<std::string_view> button = {}, std::optional<bool> isBuild = {},
                                std::optional<int> sumTime = {}, std::optional<int> sumGold = {});
    /// The same for an amount of any `WorldResourceType`.
    static YesNoDialog showResCost(std::string_view text, Action yes, std::string_view button, int amount,
                                   int resource);
    static YesNoDialog showButtonAndGold(std::string_view text, Action yes, std::string_view button, double gold);
    /// Offers the rent of a queue whose work needs more time than is left of its rent.
    struct QueueOffer {
        std::string_view text, second, line, button;
        double remaining = 0;
        double needed = 0;
        int gold = 0;
    };
    static YesNoDialog showQueueConfirm(const QueueOffer& offer, Action yes);
    /// Says that the gold is not enough and offers to buy some.
    static void gotoPayTips();

    void showCancelButton() const;
    /// Text ids.
    void setYesButtonTitle(std::string_view title) const;
    /// A frame.
    void setYesButtonSprite(std::string_view frame) const { call("setYesButtonSprite", frame); }
    /// Writes a text and the price onto the yes button.
    void showPriceOnYesButton(std::string_view text) const;
    void setNoButtonTitle(std::string_view title) const;
    /// Runs when the player has closed it, whatever he answered.
    void setCloseCallback(Action closed) const { call("setCloseCallback", callback(std::move(closed))); }
    void setCloseOnNoButton(bool closes) const { call("setCloseOnNoButton", closes); }
};
