#include "game/CivFortress/CivFortressInfoCell.h"

#include <array>
#include <cstdio>
#include <string>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "YuanJunSoldierCell_lua_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/CivFortress/CivFortressController.h"
#include "game/hero/HeroManager.h"
#include "game/utility/HeadPicture.h"
#include "host/ArmyController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/GameClock.h"
#include "host/SoldierIconCell.h"

namespace {

constexpr float kWidth = 640, kRow = 130, kGridLine = 100, kGridColumn = 320;

int linesOf(const CivFortressTroops& troops) { return (troops.entries() + 1) / 2; }

std::string outOf(int number, int most) { return std::to_string(number) + "/" + std::to_string(most); }
std::string fieldOf(const std::string& id, std::string_view name) { return CCCommonUtilsForLua::getPropById(id, name); }

/// A dragon, a hero or a kind of soldier among a player's troops.
class YuanJunSoldierCell_lua : public Layer {
public:
    static std::shared_ptr<YuanJunSoldierCell_lua> create() {
        auto cell = std::make_shared<YuanJunSoldierCell_lua>();
        return YuanJunSoldierCell_lua_ui::create(*cell) ? cell : nullptr;
    }

    void showDragon(const std::string& id, double friendShip) const {
        constexpr float kScale = 0.7F;
        const std::string base = fieldOf(id, "base_id");
        const double whole = tonumber(fieldOf(id, "friendship"));
        std::array<char, 32> share{};
        std::snprintf(share.data(), share.size(), "%.14g%%", whole > 0 ? friendShip * 100 / whole : 0);
        show(getLang(fieldOf(base, "name")), getLang("164330", share.data()), "Lv." + fieldOf(id, "level"));
        addIcon(CCLoadSprite::createSprite(fieldOf(base, "head_icon") + ".png"), kScale, 0);
    }

    void showHero(const std::string& id, int level) const {
        constexpr float kScale = 0.6F, kLower = -40;
        show(getLang(fieldOf(id, "title")), getLang(fieldOf(id, "name")), "Lv." + std::to_string(level));
        addIcon(HeroManager::createHeroHead(id), kScale, kLower);
    }

    void showSoldiers(const CivFortressTroops::Soldiers& soldiers, int race) const {
        constexpr float kIcon = 88, kBadge = 0.7F, kCorner = 28;
        constexpr int kLevels = 100;
        show(ArmyController::getArmyNameById(soldiers.armyId, race), CC_CMDITOA(soldiers.count), "");
        addIcon(SoldierIconCell::create(ArmyController::getArmyIconById(soldiers.armyId, race), kIcon, soldiers.armyId, soldiers.star), 1, 0);
        const int level = Value(soldiers.armyId).integer() % kLevels + 1;
        const NodePtr badge = CCLoadSprite::createSprite("Roman_" + std::to_string(level) + ".png");
        addIcon(badge, kBadge, -kCorner);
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
        if (!icon) return;
        icon->setScale(scale);
        icon->setPosition(0, y);
        ui->m_icon->addChild(icon);
    }
};

}  // namespace

Size CivFortressInfoRow::size() const {
    const int lines = troops && isOpen ? linesOf(*troops) : 0;
    return {kWidth, kRow + kGridLine * static_cast<float>(lines)};
}

std::shared_ptr<CivFortressInfoCell> CivFortressInfoCell::create(int) {
    auto cell = std::make_shared<CivFortressInfoCell>();
    return CivFortreessInfoCell_ui::create(*cell) ? cell : nullptr;
}

void CivFortressInfoCell::refreshCell(const CivFortressInfoRow& row, int) {
    row_ = row;
    ui->m_tipsNode->setVisible(!row.troops);
    ui->m_baseNode->setVisible(row.troops != nullptr);
    ui->m_renderBg->setVisible(row.troops && row.isOpen);
    ui->m_infoList->removeAllChildren();
    if (row.troops) showTroops(*row.troops);
    else showSum();
}

void CivFortressInfoCell::showSum() const {
    constexpr float kGap = 6;
    const CivFortress& fortress = *row_.fortress;
    const CivFortressLevel* level = CivFortressController::getInstance().getCivFortressXmlData(fortress.level);
    const int own = fortress.ownSoldiers(), allied = fortress.alliedSoldiers(), marches = fortress.alliedMarches();
    const int mostOwn = fortress.maxMarchSoldierCount, mostAllied = fortress.maxAidSoldierCount;
    const auto show = [&](Label* caption, Label* value, const char* text, const std::string& number) {
        caption->setString(getLang(text));
        value->setString(number);
        value->setPositionX(caption->getPositionX() + caption->getContentSize().width + kGap);
    };
    show(ui->m_troopName1, ui->m_troopNum1, "310016", level ? outOf(marches, level->garrison_quantity) : std::to_string(marches));
    show(ui->m_troopName2, ui->m_troopNum2, "310034", outOf(own, mostOwn));
    show(ui->m_troopName3, ui->m_troopNum3, "310035", outOf(allied, mostAllied));
    show(ui->m_troopName4, ui->m_troopNum4, "310036", outOf(own + allied, mostOwn + mostAllied));
}

void CivFortressInfoCell::showTroops(const CivFortressTroops& troops) {
    constexpr float kHead = 95, kUploadedHead = 78, kClosed = 180, kOpen = 270;
    ui->m_headNode->removeAllChildren();
    addHead(ui->m_headNode, troops.pic, kHead);
    for (const NodePtr& head : ui->m_headNode->getChildren()) head->setPosition(kHead / 2, kHead / 2);
    head_ = HFHeadImgNode::create();
    head_.load(ui->m_headNode, troops.uid, troops.picVer, kUploadedHead);
    ui->m_nameLabel->setString(troops.name);
    ui->m_soldierLabel->setString(getLang("108557") + ":" + std::to_string(troops.totalTroops));
    ui->m_statusTxt->setString(getLang(troops.arrivalTime < GlobalData::getWorldTime() ? "115351" : "115346"));
    ui->m_arrow->setRotation(row_.isOpen ? kOpen : kClosed);

    const float grid = row_.size().height - kRow;
    ui->m_baseNode->setPositionY(grid);
    ui->m_infoList->setPositionY(grid);
    ui->m_renderBg->setContentSize({ui->m_renderBg->getContentSize().width, grid});
    if (row_.isOpen) fillGrid(troops);
}

void CivFortressInfoCell::fillGrid(const CivFortressTroops& troops) const {
    constexpr float kMargin = 14;
    int place = 0;
    const auto next = [&]() -> std::shared_ptr<YuanJunSoldierCell_lua> {
        auto cell = YuanJunSoldierCell_lua::create();
        if (!cell) return nullptr;
        cell->setPosition(kMargin + kGridColumn * static_cast<float>(place % 2), -kGridLine * static_cast<float>(place / 2 + 1));
        ui->m_infoList->addChild(cell);
        ++place;
        return cell;
    };
    if (!troops.dragonId.empty()) {
        if (const auto cell = next()) cell->showDragon(troops.dragonId, troops.friendShip);
    }
    if (!troops.generalId.empty()) {
        if (const auto cell = next()) cell->showHero(troops.generalId, troops.generalLevel);
    }
    for (const auto& soldiers : troops.soldiers) {
        if (const auto cell = next()) cell->showSoldiers(soldiers, troops.raceType);
    }
}
