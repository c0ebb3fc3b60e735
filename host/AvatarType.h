// Kinds of skins, by the numbers of the host and the server.
#pragma once

/// What skins there are for. Below `AVATAR_ITEM_IDS` a number is such a type and no item.
enum AvatarType : int {
    AvatarType_Castle = 100,
    AvatarType_March,
    AvatarType_ChatBg,
    AvatarType_Nameplate,
    AvatarType_CastleEffect,
    AvatarType_Wings,
    AvatarType_Ground,
    AvatarType_MAX,
};
constexpr int AVATAR_ITEM_IDS = 200;
