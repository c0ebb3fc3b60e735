/*
 * Builds the rows that list the player's troops: formation buttons, titles with totals, cells for
 * soldiers and traps, and the marches with their soldiers. Each create loads a layout, returns
 * nothing if that fails, and fills it once from the current game data, so changed numbers need a
 * new row. A tap on a soldier's cell opens the details, while a tap on a march's title only posts
 * its uuid and leaves the rest to the listener.
 */
#include "game/soldier/NewTroopsRows.h"

#include <algorithm>
#include <array>

#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/Glory6/Glory6Manager.h"
#include "game/soldier/soldierConst.h"
#include "game/utility/DeviceSize.h"
#include "host/ActivityController.h"
#include "host/ArmyController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/DBXMLManager.h"
#include "host/FunBuildController.h"
#include "host/GameClock.h"
#include "host/LuaController.h"
#include "host/MarchInfo.h"
#include "host/PlayerInfo.h"
#include "host/ServerInfo.h"
#include "host/SoldierIconCell.h"
#include "host/VipUtil.h"

namespace {

// As many as the layout has buttons for, so formationCount must not tell more.
constexpr int kMostFormations = 5;
/// Ids of soldiers; the last hundred of them are drawn smaller.
constexpr int kFirstSoldier = 107000, kFirstLargeSoldier = 107300, kAfterSoldiers = 107400;
// The sheet with the heads, which a march cell loads in create and gives back in onCleanup.
constexpr int kHeadSheets = 204;

constexpr std::array troops_roman = {"I",   "II",   "III",   "IV",   "V",   "VI",   "VII",   "VIII",   "IX",   "X",
                                     "XI",  "XII",  "XIII",  "XIV",  "XV",  "XVI",  "XVII",  "XVIII",  "XIX",  "XX",
                                     "XXI", "XXII", "XXIII", "XXIV", "XXV", "XXVI", "XXVII", "XXVIII", "XXIX", "XXX"};

std::string roman(int level) { return troops_roman[std::clamp(level, 1, static_cast<int>(troops_roman.size())) - 1]; }

/// Writes a number behind its caption.
void write(Label* caption, const std::string& text, Label* number, const std::string& value) {
    const float apart = sized(10, 20);
    caption->setString(text);
    number->setString(value);
    // Has to follow the caption's text, whose width it uses. A caption at 20 that is 100 wide, at
    // scale 0.5 and with a gap of 10, puts the number at 80.
    number->setPositionX(caption->getPositionX() + caption->getContentSize().width * caption->getScaleX() + apart);
}

double woundedCount() {
    double wounded = 0;
    // The wounded of a kind are what its entry in the list of treatment holds as dead.
    for (const auto& [id, kind] : ArmyInfo::treatList()) wounded += static_cast<double>(ArmyInfo(kind).dead());
    return wounded;
}

double hospitalCapacity() {
    const double beds = ArmyController::getMaxNumByType(ArmyController::TREAT_ARMY);
    if (host::ActivityController::isInNewThroneBattle()) {
        // Stored before the percentage is read further down, which would otherwise still be the
        // earlier one.
        MarchInfo::setDragonPlayoffHospitalAddition(host::ActivityController::getHealEff());
    }
    if (GlobalData::serverType() == SERVER_DRAGON_BATTLE_GLOBAL) {
        // On this server the addition is a number of beds and not a percentage; one below 0 counts
        // as none.
        return beds + std::max(0.0, MarchInfo::worldcupHospitalAdditionNum());
    }
    const double percent = MarchInfo::dragonPlayoffHospitalAddition();
    return percent > 0 ? portion(beds, percent) : beds;
}

}  // namespace

int NewTroopsBtn::formationCount() {
    constexpr int kFromCityLevel = 2, kFormations = 2, kFirstSvipRow = 7010;
    // The city gives two formations from level 2 on, and none before.
    double count = FunBuildController::getMainCityLv() >= kFromCityLevel ? kFormations : 0;
    const PlayerInfo player = GlobalData::playerInfo();
    // The level alone is not enough: the time of the membership must still be running.
    if (VipUtil::isSVIP() && player.SVIPLevel() > 0 && player.vipEndTime() > getWorldTime()) {
        // Each level has its own row, beginning with 1 at 7010, so level 3 reads 7012.
        const int row = kFirstSvipRow + player.SVIPLevel() - 1;
        count += std::max(0.0, tonumber(fieldOf(row, "troop")));
    }
    // Two from the city and four from the row would make six, of which five are left.
    return static_cast<int>(std::min<double>(count, kMostFormations));
}

