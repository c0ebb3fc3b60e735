// Supports one alliance of the tournament, and says what that brings.
#include <string>

#include "CommonLib/Lang.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "DragonWorldCupSupportView_ui.h"
#include "engine/Control.h"
#include "game/command/DragonWorldCupCommands.h"
#include "game/dragonWorldCup/DragonWorldCupShareRewardCell.h"
#include "game/utility/CellRow.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/YesNoDialog.h"

namespace {

// Opened for one alliance, whose id it keeps until the player agrees to support it. The rewards
// are asked for in create and drawn by refreshView when kWorldCupSupportRewards arrives.
class DragonWorldCupSupportView : public PanelPopup {
public:
    static std::shared_ptr<DragonWorldCupSupportView> create(const std::string& allianceId);
    void onEnter() override {
        CCSafeNotificationCenter::observe(this, kWorldCupSupportRewards,
                                          [this](const Value& reply) { refreshView(reply.dictionary()); });
        // The page closes on this announcement and not on the click, so it stays open when the
        // player declines or the support doesn't go through.
        CCSafeNotificationCenter::observe(this, kWorldCupSupported, [this] { closeSelf(); });
    }

    void onSupportBtnClick();

    std::shared_ptr<DragonWorldCupSupportView_ui> ui;

private:
    void refreshView(const Dictionary& reply);

    std::string supportAllianceId;
};

std::shared_ptr<DragonWorldCupSupportView> DragonWorldCupSupportView::create(const std::string& allianceId) {
    auto view = std::make_shared<DragonWorldCupSupportView>();
    if (!DragonWorldCupSupportView_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_clickArea, Closes::ReleasedOutside, 30);
    view->supportAllianceId = allianceId;
    // The list serves as the sign of this request; refreshView takes the sign off again before it
    // sets the rows.
    std::make_shared<DragonWorldCupGetSupportRewardCmd>()->send({.sign = view->ui->m_listNode});
    return view;
}

// Up to four tiles share a row of the table, so nine rewards take three rows.
void DragonWorldCupSupportView::refreshView(const Dictionary& reply) {
    using Row = CellRow<DragonWorldCupShareRewardCell, 4>;
    takeSignOff(ui->m_listNode);
    ui->setTableViewDataSource<Row>(ui->m_listNode, Row::split(readRewards(reply.array("reward"))));
}

void DragonWorldCupSupportView::onSupportBtnClick() {
    // The question holds a copy of the id and nothing of the page, so a yes can still be sent when
    // the page has closed in the meantime.
    YesNoDialog::show(getLang("5200129"),
                      [id = supportAllianceId] { std::make_shared<DragonWorldCupSupportCmd>(id)->send(); });
}

const ScreenRows screens{{"DragonWorldCupSupportView", creates<&DragonWorldCupSupportView::create>, {"w6"}}};

}  // namespace
