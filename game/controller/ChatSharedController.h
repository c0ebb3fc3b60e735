// Messages of events that players share in chat, and taps on them.
#pragma once

#include <string>

#include "host/ItemId.h"
#include "host/Value.h"

enum ChannelMsgType : int {
    CHANNEL_TYPE_COUNTRY = 0,
    CHANNEL_TYPE_ALLIANCE = 1,
    CHANNEL_TYPE_USER = 2,
    CHANNEL_TYPE_CHATROOM = 3,
    CHANNEL_TYPE_OFFICIAL = 4,
    CHANNEL_TYPE_ALLIANCE_SHARE = 5,
    CHANNEL_TYPE_CUSTOM_CHAT = 6,
    CHANNEL_TYPE_BATTLE = 7,
};

namespace ChatSharedController {

/// Posts the text `dialog`, filled by `param` for each reader: a record with its "type" for each placeholder. A tap on
/// the message hands `key` and `info` to `touchMsg`.
void onSharedChatDialog(ChannelMsgType channel, const ItemId& dialog, const Value& param, const std::string& key,
                        const Value& info = {});
void touchMsg(const Array& action);

}  // namespace ChatSharedController
