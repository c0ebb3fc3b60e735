// The material workshop as the host runs it: what it offers, and its orders.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "host/HostObject.h"
#include "host/ItemId.h"
#include "host/Notification.h"

/// The materials under way have changed.
constexpr Notification kWorkshopChanged{"mateTool.create.end"};
/// A waiting place was opened: "materialBackup" and what was paid.
constexpr Notification kCellOpened{"updateLockCell"};

/// Another screen names a material that the player needs: its id, or "itemId" and the "equipId" that is being forged.
constexpr Notification kNeededMaterial{"setViewByMate"}, kNeededForPiece{"setViewByEquip"};

namespace MaterialWorkshop {

/// Ids of everything that can be made, in the order in which it is shown.
inline std::vector<int> makeTools() {
    std::vector<int> ids;
    for (const Value& id : HostRef::named("ToolController").get<Array>("m_makeTools")) ids.push_back(id.integer());
    return ids;
}
/// The best colour that is offered, 0 to 5.
inline int maxColor() { return HostRef::named("ToolController").get<int>("MAX_CRT_MATE_COLOR"); }
/// Makes a material, or has it wait; it takes the place of the one that waits at `position`, counted from 1.
inline void startMakeTool(const ItemId& material) { HostRef::named("ToolController").call("startMakeTool", material); }
inline void startMakeTool(const ItemId& material, int position) {
    HostRef::named("ToolController").call("startMakeTool", material, position);
}
inline void cancelMakeTool(int position) { HostRef::named("ToolController").call("cancelMakeTool", position); }
/// Opens the next place. `capacity` is the new one, or 0 for a place that the VIP level grants.
inline void addMakeToolQueue(int capacity) { HostRef::named("ToolController").call("addMakeToolQueue", capacity); }
/// Takes what is done.
inline void autoHavestMateTool(int qid, int buildingId) {
    HostRef::named("QueueController").call("autoHavestMateTool", qid, buildingId);
}
/// Ends the present work for gold.
inline void finishForGold(int qid, int gold) {
    constexpr int kWorkshop = 5;
    HostRef::named("QueueController").call("startCCDQueue", qid, "", false, gold, "", kWorkshop);
}

/// How often the player may still finish a material for gold today.
inline int speedUpsLeft() {
    const HostRef equipment = HostRef::named("EquipmentController");
    return equipment.get<int>("m_MaxCDMateNum") - equipment.get<int>("m_curCDMateNum");
}
inline void countSpeedUp() {
    const HostRef equipment = HostRef::named("EquipmentController");
    equipment.set("m_curCDMateNum", equipment.get<int>("m_curCDMateNum") + 1);
}

/// How many materials can be under way, the present one included.
inline int capacity() { return HostRef::named("GlobalData").get<HostRef>("playerInfo").get<int>("materialBackup"); }
inline void setCapacity(int count) {
    HostRef::named("GlobalData").get<HostRef>("playerInfo").set("materialBackup", count);
}
/// Takes off what was paid of "Wood", "Stone", "Iron" or "Food".
inline void reduceResource(std::string_view name, double amount) {
    HostRef::named("GlobalData").get<HostRef>("resourceInfo").call("reduce" + std::string(name), amount);
}

}  // namespace MaterialWorkshop
