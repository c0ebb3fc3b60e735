// The seven days' offers: three pages of packs, and their lucky draw.
#include <array>
#include <memory>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "SevenDayPayView_ui.h"
#include "engine/Control.h"
#include "game/LiBao/SevenDayPay/SevenDayPage.h"
#include "game/LiBao/SevenDayPay/SevenDayPayController.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

namespace {

// Holds up to three pages, each made when its tab is first chosen and kept until the view goes.
// Only the chosen one is in the scene.
class SevenDayPayView : public PopupBaseView {
public:
    static std::shared_ptr<SevenDayPayView> create() {
        // Records of an earlier screen are dropped before the first page is chosen, so that page
        // can't find them.
        sevenDayPacks().init();
        auto view = std::make_shared<SevenDayPayView>();
        if (!SevenDayPayView_ui::create(*view)) return nullptr;
        view->select(1);
        return view;
    }

    void onEnter() override {
        setTitleName(getLang("9000029"));
        UIComponent::showPopupView(HudMode::Plain);
    }
    void onExit() override { sevenDayPacks().onExit(); }
    void onTabBtn1Click() { select(1); }
    void onTabBtn2Click() { select(2); }
    void onTabBtn3Click() { select(3); }

    std::shared_ptr<SevenDayPayView_ui> ui;

private:
    /// A page that isn't chosen leaves the scene, and asks anew when it comes back.
    void select(int page) {
        // While the current page is busy a tab does nothing, so the page isn't taken away in the
        // middle of its work.
        if (current_ && current_->isBusy()) return;
        // The page outlives this because pages_ still owns it; current_ is just a plain pointer
        // into that array.
        if (current_) ui->m_pageNode->takeChild(current_);
        std::shared_ptr<SevenDayPage>& chosen = pages_[page - 1];
        if (!chosen) chosen = SevenDayPage::create(page, ui->m_pageNode->getContentSize());
        current_ = chosen.get();
        // Hidden before it enters the scene, so a returning page doesn't show its old packs while
        // it waits for a new record.
        current_->hideRows();
        ui->m_pageNode->addChild(chosen);
        Button* const tabs[] = {ui->m_tabBtn1, ui->m_tabBtn2, ui->m_tabBtn3};
        for (int tab = 1; tab <= 3; ++tab) tabs[tab - 1]->setEnabled(tab != page);
    }

    std::array<std::shared_ptr<SevenDayPage>, 3> pages_;
    SevenDayPage* current_ = nullptr;
};

const ScreenRows screens{{"SevenDayPayView", creates<&SevenDayPayView::create>, {}, Shown::Full}};

}  // namespace
