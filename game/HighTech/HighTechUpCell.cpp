/*
 * Draws one requirement of a research as a row with an icon, a text, a mark for met or unmet and a
 * button that leads to a remedy. refreshCell() stores the condition and picks the show method for
 * its type; that method compares stock with need, and mark() turns its answer into colours and
 * button. onClickBtn() later branches on the same stored type. Rows may be refilled with another
 * type, so refreshCell() first resets what showResource() alone changes.
 */
#include "game/HighTech/HighTechUpCell.h"

#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/HighTech/HighTechController.h"
#include "game/HighTech/HighTechUpView.h"
#include "game/HighTech/ResearchQueue.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/FunBuildController.h"
#include "host/GameSettings.h"
#include "host/ImperialScene.h"
#include "host/LuaController.h"
#include "host/PopupViewController.h"
#include "host/ToolController.h"

namespace {

constexpr Color3 kBrown{84, 50, 3}, kRed{217, 15, 12}, kGreen{7, 202, 6};
/// Where the text of a row begins.
constexpr float kText = 56;

}  // namespace

void HighTechUpCell::onEnter() {
    scheduleInScene(
        [this](float) {
            // Only this kind of row changes by the second; the others wait for the popup to
            // refresh.
            if (data_.type == HighTechUpCellType::QUEUE) showQueue();
        },
        1);
}

void HighTechUpCell::refreshCell(const HighTechCondition& condition) {
    constexpr float kTitle = 275;
    data_ = condition;
    // showResource() lifts the title's width, moves it and fills the extra labels, so all of that
    // is undone before another type uses the cell.
    ui->m_titleLabel->setDimensions({kTitle, 0});
    ui->m_titleLabel->setPositionX(kText);
    for (Label* label : {ui->m_amountLabel, ui->m_realLabel, ui->m_reduceLabel}) label->setString("");
    ui->m_line->setVisible(false);
    switch (condition.type) {
        case HighTechUpCellType::QUEUE: return showQueue();
        case HighTechUpCellType::SCIENCE: return mark(showScience(), "103658");
        case HighTechUpCellType::BUILDING: return mark(showBuilding(), "103658");
        case HighTechUpCellType::RESOURCE: return mark(showResource(), "102153");
        case HighTechUpCellType::GOODS: return mark(showGoods(), "102153");
    }
}

void HighTechUpCell::mark(bool isMet, const char* button) {
    ui->m_yesSprite->setVisible(isMet);
    ui->m_noSprite->setVisible(!isMet);
    // A met row has no button, so onClickBtn() deals with unmet rows.
    ui->m_btn->setVisible(!isMet);
    ui->m_btnLabel->setString(isMet ? "" : getLang(button));
    ui->m_titleLabel->setColor(isMet ? kBrown : kRed);
}

void HighTechUpCell::showIcon(const std::string& picture) {
    constexpr float kSize = 40;
    // A queue row comes through here each second, so the old picture has to go or they would pile
    // up.
    ui->m_iconNode->removeAllChildren();
    addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(picture), kSize);
}

/// Stays empty once the research has ended, until the popup lists its rows anew.
void HighTechUpCell::showQueue() {
    showIcon("icon_time.png");
    const HighTechData* research = sciences().getCurResearchingHighTechData();
    const ResearchQueue queue = ResearchQueue::running();
    ui->m_titleLabel->setString(
        research ? getLang("146509", getLang(research->getName())) + " " + format_time(queue.left()) : "");
    // A running research is itself the unmet condition; once none runs, the row turns to met and
    // its button disappears.
    mark(!research, "104903");
}

bool HighTechUpCell::showScience() {
    const int level = static_cast<int>(data_.needed);
    const HighTechData* research = sciences().getScienceDataById(data_.id);
    // The needed level is shown as a share of that research's highest: level 3 of 8 reads 38%.
    ui->m_titleLabel->setString(getLang("146511") +
                                (research ? getLang(research->getName()) + " " + research->percent(level) : ""));
    showIcon(research ? research->getIconName() : "book.png");
    // An unknown research counts as unmet.
    return research && research->level >= level;
}

bool HighTechUpCell::showBuilding() {
    const int level = static_cast<int>(data_.needed), highest = GlobalData::MaxBuildLv();
    const std::string name = getLang(fieldOf(data_.id, "name")) + " ";
    // Levels beyond the ordinary maximum are shown as stars: with a maximum of 30, level 32 reads
    // as 2. hasBuilding() below still gets the 32.
    ui->m_titleLabel->setString(name + (level > highest ? getLang("160001") + " " + std::to_string(level - highest)
                                                        : getLang("102272", level)));
    showIcon(fieldOf(data_.id, "pic") + "_2.png");
    return HighTechData::hasBuilding(Value(data_.id).integer(), level);
}

