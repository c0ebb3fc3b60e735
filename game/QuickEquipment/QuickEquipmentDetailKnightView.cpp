// The editor's page of the lord's title. Holding a title tells what it gives.
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "QuickEquipmentDetailKnightCell_ui.h"
#include "QuickEquipmentDetailKnightView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/QuickEquipment/QuickEquipmentPage.h"
#include "game/utility/FoldedList.h"
#include "game/utility/KnightTitles.h"
#include "host/CommonNodes.h"

namespace {

constexpr float kBadgesApart = 100;

/// Whether a finger that went so far still rests.
bool isResting(Vec2 way) { return way.x * way.x + way.y * way.y <= 150; }

// selected_ is the title chosen on the page and saved_ the one that the preset holds. They are
// equal after onShow and after saveData; in between, their difference is what counts as unsaved.
// The ranks belong to the controller, and so does the note of which one is unfolded.
class QuickEquipmentDetailKnightView : public QuickEquipmentPage {
public:
    explicit QuickEquipmentDetailKnightView(const PageParam& param) : QuickEquipmentPage(param) {}
    static std::shared_ptr<QuickEquipmentDetailKnightView> create(const PageParam& param);

    void onShow() override;
    // Only chooses no title; the preset keeps the old one until saveData.
    void reset() override { choose(0); }
    void saveData() override;
    // Compares the two ids, so choosing another title and then the first one again leaves nothing
    // to save.
    bool checkChanged() const override { return selected_ != saved_; }

    /// 0 for none.
    void choose(int knightId);
    int selected() const { return selected_; }
    void showEffects(const KnightTitle& title, float y);
    void hideEffects() { ui->m_descNode->removeAllChildren(); }

    std::shared_ptr<QuickEquipmentDetailKnightView_ui> ui;

private:
    // A reference to the controller's own list, so what fold writes to openState is seen by the
    // list's callbacks.
    static std::vector<OfferedRank>& ranks() { return loadouts().getKnightInfoData(); }
    static OfferedRank& rank(int group) { return ranks()[group]; }
    void fold(int group);
    bool isOffered(int knightId) const;
    void refresh();

    int selected_ = 0, saved_ = 0;
    // Not owned here: m_infoListNode holds it as a child.
    FoldedList* list_ = nullptr;
};

// A row for one title. Its button chooses the title or gives it up, and a touch on its background
// shows the effects for as long as the finger rests.
class QuickEquipmentDetailKnightCell : public Layer {
public:
    static std::shared_ptr<QuickEquipmentDetailKnightCell> create(QuickEquipmentDetailKnightView& page,
                                                                  const OfferedTitle& offered) {
        auto cell = std::make_shared<QuickEquipmentDetailKnightCell>();
        cell->title_ = KnightTitleController::getKnightInfoById(offered.knightId);
        // An id without a title, or a layout that fails to load, gives no row.
        if (!cell->title_ || !QuickEquipmentDetailKnightCell_ui::create(*cell)) return nullptr;
        // The mark and the button are set only here, when the row is made. That is why refresh
        // ends by renewing the list after each choice.
        const bool isChosen = page.selected() == offered.knightId;
        cell->page_ = &page;
        cell->ui->m_titleLabel->setString(getLang(cell->title_.getName()));
        cell->ui->m_msgLabel->setString(knightTag(offered.type));
        // Both texts must be set by now, since the width of the labels depends on them.
        centreTogether(*cell->ui->m_titleLabel, *cell->ui->m_msgLabel, cell->ui->m_titleLabel->getPositionX());
        cell->ui->m_markSpr->setVisible(isChosen);
        CCCommonUtilsForLua::setButtonTitle(cell->ui->m_putBtn, getLang(isChosen ? "160326" : "160299"));
        if (isChosen) CCCommonUtilsForLua::setButtonSprite(cell->ui->m_putBtn, "mail_red_btn.png");
        // The node then moves right by half the width of its badges: three of them take 300, which
        // moves it by 150.
        addBadges(*cell->ui->m_mateNode, offered.bedgeIdVec,
                  offered.type == KnightType::Ancient ? BadgeLook::Placed : BadgeLook::Item, kBadgesApart, true);
        // From the left.
        cell->ui->m_mateNode->setPositionX(cell->ui->m_mateNode->getPositionX() +
                                           kBadgesApart / 2 * static_cast<float>(offered.bedgeIdVec.size()));
        return cell;
    }

    /// The chosen one again gives it up.
    void onClickPutBtn() {
        // Choosing 0 stands for no title, so the same button serves to choose and to give up.
        const int id = title_.getItemId();
        page_->choose(id == page_->selected() ? 0 : id);
    }
    bool onTouchBegan(float x, float y) override {
        // Refuses a touch that begins outside the row's background, so no bubble opens for it.
        if (!isTouchInside(ui->m_bgNode, x, y)) return false;
        start_ = {x, y};
        page_->showEffects(title_, y);
        return true;
    }
    void onTouchMoved(float x, float y) override {
        // The limit is on the squared distance from the start: a way of (10, 7) gives 149 and
        // keeps the bubble, (10, 8) gives 164 and hides it. Moving back doesn't bring it up again,
        // because only a new touch shows it.
        if (!isResting({x - start_.x, y - start_.y})) page_->hideEffects();
    }
    // A touch can end in either of two ways, and both must hide the bubble, or it would stay on
    // the page.
    void onTouchEnded(float, float) override { page_->hideEffects(); }
    void onTouchCancelled(float, float) override { page_->hideEffects(); }

