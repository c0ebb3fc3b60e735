// The alliance's bosses: members donate what calls them, officers put them on the map.
#include <algorithm>
#include <string>
#include <vector>

#include "AllianceBossView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Label.h"
#include "game/allianceBoss/AllianceBossCell.h"
#include "game/allianceBoss/AllianceBossController.h"
#include "game/allianceBoss/AllianceBossIconCell.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/SelectLuaView.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/DynamicResourceController2.h"
#include "host/FaqHelper.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/ResourceInfo.h"
#include "host/ToolController.h"
#include "host/UIComponent.h"

// The alliance's boss screen: a strip of boss kinds, the bosses of the chosen kind, and the stock
// of donated items. `create` fills it from what the controller already knows, and `onEnter` then
// asks the server for the current state. Replies come back as notifications, each redrawing the
// parts it concerns. The chosen group id is the view's own state; touching another icon changes it
// and posts a notification that redraws strip, description and list. Donating goes through a
// dialog for the amount, and the new stock arrives by notification too.
class AllianceBossView : public PopupBaseView {
public:
    static std::shared_ptr<AllianceBossView> create();

    void onDonateButtonClick();
    void onHelpButtonClick();
    void onRankButtonClick() { openFull("AllianceBossRankView", {curGroupId_}); }
    void tableCellTouched(TableView* table, TableViewCell* cell);
    void onEnter() override;

    std::shared_ptr<AllianceBossView_ui> ui;

private:
    void chooseOpenGroup();
    void showGroups();
    void showGroup();
    void showStock();

    std::string curGroupId_;
};

namespace {

const ScreenRows screens{{"AllianceBossView", creates<&AllianceBossView::create>, {}, Shown::Full}};

// An unknown id, such as the empty one that remains when no groups are configured, gives an empty
// list.
std::vector<std::string> bossesOf(const std::string& groupId) {
    const AllianceBossGroup* group = allianceBosses().getMyGroupInfoById(groupId);
    return group ? group->getAllBossIds() : std::vector<std::string>();
}

/// Of the item that members donate. Nothing while the host doesn't know it.
ToolInfo ownItems() { return ToolController::getToolInfoForLua(AllianceBossController::getDonateItemId()); }

}  // namespace

std::shared_ptr<AllianceBossView> AllianceBossView::create() {
    constexpr float kIcon = 30;
    // Both packs are checked before either is loaded. If one is not there, the player gets a hint
    // and no screen is made.
    for (const char* pack : {"alliance_boss", "dragonCave"}) {
        if (!DynamicResourceController2::checkDynamicResource(pack)) {
            CCCommonUtilsForLua::flyHint(getLang("E100091"));
            return nullptr;
        }
    }
    for (const char* pack : {"alliance_boss", "dragonCave"}) CCLoadSprite::loadDynamicResourceByName(pack);
    auto view = std::make_shared<AllianceBossView>();
    if (!AllianceBossView_ui::create(*view)) return nullptr;
    const std::string icon = fieldOf(AllianceBossController::getDonateItemId(), "icon") + ".png";
    for (Node* place : {view->ui->m_allIconNode, view->ui->m_btnIconNode}) {
        addPicture(*place, CCLoadSprite::createSprite(icon, CCLoadSpriteType_GOODS), kIcon);
    }
    // Has to come first: the strip, the description and the list below are drawn from the group
    // chosen here.
    view->chooseOpenGroup();
    view->showGroups();
    view->showGroup();
    view->showStock();
    return view;
}

void AllianceBossView::onEnter() {
    setTitleName(getLang("2910535"));
    UIComponent::showPopupView(HudMode::Plain);
    // The group stays the same here, so its description is left alone. The strip is redrawn
    // because the week day may have changed, and with it which kinds are open.
    CCSafeNotificationCenter::observe(this, ALLIANCEBOSS_GROUPINFO_BACK, [this] {
        showGroups();
        ui->updateTableViewDataSource<AllianceBossCell>(ui->m_listNode, bossesOf(curGroupId_));
        showStock();
    });
    CCSafeNotificationCenter::observe(this, ALLIANCEBOSS_ICONCELL_TOUCHED, [this] {
        showGroups();
        showGroup();
    });
    CCSafeNotificationCenter::observe(this, ALLIANCEBOSS_DONATE_BACK, [this] { showStock(); });
    // Sent after the observers are registered, so that the reply finds them in place.
    allianceBosses().startGetGroupInfo();
}

// Takes the first open group in id order, or the very first if none is open today. The day is the
// one from the last reply, or 0 before there was one. Without groups the id stays empty.
void AllianceBossView::chooseOpenGroup() {
    const auto& groups = allianceBosses().groups();
    const auto open = std::ranges::find_if(groups, &AllianceBossGroup::isOpenToday);
    if (!groups.empty()) curGroupId_ = open == groups.end() ? groups.front().id : open->id;
}

void AllianceBossView::showGroups() {
    constexpr float kIcon = 110;
    ui->updateTableViewDataSource<AllianceBossIconCell>(ui->m_iconListNode,
                                                        AllianceBossIconCell::rowsFor(curGroupId_, kIcon));
}

void AllianceBossView::showGroup() {
    const AllianceBossGroup* group = allianceBosses().getMyGroupInfoById(curGroupId_);
    ui->m_desLabel->setString(group ? group->getDescription() : "");
    ui->setTableViewDataSource<AllianceBossCell>(ui->m_listNode, bossesOf(curGroupId_));
}

// Two different stocks are shown: the alliance's donated items, and on the button the player's
// own. The latter is blank while the host doesn't know the item.
void AllianceBossView::showStock() {
    ui->m_allNumLabel->setString(CC_CMDITOA(allianceBosses().donateItemNum));
    ui->m_putCntLabel->setString(getLang("2910520") + std::to_string(allianceBosses().putCntToday) + "/" +
                                 std::to_string(AllianceBossController::getCanPutCountOneDay()));
    const ToolInfo own = ownItems();
    ui->m_btnNumLabel->setString(own ? CC_CMDITOA(own.getCNT()) : "");
}

void AllianceBossView::tableCellTouched(TableView* table, TableViewCell* cell) {
    if (table != ui->m_iconListNode) return;
    // The cell's index fits `groups()` because `rowsFor` makes one row per group in that order.
    const std::string touched = allianceBosses().groups()[cell->getIdx()].id;
    if (touched == curGroupId_) return;
    // Stored before the notification, since `showGroups` and `showGroup` read it when they are
    // called by the observer.
    curGroupId_ = touched;
    CCSafeNotificationCenter::postNotification(ALLIANCEBOSS_ICONCELL_TOUCHED);
}

// A player without the item is sent to the screen about getting it; otherwise a dialog asks for
// the amount.
void AllianceBossView::onDonateButtonClick() {
    const ToolInfo own = ownItems();
    if (!own) return;
    if (own.getCNT() <= 0) {
        openDialog("ItemGetMethodView", {AllianceBossController::getDonateItemId()});
        return;
    }
    // Captures nothing, so the dialog can call it whether or not this view still exists.
    const auto donate = [](int chosen) { allianceBosses().startBossDonate(chosen); };
    PopupViewController::addPopupView(SelectLuaView::create(own.getCNT(), donate, getLang("2910537")));
}

void AllianceBossView::onHelpButtonClick() {
    if (!CCCommonUtilsForLua::isIOS()) GlobalData::setIsBind(true);
    FaqHelper::showSingleFAQ("45270");
}
