// The loadout editor for the lord or a hero: a page each for equipment, talents and the lord's title. Nobody leaves
// unsaved changes without being asked.
#include <algorithm>
#include <array>

#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "QuickEquipmentDetailView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/QuickEquipment/QuickEquipmentPage.h"
#include "game/utility/gameConst.h"
#include "host/AsksBeforeBack.h"
#include "host/CommonNodes.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/YesNoDialog.h"

// Outside the unnamed namespace, so that other files can ask in the same way.
void askBefore(const std::string& text, std::function<void()> yes) {
    YesNoDialog::show(text, std::move(yes)).showCancelButton();
}

namespace {

// Each page is made when its tab is first opened, and is then kept and hidden. Changing the tab
// and going back both pass through leavePage, which asks when the current page has unsaved
// changes. Storing and resetting are left to the page itself.
class QuickEquipmentDetailView : public PopupBaseView, public AsksBeforeBack {
public:
    static std::shared_ptr<QuickEquipmentDetailView> create(const std::string& memberId);

    void onClickBtn1() { tabChange(1); }
    void onClickBtn2() { tabChange(2); }
    void onClickBtn3() { tabChange(3); }
    void onClickStore() {
        // There is no page when its creation failed; the button then does nothing.
        if (QuickEquipmentPage* page = current()) page->saveData();
    }
    void onClickReset() {
        if (QuickEquipmentPage* page = current()) page->reset();
    }
    void onClickBackBtn();
    bool takesBack() override;
    // Showing a page reads the preset anew, so one with unsaved changes is left alone. The first
    // page also gets its first onShow here, because create opens it before the view is running.
    void onEnter() override {
        ui->m_titleTxt->setString(member_.name());
        // A piece may have been bought or sold on the screen that was above.
        if (QuickEquipmentPage* page = current(); page && !page->checkChanged()) page->onShow();
    }

    std::shared_ptr<QuickEquipmentDetailView_ui> ui;

private:
    static constexpr std::size_t kTabs = 3;

    void tabChange(int index);
    void showTab(int index);
    /// At once, or when the player gives his changes up.
    void leavePage(std::function<void()> leave);
    // tab_ counts from 1, and 0 means that none is open yet; so tab 1 is pages_[0].
    QuickEquipmentPage* current() const { return tab_ == 0 ? nullptr : pages_[tab_ - 1].get(); }

    PresetMember member_;
    std::array<std::shared_ptr<QuickEquipmentPage>, kTabs> pages_;
    int tab_ = 0;
};

constexpr char kChosen[] = "onClickEquip1: the slot is chosen already";
const ScreenRows screens{
    {"QuickEquipmentDetailView",
     creates<&QuickEquipmentDetailView::create>,
     {SettingListPlayerId},
     Shown::Full,
     kChosen},
    {"QuickEquipmentDetailView.hero", creates<&QuickEquipmentDetailView::create>, {"53501"}, Shown::Full, kChosen},
};

std::shared_ptr<QuickEquipmentDetailView> QuickEquipmentDetailView::create(const std::string& memberId) {
    const auto& members = loadouts().getHeroList();
    const auto member =
        std::find_if(members.begin(), members.end(), [&](const PresetMember& each) { return each.id() == memberId; });
    auto view = std::make_shared<QuickEquipmentDetailView>();
    // An id that isn't in the controller's list of heroes gives no view.
    if (member == members.end() || !QuickEquipmentDetailView_ui::create(*view, ViewType::Loadout)) return nullptr;
    // A copy, because the controller empties its list when the presets begin anew.
    view->member_ = *member;
    constexpr float kBelowPages = 200;
    addWrapSprite(view->ui->m_baseWallNode, "technology_09.png",
                  view->ui->m_layerNode->getContentSize().height + kBelowPages);
    constexpr std::array kTitles{"190008", "160112", "160297"};
    const std::array buttons{view->ui->m_btnTab_1, view->ui->m_btnTab_2, view->ui->m_btnTab_3};
    // A hero has no page for the title. His two tabs are 320 wide with their positions at 160 and
    // 480; the lord's three share the same 640.
    const std::size_t tabs = member->isLord() ? kTabs : kTabs - 1;
    const float width = 640 / static_cast<float>(tabs);
    for (std::size_t i = 0; i < kTabs; ++i) {
        constexpr float kHeight = 56;
        CCCommonUtilsForLua::setButtonTitle(buttons[i], getLang(kTitles[i]));
        buttons[i]->setVisible(i < tabs);
        buttons[i]->setContentSize({width, kHeight});
        buttons[i]->setPositionX(width * (static_cast<float>(i) + 0.5f));
    }
    CCCommonUtilsForLua::setButtonTitle(view->ui->m_btn_store, getLang("115035"));
    // Opens the page directly: nothing is open yet, so there is nothing to ask about.
    view->showTab(1);
    return view;
}

// The open tab and numbers outside 1 to 3 are ignored, so showTab gets only an index that its
// arrays have.
void QuickEquipmentDetailView::tabChange(int index) {
    if (index < 1 || index > static_cast<int>(kTabs) || index == tab_) return;
    leavePage([this, index] { showTab(index); });
}

// Changes that are given up aren't undone here. They go when the page is next shown, since onShow
// reads the stored preset again.
void QuickEquipmentDetailView::leavePage(std::function<void()> leave) {
    const QuickEquipmentPage* page = current();
    if (page && page->checkChanged()) askBefore(getLang("9401044"), tied(this, std::move(leave)));
    else leave();
}

void QuickEquipmentDetailView::showTab(int index) {
    // The order must match that of the buttons and of the titles in create, as one index serves
    // them all.
    constexpr std::array kCreators{&createEquipPage, &createTalentPage, &createKnightPage};
    const std::array buttons{ui->m_btnTab_1, ui->m_btnTab_2, ui->m_btnTab_3};
    tab_ = index;
    for (std::size_t i = 0; i < kTabs; ++i) {
        const bool isShown = static_cast<int>(i) + 1 == index;
        buttons[i]->setEnabled(!isShown);
        // A page that couldn't be made stays null, so opening its tab again makes another attempt.
        if (isShown && !pages_[i]) {
            pages_[i] = kCreators[i]({ui->m_layerNode->getContentSize(), member_, ui->m_btn_store});
            if (pages_[i]) ui->m_layerNode->addChild(pages_[i]);
        }
        if (pages_[i]) pages_[i]->setVisible(isShown);
    }
    // Before the view is running this is left to onEnter, so the page isn't filled twice.
    if (QuickEquipmentPage* page = current(); page && isRunning()) page->onShow();
}

void QuickEquipmentDetailView::onClickBackBtn() {
    leavePage([] { PopupViewController::goBackPopupView(); });
}

// False means that nothing is unsaved and the caller may go back by itself. True means that the
// step was taken over here: the player is asked, and the view closes if he agrees.
bool QuickEquipmentDetailView::takesBack() {
    const QuickEquipmentPage* page = current();
    if (!page || !page->checkChanged()) return false;
    onClickBackBtn();
    return true;
}

}  // namespace
