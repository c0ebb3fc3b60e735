// Chat channels.
#pragma once

#include <string_view>

#include "host/HostObject.h"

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
    /// The game's own language has changed.
    static void changeLanguage() { HostRef::named("ChatController").call("changeLanguage"); }
    /// The chat reads anew which languages it translates.
    static void setDisableTranslateLang() { HostRef::named("ChatController").call("setDisableTranslateLang"); }
    static void setAutoTranslateEnable(bool isEnabled) {
        HostRef::named("ChatController").call("setAutoTranslateEnable", isEnabled);
    }
    /// Shows the player's VIP wheel to his alliance. The text comes back when somebody taps the message.
    static void shareVIPGiftBoxResault(std::string_view wheel) {
        constexpr int kAlliance = 1;
        HostRef::named("ChatController").call("shareVIPGiftBoxResault", wheel, kAlliance);
    }
};
