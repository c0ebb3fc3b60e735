/*
 * Fills the rows of a fortress's troop list, which come in two kinds told apart by the row's
 * troops pointer: null gives the sum over the garrison, anything else one player's troops.
 * refreshCell keeps the row, switches the matching nodes on and hands over to showSum or
 * showTroops. An open row grows by its grid, so size and showTroops must go by the same constants.
 */
#include "game/CivFortress/CivFortressInfoCell.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Label.h"
#include "game/CivFortress/CivFortressController.h"
#include "game/utility/HeadPicture.h"
#include "host/GameClock.h"

namespace {

constexpr float kWidth = 640, kRow = 130, kGridLine = 100;

}  // namespace

std::string outOf(int number, int most) { return CC_ITOA(number) + "/" + CC_ITOA(most); }

// A closed row and the sum are 130 high; an open one adds 100 for each line of its grid, so two
// lines make 330.
Size CivFortressInfoRow::size() const {
    const int lines = troops && isOpen ? troops->lines() : 0;
    return {kWidth, kRow + kGridLine * static_cast<float>(lines)};
}

void CivFortressInfoCell::refreshCell(const CivFortressInfoRow& row) {
    row_ = row;
    ui->m_tipsNode->setVisible(!row.troops);
    ui->m_baseNode->setVisible(row.troops != nullptr);
    ui->m_renderBg->setVisible(row.troops && row.isOpen);
    ui->m_infoList->removeAllChildren();
    if (row.troops) showTroops(*row.troops);
    else showSum();
}

// The sum has nothing to open, so it takes no touch.
bool CivFortressInfoCell::onTouchBegan(float x, float y) { return row_.troops && isTouchInside(ui->m_arrow, x, y); }

void CivFortressInfoCell::showSum() const {
    constexpr float kGap = 6;
    const CivFortress& fortress = *row_.fortress;
    const CivFortressLevel* level = fortresses().getCivFortressXmlData(fortress.level);
    const int own = fortress.ownSoldiers(), allied = fortress.alliedSoldiers(), marches = fortress.alliedMarches();
    const int mostOwn = fortress.maxMarchSoldierCount, mostAllied = fortress.maxAidSoldierCount;
    const auto show = [&](Label* caption, Label* value, const char* text, const std::string& number) {
        caption->setString(getLang(text));
        value->setString(number);
        value->setPositionX(caption->getPositionX() + caption->getContentSize().width + kGap);
    };
    // Without a configured level there is no limit to show, and the count stands alone.
    show(ui->m_troopName1, ui->m_troopNum1, "310016",
         level ? outOf(marches, level->garrison_quantity) : std::to_string(marches));
    show(ui->m_troopName2, ui->m_troopNum2, "310034", outOf(own, mostOwn));
    show(ui->m_troopName3, ui->m_troopNum3, "310035", outOf(allied, mostAllied));
    show(ui->m_troopName4, ui->m_troopNum4, "310036", outOf(own + allied, mostOwn + mostAllied));
}

void CivFortressInfoCell::showTroops(const StationedTroops& troops) {
    constexpr float kHead = 95, kUploadedHead = 78, kClosed = 180, kOpen = 270;
    ui->m_headNode->removeAllChildren();
    addHead(ui->m_headNode, troops.pic, kHead);
    // This runs before the uploaded picture is loaded, so it moves just the heads from addHead to
    // the middle, 47.5 each way.
    for (const NodePtr& head : ui->m_headNode->getChildren()) head->setPosition(kHead / 2, kHead / 2);
    head_ = HFHeadImgNode::create();
    head_.load(ui->m_headNode, troops.uid, troops.picVer, kUploadedHead);
    ui->m_nameLabel->setString(troops.name);
    ui->m_soldierLabel->setString(getLang("108557") + ":" + CC_ITOA(troops.totalTroops));
    ui->m_statusTxt->setString(getLang(troops.arrivalTime < getWorldTime() ? "115351" : "115346"));
    ui->m_arrow->setRotation(row_.isOpen ? kOpen : kClosed);

    // What the row has beyond 130 is the grid's height: 0 when closed, 200 for two lines. The head
    // part is raised by it, which leaves the space underneath to the grid.
    const float grid = row_.size().height - kRow;
    ui->m_baseNode->setPositionY(grid);
    ui->m_infoList->setPositionY(grid);
    ui->m_renderBg->setContentSize({ui->m_renderBg->getContentSize().width, grid});
    if (row_.isOpen) addTroopsGrid(*ui->m_infoList, troops, kGridLine);
}
