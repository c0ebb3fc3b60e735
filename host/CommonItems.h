// Names, pictures and prices of items, effects and resources.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/Geometry.h"
#include "host/ItemId.h"

namespace CCCommonUtilsForLua {

std::string getNameById(const ItemId& id);
/// The frame that shows an item.
std::string getIcon(const ItemId& itemId);
/// The frame that shows an effect.
std::string getICon(const ItemId& effectId);
/// The host has a newer variant of this picture.
bool isNewIcon(std::string_view picture);
/// What stands before and behind the value of an effect: "+" and "%".
std::string getEffPM(const ItemId& effectId);
std::string getEffFormat(const ItemId& effectId);
/// The background frame of a quality colour.
std::string getToolBgByColor(int color);
/// In which something of that quality is tinted.
Color3 getItemColor(int quality);
/// The frame around an item of that quality.
std::string getToolKuangByColor(int color);
std::string getResourceIconByType(int type);
/// The larger picture.
std::string getResourceIconByTypeNew(int type);
/// The frame of a kingdom's or a country's flag.
std::string getCountryIconByName(const std::string& name);
std::string getResourceNameByType(int type);
double getCurResourceByType(int type);
bool isEnoughResourceByType(int type, std::int64_t amount);
int getGoldBuyItem(const ItemId& itemId);
/// What it costs in gold to skip that many seconds, or to buy what is missing of a resource.
int getGoldByTime(double seconds, std::optional<int> queueType = {});
/// The price of time before a discount.
int getMGoldByTime(double seconds);
double getResGlodByType(int resourceType, double amount);
/// The `QueueType` in which a building of this type works; -1 for none.
int getQueueTypeByBuildType(int buildingType);

}  // namespace CCCommonUtilsForLua
