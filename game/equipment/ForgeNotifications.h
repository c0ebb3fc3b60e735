// What the forge and its pickers tell each other, the host and the screens of suits.
#pragma once

#include "host/Notification.h"

/// A variant of a material was chosen: its item id as text.
constexpr Notification CHANGE_MATE_SEL{"change.mate.sel"};
/// How many of a counted material: "id" and "num".
constexpr Notification CHANGE_PAPER_SEL{"change.paper.sel"};
/// A drawing was chosen: its item id, 0 for none.
constexpr Notification kDrawingChosen{"msg_select_map"};
/// The host's news of its forge: read the queue again.
constexpr Notification EQUIP_CREATE_END{"equip.create.end"};
/// What the drawing game has brought: "bufType" and "bufValue".
constexpr Notification kDrawingRewarded{"equip.draw.end"};
/// The host has a material ready: its item id as text.
constexpr Notification kMaterialReady{"msg_equip_mat_ui_refresh"};

/// A stone was put on: how many of its kind were free before. Or taken off.
constexpr Notification kStonePutOn{"msg_suit_stone_put_on"};
constexpr Notification kStoneTakenOff{"msg_suit_stone_take_off"};
/// A stone in the picker was tapped: its item id.
constexpr Notification kStoneTouched{"msg_StoneSelectCellCell_touched"};
/// A piece to consume was put on.
constexpr Notification kPiecePutOn{"msg_subequip_put_on"};

/// A suit's piece is being forged: its group.
constexpr Notification kGroupForged{"group.equip.create.end"};
constexpr Notification kShowEquipTips{"showEquipTips"};
constexpr Notification kStonesComposed{"msg_end_compose_stone"};
