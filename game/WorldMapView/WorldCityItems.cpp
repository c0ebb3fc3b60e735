/*
 * Adds the feature layer's own nodes to cities while the host shows them, and takes them off
 * again. Each such node is noted under its city's index, so releaseCityInLua can remove it without
 * knowing what it is. The "+1" label is not noted, because it removes itself when its animation
 * ends.
 */
#include "game/WorldMapView/WorldCityItems.h"

#include <map>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/MergeServer/MergeServerManager.h"
#include "game/utility/TileDiamond.h"
#include "host/CommonHints.h"
#include "host/PlayerInfo.h"

namespace {

/// By tile index. The map owns the nodes.
std::map<int, std::vector<std::weak_ptr<Node>>>& cityItems() {
    // The pointers are weak, so the table does not keep a node alive that the map has already
    // dropped.
    static std::map<int, std::vector<std::weak_ptr<Node>>> items;
    return items;
}

void openMergeServer() {
    if (GlobalData::playerInfo().isKing()) openFull("MergeServerView");
    else CCCommonUtilsForLua::flyHint(getLang("167074"));
}

/// Below the throne of a kingdom that may merge.
void addMergeServerViewBtn(const CityInfo& city) {
    constexpr float kFont = 22, kBelow = 1.5F * kTileHeight + 150;
    constexpr Size kSize{200, 70};
    const NodePtr layer = WorldMapView::instance().getUnBatchLabelNode();
    const auto place = city.GetPositionInMap();
    // Only the throne of the player's home server gets the button, and only while the map has a
    // layer and a place for it.
    if (city.cityType() != WorldCityType::Throne || city.tileServerId() != GlobalData::playerInfo().homeServerId() ||
        !layer || !place)
        return;
    // Asked after the cheaper tests, so other cities never get this far.
    if (!getMergeServerState(true)) return;
    const auto button = Button::create(getLang("167051"), kFont, "btn_gold.png", kSize);
    button->setName("m_mergeServerBtn");
    button->setPosition(*place - Vec2{0, kBelow});
    button->addHandler(kTouchUpInside, [](Node*, int) { openMergeServer(); });
    layer->addChild(button);
    cityItems()[city.cityIndex()].push_back(button);
}

}  // namespace

void createCityInLua(const CityInfo& city) { addMergeServerViewBtn(city); }

void releaseCityInLua(const CityInfo& city) {
    // Takes the whole entry out of the table at once, so a second release of the same city finds
    // nothing to do.
    const auto items = cityItems().extract(city.cityIndex());
    if (items.empty()) return;
    for (const auto& item : items.mapped()) {
        // lock gives null for a node that is already gone.
        if (const NodePtr node = item.lock()) node->removeFromParent();
    }
}

void addOverLapPlusLabel(int tileIndex) {
    constexpr float kFont = 70, kGrows = 0.3F, kFades = 0.5F;
    constexpr Vec2 kBeside{50, 25};
    constexpr int kInFront = 100;
    const NodePtr layer = WorldMapView::instance().getOverLapNode();
    const auto place = WorldController::getCityInfoByIndex(tileIndex).GetPositionInMap();
    if (!layer || !place) return;
    const auto label = Label::create("+1", kFont);
    label->enableOutline({42, 27, 18, 255}, 3);
    label->setPosition(*place + kBeside);
    // Grows and shrinks for 0.3 seconds each, fades for 0.5 and then removes itself, 1.1 seconds
    // in all.
    label->runAction(actions::sequence({actions::scaleTo(kGrows, 1.3F), actions::scaleTo(kGrows, 1),
                                        actions::fadeOut(kFades), actions::removeSelf()}));
    layer->addChild(label, kInFront);
}
