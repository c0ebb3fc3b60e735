// Chat channels.
#pragma once

#include <string>
#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"

/// A player whose messages this one doesn't want to read.
class ShieldInfo : public HostRef {
public:
    using HostRef::HostRef;

    /// Of the block, not of the player.
    std::string uuid() const { return get<std::string>("uuid"); }
    std::string uid() const { return get<std::string>("uid"); }
    std::string name() const { return get<std::string>("name"); }
    /// Of his alliance; empty for none.
    std::string abbr() const { return get<std::string>("abbr"); }
    double power() const { return get<double>("power"); }
    /// His built-in picture, without its ending.
    std::string pic() const { return get<std::string>("pic"); }
    int picVer() const { return get<int>("picVer"); }
};

class ChatController {
public:
    /// Posts a message to a channel. `attachment` is JSON text that comes back when somebody taps the message.
    static void sendCountryOldChatFromStandalone(int channel, int messageType, std::string_view text,
                                                 std::string_view dialog, std::string_view attachment,
                                                 std::string_view dialogArguments = "") {
        HostRef::named("ChatController")
            .call("sendCountryOldChatFromStandalone", channel, messageType, text, dialog, dialogArguments, attachment);
    }
    /// Tells the kingdom a text, with its id and arguments for those who read another language.
    static void sendCountryChat(std::string_view text, std::string_view textId, const Array& arguments) {
        constexpr int kSystemMessage = 2, kShown = 1;
        HostRef::named("ChatController").call("sendCountryChat", text, kSystemMessage, kShown, "", textId, arguments);
    }
    /// Tells the player's alliance a text, with its id for those who read another language.
    static void sendAllianceChat(std::string_view text, std::string_view textId) {
        constexpr int kSystemMessage = 2;
        HostRef::named("ChatController").call("sendCountryChat", text, kAlliance, kSystemMessage, "", textId);
    }
    /// What members and strangers write about an alliance; members need no leave for it.
    static NodePtr createComments(std::string_view allianceId) {
        constexpr int kComments = 3;
        return HostRef::named("ChatView").call<NodePtr>("create", kComments, allianceId);
    }

    // Blocked players.
    /// Empty until the host has fetched it.
    static Array getChatShieldArray() { return HostRef::named("GlobalData").call<Array>("getChatShieldArray"); }
    static bool isChatShieldGetInfo() { return HostRef::named("GlobalData").get<bool>("isChatShieldGetInfo"); }
    /// Fetches the list; "refresh_ShieldUnLockPage" tells that it is there, and each change of it.
    static void sendChatLockInfoCommand() { HostRef::named("ChatController").call("sendChatLockInfoCommand"); }
    static void setdChatUnLockCommand(std::string_view uuid) {
        HostRef::named("ChatController").call("setdChatUnLockCommand", uuid);
    }

    /// The game's own language has changed.
    static void changeLanguage() { HostRef::named("ChatController").call("changeLanguage"); }
    /// The chat reads anew which languages it translates.
    static void setDisableTranslateLang() { HostRef::named("ChatController").call("setDisableTranslateLang"); }
    static void setAutoTranslateEnable(bool isEnabled) {
        HostRef::named("ChatController").call("setAutoTranslateEnable", isEnabled);
    }

    /// Shows the player's VIP wheel to his alliance. The text comes back when somebody taps the message.
    static void shareVIPGiftBoxResault(std::string_view wheel) {
        HostRef::named("ChatController").call("shareVIPGiftBoxResault", wheel, kAlliance);
    }
    /// The device turns to another game account: what the chat service keeps of the present one goes.
    static void forgetAccount() { HostRef::named("ChatController").call("forgetAccount"); }

private:
    static constexpr int kAlliance = 1;
};
