// Sells a hero's fragments for gold, by the pack.
#include <algorithm>
#include <memory>
#include <optional>
#include <string>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "HeroBuyFragmentView_ui.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "game/hero/HeroBuyFragmentCell.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroNotifications.h"
#include "game/hero/HeroRecruiting.h"
#include "game/hero/NewUI/HeroParts.h"
#include "game/utility/ItemRow.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/GameController.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"

// The page is built in create() and filled by refresh(), which runs on entering and again whenever
// kFragmentsChanged arrives. Buying happens in the cells: their messages cover the list, their
// callback leaves a note in purchase_, and onBought() turns that note into a hint.
class HeroBuyFragmentView : public PopupBaseView {
public:
    static std::shared_ptr<HeroBuyFragmentView> create(const std::string& heroId);

    void onEnter() override;
    /// Leads to the trials in which heroes are won.
    void onClickBuyBtn();

    std::shared_ptr<HeroBuyFragmentView_ui> ui;

private:
    /// What was bought last, several packs at once; the server's answer tells of it.
    struct Purchase {
        // Summed over the packs, not the size of one.
        int pieces = 0;
        std::string itemName;
    };

    void showTrials() const;
    void refresh();
    void showHeader(const HeroFragments& fragments) const;
    std::vector<HeroBuyFragmentCell::Row> packs(const HeroFragments& fragments);
    void onBought();

    std::string heroId_;
    /// The name of the hero's fragments.
    std::string itemName_;
    // Two labels, because the owned count changes its colour while the needed count keeps its own.
    std::shared_ptr<Label> owned_, needed_;
    std::optional<Purchase> purchase_;
    // Put over the list by MSG_BUY_CELL; taken away by refresh() or, when no answer changed the
    // fragments, by the timer of onEnter().
    WaitInterface waiting_;
};

namespace {

constexpr Color3 kEnough{228, 191, 142};
constexpr Color3 kTooFew = colors::kRed;

const ScreenRows screens{
    {"HeroBuyFragmentView", creates<&HeroBuyFragmentView::create>, {"53504"}, Shown::Full},
    {"HeroBuyFragmentView.limited", creates<&HeroBuyFragmentView::create>, {"53505"}, Shown::Full},
};

}  // namespace

// Gives null when the layout can't be built. The texts and the list are still empty afterwards, as
// they are filled in onEnter().
std::shared_ptr<HeroBuyFragmentView> HeroBuyFragmentView::create(const std::string& heroId) {
    const float font = CCCommonUtilsForLua::isIosAndroidPad() ? 24 : 20;
    CCLoadSprite::loadDynamicResourceByName("goods");
    auto view = std::make_shared<HeroBuyFragmentView>();
    if (!HeroBuyFragmentView_ui::create(*view)) return nullptr;
    view->heroId_ = heroId;
    view->showTrials();
    showHeroGround(*view->ui->m_bgNode);
    // Both labels are anchored at the middle of their left edge, which lets showHeader() line them
    // up by adding widths.
    for (auto* label : {&view->owned_, &view->needed_}) {
        *label = Label::create("", font, "Helvetica");
        (*label)->setAnchorPoint(0, 0.5f);
        (*label)->setColor(kEnough);
        view->ui->node_title->addChild(*label);
    }
    return view;
}

// The way to the trials is offered only while "hero_get" is closed and "hero_challenge" is open.
// The list is moved relative to its present place, so this may run only once per page.
void HeroBuyFragmentView::showTrials() const {
    const bool isOffered = !isFunOpenByKey("hero_get") && isFunOpenByKey("hero_challenge");
    ui->node_gotoWar->setVisible(isOffered);
    if (!isOffered) return;
    ui->m_tipLabel3->setString(getLang("106228"));
    ui->m_tipLabel2->setString(getLang("169729"));
    // The room reaches from the parent's origin to the top of the trials' node: a height of 80 at
    // y 20 gives 100. The list rises by 100 and loses 100 of its height, so its upper edge stays
    // put.
    const float room = ui->node_gotoWar->getContentSize().height + ui->node_gotoWar->getPositionY();
    ui->m_infoList->setPositionY(ui->m_infoList->getPositionY() + room);
    const Size size = ui->m_infoList->getViewSize();
    ui->m_infoList->setViewSize({size.width, size.height - room});
}

