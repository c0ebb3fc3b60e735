// All pet dragons: the player's own, and behind them the kinds that he can still win.
#include <algorithm>
#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "DragonList_New_ui.h"
#include "engine/Control.h"
#include "game/NewDragon/DragonListCell_New.h"
#include "game/NewDragon/DragonNotifications.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonRows.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"

namespace {

// Builds the rows in two passes, the player's dragons and then the kinds he lacks. A dragon he has
// is listed even if its kind is switched off, since only the second pass asks for that.
std::vector<DragonListRow> listDragons() {
    std::vector<DragonListRow> list;
    std::set<std::string> owned;
    for (const Value& uuid : DragonController::getDragonTotalUuid()) {
        const DragonObject dragon = DragonController::getDragonInfoByUuid(uuid.text());
        // A uuid whose dragon isn't known is left out, and so its kind may still be listed as one
        // to win.
        if (!dragon) continue;
        list.push_back({uuid.text(), dragon.getBaseId(), true, dragon.getOrder()});
        // Remembered so that the second pass doesn't list the kind again.
        owned.insert(dragon.getBaseId());
    }
    for (const auto& [kind, row] : getGroupByKey("dragon_base").records()) {
        if (!owned.contains(kind) && CCCommonUtilsForLua::isPropOnById(kind))
            list.push_back({"", kind, false, row["order"].number()});
    }
    // False sorts before true, hence !obtain puts owned dragons first, each group by rising order.
    // Owned ones with orders 5 and 2 and a missing kind with order 1 come out as 2, 5, 1. Equal
    // orders keep the sequence in which they were added.
    std::ranges::stable_sort(list, {}, [](const DragonListRow& row) { return std::tuple(!row.obtain, row.order); });
    return list;
}

}  // namespace

class DragonList_New : public PopupBaseView {
public:
    static std::shared_ptr<DragonList_New> create();

    void onClickBag() { LuaController::openPopViewInLua({{"name", "DragonBagView"}}); }
    void onClickDragonShop() { openFull("DragonShopView"); }

    void onEnter() override;
    bool onTouchBegan(float, float) override { return true; }

    std::shared_ptr<DragonList_New_ui> ui;

private:
    // Gathers all rows anew, so that a dragon just won moves from the kinds to the owned ones.
    void refreshView() { ui->updateTableViewDataSource<DragonListCell_New>(ui->m_pTableView20, listDragons()); }
};

namespace {

// Stands below the class because it takes the address of create.
const ScreenRows screens{{"DragonList_New", creates<&DragonList_New::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<DragonList_New> DragonList_New::create() {
    // Loaded before the layout and its cells are made, as the cells leave out a background picture
    // that they can't find.
    for (const char* pack : {"dragonCave", "dragonCave1"}) CCLoadSprite::loadDynamicResourceByName(pack);
    auto view = std::make_shared<DragonList_New>();
    if (!DragonList_New_ui::create(*view)) return nullptr;
    DragonController::updateDragonInfo();
    if (!isFunOpenByKey("dragon_shop")) {
        constexpr float kMiddle = 320;
        view->ui->btn_dragonShop->setVisible(false);
        // Without the shop button beside it, the bag button moves to the middle.
        view->ui->btn_dragonBag->setPositionX(kMiddle);
    }
    return view;
}

void DragonList_New::onEnter() {
    setTitleName(getLang("164555"));
    // Shows what is known already; the notices observed next bring later changes.
    refreshView();
    CCSafeNotificationCenter::observe(this, {MSG_DRAGON_REFRESH_VIEW, MSG_DRAGON_ACTIVE_CHANGED},
                                      [this] { refreshView(); });
}
