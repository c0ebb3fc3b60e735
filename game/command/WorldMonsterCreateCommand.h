// Places a guardian on the world map.
#pragma once

#include "CommonLib/LuaCommandBase.h"

class WorldMonsterCreateCommand : public FlyTextCommand {
public:
    /// The contract is the item that calls the guardian.
    WorldMonsterCreateCommand(int pointIndex, int contractId);

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;

    int contractId_;
};
