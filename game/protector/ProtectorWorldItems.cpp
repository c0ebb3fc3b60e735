// A guardian on the world map: how it is drawn, and what can be done at it.

#include "CommonLib/Lang.h"
#include "CommonLib/LuaTiles.h"
#include "CommonLib/Openers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/protector/ProtectorController.h"
#include "game/protector/ProtectorRange.h"
#include "game/utility/EndOfPeace.h"
#include "host/CCLabelBatch.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/NewBaseTileLuaInfo.h"
#include "host/Notifications.h"
#include "host/WorldMapView.h"

namespace {

// Makes the label with a strip behind it. It is returned even when there is no layer to add it to
// or no strip could be made.
NodePtr addName(const NodePtr& layer, const std::string& name, Vec2 at) {
    constexpr float kFont = 22;
    auto label = Label::create(name, kFont);
    label->enableOutline({42, 27, 18, 255}, 2);
    // The point given is the middle of the left edge, so names of different lengths begin at the
    // same place.
    label->setAnchorPoint(0, 0.5F);
    label->setPosition(at);
    if (const auto strip = CCLoadSprite::createScale9Sprite("name_bg.png")) {
        constexpr float kMargin = 10;
        const Size text = label->getContentSize();
        // A text of 100 by 26 gets a strip of 120 by 30, centred on it at (50, 13).
        strip->setContentSize({text.width + 2 * kMargin, text.height + 4});
        strip->setPosition(text.width / 2, text.height / 2);
        // The negative order puts the strip behind the text, although it is the label's child.
        label->addChild(strip, -1);
    }
    if (layer) layer->addChild(label);
    return label;
}

// Draws the guardian in two ways: figure, shadow and level plate go to the map as batch items,
// while the labels and the border are nodes handed back to the caller. The result is empty when
// the map, the guardian's record, the tile's position or the monster is lacking.
Array createDefensorTileCity(int index) {
    constexpr Vec2 kLevel{-92, -30}, kName{-60, -80}, kOwner{-60, -108};
    constexpr float kLevelScale = 0.8F;
    const WorldMapView map = WorldMapView::instance();
    const CityInfo tile = WorldController::getCityInfoByIndex(index);
    const auto placed = PlacedProtector::at(index);
    const auto place = tile.GetPositionInMap();
    if (!map || tile.cityType() != WorldCityType::DEFENSOR || !placed || !place) return {};
    const auto info = ProtectorController::getProtectorInfoById(placed->defensorId);
    // An unknown guardian gets an empty MonsterInfo, which the next check refuses. Past that check
    // info is known to be there, and the lines below use it without asking again.
    const MonsterInfo monster = info ? info->getMonsterInfo() : MonsterInfo();
    if (!monster) return {};

    using enum BatchTagType;
    // Death is looked at only for an attacked guardian: one not attacked breathes, an attacked one
    // dies if isDead is set and otherwise fights.
    const BatchTagType moves = !placed->isAttacked ? MonsterBreath : placed->isDead ? MonsterDead : MonsterAttack;
    map.addBatchItem(moves, index, info->getMonsterId());
    map.addBatchItem(Shadow, index);

    Array nodes;
    if (const std::string number = monster.getLevel(); !number.empty()) {
        map.addBatchItem(MonsterProBG1, index);
        if (const NodePtr level = CCLabelBatch::create(number, map.getLabelNode())) {
            level->setPosition(*place + kLevel);
            level->setScale(kLevelScale);
            nodes.add(level);
        }
    }
    nodes.add(addName(map.getUnBatchLabelNode(), monster.getName(), *place + kName));
    // The owner's name stands 28 below the monster's.
    nodes.add(addName(map.getUnBatchLabelNode(), placed->name, *place + kOwner));
    const NodePtr ground = map.getCityBatchNode();
    // Only the owner sees the border; an ally gets none either.
    if (ground && placed->relation() == PlacedProtector::Relation::Own) {
        const auto border = std::make_shared<ProtectorRange>(info->getRange());
        border->setPosition(*place);
        // Behind whatever stands on the tiles.
        ground->addChild(border, -1, index);
        nodes.add(border);
    }
    return nodes;
}

// The buttons around a guardian's tile. They are chosen once, when the tile opens, by how the
// owner stands to the player and whether a march of the player is there.
class ProtectorTile : public NewBaseTileLuaInfo {
public:
    static NodePtr create(int index) {
        auto tile = std::make_shared<ProtectorTile>();
        // Kept here as well as in the base, since the buttons' actions read this copy.
        tile->cityIndex = index;
        tile->setCityIndex(index);
        if (!tile->initTile(true)) return nullptr;
        CCSafeNotificationCenter::postNotification(MSG_MAP_UPDATE_SINGLE, index);
        tile->addToParent();
        // If the guardian has gone meanwhile, the tile still opens, but without buttons.
        if (const auto placed = PlacedProtector::at(index)) tile->fillButtons(*placed);
        return tile;
    }

private:
    // The slots in use depend on the number of buttons: one takes slot 1, two take 2 and 3, three
    // take 1 to 3. A change of the count means new slot numbers too.
    void fillButtons(const PlacedProtector& placed) {
        using enum TileButtonState;
        const auto addDetails = [this](int slot) {
            add(slot, "115331", ButtonInformation, &ProtectorTile::showDetails);
        };
        switch (placed.relation()) {
            case PlacedProtector::Relation::Own:
                setButtonCount(2);
                addDetails(2);
                // A march that already stands here can be called home; otherwise the slot offers
                // to send one.
                if (WorldController::getMyMarchUuidAtIndex(cityIndex).empty())
                    add(3, "115333", ButtonStation, &ProtectorTile::station);
                else add(3, "108725", ButtonGoHome, &ProtectorTile::callBack);
                break;
            case PlacedProtector::Relation::Ally:
                setButtonCount(1);
                addDetails(1);
                break;
            case PlacedProtector::Relation::Other:
                setButtonCount(3);
                add(1, "108722", ButtonScout, &ProtectorTile::scout);
                addDetails(2);
                add(3, "108723", ButtonMarch, &ProtectorTile::attack);
                break;
        }
    }
    void add(int slot, const char* text, TileButtonState state, void (ProtectorTile::*action)()) {
        setButton(slot, getLang(text), state, [this, action] {
            // Holds the tile until closeThis has run, as the action may open another view and so
            // release it.
            const auto alive = ref(this);
            (this->*action)();
            closeThis();
        });
    }

