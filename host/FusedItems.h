// Items that are made of their pieces.
#pragma once

#include <string_view>

#include "host/HostObject.h"
#include "host/ItemId.h"
#include "host/Notification.h"
#include "host/OnItsWay.h"

/// Pieces have become an item: the piece's id.
constexpr Notification MSG_FUSE_ITEM_END{"msg_fuse_item_end"};

/// Makes pieces into as many of the item as `count` says. False when the last use of such a piece may still be answered.
inline bool useToolForFuse(const ItemId& pieceId, int count, bool isByBuy, std::string_view itemId) {
    if (!OnItsWay::beginItem(pieceId)) return false;
    HostRef::named("ToolController").call("useToolForFuse", pieceId, count, isByBuy, itemId);
    return true;
}
