#include "game/WorldMapView/WorldCityItems.h"

#include <map>
#include <vector>

#include "CommonLib/Screens.h"

namespace {

/// By tile index. The map owns the nodes.
std::map<int, std::vector<std::weak_ptr<Node>>>& cityItems() {
    static std::map<int, std::vector<std::weak_ptr<Node>>> items;
    return items;
}

}  // namespace

void createCityInLua(const CityInfo& city) {
    const NodePtr layer = WorldMapView::instance().getUnBatchLabelNode();
    if (!layer) return;
    // It builds itself only for the throne of a kingdom that may merge.
    const NodePtr mergeButton = Screens::getInstance().create("MergeServerButton", {city});
    if (!mergeButton) return;
    layer->addChild(mergeButton);
    cityItems()[city.cityIndex()].push_back(mergeButton);
}

void releaseCityInLua(const CityInfo& city) {
    const auto items = cityItems().extract(city.cityIndex());
    if (items.empty()) return;
    for (const auto& item : items.mapped()) {
        if (const NodePtr node = item.lock()) node->removeFromParent();
    }
}
