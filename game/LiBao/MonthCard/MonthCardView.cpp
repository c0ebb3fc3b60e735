// The monthly cards, on a screen of their own or as a page of another one.
#include <algorithm>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "MonthCardView_new_ui.h"
#include "game/LiBao/MonthCard/MonthCardCell.h"
#include "game/LiBao/MonthCard/MonthCardController.h"
#include "game/LiBao/ShownOffer.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/PageScreen.h"
#include "game/utility/TableViewExt.h"
#include "game/utility/WelfareTips.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"

namespace {

/// Each card by itself: those to collect from first, those collected today last.
std::vector<MonthCardGroup> singleCards() {
    std::vector<MonthCardGroup> list;
    for (const GiftPackPtr& pack : LiBaoController::getInstance().getExchangeItemByType(GiftPack::kMonthlyCard)) {
        if (const MonthCardPtr card = MonthCardController::getInstance().getCard(pack->id))
            list.push_back({{{card, pack}}, card->canReward(), card->mAccepted});
    }
    const auto rank = [](const MonthCardGroup& row) { return !row.canReward ? 1 : row.mAccepted ? 0 : 2; };
    std::stable_sort(list.begin(), list.end(), [&](const MonthCardGroup& a, const MonthCardGroup& b) {
        if (rank(a) != rank(b)) return rank(a) > rank(b);
        return a.data.front().goldItem->m_sortorder > b.data.front().goldItem->m_sortorder;
    });
    return list;
}

/// The list itself: it fills whatever it is shown in.
class MonthCardView : public Node {
public:
    static std::shared_ptr<MonthCardView> create(Size size, MonthCardCell::Form form);

    void initDataView();
    void onEnter() override;

    std::shared_ptr<MonthCardView_new_ui> ui;

private:
    /// What a tap on each row is for.
    std::vector<std::pair<std::string, bool>> offers() const;

    MonthCardCell::Form form_ = MonthCardCell::Form::Single;
    std::vector<MonthCardGroup> monthCardList;
    TableViewExt* list_ = nullptr;
};

std::shared_ptr<MonthCardView> MonthCardView::create(Size size, MonthCardCell::Form form) {
    auto view = std::make_shared<MonthCardView>();
    if (!MonthCardView_new_ui::create(*view, ViewType::Titled, size)) return nullptr;
    CCLoadSprite::loadDynamicResourceByName("ArtUseRes");
    view->form_ = form;
    view->initDataView();
    return view;
}

void MonthCardView::onEnter() {
    CCSafeNotificationCenter::observe(this, {PAYMENT_COMMAND_RETURN, MSG_PAY_FAILED, GOLDEXCHANGE_SHOW_COMMAND},
                                      [this] { initDataView(); });
}

std::vector<std::pair<std::string, bool>> MonthCardView::offers() const {
    std::vector<std::pair<std::string, bool>> rows;
    for (const MonthCardGroup& group : monthCardList)
        rows.emplace_back(group.data.back().goldItem->id, group.canReward);
    return rows;
}

void MonthCardView::initDataView() {
    const auto former = offers();
    if (form_ == MonthCardCell::Form::Center) tellWelfareTips("integrateMonthCard");
    monthCardList = form_ == MonthCardCell::Form::Single ? singleCards()
                                                         : MonthCardController::getInstance().getGroupMonthCardList();
    const int count = static_cast<int>(monthCardList.size());
    if (list_) {
        // Where a reward was collected, a price may stand now.
        if (offers() != former) ShownOffer::packsMoved();
        list_->resetListByNumChange(count);
        return;
    }
    TableViewExt::Param param;
    param.size = ui->m_infoList->getContentSize();
    param.direction = Direction::Vertical;
    param.cellSize = MonthCardCell::kSize;
    param.cellNum = count;
    param.createFunc = [this](int idx) {
        return MonthCardCell::create(form_, monthCardList[static_cast<std::size_t>(idx)]);
    };
    param.refreshFunc = [this](TableViewCell& cell, int idx) {
        static_cast<MonthCardCell&>(cell).refresh(monthCardList[static_cast<std::size_t>(idx)]);
    };
    param.touchFunc = [](TableViewCell& cell) { static_cast<MonthCardCell&>(cell).touchFunc(); };
    const auto list = TableViewExt::create(std::move(param));
    list->setName("m_cardList");
    list_ = list.get();
    ui->m_infoList->addChild(list);
}

const ScreenRows screens{
    {"MonthCardView",
     [](const Args& args) -> NodePtr {
         if (args.has(0)) return MonthCardView::create(args.extent(0), MonthCardCell::Form::Center);
         return PageScreen::create("MonthCardView", getLang("101281"), [](Size size) {
             return MonthCardView::create(
                 size, isFunOpenByKey("new_weeklycard") ? MonthCardCell::Form::Grouped : MonthCardCell::Form::Single);
         });
     },
     {},
     Shown::Full},
};

}  // namespace
