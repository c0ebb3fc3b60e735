/*
 * Reads a player's troops from a dictionary and lays them out as cells in two columns. The
 * constructor copies the data into plain fields; addTroopsGrid then makes one cell each for the
 * dragon, the hero and every kind of soldier, in that order. Each cell fills the same three labels
 * and one icon node through show and addIcon, so the kinds differ only in where their texts and
 * pictures come from.
 */
#include "game/utility/StationedTroops.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "YuanJunSoldierCell_lua_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/HeroPictures.h"
#include "host/ArmyController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/RomanSprite.h"
#include "host/SoldierIconCell.h"

namespace {

constexpr float kCellHeight = 100;

/// A dragon, a hero or a kind of soldier among a player's troops.
class YuanJunSoldierCell_lua : public Layer {
public:
    static std::shared_ptr<YuanJunSoldierCell_lua> create() {
        auto cell = std::make_shared<YuanJunSoldierCell_lua>();
        // A layout that can't be built gives null, which addTroopsGrid skips.
        return YuanJunSoldierCell_lua_ui::create(*cell) ? cell : nullptr;
    }

    void showDragon(const std::string& id, double friendShip) const {
        constexpr float kScale = 0.7F;
        // Two config rows take part: the dragon's own holds level and full friendship, while the
        // row named by base_id holds the name and the head icon.
        const std::string base = fieldOf(id, "base_id");
        const double whole = tonumber(fieldOf(id, "friendship"));
        const double percent = portion(100, friendShip, whole);
        show(getLang(fieldOf(base, "name")), getLang("164330", numberText(percent) + "%"),
             "Lv." + fieldOf(id, "level"));
        addIcon(CCLoadSprite::createSprite(fieldOf(base, "head_icon") + ".png"), kScale, 0);
    }

    void showHero(const std::string& id, int level) const {
        constexpr float kScale = 0.6F, kLower = -40;
        show(getLang(fieldOf(id, "title")), getLang(fieldOf(id, "name")), "Lv." + std::to_string(level));
        // Heroes of the hero hall have an icon instead.
        const std::string icon = fieldOf(id, "pic").empty() ? fieldOf(id, "icon") : "";
        NodePtr head = icon.empty() ? nullptr : CCLoadSprite::createSprite(icon + ".png");
        if (!head) head = HeroPictures::createHeroHead(id);
        addIcon(head, kScale, kLower);
    }

    void showSoldiers(const StationedTroops::Soldiers& soldiers, int race) const {
        constexpr float kIcon = 88, kBadge = 0.7F, kCorner = 28;
        constexpr int kLevels = 100;
        show(ArmyController::getArmyNameById(soldiers.armyId, race), CC_CMDITOA(soldiers.count), "");
        addIcon(SoldierIconCell::create(ArmyController::getArmyIconById(soldiers.armyId, race), kIcon, soldiers.armyId,
                                        soldiers.star),
                1, 0);
        // The last two digits of the id count levels from 0, the badge from 1: an id of 1207 gives
        // 7 + 1 = 8.
        const int level = Value(soldiers.armyId).integer() % kLevels + 1;
        const NodePtr badge = CCCommonUtilsForLua::getRomanSprite(level);
        addIcon(badge, kBadge, -kCorner);
        // Has to follow addIcon, which sets x to 0. Together they put the badge 28 right of and 28
        // below the origin of m_icon.
        if (badge) badge->setPositionX(kCorner);
    }

    std::shared_ptr<YuanJunSoldierCell_lua_ui> ui;

private:
    void show(const std::string& name, const std::string& number, const std::string& level) const {
        ui->m_nameTxt->setString(name);
        ui->m_numTxt->setString(number);
        ui->m_levelTxt->setString(level);
    }
    void addIcon(const NodePtr& icon, float scale, float y) const {
        // Pictures may be missing; the cell then keeps its texts and shows no icon.
        if (!icon) return;
        icon->setScale(scale);
        icon->setPosition(0, y);
        ui->m_icon->addChild(icon);
    }
};

}  // namespace

StationedTroops::StationedTroops(const Dictionary& told)
    : uuid(told.text("uuid")),
      uid(told.text("uid")),
      name(told.text("name")),
      serverId(told.integer("serverId")),
      pic(told.text("pic")),
      picVer(told.integer("picVer")),
      totalTroops(told.integer("totalTroops")),
      hasDragon(told["petDragon"].isDictionary()),
      dragonId(told.dictionary("petDragon").text("itemId")),
      hasGeneral(told["newGeneral"].isDictionary()),
      generalId(told.dictionary("newGeneral").text("generalId")),
      raceType(told.integer("raceType")) {
    const Dictionary dragon = told.dictionary("petDragon"), general = told.dictionary("newGeneral");
    // These three are set only when their key was sent. addTroopsGrid reads a missing friendShip
    // or generalLevel as 0.
    if (told.has("arrivalTime")) arrivalTime = told.number("arrivalTime");
    if (dragon.has("friendShip")) friendShip = dragon.number("friendShip");
    if (general.has("level")) generalLevel = general.integer("level");
    for (const Dictionary& kind : told.array("soldiers").records()) {
        soldiers.push_back({kind.text("armyId"), kind.integer("count"), kind.integer("star")});
    }
}

void addTroopsGrid(Node& to, const StationedTroops& troops, float lineHeight) {
    constexpr float kMargin = 14, kColumn = 320;
    // Counts the cells placed so far and so gives the next one its line and column. It moves on
    // only after a cell was added, so a failed one leaves no hole in the grid.
    int place = 0;
    const auto next = [&]() -> std::shared_ptr<YuanJunSoldierCell_lua> {
        auto cell = YuanJunSoldierCell_lua::create();
        if (!cell) return nullptr;
        const float down = lineHeight * static_cast<float>(place / 2 + 1);
        // Lines grow downwards from the origin of the target node, with the cell centred in its
        // line. At a lineHeight of 120, place 0 lands at (14, -110) and place 3, the right cell of
        // the second line, at (334, -230).
        cell->setPosition(kMargin + kColumn * static_cast<float>(place % 2), (lineHeight - kCellHeight) / 2 - down);
        to.addChild(cell);
        ++place;
        return cell;
    };
    if (troops.hasDragon) {
        if (const auto cell = next()) cell->showDragon(troops.dragonId, troops.friendShip.value_or(0));
    }
    if (troops.hasGeneral) {
        if (const auto cell = next()) cell->showHero(troops.generalId, troops.generalLevel.value_or(0));
    }
    for (const auto& soldiers : troops.soldiers) {
        if (const auto cell = next()) cell->showSoldiers(soldiers, troops.raceType);
    }
}
