// The ten places around a server's miracle, and the way to each.
#include <cmath>
#include <string>
#include <vector>

#include "CenterAreaListCell_ui.h"
#include "CenterAreaListPopUpView_ui.h"
#include "CenterAreaListView_ui.h"
#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/LuaController.h"
#include "host/SceneController.h"
#include "host/ServerInfo.h"
#include "host/WorldController.h"

namespace {

// One place as the list and the popup show it. A place without coordinates keeps x at 0 and counts
// as unknown.
struct CenterArea {
    std::string name;
    std::string icon = {};
    int x = 0;
    int y = 0;

    // Only x decides; y is not looked at.
    bool isKnown() const { return x > 0; }
    std::string place() const { return !isKnown() ? "" : "X:" + std::to_string(x) + "  Y:" + std::to_string(y); }
};

/// Always ten: those that the configuration doesn't tell of have a number alone.
std::vector<CenterArea> centerAreas() {
    constexpr std::size_t kAreas = 10;
    std::vector<CenterArea> areas;
    for (const auto& [id, row] : getGroupByKey("center_area").records()) {
        // The places keep the order of the configuration group; the id of a row is not used.
        areas.push_back({row.text("name"), row.text("icon"), row.integer("x"), row.integer("y")});
    }
    while (areas.size() < kAreas) areas.push_back({std::to_string(areas.size() + 1), ""});
    // Cuts what goes beyond ten. With eight configured rows the loop before has added "9" and "10"
    // instead.
    areas.resize(kAreas);
    return areas;
}

/// The server has told of its places.
constexpr Notification kCenterAreasTold{"centerArea_get_data"};

}  // namespace

class CenterAreaListCell : public TableViewCell {
public:
    void refreshCell(const CenterArea& area) const {
        constexpr float kIcon = 62;
        ui->m_nameLabel->setString(getLang(area.name));
        ui->m_placeLabel->setString(area.place());
        // The cell may have shown another place before, whose picture would otherwise stay beneath
        // the new one.
        ui->m_iconNode->removeAllChildren();
        addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(area.icon), kIcon);
    }

    bool onTouchBegan(float x, float y) override { return isTouchInside(ui->m_hintBGNode, x, y); }
    // The finger may move up to 10 points along each axis and has to end on the background node,
    // not just anywhere in the cell.
    bool isTap(const Touch& touch) const override {
        return std::fabs(touch.way().x) <= 10 && std::fabs(touch.way().y) <= 10 &&
               isTouchInside(ui->m_hintBGNode, touch.location.x, touch.location.y);
    }
    // Only the index is handed over. The popup builds the same list from the configuration and
    // finds the place there.
    void onTap(float, float) override { openDialog("CenterAreaListPopUpView", {getIdx()}); }

    std::shared_ptr<CenterAreaListCell_ui> ui;
};

class CenterAreaListView : public PopupBaseView {
public:
    /// Every server has the same places.
    static std::shared_ptr<CenterAreaListView> create(int /*serverId*/) {
        auto view = std::make_shared<CenterAreaListView>();
        // Loads the layout, which the calls below need through `ui`; without it there is no view.
        if (!CenterAreaListView_ui::create(*view)) return nullptr;
        view->setTitleName(getLang("center_area_title"));
        // Shows at once what the configuration already has; places told later come in through the
        // notification.
        view->showAreas();
        return view;
    }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, kCenterAreasTold, [this] { showAreas(); });
    }
    void onTipBtnClick() { LuaController::showFAQ("45251"); }

    std::shared_ptr<CenterAreaListView_ui> ui;

private:
    // Builds the list anew from the configuration each time, so a notification needs to carry no
    // data.
    void showAreas() const { ui->setTableViewDataSource<CenterAreaListCell>(ui->m_infoList, centerAreas()); }
};

class CenterAreaListPopUpView : public PanelPopup {
public:
    /// The place by its number in the list.
    static std::shared_ptr<CenterAreaListPopUpView> create(int number) {
        const std::vector<CenterArea> areas = centerAreas();
        auto view = std::make_shared<CenterAreaListPopUpView>();
        if (!CenterAreaListPopUpView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        // The remainder keeps the index inside the list whatever number comes in: 3 is the fourth
        // place, and 12 becomes 2, the third.
        view->area_ = areas[static_cast<std::size_t>(number) % areas.size()];
        view->watchOutside(view->ui->m_bg, Closes::ReleasedOutside);
        view->ui->m_titleLabel->setString(getLang(view->area_.name));
        view->ui->m_placeLabel->setString(view->area_.place());
        // An unknown place has no coordinates to go to, so its button stays off.
        view->ui->m_intoBtn->setEnabled(view->area_.isKnown());
        return view;
    }

    void onListClick() { closeSelf(); }
    // On the neutral server this goes to the tile of the place; elsewhere it shows a hint and the
    // popup stays open.
    void onIntoClick() {
        // The areas lie on the neutral server: at home something else stands at these coordinates.
        if (!GlobalData::isOnNeutralServer()) return CCCommonUtilsForLua::flyHint(getLang("center_area_away"));
        const CenterArea area = area_;
        // The map is addressed by a tile index, so the coordinates are converted first.
        SceneController::gotoWorldTile(WorldController::getIndexByPoint(Dictionary{{"x", area.x}, {"y", area.y}}));
    }

    std::shared_ptr<CenterAreaListPopUpView_ui> ui;

private:
    CenterArea area_;
};

namespace {

const ScreenRows screens{
    {"CenterAreaListView", creates<&CenterAreaListView::create>, {}, Shown::Full},
    {"CenterAreaListPopUpView", creates<&CenterAreaListPopUpView::create>, {0}},
};

}  // namespace
