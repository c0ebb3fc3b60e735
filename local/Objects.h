// The host's objects, a function a group: each makes its objects and registers them with `Host`.
#pragma once

class LocalHost;

/// `LuaController` and `CCCommonUtilsForLua`: texts, requests, hints, clocks, names, icons, device.
void addCommonServices(LocalHost& host);
/// `CCLoadSprite`, particles, skeletons, sounds and waiting markers.
void addDisplay(LocalHost& host);
/// `GlobalData`: the player, resources, clocks and reward definitions.
void addPlayerData(LocalHost& host);
/// `ToolController`: the item catalogue, the bag and the shop.
void addItems(LocalHost& host);
