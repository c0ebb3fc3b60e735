// The honour shop: goods on one tab, military skills on the other.
#include "ArmedItemsShopEnterView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/MilitaryRank/ArmedShopTabs.h"
#include "game/command/ArmedCommand.h"
#include "host/ArmedRankController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/PopupBaseView.h"

// Makes both tabs in onEnter and puts one at a time into m_listNode. The two members keep the
// hidden tab alive while it has no parent, so that switching back needs no new one.
class ArmedItemsShopEnterView : public PopupBaseView {
public:
    static std::shared_ptr<ArmedItemsShopEnterView> create();

    void onClickLeftBtn() { select(true); }
    void onClickRightBtn() { select(false); }
    void onEnter() override;

    std::shared_ptr<ArmedItemsShopEnterView_ui> ui;

private:
    void select(bool isItems);
    void refreshPts();

    std::shared_ptr<ArmedItemShopView> items_;
    std::shared_ptr<ArmedSkillShopView> skills_;
};

namespace {

const ScreenRows screens{{"ArmedItemsShopEnterView", creates<&ArmedItemsShopEnterView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<ArmedItemsShopEnterView> ArmedItemsShopEnterView::create() {
    auto view = std::make_shared<ArmedItemsShopEnterView>();
    if (!ArmedItemsShopEnterView_ui::create(*view)) return nullptr;
    return view;
}

void ArmedItemsShopEnterView::onEnter() {
    setTitleName(getLang("171049"));
    CCSafeNotificationCenter::observe(this, ArmedCommand::kChanged, [this] { refreshPts(); });
    const Size room = ui->m_listNode->getContentSize();
    // Entering again makes new tabs, so the old one has to leave the node first.
    ui->m_listNode->removeAllChildren();
    skills_ = ArmedSkillShopView::create(room);
    items_ = ArmedItemShopView::create(room);
    select(true);
    // Fills in the honour now; kChanged only tells of later changes.
    refreshPts();
}

void ArmedItemsShopEnterView::select(bool isItems) {
    // The open tab's button is disabled, so that only the other tab can be chosen.
    ui->m_leftBtn->setEnabled(!isItems);
    ui->m_rightBtn->setEnabled(isItems);
    // The other one goes on taking its replies outside of the scene.
    const NodePtr shown = isItems ? NodePtr(items_) : skills_, hidden = isItems ? NodePtr(skills_) : items_;
    // On the first call neither tab has a parent: nothing is taken out and the goods are added.
    // The tests also pass over a tab that couldn't be created.
    if (hidden && hidden->getParent()) ui->m_listNode->takeChild(hidden.get());
    if (shown && !shown->getParent()) ui->m_listNode->addChild(shown);
}

void ArmedItemsShopEnterView::refreshPts() {
    // Reads the controller's current honour, so the message needs to carry no figure.
    ui->m_armedPoint->setString(CC_CMDITOA(ArmedRankController::getArmedRankInfo().getArmedHonor()));
}
