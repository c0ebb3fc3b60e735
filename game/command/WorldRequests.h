// Requests about the world map that several screens send. Whoever is shown hears the answer as a notification.
#pragma once

#include <memory>
#include <string>

#include "CommonLib/LuaCommandBase.h"
#include "host/Notification.h"

/// Posted with the reply's parameters.
constexpr Notification GET_MARCH_DETAIL_UPDATE_COMMAND{"GET_MARCH_DETAIL_UPDATE_COMMAND"};

/// The details of a tile.
class WorldDetailCommand : public LuaCommandBase {
public:
    static std::shared_ptr<WorldDetailCommand> create(int tileIndex, int serverId);

    WorldDetailCommand() : LuaCommandBase("world.get.detail") {}

private:
    void onReply(const Dictionary& params) override;
};

/// The details of a march: its troops, its hero and its dragon.
class WorldMarchDetailUpdateCommand : public LuaCommandBase {
public:
    static std::shared_ptr<WorldMarchDetailUpdateCommand> create(const std::string& uuid);

    WorldMarchDetailUpdateCommand() : LuaCommandBase("world.get.march") {}

private:
    void onReply(const Dictionary& params) override;
};

/// Asks for a tile of a kind and a level. The map goes to the one that is found and opens it.
class ZKFindResTileCmd : public StrictCommand {
public:
    static std::shared_ptr<ZKFindResTileCmd> create(int resType, int level);

    ZKFindResTileCmd() : StrictCommand("res.tile.find") {}

private:
    void onReply(const Dictionary& params) override;
};
