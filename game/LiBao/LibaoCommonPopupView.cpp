// The dialog behind the main screen's gift packs: the packs of the shop's first tab, or a single one, as large cards.
#include <algorithm>

#include "CommonLib/Analytics.h"
#include "CommonLib/Screens.h"
#include "CommonLib/commonPlus.h"
#include "CommonPopupView_ui.h"
#include "engine/Director.h"
#include "game/LiBao/LibaoCommonView.h"
#include "game/LiBao/PackPages.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/Lua_GoldAdCommonFirstView.h"
#include "host/CommonDevice.h"
#include "host/LogController.h"
#include "host/PopupBaseView.h"

namespace {

class LibaoCommonPopupView : public PopupBaseView {
public:
    /// Without a pack it shows those that pop up first. Nothing when there is none to show.
    static std::shared_ptr<LibaoCommonPopupView> create(const GiftPackPtr& itemData = {});

    bool onTouchBegan(float, float) override { return true; }

    std::shared_ptr<CommonPopupView_ui> ui;
};

const ScreenRows screens{
    {"LibaoCommonPopupView",
     [](const Args& args) { return LibaoCommonPopupView::create(packs().getGoldExchangeItemById(args.text(0))); }},
};

/// Those of the first tab that pop up first lead.
GiftPacks shopPacks() {
    constexpr int kFirstTab = 1;
    GiftPacks list = packs().getTabShowTypeBySort()[kFirstTab];
    std::stable_sort(list.begin(), list.end(),
                     [](const GiftPackPtr& a, const GiftPackPtr& b) { return a->popup > b->popup; });
    return list;
}

std::shared_ptr<LibaoCommonPopupView> LibaoCommonPopupView::create(const GiftPackPtr& itemData) {
    GiftPacks list = itemData ? GiftPacks{itemData} : shopPacks();
    if (list.empty()) return nullptr;

    // On a tablet everything is twice as large.
    constexpr float kMargin = 40;
    const float scale = CCCommonUtilsForLua::isIosAndroidPad() ? 2 : 1;
    const Size window = Director::getInstance().getWinSize();
    const Size size{640, window.height / scale - (scale > 1 ? kMargin : 0)};
    auto view = std::make_shared<LibaoCommonPopupView>();
    if (!CommonPopupView_ui::create(*view)) return nullptr;
    loadCommonResource(513, true);
    view->ui->m_contentNode->setContentSize(size);
    view->ui->m_contentNode->setScale(scale);
    view->ui->m_closeNode->setPosition(size.width, size.height);

    const auto pages = PackPages::create({
        .size = size,
        .create =
            [size](const GiftPackPtr& pack, int) {
                return LibaoCommonView::create(
                    {.itemData = pack, .showType = LibaoCommonView::kInCarousel, .viewSize = size});
            },
        .refresh = [](TableViewCell& page, const GiftPackPtr& pack,
                      int) { static_cast<LibaoCommonView&>(page).refresh(pack); },
        .shown = [](const GiftPackPtr& pack, int) { LogController::postSingleLibaoShowLog(Value(pack->id).integer()); },
    });
    view->ui->m_contentNode->addChild(pages);
    const std::string first = list.front()->id;
    pages->show(std::move(list));
    Lua_GoldAdCommonFirstView::addTo(*view->ui->m_contentNode, {50, size.height - 100});
    postEventLog(LOG_SHOW_GIFT_ID, {{"itemId", first}});
    return view;
}

}  // namespace
