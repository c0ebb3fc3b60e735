// Items that are made of their pieces.
#pragma once

#include <string_view>

#include "host/HostObject.h"
#include "host/ItemId.h"
#include "host/Notification.h"

/// Pieces have become an item: the piece's id.
constexpr Notification MSG_FUSE_ITEM_END{"msg_fuse_item_end"};

/// Makes pieces into as many of the item as `count` says.
inline void useToolForFuse(const ItemId& pieceId, int count, bool isByBuy, std::string_view itemId) {
    HostRef::named("ToolController").call("useToolForFuse", pieceId, count, isByBuy, itemId);
}
