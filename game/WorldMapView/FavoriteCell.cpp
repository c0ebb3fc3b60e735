/*
 * Draws one marked position as a row and turns touches on it into a jump to the tile, an edit
 * popup or a changed tick. create() attaches the item before show() and setChecking(), because
 * both read from it. The tick is stored in the shared FavoriteItem and not in the row, so the list
 * can count ticks without asking rows, and a rebuilt row shows the same state. A stored flag for
 * the tile index decides whether the row carries its "new" mark.
 */
#include "game/WorldMapView/FavoriteCell.h"

#include <algorithm>

#include "engine/Sprite.h"
#include "game/WorldMapView/FavoriteNotifications.h"
#include "host/AddFavorite.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/KeyValueStore.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"
#include "host/ResourceType.h"
#include "host/SceneController.h"
#include "host/WorldCityType.h"
#include "host/WorldMapView.h"

namespace {

struct Picture {
    WorldCityType cityType;
    int resType;
    const char* frame;
    float scale = 1;
};

constexpr int kAny = -1;

// Resource and AllianceResource have no kAny row, so one of their tiles with an unlisted resType
// gets kOther. Entries without a fourth value are drawn at scale 1.
constexpr Picture kPictures[] = {
    {WorldCityType::PlayerCity, kAny, "quest_BigCastle_icon1.png"},
    {WorldCityType::Resource, WorldResourceType::Wood, "quest_Sawmill_icon1.png"},
    {WorldCityType::Resource, WorldResourceType::Stone, "quest_Mithril Mine_icon1.png"},
    {WorldCityType::Resource, WorldResourceType::Iron, "quest_Iron Mine_icon1.png"},
    {WorldCityType::Resource, WorldResourceType::Food, "quest_Farm_icon1.png"},
    {WorldCityType::Resource, WorldResourceType::Silver, "quest_Mithril Mine_icon1.png"},
    {WorldCityType::Resource, WorldResourceType::Gold, "0021.png", 0.75F},
    {WorldCityType::Ruins, kAny, "quest_Ruins_icon1.png", 0.85F},
    {WorldCityType::Throne, kAny, "icon_Allance_head_throne.png", 0.7F},
    {WorldCityType::Trebuchet, kAny, "dj_7.png", 0.75F},
    {WorldCityType::AllianceFortress, kAny, "territory_building_lv1.png", 0.85F},
    {WorldCityType::AllianceResource, WorldResourceType::Wood, "territory_resource_wood.png"},
    {WorldCityType::AllianceResource, WorldResourceType::Stone, "territory_resource_stone.png"},
    {WorldCityType::AllianceResource, WorldResourceType::Iron, "territory_resource_iron.png"},
    {WorldCityType::AllianceResource, WorldResourceType::Food, "territory_resource_food.png"},
    {WorldCityType::AllianceTower, kAny, "territory_tower0.png", 0.75F},
    {WorldCityType::AllianceWarehouse, kAny, "territory_warehouse0.png"},
    {WorldCityType::Barbarian, kAny, "barbarian_lv1.png", 1.2F},
    {WorldCityType::KingdomMiracle, kAny, "KingdomMiracle_icon.png"},
};
constexpr Picture kOther{{}, kAny, "orignal_tile_allpic.png"};

// The first matching entry wins, and kAny makes resType irrelevant: a Ruins item with resType 3
// still gets the ruins picture at 0.85. The reference points into constant tables, so callers may
// keep it.
const Picture& pictureOf(const FavoriteItem& item) {
    const auto* found = std::find_if(std::begin(kPictures), std::end(kPictures), [&](const Picture& picture) {
        return static_cast<int>(picture.cityType) == item.cityType &&
               (picture.resType == kAny || picture.resType == item.resType);
    });
    return found == std::end(kPictures) ? kOther : *found;
}

/// Holds 0 once the player has gone there from the list.
std::string newKey(const FavoriteItem& item) { return "favoriteCell" + std::to_string(item.index); }

}  // namespace

std::shared_ptr<FavoriteCell> FavoriteCell::create(std::shared_ptr<FavoriteItem> item, bool isChecking) {
    auto cell = std::make_shared<FavoriteCell>();
    if (!Lua_FavoriteCell_ui::create(*cell)) return nullptr;
    cell->item_ = std::move(item);
    cell->show();
    cell->setChecking(isChecking);
    cell->setTouchEnabled(true);
    return cell;
}

// Meant to run once for a cell, as create() does: the picture is added to its node without
// removing an earlier one.
void FavoriteCell::show() {
    ui->m_nameLabel->setString(item_->name);
    const HostRef point(item_->point);
    std::string place = " X:" + std::to_string(point.get<int>("x")) + " Y:" + std::to_string(point.get<int>("y"));
    if (item_->serverId == GlobalData::playerInfo().selfServerId()) place += " K:" + std::to_string(item_->serverId);
    ui->m_coorLabel->setString(place);

    const Picture& picture = pictureOf(*item_);
    // Without a sprite the row still works, just with an empty picture node.
    if (const auto sprite = CCLoadSprite::createSprite(picture.frame)) {
        sprite->setScale(picture.scale);
        ui->m_picNode->addChild(sprite);
    }
    // A tile with no stored value reads as 1 and counts as new; gotoTile() writes the 0 that ends
    // this.
    ui->m_newSprite->setVisible(KeyValueStore::integer(newKey(*item_), 1) == 1);
}

// Also serves as a redraw when only the tick has changed. In edit mode exactly one of the two
// boxes is visible, outside it neither is, and the content moves from x 80 to 180 to make room for
// the box.
void FavoriteCell::setChecking(bool isChecking) {
    constexpr float kUsualX = 80;
    constexpr float kXBesideTick = 180;
    isChecking_ = isChecking;
    ui->m_select->setVisible(isChecking && item_->selected);
    ui->m_unselect->setVisible(isChecking && !item_->selected);
    ui->m_MoveNode->setPositionX(isChecking ? kXBesideTick : kUsualX);
}

// The item is changed before the notification goes out, because the list answers by counting the
// ticked items.
void FavoriteCell::select(bool selected) {
    item_->selected = selected;
    setChecking(isChecking_);
    CCSafeNotificationCenter::postNotification(On_DEL_ITEM_SELECT_NOTIFY);
}

void FavoriteCell::onEditClick() {
    PopupViewController::addPopupView(AddFavorite::create(item_->index, item_->name, item_->type));
}

// In edit mode the row claims no touch, so ticking cannot jump to the map. The info button's area
// is left out so that pressing it does not also start a jump.
bool FavoriteCell::onTouchBegan(float x, float y) {
    return !isChecking_ && ui->m_touchNode->isPointInside({x, y}) && !ui->m_infoBtn->isPointInside({x, y});
}

// A tap may drift a little before it ends, so the end point is tested again.
void FavoriteCell::onTap(float x, float y) {
    if (ui->m_touchNode->isPointInside({x, y})) gotoTile();
}

/// On the map that the player is on, whatever the kingdom.
void FavoriteCell::gotoTile() {
    KeyValueStore::set(newKey(*item_), 0);
    ui->m_newSprite->setVisible(false);

    PopupViewController::forceClearAll(true);
    WorldController::setOpenTargetIndex(item_->index);
    const WorldMapView map = WorldMapView::instance();
    // With the world map already in view it only moves to the tile's coordinates; from elsewhere
    // the scene has to be changed, which goes by tile index.
    if (map && SceneController::getCurrentSceneId() == SCENE_ID_WORLD) map.gotoTilePoint(item_->point);
    else SceneController::gotoWorldTile(item_->index);
}