std::shared_ptr<NewTroopsBtn> NewTroopsBtn::create() {
    constexpr float kApart = 60;
    auto row = std::make_shared<NewTroopsBtn>();
    if (!NewTroopsBtn_lua_ui::create(*row)) return nullptr;
    auto& ui = *row->ui;
    // Without formations in the game the count is 0, which hides the buttons and the node around
    // them.
    const int count = ArmyInfo::hasFormations() ? formationCount() : 0;
    ui.m_formationNode->setVisible(count > 0);
    int number = 0;
    for (Button* button : {ui.m_formation1, ui.m_formation2, ui.m_formation3, ui.m_formation4, ui.m_formation5}) {
        ++number;
        button->setVisible(number <= count);
        // The last visible button stands at 0 and the others to its left: three of them are at
        // -120, -60 and 0.
        button->setPositionX(static_cast<float>(number - count) * kApart);
    }
    return row;
}

void NewTroopsBtn::open(int formation) {
    LuaController::openPopViewInLua({{"name", "MarchFormationView"}, {"index", std::to_string(formation)}});
}

std::shared_ptr<NewTroopsArmyTitle> NewTroopsArmyTitle::create() {
    auto row = std::make_shared<NewTroopsArmyTitle>();
    if (!NewTroopsArmyTitle_lua_ui::create(*row)) return nullptr;
    auto& ui = *row->ui;
    const int marches = MarchInfo::maxCount();
    // When more marches are out than the limit allows, none is idle, rather than a number below 0.
    const int idle = std::max(0, marches - MarchInfo::currentCount());
    write(ui.m_armyLabel, getLang("102149"), ui.m_armyNum, CC_CMDITOA(ArmyController::getTotalArmyMan()));
    write(ui.m_marchLabel, getLang("102141"), ui.m_marchNum, CC_ITOA(idle) + "/" + CC_ITOA(marches));
    write(ui.m_foodSpdLabel, getLang("102125"), ui.m_foodSpd, CC_ITOA_K(ArmyController::getTotalUpKeep()) + "/h");
    write(ui.m_woundedLabel, getLang("102186"), ui.m_woundedNum,
          CC_CMDITOA(woundedCount()) + "/" + CC_CMDITOA(hospitalCapacity()));
    const std::string weakened = glory().getArmyWeakMsg();
    ui.m_weakLabel->setString(weakened);
    constexpr float kHalfLine = 15;
    // With no weakness to tell, that line is empty, and the numbers shift by half a line.
    if (weakened.empty()) ui.m_numbersNode->setPositionY(-kHalfLine);
    const double free = ArmyController::getTotalFree();
    ui.m_myTroopLabel->setString(free > 0 ? getLang("103694") + " " + CC_CMDITOA(free) : getLang("103695"));
    return row;
}

std::shared_ptr<NewTroopsTrapTitle> NewTroopsTrapTitle::create() {
    auto row = std::make_shared<NewTroopsTrapTitle>();
    if (!NewTroopsTrapTitle_lua_ui::create(*row)) return nullptr;
    const double traps = ArmyController::getTotalFortNum();
    write(row->ui->m_trapLabel, getLang("102185"), row->ui->m_trapNum,
          CC_CMDITOA(traps) + "/" + CC_CMDITOA(ArmyController::getMaxNumByType(ArmyController::FORT)));
    row->ui->m_tipLabel->setString(traps <= 0 ? getLang("103696") : "");
    return row;
}

std::shared_ptr<NewTroopsCell> NewTroopsCell::create(int id) {
    constexpr float kRoomForCount = 100;
    auto cell = std::make_shared<NewTroopsCell>();
    if (!NewTroopsCell_lua_ui::create(*cell)) return nullptr;
    // The cell doesn't keep a touch to itself, so a list around it can still be dragged.
    cell->setSwallowsTouches(false);
    cell->id_ = id;
    // Ids from 107000 to 107399 are soldiers; whatever lies outside is looked up as a trap.
    if (id >= kFirstSoldier && id < kAfterSoldiers) {
        cell->showTroop();
    } else {
        cell->showTrap();
    }
    // Comes after the number is written, as the scale depends on its width.
    setMaxScaleXByWidth(cell->ui->m_numLabel, kRoomForCount);
    return cell;
}

