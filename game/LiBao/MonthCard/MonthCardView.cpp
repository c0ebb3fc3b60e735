// The monthly cards, on a screen of their own or as a page of another one.
#include <cmath>
#include <map>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "MonthCardView_new_ui.h"
#include "engine/UnderFinger.h"
#include "game/LiBao/MonthCard/MonthCardCell.h"
#include "game/LiBao/MonthCard/MonthCardController.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/PageScreen.h"
#include "game/utility/TableViewExt.h"
#include "game/utility/WelfareTips.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/LogController.h"
#include "host/ModelLayer.h"
#include "host/Notifications.h"

namespace {

/// The list in the welfare center moves.
constexpr Notification kMonthCardsScrolled{"MONTHCARD_POST_LIBAO_SHOW"};

/// Each card by itself.
std::vector<MonthCardGroup> singleCards() {
    // A pack without a card record is left out. Each group here holds exactly one entry, so
    // front() and back() mean the same card.
    std::vector<MonthCardGroup> list;
    for (const GiftPackPtr& pack : packs().getExchangeItemByType(GiftPack::kMonthlyCard)) {
        if (const MonthCardPtr card = monthCards().getCard(pack->id))
            list.push_back({{{card, pack}}, card->canReward(), card->mAccepted});
    }
    MonthCardController::sortCards(list);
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
    void addList();
    float offset() const;
    void logShown(int row) const;
    void logFilled(int row);
    void logScrolled();

    /// What a tap on each row is for.
    std::vector<std::pair<std::string, bool>> offers() const;

    MonthCardCell::Form form_ = MonthCardCell::Form::Single;
    // The position in this list is the row number everywhere: for the cells, for offers and for
    // the keys of seenAt_.
    std::vector<MonthCardGroup> monthCardList;
    // Null until the first initDataView has built the list; later calls refresh it instead.
    TableViewExt* list_ = nullptr;
    /// Where the list stood when each row came into view, or was last counted as seen.
    std::map<int, float> seenAt_;
};

std::shared_ptr<MonthCardView> MonthCardView::create(Size size, MonthCardCell::Form form) {
    auto view = std::make_shared<MonthCardView>();
    if (!MonthCardView_new_ui::create(*view, ViewType::Titled, size)) return nullptr;
    CCLoadSprite::loadDynamicResourceByName("ArtUseRes");
    // Only a screen of its own needs these sheets and the wall; in the welfare center neither is
    // loaded here.
    if (form != MonthCardCell::Form::Center) {
        for (const int sheets : {6, 7, 8, 500}) CCLoadSprite::doResourceByCommonIndex(sheets, true);
        constexpr float kWider = 1.2F;
        view->ui->m_wallNode->setScaleX(kWider);
        addWrapSprite(view->ui->m_wallNode, "activity1_wall.png", view->ui->m_infoList->getContentSize().height);
    }
    // Has to be set before the node enters, since onEnter chooses the data, the row size and the
    // observers by it.
    view->form_ = form;
    return view;
}

void MonthCardView::onEnter() {
    // Loads on every entry, and again after each of the payment and pack notifications below.
    initDataView();
    CCSafeNotificationCenter::observe(this, {PAYMENT_COMMAND_RETURN, MSG_PAY_FAILED, GOLDEXCHANGE_SHOW_COMMAND},
                                      [this] { initDataView(); });
    if (form_ == MonthCardCell::Form::Center)
        CCSafeNotificationCenter::observe(this, kMonthCardsScrolled, [this] { logScrolled(); });
}

// Names each row by the last card of its group, together with whether it pays. initDataView
// compares two such lists to notice that a tap would now do something else.
std::vector<std::pair<std::string, bool>> MonthCardView::offers() const {
    std::vector<std::pair<std::string, bool>> rows;
    for (const MonthCardGroup& group : monthCardList)
        rows.emplace_back(group.data.back().goldItem->id, group.canReward);
    return rows;
}

// The event log counts a card for sale as seen by where the list stands, in rows of 252 points.

constexpr float kLoggedRow = 252;

/// The list begins at its top.
float MonthCardView::offset() const {
    // While addList is still running there is no list to ask, so the starting offset is worked
    // out: the height of the view less that of all rows.
    return list_ ? list_->getContentOffset().y
                 : ui->m_infoList->getContentSize().height -
                       MonthCardCell::kSize.height * static_cast<float>(monthCardList.size());
}

void MonthCardView::logShown(int row) const {
    const MonthCardGroup& group = monthCardList[row];
    // Rows that pay a reward are not for sale and are not logged. The log takes the id as a
    // number.
    if (!group.canReward) LogController::postSingleLibaoShowLog(Value(group.data.back().goldItem->id).integer());
}

void MonthCardView::logFilled(int row) {
    if (form_ != MonthCardCell::Form::Center) return;
    seenAt_[row] = offset();
    const float passed = kLoggedRow * static_cast<float>(monthCardList.size()) + offset();
    // With 4 rows, an offset of -408 and a view of 600, passed is 1008 - 408 = 600. Row 2 then
    // gives 1008 - 600 = 408 and is logged, while row 3 gives 660 and is not.
    if (kLoggedRow * static_cast<float>(row + 2) - passed <= ui->m_infoList->getContentSize().height) logShown(row);
}

void MonthCardView::logScrolled() {
    constexpr float kLeast = 60;
    const float passed = kLoggedRow * static_cast<float>(monthCardList.size()) + offset();
    const float view = ui->m_infoList->getContentSize().height;
    // Holds rows that were filled at some time, even if they have no cell now; cellAtIndex sorts
    // those out.
    for (auto& [row, seenAt] : seenAt_) {
        const float way = kLoggedRow * static_cast<float>(row - 1) - passed;
        // The way has to lie in a band one logged row high: for a view of 600, above 348 and up to
        // 600. So at most one row passes at a given offset.
        const bool isSeen = way <= view && view - way < kLoggedRow;
        if (!isSeen || !list_->cellAtIndex(row) || std::fabs(offset() - seenAt) < kLeast) continue;
        // Renewing the mark means that the list has to move another 60 points before this row is
        // logged again; without it, every small scroll step would log.
        seenAt = offset();
        logShown(row);
    }
}

void MonthCardView::initDataView() {
    // Taken before monthCardList is replaced, as the old rows are needed for the comparison.
    const auto former = offers();
    // Old offsets say nothing about the new rows; logFilled enters them again as the cells are
    // filled.
    seenAt_.clear();
    monthCardList = form_ == MonthCardCell::Form::Single ? singleCards() : monthCards().getGroupMonthCardList();
    if (list_) {
        // Where a reward was collected, a price may stand now.
        if (offers() != former) underFinger::changedByItself(*list_);
        // Comes after the new data is in monthCardList, because the cells read their row from
        // there.
        list_->resetListByNumChange(static_cast<int>(monthCardList.size()));
    } else {
        addList();
    }
    if (form_ == MonthCardCell::Form::Center) tellWelfareTips("integrateMonthCard");
}

void MonthCardView::addList() {
    TableViewExt::Param param;
    param.direction = Direction::Vertical;
    param.cellSize = form_ == MonthCardCell::Form::Center ? MonthCardCell::kSize : MonthCardCell::kOwnRow;
    param.cellNum = static_cast<int>(monthCardList.size());
    // A cell is filled from the current monthCardList and not from a copy, so replacing the vector
    // is enough before a reset.
    param.cells<MonthCardCell>(
        [this](MonthCardCell& cell, int idx) {
            logFilled(idx);
            cell.refresh(monthCardList[idx]);
        },
        [this] { return MonthCardCell::create(form_); });
    param.touchFunc = [](TableViewCell& cell) { static_cast<MonthCardCell&>(cell).touchFunc(); };
    param.scrollFunc = [this] {
        // list_ is assigned only after addTo returns, so a scroll reported during the setup is not
        // passed on. Later ones reach logScrolled through the notification.
        if (list_ && form_ == MonthCardCell::Form::Center)
            CCSafeNotificationCenter::postNotification(kMonthCardsScrolled);
    };
    list_ = TableViewExt::addTo(*ui->m_infoList, std::move(param), "m_cardList");
}

const ScreenRows screens{
    {"MonthCardView",
     [](const Args& args) -> NodePtr {
         // A size as first argument asks for the bare list as a page of another screen. Without it
         // the list gets a PageScreen around it, and new_weeklycard decides between grouped and
         // single cards.
         if (args.has(0)) return MonthCardView::create(args.extent(0), MonthCardCell::Form::Center);
         const auto form =
             isFunOpenByKey("new_weeklycard") ? MonthCardCell::Form::Grouped : MonthCardCell::Form::Single;
         return PageScreen::create(
             "MonthCardView",
             {.title = getLang("101281"), .entered = [](PopupBaseView& screen) { placeModelLayer(screen, 0, 0); }},
             [form](Size size) { return MonthCardView::create(size, form); });
     },
     {},
     Shown::Full},
};

}  // namespace
