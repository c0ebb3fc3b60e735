// The ten places around the miracle, and the way to each.
#include <string>
#include <vector>

#include "CenterAreaListCell_ui.h"
#include "CenterAreaListPopUpView_ui.h"
#include "CenterAreaListView_ui.h"
#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/LuaController.h"
#include "host/PopupViewController.h"
#include "host/SceneController.h"
#include "host/ServerInfo.h"
#include "host/WorldController.h"

namespace {

struct CenterArea {
    std::string name;
    std::string icon;
    int x = 0;
    int y = 0;

    std::string place() const { return "X:" + std::to_string(x) + "  Y:" + std::to_string(y); }
};

std::vector<CenterArea> centerAreas() {
    std::vector<CenterArea> areas;
    for (const auto& [id, value] : getGroupByKey("center_area")) {
        const Dictionary row = value.dictionary();
        areas.push_back({row.text("name"), row.text("icon"), row.integer("x"), row.integer("y")});
    }
    return areas;
}

}  // namespace

class CenterAreaListCell : public TableViewCell {
public:
    static std::shared_ptr<CenterAreaListCell> create(int) {
        auto cell = std::make_shared<CenterAreaListCell>();
        return CenterAreaListCell_ui::create(*cell) ? cell : nullptr;
    }
    void refreshCell(const CenterArea& area, int) const {
        constexpr float kIcon = 62;
        ui->m_nameLabel->setString(getLang(area.name));
        ui->m_placeLabel->setString(area.place());
        ui->m_iconNode->removeAllChildren();
        addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(area.icon), kIcon);
    }

    std::shared_ptr<CenterAreaListCell_ui> ui;
};

class CenterAreaListView : public PopupBaseView {
public:
    static std::shared_ptr<CenterAreaListView> create() {
        auto view = std::make_shared<CenterAreaListView>();
        if (!CenterAreaListView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        view->ui->setTableViewDataSource<CenterAreaListCell>(view->ui->m_infoList, centerAreas());
        return view;
    }

    void onTipBtnClick() { LuaController::showFAQ("45251"); }
    void tableCellTouched(TableView*, TableViewCell* cell) { openDialog("CenterAreaListPopUpView", {cell->getIdx()}); }

    std::shared_ptr<CenterAreaListView_ui> ui;
};

class CenterAreaListPopUpView : public PanelPopup {
public:
    /// The place by its number in the list.
    static std::shared_ptr<CenterAreaListPopUpView> create(int number) {
        const std::vector<CenterArea> areas = centerAreas();
        const auto at = static_cast<std::size_t>(number);
        auto view = std::make_shared<CenterAreaListPopUpView>();
        if (at >= areas.size() || !CenterAreaListPopUpView_ui::create(*view)) return nullptr;
        view->area_ = areas[at];
        view->watchOutside(view->ui->m_bg, Closes::ReleasedOutside);
        view->ui->m_titleLabel->setString(getLang(view->area_.name));
        view->ui->m_placeLabel->setString(view->area_.place());
        // At home something else stands there.
        view->ui->m_intoBtn->setEnabled(GlobalData::isOnNeutralServer());
        return view;
    }

    void onListClick() { closeSelf(); }
    void onIntoClick() {
        const CenterArea area = area_;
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
