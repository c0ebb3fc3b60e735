// What the castle brings in: the income of each basic resource and what the troops eat.
#include <cmath>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "MainCityView02_Lua_ui.h"
#include "ResInfoCell_Lua_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/city/CityIncome.h"
#include "game/utility/StackedRows.h"
#include "host/ArmyController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/FunBuildController.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/ResourceType.h"

// Builds a titled list with one row for each of four resources, in the order of kResources. The
// view sets up its rows once, in create; after that each row looks after itself, reading its
// income again whenever the city's resources change. A row shows either an income or the castle
// level that unlocks it, and the food row has a second line for the upkeep of the troops. A tap on
// an unlocked row opens a Lua popup with details for that building and resource.
class MainCityView : public PopupBaseView {
public:
    /// Nothing without a building.
    static std::shared_ptr<MainCityView> create(int buildId);

    std::shared_ptr<MainCityView02_Lua_ui> ui;

private:
    void showTitle();

    int m_buildId = 0;
};

/// One resource: its income in an hour, or the castle level from which it is there.
class ResInfoCell : public Layer {
public:
    static std::shared_ptr<ResInfoCell> create(int type, int buildId);

    /// Taps count only inside this node.
    void setTouchNode(Node* node) { m_touchNode = node; }
    void updateInfo();
    void onClickMoreBtn();

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(float x, float y) override;
    // Only the vertical way counts, because the list scrolls that way: a finger that moved 20 or
    // more up or down was dragging.
    bool isTap(const Touch& touch) const override { return std::fabs(touch.way().y) < 20; }
    void onTap(float x, float y) override;

    std::shared_ptr<ResInfoCell_Lua_ui> ui;

private:
    void showUpkeep();

    int m_type = 0;
    int m_buildId = 0;
    // Not owned; create in MainCityView sets it to the list right after making the row.
    Node* m_touchNode = nullptr;
};

namespace {

constexpr int kResources[] = {WorldResourceType::Wood, WorldResourceType::Food, WorldResourceType::Iron,
                              WorldResourceType::Stone};

// Puts the node at the right end of the one before, taking its position as the left end: at 100,
// with width 60 and scale 0.5, the next starts at 130. The text before must be set first, since it
// decides the width.
void placeAfter(Node* node, const Node* before) {
    node->setPositionX(before->getPositionX() + before->getContentSize().width * before->getScaleX());
}

const ScreenRows screens{{"MainCityView", creates<&MainCityView::create>, {FUN_BUILD_MAIN_CITY_ID}, Shown::Full}};

}  // namespace

std::shared_ptr<MainCityView> MainCityView::create(int buildId) {
    if (buildId == 0) return nullptr;
    auto view = std::make_shared<MainCityView>();
    if (!MainCityView02_Lua_ui::create(*view)) return nullptr;
    // Must come before showTitle, which looks the building up by this id.
    view->m_buildId = buildId;
    CCCommonUtilsForLua::makeBatchBG(view->ui->m_bgNode);
    view->showTitle();

    ScrollView* list = view->ui->m_infoList;
    std::vector<NodePtr> rows;
    for (const int resource : kResources) {
        const auto row = ResInfoCell::create(resource, buildId);
        // A row that cannot be built is left out and the others still appear.
        if (!row) continue;
        // Rows scrolled out of the list's window must not answer to touches there.
        row->setTouchNode(list);
        rows.push_back(row);
    }
    stackRows(*list, rows);
    // Asked after stacking, when the rows are in the list; a list that fits its window stays
    // still.
    list->setDragEnabled(list->getScrollSize().height > list->getViewSize().height);
    return view;
}

void MainCityView::showTitle() {
    const FunBuildInfo building = FunBuildController::getFunbuildForLua(m_buildId);
    // Stars replace the level in the title only when this building type can have them, the feature
    // is open and the building has at least one.
    const bool hasStars = FunBuildController::checkOpenUpstar(building.type()) &&
                          FunBuildController::building_Miracle_open() && building.starNum() >= 1;
    const std::string rank =
        hasStars ? getLang("160001") + " " + CC_ITOA(building.starNum()) : getLang("102272", building.level());
    setTitleName(getLang(building.name()) + " " + rank);
}

std::shared_ptr<ResInfoCell> ResInfoCell::create(int type, int buildId) {
    auto row = std::make_shared<ResInfoCell>();
    if (!ResInfoCell_Lua_ui::create(*row)) return nullptr;
    row->m_type = type;
    row->m_buildId = buildId;
    // Lets the touch through to the list as well, so a drag that starts on a row can still scroll.
    row->setSwallowsTouches(false);
    if (const auto icon = CCLoadSprite::createSprite(CCCommonUtilsForLua::getResourceIconByType(type))) {
        CCCommonUtilsForLua::setSpriteMaxSize(icon.get(), 80, true);
        row->ui->m_iconNode->addChild(icon);
    }
    row->updateInfo();
    return row;
}

void ResInfoCell::onEnter() {
    setTouchEnabled(true);
    CCSafeNotificationCenter::observe(this, MSG_CITY_RESOURCES_UPDATE, [this] { updateInfo(); });
}

void ResInfoCell::onExit() { setTouchEnabled(false); }

void ResInfoCell::updateInfo() {
    const std::string name = CCCommonUtilsForLua::getResourceNameByType(m_type);
    const bool locked = isIncomeLocked(m_type);
    ui->m_info1TitleLabel->setString(getLang("102134", name));
    ui->m_info2TitleLabel->setString(getLang("102125"));
    ui->m_info3Label->setString("/h");
    ui->m_info5Label->setString("/h");
    ui->m_lockNameLabel->setString(name);
    ui->m_info1Node->setVisible(!locked);
    // Hidden on every update; showUpkeep below turns it back on, for food alone.
    ui->m_info2Node->setVisible(false);
    ui->m_lockNode->setVisible(locked);
    if (locked) {
        ui->m_lockInfoLabel->setString(getLang("102299", incomeUnlockLevel(m_type)));
        return;
    }
    if (m_type == WorldResourceType::Food) showUpkeep();
    ui->m_info1Label->setString(CC_CMDITOA(cityIncome(m_type)));
    ui->m_info2Label->setString("");
    // The labels form a chain from left to right, so these calls must follow the new texts and
    // keep their order. A longer number then pushes the unit along.
    placeAfter(ui->m_info2Label, ui->m_info1Label);
    placeAfter(ui->m_info3Label, ui->m_info2Label);
}

void ResInfoCell::showUpkeep() {
    constexpr float kApart = 20;
    // Shown with the sign turned, as a loss beside the income, which does not have the upkeep
    // taken off.
    ui->m_info4Label->setString(CC_CMDITOA(-ArmyController::getTotalUpKeep()));
    placeAfter(ui->m_info5Label, ui->m_info4Label);
    ui->m_info2Node->setVisible(true);
    // The single line makes room for two: income 20 above the middle, upkeep 20 below.
    ui->m_info1Node->setPositionY(kApart);
    ui->m_info2Node->setPositionY(-kApart);
}

bool ResInfoCell::onTouchBegan(float x, float y) {
    return isTouchInside(m_touchNode, x, y) && isTouchInside(ui->m_mianNode, x, y);
}

void ResInfoCell::onTap(float, float) { onClickMoreBtn(); }

void ResInfoCell::onClickMoreBtn() {
    // A locked row has no income to explain, so the tap ends here.
    if (isIncomeLocked(m_type)) return;
    LuaController::openPopViewInLua(
        {{"name", "MainCityMoreView"}, {"m_buildId", CC_ITOA(m_buildId)}, {"m_type", CC_ITOA(m_type)}});
}