void NewTroopsCell::showTroop() {
    constexpr float kSize = 200, kLargeSize = 190;
    const ArmyInfo info = ArmyInfo::byId(id_);
    // An unknown soldier leaves the cell with the layout's own texts and no icon.
    if (!info) return;
    const float size = id_ >= kFirstLargeSoldier ? kLargeSize : kSize;
    if (const auto icon =
            SoldierIconCell::create(info.getBodyIcon(), size, id_, ArmyController::getStarlvById(id_), false)) {
        ui->m_iconNode->addChild(icon);
    }
    ui->m_numLabel->setString(CC_ITOA(info.free()));
    // The stored level counts from 0, so a soldier of level 0 shows I.
    ui->m_levelLabel->setString(roman(info.armyLevel() + 1));
}

void NewTroopsCell::showTrap() {
    constexpr float kSize = 170;
    constexpr int kLevels = 10;
    // Traps are kept in a list of their own, with the id as text for the key.
    const ArmyInfo info(ArmyInfo::fortList()[std::to_string(id_)]);
    if (!info) return;
    if (const auto picture = CCLoadSprite::createSprite(info.getBodyIcon())) {
        CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kSize, true);
        ui->m_iconNode->addChild(picture);
    }
    ui->m_numLabel->setString(CC_CMDITOA(info.free()));
    // A trap's level is the last digit of its id and one more: an id that ends in 3 shows IV.
    ui->m_levelLabel->setString(roman(id_ % kLevels + 1));
}

bool NewTroopsCell::onTouchBegan(float x, float y) {
    // With a guide key set, the cell takes no touch, and so no tap follows.
    return guideKey.empty() && ui->m_touchNode->isPointInside({x, y});
}

void NewTroopsCell::onTap(float x, float y) {
    // The finger may have moved since the touch began, so the place is tested again.
    if (isTouchInside(ui->m_touchNode, x, y)) showDetails();
}

void NewTroopsCell::showDetails() const {
    // The soldier names the type of his building, and that type's row names the soldiers it opens,
    // which the dialog gets as its list. If either is empty, no dialog opens.
    const ArmyInfo info = ArmyInfo::byId(id_);
    const std::string type = info.getBuildId();
    if (type.empty()) return;
    const auto openArms = FunBuildInfo::create(DBXMLManager::getObjectByKey(type)).open_arms();
    if (openArms.empty()) return;
    // Of several buildings of this type, the dialog gets the one with the highest level.
    const int building = FunBuildController::getMaxLvBuildByType(Value(type).integer());
    openDialog("SoldierMoreInfoView", {info, building, ArmyController::getCreateSoldierIds(openArms), false});
}

std::shared_ptr<NewTroopsMarchTitle> NewTroopsMarchTitle::create(int position, double troops, const std::string& uuid) {
    auto row = std::make_shared<NewTroopsMarchTitle>();
    if (!NewTroopsMarchTitle_lua_ui::create(*row)) return nullptr;
    row->setSwallowsTouches(false);
    row->uuid_ = uuid;
    // Positions count from 0, the marches on the screen from 1.
    row->ui->m_trapLabel->setString(getLang("103657", position + 1));
    row->ui->m_trapNum->setString(CC_CMDITOA(troops));
    return row;
}

void NewTroopsMarchTitle::setRotate() {
    constexpr float kDown = 90;
    // There is no turn back: a title built anew has its arrow as the layout draws it.
    ui->m_arrow->setRotation(kDown);
}

bool NewTroopsMarchTitle::onTouchBegan(float x, float y) { return ui->m_touchNode->isPointInside({x, y}); }

void NewTroopsMarchTitle::onTap(float, float) {
    // The uuid tells the listener which of the titles was tapped, since they all post the same
    // message.
    CCSafeNotificationCenter::postNotification(MSG_OUT_TRAP_TITLE_TOUCH, uuid_);
}

std::shared_ptr<NewTroopsMarchCell> NewTroopsMarchCell::create(int armyId, double count) {
    auto cell = std::make_shared<NewTroopsMarchCell>();
    // Loaded before the head's picture is created below.
    CCLoadSprite::doResourceByCommonIndex(kHeadSheets, true);
    if (!NewTroopsMarchCell_lua_ui::create(*cell)) return nullptr;
    cell->ui->m_numLabel->setString(CC_CMDITOA(count));
    const ArmyInfo info = ArmyInfo::byId(armyId);
    // For an unknown soldier the count is still shown, without a head or a level.
    if (!info) return cell;
    cell->ui->m_iconNode->addChild(CCLoadSprite::createSprite(info.getHeadIcon()));
    cell->ui->m_levelLabel->setString(roman(info.armyLevel() + 1));
    return cell;
}

// The counterpart of the load in create; the two have to stay in pairs.
void NewTroopsMarchCell::onCleanup() { CCLoadSprite::doResourceByCommonIndex(kHeadSheets, false); }
