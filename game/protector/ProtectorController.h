// Guardians: monsters that players place on the world map. What they are is told by their configuration.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "host/WorldController.h"

/// What a guardian adds while it stands, as players read it.
class ProtectorBuffInfo {
public:
    ProtectorBuffInfo(std::string id, int idx) : m_id(std::move(id)), m_idx(idx) {}

    std::string getShowDialog() const;
    /// With its sign and its unit; nothing where the definition doesn't fit together.
    std::string getEffValueStr() const;

private:
    std::string m_id;
    /// Counted from 1.
    int m_idx;
};

class ProtectorInfo {
public:
    explicit ProtectorInfo(std::string id) : m_id(std::move(id)) {}

    const std::string& getId() const { return m_id; }
    std::string getMonsterId() const { return field("k1"); }
    MonsterInfo getMonsterInfo() const { return WorldController::getMonsterInfoById(getMonsterId()); }
    std::string getName() const { return getMonsterInfo().getName(); }
    /// Of the area that it protects, in tiles.
    int getRange() const { return static_cast<int>(number("k2")); }
    /// How long it stands, and how often it hands out rewards, in seconds.
    double getExistTime() const { return number("k3") * 60; }
    double getRwdInterval() const { return number("k4") * 60; }
    int getBuffCnt() const;
    /// Counted from 1.
    std::optional<ProtectorBuffInfo> getBuffInfoByIdx(int idx) const;

    // What placing it takes.
    using Needs = std::vector<std::pair<int, std::int64_t>>;
    Needs getPlaceResourceCondition() const { return needs("k9"); }
    Needs getPlaceGoodsCondition() const { return needs("k10"); }
    std::int64_t getPlaceCostGoldCnt() const { return static_cast<std::int64_t>(number("k11")); }

private:
    std::string field(std::string_view name) const;
    double number(std::string_view name) const;
    Needs needs(std::string_view name) const;

    std::string m_id;
};

namespace ProtectorController {

/// Nothing for an id that is no guardian's.
std::optional<ProtectorInfo> getProtectorInfoById(const std::string& defensorId);

}  // namespace ProtectorController

/// What the server tells of a guardian on the map.
struct PlacedProtector {
    enum class Relation : std::uint8_t { Own, Ally, Other };

    /// Nothing when there is none on the tile.
    static std::optional<PlacedProtector> at(int cityIndex);

    /// The owner.
    std::string uid, name, pic;
    int picVer = 0;
    std::string allianceId;
    std::string defensorId;
    bool isAttacked = false;
    bool isDead = false;
    std::int64_t soldiers = 0;
    /// When it leaves, in seconds.
    double endTime = 0;

    Relation relation() const;
    bool isFriend() const { return relation() != Relation::Other; }
};
