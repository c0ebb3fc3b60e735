// The best prizes of the gold wheel's plates, and what their spins score.
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "GoldBoxTipsCell_ui.h"
#include "GoldBoxTipsViewForLua_ui.h"
#include "game/controller/ActivityController.h"
#include "game/goldBox/GoldBoxConfig.h"
#include "game/utility/PanelPopup.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"

class GoldBoxTipsView : public PanelPopup {
public:
    static std::shared_ptr<GoldBoxTipsView> create();

    std::shared_ptr<GoldBoxTipsViewForLua_ui> ui;
};

namespace {

struct TipsRow {
    /// Empty for a prize.
    std::string plate;
    std::string item = {};
    std::string count = {};
};

class GoldBoxTipsCell : public TableViewCell {
public:
    static std::shared_ptr<GoldBoxTipsCell> create(int) {
        auto cell = std::make_shared<GoldBoxTipsCell>();
        return GoldBoxTipsCell_ui::create(*cell) ? cell : nullptr;
    }
    void refreshCell(const TipsRow& row, int) {
        ui->m_plateLabel->setString(row.plate);
        ui->m_prizeNode->setVisible(row.plate.empty());
        if (!row.plate.empty()) return;
        ui->m_iconNode->removeAllChildren();
        CCCommonUtilsForLua::createGoodsIcon(row.item, ui->m_iconNode, ui->m_iconNode->getContentSize());
        ui->m_nameLabel->setString(CCCommonUtilsForLua::getNameById(row.item));
        ui->m_countLabel->setString("x" + row.count);
    }

    std::shared_ptr<GoldBoxTipsCell_ui> ui;
};

std::vector<TipsRow> tipsRows() {
    constexpr std::pair<const char*, const char*> kLists[] = {
        {"140461", "rewardtype1"}, {"140462", "rewardtype2"}, {"140479", "rewardtype3"}};
    const Dictionary plate = goldBoxPlate(1);
    std::vector<TipsRow> rows;
    for (const auto& [title, list] : kLists) {
        const std::string prizes = plate.text(list);
        if (prizes.empty()) continue;
        rows.push_back({getLang(title)});
        for (const std::string& entry : splitString(prizes, "|")) {
            if (const auto fields = splitString(entry, ";"); fields.size() >= 2)
                rows.push_back({{}, fields[0], fields[1]});
        }
    }
    return rows;
}

const ScreenRows screens{{"GoldBoxTipsView", creates<&GoldBoxTipsView::create>}};

}  // namespace

std::shared_ptr<GoldBoxTipsView> GoldBoxTipsView::create() {
    auto view = std::make_shared<GoldBoxTipsView>();
    if (!GoldBoxTipsViewForLua_ui::create(*view)) return nullptr;
    view->setHDPanelFlag(true);
    GoldBoxTipsViewForLua_ui& ui = *view->ui;
    enlargeOnTablet(ui.m_touchNode->getParent());
    view->watchOutside(ui.m_touchNode);
    ui.m_titleLabel->setString(getLang("140475"));
    ui.m_scoreLabel->setString(getLang("140502", ActivityController::goldBoxScoreQingtong(),
                                       ActivityController::goldBoxScoreBaiyin(),
                                       ActivityController::goldBoxScoreHuangjin()));
    ui.setTableViewDataSource<GoldBoxTipsCell>(ui.m_infoList, tipsRows());
    return view;
}
