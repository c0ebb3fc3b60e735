// What the feature layer adds to the equipment: stones and pieces put into a suit's forge, and the workshop's queue.
#pragma once

#include <map>
#include <string>

#include "CommonLib/Controller.h"
#include "host/EquipmentController.h"

class EquipmentController : public host::EquipmentController, public Controller<EquipmentController> {
public:
    void initConfigData(const Dictionary& config);

    // --- What the player has put on for the next forging, by equipment group.
    void putOnStone(int groupId, int stoneId) { stones_[groupId] = stoneId; }
    void putOnEquip(int groupId, std::string uuid) { equips_[groupId] = std::move(uuid); }
    /// 0 for none.
    int getPutOnStoneByEquipGroupId(int groupId) const;
    /// Empty for none.
    std::string getPutOnEquipByEquipGroupId(int groupId) const;
    void clearCachedStonePutOnData() { stones_.clear(); }
    void clearCachedEquipPutOnData() { equips_.clear(); }

    /// False when it can't be forged now.
    bool startForgeSuitEquipWithStone(int groupId, const std::string& subEquipUuid);
    /// The material workshop's queue was cut short.
    void endCDCreateTool(const Dictionary& queue);

    /// Settings of the forging game.
    int forgeEffect = -1;
    double maximumDrawTime = 2;
    int randomEffectNumber = 0;
    double drawOffset = 50;

private:
    std::map<int, int> stones_;
    std::map<int, std::string> equips_;
};
