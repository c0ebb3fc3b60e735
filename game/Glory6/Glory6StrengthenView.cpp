// The kinds of the new army whose skills can be strengthened.
#include <cmath>
#include <memory>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "Glory6StrengthenView_ui.h"
#include "engine/ScrollView.h"
#include "game/Glory6/Glory6Notifications.h"
#include "game/Glory6/Glory6StrengthenHeadCell.h"
#include "game/Glory6/StrengthenCommands.h"
#include "game/LiBao/PackBanner.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/DayEnd.h"
#include "host/DynamicResourceController2.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

// Lists the kinds of soldiers whose skills can be strengthened, three in a row, with a pack banner
// beside the list if there is one. create() loads the art, builds the ui, lets addPacks() settle
// the size of the list, fills armies_ and registers for news before it asks the server. It draws
// no cells itself: refreshView() does that when the news comes, and builds them all anew each
// time.
class Glory6StrengthenView : public PopupBaseView {
public:
    static std::shared_ptr<Glory6StrengthenView> create();

    void refreshView();

    void onEnter() override;

    std::shared_ptr<Glory6StrengthenView_ui> ui;

private:
    void addPacks();

    // Filled once in create(), before the observers are registered; refreshView() only reads it.
    std::vector<StrengthenedArmy> armies_;
};

namespace {

const ScreenRows screens{
    {"Glory6StrengthenView", creates<&Glory6StrengthenView::create>, {}, Shown::Full},
};

}  // namespace

std::shared_ptr<Glory6StrengthenView> Glory6StrengthenView::create() {
    constexpr char kArt[] = "glory6";
    for (const int sheets : {305, 7, 8, 310, 204, 100}) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    // The art has to be present and also load. Otherwise the player gets a hint and no screen is
    // made.
    if (!DynamicResourceController2::checkDynamicResource(kArt) || !CCLoadSprite::loadDynamicResourceByName(kArt)) {
        CCCommonUtilsForLua::flyHint(getLang("E100091"));
        return nullptr;
    }
    auto view = std::make_shared<Glory6StrengthenView>();
    if (!Glory6StrengthenView_ui::create(*view)) return nullptr;
    // Comes before any refreshView(), which measures the view size that this may reduce.
    view->addPacks();
    view->armies_ = StrengthenedArmy::all();
    // Skills rise on another screen, however long it has covered this one.
    for (const Notification news : {kSkillsArrived, kSkillsChanged}) {
        // Captures a plain pointer: a shared one would keep the view alive for as long as the
        // observer is registered.
        CCSafeNotificationCenter::registerScriptObserver(
            view.get(), [view = view.get()](const Value&) { view->refreshView(); }, news);
    }
    // Sent after the observers are in place, so the reply finds the view listening.
    std::make_shared<Glory6StrengthenInfoCmd>()->send();
    return view;
}

/// The packs that help here; without any the list is the longer.
void Glory6StrengthenView::addPacks() {
    const bool hasPacks = addPackBanner(*ui->m_adBaseNode, "55");
    ui->m_adBaseNode->setVisible(hasPacks);
    if (!hasPacks) return;
    const Size all = ui->m_infoList->getViewSize();
    // A list 800 high with a banner of 150 is left with 650. Each call would take the height off
    // again, so this may run only once per view.
    ui->m_infoList->setViewSize({all.width, all.height - ui->m_adBaseNode->getContentSize().height});
}

void Glory6StrengthenView::onEnter() {
    UIComponent::showPopupView(HudMode::WithGold);
    setTitleName(getLang("5000007"));
    // Each strengthening of a day makes the next one dearer.
    followDay(this, [] { std::make_shared<Glory6StrengthenInfoCmd>()->send(); });
}

void Glory6StrengthenView::refreshView() {
    constexpr int kColumns = 3;
    constexpr float kMargin = 30, kRow = 360;
    ScrollView& list = *ui->m_infoList;
    list.getContainer()->removeAllChildren();
    const Size view = list.getViewSize();
    // Seven kinds need three rows, 1080 high. The cast matters: as whole numbers 7 / 3 would be 2,
    // and the last row would have no room.
    const float rows = std::ceil(static_cast<float>(armies_.size()) / kColumns), height = rows * kRow;
    const float column = (view.width - 2 * kMargin) / kColumns;
    list.setScrollSize({view.width, height});
    for (std::size_t i = 0; i < armies_.size(); ++i) {
        const auto cell = Glory6StrengthenHeadCell::create(armies_[i]);
        // A cell that can't be made leaves a gap; the others keep their places, since these follow
        // from i.
        if (!cell) continue;
        const Size size = cell->getContentSize();
        // The row is counted from 1 because a cell is placed from the lower edge of its row: with
        // seven kinds, i = 4 has x = 1 and y = 2, so its row begins at 1080 - 720 = 360.
        const auto x = static_cast<float>(i % kColumns), y = static_cast<float>(i / kColumns + 1);
        cell->setPosition(kMargin + x * column + (column - size.width) / 2,
                          height - y * kRow + (kRow - size.height) / 2);
        list.getContainer()->addChild(cell);
    }
    // Shows the first row, so each refresh also takes the player back to the top.
    list.setContentOffset({0, view.height - height});
}
