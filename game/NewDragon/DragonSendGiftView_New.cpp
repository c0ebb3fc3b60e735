// Gives a dragon the items that it likes: which of them, and how many.
#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "DragonSendGiftView_New_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/NewDragon/DragonGifts.h"
#include "game/NewDragon/DragonItemCell.h"
#include "game/utility/CountChoice.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/YesNoDialog.h"

// Holds only the dragon's uuid and asks for the dragon anew each time, so that friendship is up to
// date after every reply. The gifts in `gifts_` are a copy that `initDataList` renews, and
// `selected_` is a place in it.
class DragonSendGiftView_New : public PanelPopup {
public:
    /// Nothing when there is no dragon of that index.
    static std::shared_ptr<DragonSendGiftView_New> create(int index);

    void onUseClick();

    void onEnter() override;

    std::shared_ptr<DragonSendGiftView_New_ui> ui;

private:
    DragonObject dragon() const { return DragonController::getDragonInfoByUuid(uuid_); }
    // Zero or less once the dragon is as fond as it can be; `refreshEditBox` relies on that.
    double getNeedIntimacy() const { return dragon().getIntimacyTopLimit() - dragon().getIntimacy(); }
    void give(const DragonGift& gift, int count);
    // Null for an empty list, so each caller has to check it.
    const DragonGift* chosen() const { return selected_ < gifts_.size() ? &gifts_[selected_] : nullptr; }
    void refreshView();
    void initDataList();
    void showGifts();
    void pick(std::size_t index);
    void refreshEditBox();
    void showGain();

    std::string uuid_;
    std::vector<DragonGift> gifts_;
    std::size_t selected_ = 0;
    /// Friendship once the dragon has got all that was given.
    double expected_ = 0;
    CountChoice choice_;
};

namespace {

const ScreenRows screens{{"DragonSendGiftView_New", creates<&DragonSendGiftView_New::create>, {0}, Shown::Dialog}};

}  // namespace

std::shared_ptr<DragonSendGiftView_New> DragonSendGiftView_New::create(int index) {
    auto view = std::make_shared<DragonSendGiftView_New>();
    view->uuid_ = DragonController::getDragonInfoByIndex(index).getUuid();
    if (!view->dragon() || !DragonSendGiftView_New_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->watchOutside(view->ui->m_sprBG);
    view->choice_.showsThousands = view->choice_.roundsDown = true;
    // The range is empty for now. The real one is set when `onEnter` loads the gifts.
    view->choice_.start(*view->ui->m_sliderContainer, *view->ui->m_editBoxNode, 0, 0, CountChoice::Typed::WhenDone);
    // The view owns `choice_`, so the callback holds a plain pointer; a shared one would keep the
    // view alive through itself.
    view->choice_.changed = [view = view.get()] { view->showGain(); };
    return view;
}

void DragonSendGiftView_New::onEnter() {
    // The list is filled directly and not through `refreshView`: a view that opens without gifts
    // stays and says so, while one that runs out of them later closes.
    initDataList();
    CCSafeNotificationCenter::observe(this, MSG_DRAGON_REFRESH_VIEW, [this] { refreshView(); });
}

// Runs when the dragons have changed. Once the last gift is used up, the view gives way to the
// dialog that tells where to get more. If the dragon is gone, all stays as it was.
void DragonSendGiftView_New::refreshView() {
    if (!dragon()) return;
    initDataList();
    if (!gifts_.empty()) return;
    closeSelf();
    openDialog("ItemGetMethodView", {kDragonGiftItem});
}

void DragonSendGiftView_New::initDataList() {
    const DragonObject dragon = this->dragon();
    gifts_ = giftsFor(dragon);
    // A used-up item drops out of the list. If the third of three was chosen and two are left, the
    // choice moves from index 2 to 1.
    selected_ = std::min(selected_, gifts_.empty() ? 0 : gifts_.size() - 1);
    ui->m_lblInfo->setString(gifts_.empty() ? getLang("164355") : "");
    ui->m_descTxt->setString(
        getLang("164330", CC_ITOA(dragon.getIntimacy()) + "/" + CC_ITOA(dragon.getIntimacyTopLimit())));
    showGifts();
    refreshEditBox();
}

void DragonSendGiftView_New::showGifts() {
    std::vector<DragonItemCell::Row> cells;
    for (std::size_t i = 0; i < gifts_.size(); ++i)
        cells.push_back({{R_GOODS, gifts_[i].itemId, gifts_[i].held}, [this, i] { pick(i); }, i == selected_});
    ui->updateTableViewDataSource<DragonItemCell>(ui->m_nodeProp1, std::move(cells));
}

void DragonSendGiftView_New::refreshEditBox() {
    const DragonGift* gift = chosen();
    if (!gift) return;
    const double needed = getNeedIntimacy();
    int most = gift->held;
    // No more is offered than the dragon needs, rounded up. With 25 missing and 10 for each item,
    // 8 held give 3, while 2 held stay 2. A dragon that needs nothing can still be given one. A
    // gain of 0 never reaches the division, as 0 isn't more than a positive need.
    if (needed <= 0) most = 1;
    else if (most * gift->gain > needed) most = static_cast<int>(std::ceil(needed / gift->gain));
    choice_.offer(1, most, 1);
    showGain();
}

void DragonSendGiftView_New::showGain() {
    if (const DragonGift* gift = chosen())
        ui->m_lblTimeTip->setString(getLang("164331", CC_ITOA(gift->gain * choice_.count())));
}

void DragonSendGiftView_New::pick(std::size_t index) {
    // Tapping the chosen gift again changes nothing, so the count that was set stays.
    if (index == selected_ || index >= gifts_.size()) return;
    selected_ = index;
    showGifts();
    refreshEditBox();
}

void DragonSendGiftView_New::onUseClick() {
    const DragonGift* gift = chosen();
    const int count = choice_.count();
    if (!gift || count <= 0 || !dragon()) return;
    // While a gift is still on its way, the dragon's own number is behind, so `expected_` goes on
    // from the last sum. At 80 of 100, a gift of 15 makes 95; a second one before the reply would
    // make 110 and brings up the question.
    if (!isRequested("petdragon.sendgift")) expected_ = dragon().getIntimacy();
    if (expected_ + count * gift->gain <= dragon().getIntimacyTopLimit()) return give(*gift, count);
    // The gift is copied, because a refresh can rebuild `gifts_` while the dialog is open and a
    // pointer into it would then be stale.
    YesNoDialog::show(getLang("164415"), tied(this, [this, gift = *gift, count] { give(gift, count); }));
}

void DragonSendGiftView_New::give(const DragonGift& gift, int count) {
    // Counted at once and not with the reply, so that the next tap already reckons with it.
    expected_ += gift.gain * count;
    DragonController::addIntimacyByUsingTool(uuid_, gift.uuid, count);
}
