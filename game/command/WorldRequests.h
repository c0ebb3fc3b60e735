// Requests about the world map that several screens send. Whoever is shown hears the answer as a notification.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"
#include "host/Notification.h"

/// Posted with the reply's parameters.
constexpr Notification GET_MARCH_DETAIL_UPDATE_COMMAND{"GET_MARCH_DETAIL_UPDATE_COMMAND"};

/// The details of a tile.
class WorldDetailCommand : public LuaCommandBase {
public:
    WorldDetailCommand(int tileIndex, int serverId) : LuaCommandBase("world.get.detail") {
        putParam("point", tileIndex);
        putParam("serverId", serverId);
    }

private:
    void onReply(const Dictionary& params) override;
};

/// The details of a march: its troops, its hero and its dragon.
class WorldMarchDetailUpdateCommand : public LuaCommandBase {
public:
    explicit WorldMarchDetailUpdateCommand(const std::string& uuid) : LuaCommandBase("world.get.march") {
        putParam("uuid", uuid);
    }

private:
    void onReply(const Dictionary& params) override;
};

/// Asks for a tile of a kind and a level. The map goes to the one that is found and opens it.
class ZKFindResTileCmd : public StrictCommand {
public:
    ZKFindResTileCmd(int resType, int level) : StrictCommand("res.tile.find") {
        putParam("type", resType);
        putParam("level", level);
    }

private:
    void onReply(const Dictionary& params) override;
};