void HeroBuyFragmentView::onEnter() {
    CCSafeNotificationCenter::observe(this, kFragmentsChanged, [this] { onBought(); });
    CCSafeNotificationCenter::observe(this, MSG_BUY_CELL, [this] { waiting_.show(ui->m_infoList); });
    // No notification tells of a refused purchase: look whether the request is still out.
    scheduleInScene(
        [this](float) {
            // Checked once a second, so after a refusal the cover may stay for up to about a
            // second.
            if (!isRequested("newgeneral.buy")) waiting_.remove();
        },
        1);
    // Must come before the title, which needs the itemName_ found by refresh().
    refresh();
    setTitleName(getLang("169613", itemName_));
}

void HeroBuyFragmentView::onBought() {
    // Until packs have been bought through the count question there is nothing to report, and only
    // the list is renewed.
    if (purchase_) LuaController::flyHint(getLang("169732", purchase_->pieces, purchase_->itemName));
    refresh();
}

// Reads everything anew from the manager: fragments, name, header and packs. For an unknown hero
// the page stays as it is.
void HeroBuyFragmentView::refresh() {
    const HeroPtr hero = heroes().getHeroInfoById(heroId_);
    if (!hero) return;
    const HeroFragments fragments = fragmentsOf(*hero);
    // Set before showHeader() and packs(), because the header prints it and the callback of the
    // cells copies it.
    itemName_ = CCCommonUtilsForLua::getNameById(fragments.itemId);
    showHeader(fragments);
    waiting_.remove();
    ui->updateTableViewDataSource<HeroBuyFragmentCell>(ui->m_infoList, packs(fragments));
}

void HeroBuyFragmentView::showHeader(const HeroFragments& fragments) const {
    ui->m_tipLabel->setString(getLang("111746") + itemName_ + " ");
    owned_->setString(CC_CMDITOA(fragments.owned));
    owned_->setColor(fragments.enough() ? kEnough : kTooFew);
    needed_->setString(" / " + CC_CMDITOA(fragments.needed));
    // The second label starts where the first ends, so the owned count must have its text by now:
    // at x 300 and 40 wide, it puts the needed count at 340.
    const Vec2 start = ui->m_tipLabel->getPosition();
    owned_->setPosition(start);
    needed_->setPosition(start + Vec2{owned_->getContentSize().width, 0});
}

// Builds the rows from the numbered fields of the hero's sale, such as "card_num1" and
// "sale_price1" for the first pack. "sale_sum" says how many there are; zero or less gives an
// empty list.
std::vector<HeroBuyFragmentCell::Row> HeroBuyFragmentView::packs(const HeroFragments& fragments) {
    const std::string saleId = fieldOf(heroId_, "sale_id");
    const HeroBuyCounts* counts = heroes().getBuyCounts(heroId_);
    // Whether the limits apply comes from the settings sent at login, under the sale's id, and not
    // from the sale's own record.
    const bool isLimited = heroes().getDataConfig().integer(saleId) == 1;
    const auto field = [&](const std::string& name) { return Value(fieldOf(saleId, name)).integer(); };
    const auto bought = tied(this, [this](const FragmentPack& pack, int count) {
        // Three packs of 10 are noted as 30 pieces. The name is copied too, so the hint speaks of
        // the item as it was when buying.
        purchase_ = Purchase{pack.pieces * count, itemName_};
    });
    std::vector<HeroBuyFragmentCell::Row> rows;
    constexpr int kMost = 100;
    // Caps the loop if the configuration names an excessive number of packs.
    const int sold = std::min(field("sale_sum"), kMost);
    for (int i = 1; i <= sold; ++i) {
        const std::string number = std::to_string(i);
        // Packs count from 1 but the bought counts from 0, so pack 3 reads entry 2. If the counts
        // are absent or too short, or an entry is negative, the pack counts as never bought.
        const auto kind = static_cast<std::size_t>(i) - 1;
        rows.push_back({{.number = i,
                         .heroId = heroId_,
                         .itemId = fragments.itemId,
                         .pieces = field("card_num" + number),
                         .price = field("sale_price" + number),
                         .fullPrice = field("show_price" + number),
                         .isLimited = isLimited,
                         .limit = field("sale_num" + number),
                         .bought = counts && kind < counts->size() ? std::max(0, (*counts)[kind]) : 0,
                         .missing = fragments.needed - fragments.owned},
                        bought});
    }
    return rows;
}

void HeroBuyFragmentView::onClickBuyBtn() {
    // Clears the popups, this page among them, before the Lua page opens; in the other order the
    // new page could be closed as well.
    PopupViewController::removeAllPopupView();
    LuaController::openPopViewInLua({{"name", "HeroTowerHomeView"}});
}
