// The magic mirror, which finds a lord by the resource that he is rich in: its limits and its uses.
#pragma once

#include <array>
#include <optional>
#include <string>

#include "CommonLib/Controller.h"
#include "host/Notification.h"
#include "host/ResourceType.h"
#include "host/Value.h"

/// The mirror found somebody: the whole reply, with its "params".
constexpr Notification MIRRO_SELECT_REFRESH{"mirro_select_refresh"};
constexpr int kMagicMirror = 211146;

struct MirroSelectType {
    WorldResourceType::Kind resource;
    const char* name;  ///< text id
    const char* picture;
};

class MirroSelectManager : public Controller<MirroSelectManager> {
public:
    /// In the order of `unlockLevels`.
    static constexpr std::array<MirroSelectType, 4> kTypes = {
        {{WorldResourceType::Wood, "107511", "ui_wood_new.png"},
         {WorldResourceType::Food, "107514", "ui_food_new.png"},
         {WorldResourceType::Iron, "107513", "ui_iron_new.png"},
         {WorldResourceType::Stone, "107512", "ui_stone_new.png"}}};

    void initMirroConfig(const Dictionary& login);

    /// False while the login data has named no limit.
    bool isUsedUp() const { return mirroMaxUseTime && mirroFindCount >= *mirroMaxUseTime; }
    /// Level of the main city from which some resource can be searched.
    int getMinUnlockLevel() const;

    // Of a `WorldResourceType`. What can't be searched for counts as wood.
    static const char* getNameBySearchType(int searchType) { return kTypes[placeOf(searchType)].name; }
    static const char* getPicBySearchType(int searchType) { return kTypes[placeOf(searchType)].picture; }
    int getUnlockLevelBySearchType(int searchType) const { return unlockLevels[placeOf(searchType)]; }

    /// Sends for a lord; the answer takes one mirror from the bag.
    static void searchMirro(int type, const std::string& itemUuid, const std::string& typeName);

    std::optional<int> mirroMaxUseTime;
    /// As the login told it.
    int mirroFindCount = 0;
    /// Wood, food, iron and stone.
    std::array<int, 4> unlockLevels{};

private:
    static std::size_t placeOf(int searchType);
};

inline MirroSelectManager& mirrors() { return MirroSelectManager::getInstance(); }