    std::shared_ptr<QuickEquipmentDetailKnightCell_ui> ui;

private:
    // Not owned: the row lives in the list of this page.
    QuickEquipmentDetailKnightView* page_ = nullptr;
    KnightTitle title_;
    Vec2 start_;
};

std::shared_ptr<QuickEquipmentDetailKnightView> QuickEquipmentDetailKnightView::create(const PageParam& param) {
    auto page = std::make_shared<QuickEquipmentDetailKnightView>(param);
    const auto ui = CCBReaderLoad<QuickEquipmentDetailKnightView_ui>(*page, 0, param.viewSize);
    if (!ui) return nullptr;
    ui->addTo(*page);
    // The callbacks take a plain pointer. The page holds the list through its nodes, so a shared
    // pointer in them would make the page keep itself alive.
    QuickEquipmentDetailKnightView* self = page.get();
    const auto list = FoldedList::create(
        {.size = ui->m_infoListNode->getContentSize(),
         .rowHeight = 210,
         .headerHeight = 74,
         .isTap =
             [](const Touch& touch, const Node& header) {
                 // A header counts as tapped only when the finger has hardly moved and is still on
                 // it, so a drag that starts there scrolls without folding the group.
                 return isResting(touch.way()) && isTouchInside(&header, touch.location.x, touch.location.y);
             },
         .groups = [] { return static_cast<int>(ranks().size()); },
         .title = [](int group) { return getLang(KnightTitleController::getRankName(rank(group).rank)); },
         .rows = [](int group) { return static_cast<int>(rank(group).dataList.size()); },
         .isOpen = [](int group) { return rank(group).openState; },
         .toggle = [self](int group) { self->fold(group); },
         .createRow = [self](int group, int row) -> NodePtr {
             return QuickEquipmentDetailKnightCell::create(*self, rank(group).dataList[row]);
         }});
    if (!list) return nullptr;
    page->list_ = list.get();
    ui->m_infoListNode->addChild(list);
    return page;
}

// Reads the title from the preset again, so a choice that wasn't saved is dropped.
void QuickEquipmentDetailKnightView::onShow() {
    saved_ = loadouts().getSettingKnightData();
    selected_ = saved_;
    refresh();
    setChanged(false);
}

/// One group at a time is open, and comes to the top when it opens.
void QuickEquipmentDetailKnightView::fold(int group) {
    // Taken before the loop, which closes this group too and would make every tap look like an
    // opening.
    const bool opens = !rank(group).openState;
    for (OfferedRank& each : ranks()) each.openState = false;
    rank(group).openState = opens;
    if (!opens) return;
    // Closing another group moves the headers below it, so the list is laid out anew before it
    // scrolls to this one.
    list_->refresh();
    list_->showGroup(group);
}

// Searches every rank, folded or not.
bool QuickEquipmentDetailKnightView::isOffered(int knightId) const {
    for (const OfferedRank& each : ranks()) {
        for (const OfferedTitle& title : each.dataList) {
            if (title.knightId == knightId) return true;
        }
    }
    return false;
}

void QuickEquipmentDetailKnightView::refresh() {
    constexpr float kFade = 0.4f, kApart = 0.2f;
    // A stored title that is not among the offered ones is shown as none, though selected_ keeps
    // its id.
    const KnightTitle title =
        isOffered(selected_) ? KnightTitleController::getKnightInfoById(selected_) : KnightTitle();
    hideEffects();
    ui->m_itemNode->removeAllChildren();
    ui->m_titleLabel->setString(title ? knightCaption(title) : getLang("160478"));
    // Above its badges, or alone in the middle of their place.
    constexpr float kAboveBadges = 62;
    ui->m_titleLabel->setPositionY(ui->m_itemNode->getPositionY() + (title ? kAboveBadges : 0));
    if (title) addBadges(*ui->m_itemNode, badgesOf(title), BadgeLook::Worn, kBadgesApart, true);
    float delay = 0;
    // The badges appear one after another: the third starts after 0.4 seconds and is fully visible
    // after 0.8. Each badge must have a child, because the fade runs on its first one.
    for (const NodePtr& badge : ui->m_itemNode->getChildren()) {
        Node& picture = *badge->getChildren().front();
        picture.setOpacity(0);
        picture.runAction(actions::sequence({actions::delay(delay), actions::fadeIn(kFade)}));
        delay += kApart;
    }
    list_->refresh();
}

// Changes only the page. The preset is written in saveData, so any number of choices leads to one
// save.
void QuickEquipmentDetailKnightView::choose(int knightId) {
    selected_ = knightId;
    refresh();
    setChanged(true);
}

void QuickEquipmentDetailKnightView::saveData() {
    // Without a difference nothing is sent to the controller.
    if (!checkChanged()) return;
    loadouts().saveKnightData(selected_);
    saved_ = selected_;
    setChanged(false);
}

void QuickEquipmentDetailKnightView::showEffects(const KnightTitle& title, float y) {
    constexpr int kEffects = 10;
    constexpr float kNames = 320, kWidth = 500;
    // Removes the bubble of the row touched before, so that two never lie over each other.
    hideEffects();
    showKnightBubble(*ui->m_descNode, y, title, createKnightLines(knightLines(title, kEffects, 0), kNames, kWidth));
}

}  // namespace

// The page's class is local to this file, so the editor gets it through this function as a plain
// QuickEquipmentPage. It is null when the layout or the list couldn't be made.
std::shared_ptr<QuickEquipmentPage> createKnightPage(const PageParam& param) {
    return QuickEquipmentDetailKnightView::create(param);
}
