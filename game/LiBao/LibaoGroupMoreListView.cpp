/*
 * Lets the player pick one option of a gift pack and stores the choice when the button is pressed.
 * Creation remembers the option chosen so far, fills the list and tells the advertising banner to
 * stop; leaving the screen tells it to go on. The stop is sent while creating but the restart is
 * registered on entering, so a view that is created also has to be shown.
 */
#include "game/LiBao/LibaoGroupMoreListView.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "game/LiBao/OptionList.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/PackContents.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"

namespace {

const ScreenRows screens{
    {"LibaoGroupMoreListView",
     [](const Args& args) { return LibaoGroupMoreListView::create(packs().getGoldExchangeItemById(args.text(0))); },
     {"9107"}},
};

}  // namespace

std::shared_ptr<LibaoGroupMoreListView> LibaoGroupMoreListView::create(GiftPackPtr pack) {
    if (!pack) return nullptr;
    auto view = std::make_shared<LibaoGroupMoreListView>();
    if (!lua_LibaoGroupMoreListView_ui::create(*view)) return nullptr;
    view->pack_ = std::move(pack);
    view->ui->m_titleLabel->setString(getLang("9450001"));
    view->build();
    view->watchOutside(view->ui->m_buildBG);
    CCSafeNotificationCenter::postNotification(GOLDEXCHANGE_ADVERTISING_STOP_SCROLL);
    return view;
}

void LibaoGroupMoreListView::onEnter() {
    // However it closes, the banner below turns on.
    atExit([] { CCSafeNotificationCenter::postNotification(GOLDEXCHANGE_ADVERTISING_SCROLL); });
}

void LibaoGroupMoreListView::build() {
    initial_ = LibaoCommonFunc::chosenOption(*pack_);
    const auto list = OptionList::create({.options = LibaoCommonFunc::getGroupItemList(*pack_),
                                          .chosen = initial_,
                                          .width = ui->m_infoList->getContentSize().width,
                                          .note = getLang("9450002")});
    // This pointer does not own the list; the button handler relies on the column keeping it
    // alive.
    options_ = list.get();
    showColumn(*ui->m_infoList, list);
}

void LibaoGroupMoreListView::onClickCostBtn() {
    // Confirming the option that was chosen already stores nothing and sends no refresh.
    if (options_->selected() != initial_) {
        LibaoCommonFunc::setGroupIndexById(pack_->id, options_->selected());
        CCSafeNotificationCenter::postNotification(GOLDEXCHANGE_SHOW_REFRESH);
    }
    closeSelf();
}