    void showDetails() { openFull("ProtectorDetailView", {cityIndex}); }

    // The button was chosen by marches that stand here. One still on its way shows up only in this
    // check, and either kind stops a second from being sent.
    void station() {
        const bool isSent = !WorldController::getMyMarchUuidToIndex(cityIndex).empty() ||
                            !WorldController::getMyMarchUuidAtIndex(cityIndex).empty();
        if (isSent) CCCommonUtilsForLua::flyText(getLang("153017"));
        else WorldController::openMarchDeploy(cityIndex);
    }

    // The march is looked up again at the press, not remembered from when the button was made.
    void callBack() {
        if (!WorldMapView::instance()) return;
        WorldMapView::afterMarchCancel({{"marchId", WorldController::getMyMarchUuidAtIndex(cityIndex)}});
    }

    void scout() {
        // Whether they leave all the same, the host decides.
        const int most = WorldController::getMaxMarchCount();
        // At the limit itself the alert already shows: with 5 marches of 5 no further one is free.
        if (WorldController::getCurrentMarchCount() >= most) WorldController::showMarchAlert(most);
        // Takes the index by value and not the tile, which closes right after this method and may
        // be gone when the warning is answered.
        afterWarning([index = cityIndex] {
            WorldMapView::instance().sendScouts({{"targetIndex", index}, {"haveOwner", 0}});
        });
    }

    void attack() {
        afterWarning([index = cityIndex] { WorldController::openMarchDeploy(index); });
    }

    int cityIndex = 0;
};

// Reads the guardian's id from the tile's own data, so it needs no record of a placed guardian. An
// unknown id gives an empty name.
std::string nameOf(const CityInfo& tile) {
    const auto info = ProtectorController::getProtectorInfoById(tile.getLuaData().text("di"));
    return info ? info->getName() : "";
}

// Ties the buttons, the drawing and the name to tiles of this type.
const LuaTileRows tiles{{WorldCityType::DEFENSOR, ProtectorTile::create, createDefensorTileCity, nameOf}};

}  // namespace