/// What the player has, what is needed on other days, and what is needed now.
bool HighTechUpCell::showResource() {
    constexpr float kGap = 8;
    const int kind = Value(data_.id).integer();
    const double held = CCCommonUtilsForLua::getCurResourceByType(kind), usual = data_.neededWithoutLuckyDay;
    const bool isMet = held >= data_.needed, isReduced = usual != data_.needed;
    showIcon(CCCommonUtilsForLua::getResourceIconByType(kind));
    // Without a fixed width, getContentSize() below measures the text itself, which the placing of
    // the other labels relies on.
    ui->m_titleLabel->setDimensions({0, 0});
    ui->m_titleLabel->setString(CC_CMDITOA(held) + "/");
    ui->m_amountLabel->setString(CC_CMDITOA(usual));
    ui->m_realLabel->setString(isReduced ? CC_CMDITOA(data_.needed) : "");
    ui->m_realLabel->setColor(isMet ? kGreen : kRed);
    // For 1000 usual and 800 needed this reads -20%; fractions are cut. The test also keeps the
    // divisor above zero.
    if (usual > data_.needed)
        ui->m_reduceLabel->setString("-" + numberText(std::floor(portion(100, usual - data_.needed, usual))) + "%");

    // They keep their order where one reads from the right.
    const float first = ui->m_titleLabel->getContentSize().width, second = ui->m_amountLabel->getContentSize().width;
    // The gap before the lowered price is counted in, so both vanish together when nothing is
    // reduced.
    const float third = isReduced ? kGap + ui->m_realLabel->getContentSize().width : 0;
    const bool isFlip = CCCommonUtilsForLua::isFlip();
    // With widths 60, 40 and 30 the labels begin at 0, 60 and 108 past kText. Flipped, they begin
    // at 78, 38 and 0, so the lowered price stands leftmost.
    ui->m_titleLabel->setPositionX(kText + (isFlip ? third + second : 0));
    ui->m_amountLabel->setPositionX(kText + (isFlip ? third : first));
    ui->m_realLabel->setPositionX(kText + (isFlip ? 0 : first + second + kGap));
    ui->m_line->setVisible(isReduced);
    // The line strikes out the usual amount, so it takes that label's final position and width.
    ui->m_line->setPositionX(ui->m_amountLabel->getPositionX());
    ui->m_line->setContentSize(second, ui->m_line->getContentSize().height);
    return isMet;
}

bool HighTechUpCell::showGoods() {
    const ToolInfo item = ToolController::getToolInfoByIdForLua(data_.id);
    ui->m_titleLabel->setString(item.getName() + "  " + CC_CMDITOA(item.getCNT()) + "/" + CC_CMDITOA(data_.needed));
    showIcon(item.get<std::string>("icon") + ".png");
    return item.getCNT() >= data_.needed;
}

void HighTechUpCell::onClickBtn() {
    switch (data_.type) {
        case HighTechUpCellType::QUEUE: return ResearchQueue::askToFinish(getLang("146508"));
        case HighTechUpCellType::SCIENCE: return goToScience();
        case HighTechUpCellType::BUILDING: return goToBuilding();
        case HighTechUpCellType::RESOURCE: return getResource();
        case HighTechUpCellType::GOODS: openDialog("ItemGetMethodView", {data_.id}); return;
    }
}

/// The popup of that research takes the place of this one.
void HighTechUpCell::goToScience() const {
    // Made before the present popup is removed: if it can't be, that one stays open, and data_ is
    // read while this cell is surely still there.
    const auto next = HighTechUpView::create(data_.id);
    if (!next) return;
    PopupViewController::removeLastPopupView();
    PopupViewController::addPopupView(next);
}

void HighTechUpCell::goToBuilding() const {
    const auto city = host::ImperialScene::getInstance();
    if (!city) return;
    const int building = FunBuildController::getMaxLvBuildByType(Value(data_.id).integer());
    // Without such a building there is nowhere to go, so a hint appears and the popup stays.
    if (building <= 0) return CCCommonUtilsForLua::flyHint(getLang("133250"));
    city.onMoveToBuildAndPlay(building);
    PopupViewController::removeAllPopupView();
}

/// The popup comes back with the screen below it.
void HighTechUpCell::getResource() const {
    const int kind = Value(data_.id).integer();
    // Both values from data_ are taken before the popup is removed, as this cell may go with it.
    sciences().cachedUpHighTechId = data_.scienceId;
    PopupViewController::removeLastPopupView();
    if (CCCommonUtilsForLua::isTestPlatformAndServer("use_res_tool_ui")) openFull("UseResToolView", {kind});
    else LuaController::openPopViewInLua({{"name", "UseResToolView"}, {"priceType", kind}});
}
