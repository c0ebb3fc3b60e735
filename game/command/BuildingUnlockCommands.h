// Opening the buildings that the new army has locked.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

/// How far the player has come with what a building waits for.
class Glory6UnlockInfoCmd : public FlyTextCommand {
public:
    Glory6UnlockInfoCmd(std::string uuid, int unlockType);

private:
    void onReply(const Dictionary& params) override;

    std::string uuid_;
};

/// Opens a building's next step, or the building: because all is done, or for its price.
class Glory6UnlockUpgradeCmd : public FlyTextCommand {
public:
    Glory6UnlockUpgradeCmd(const std::string& uuid, bool useGold);

private:
    void onReply(const Dictionary& params) override;
};

/// Opens a building that does not stand yet.
class Glory6UnlockNewBuildingCmd : public FlyTextCommand {
public:
    Glory6UnlockNewBuildingCmd(int itemId, int positionId);

private:
    void onReply(const Dictionary& params) override;
};
