// The requests of the suits' forge.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

/// Forges a suit's piece from its materials, with a stone and a piece to consume when they are put on.
class SuitEquipForgeStoneCmd : public FlyTextCommand {
public:
    /// `paysGold` for the resources that are missing.
    SuitEquipForgeStoneCmd(int groupId, bool paysGold, int stoneId, const std::string& subEquipUuid);

private:
    void onReply(const Dictionary& reply) override;

    int stoneId_;
};

/// Makes better stones of a kind.
class ComposeSuitStoneCmd : public FlyTextCommand {
public:
    ComposeSuitStoneCmd(const std::string& stoneUuid, int num) : FlyTextCommand("item.compose.suitequipment.store") {
        putParam("uuid", stoneUuid);
        putParam("num", num);
    }

private:
    void onReply(const Dictionary& reply) override;
};
