// The requests of the suits' forge.
#pragma once

#include <memory>
#include <string>

#include "CommonLib/LuaCommandBase.h"

/// Forges a suit's piece from its materials, with a stone and a piece to consume when they are put on.
class SuitEquipForgeStoneCmd : public FlyTextCommand {
public:
    /// `paysGold` for the resources that are missing.
    static std::shared_ptr<SuitEquipForgeStoneCmd> create(int groupId, bool paysGold, int stoneId,
                                                          const std::string& subEquipUuid);
    SuitEquipForgeStoneCmd() : FlyTextCommand("suit.create") {}

private:
    void onReply(const Dictionary& reply) override;

    int groupId_ = 0;
    int stoneId_ = 0;
    std::string subEquipUuid_;
};

/// Makes better stones of a kind.
class ComposeSuitStoneCmd : public FlyTextCommand {
public:
    static std::shared_ptr<ComposeSuitStoneCmd> create(const std::string& stoneUuid, int num);
    ComposeSuitStoneCmd() : FlyTextCommand("item.compose.suitequipment.store") {}

private:
    void onReply(const Dictionary& reply) override;
};
