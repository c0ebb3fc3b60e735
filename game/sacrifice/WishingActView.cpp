// The way from a wishing event to the pool where wishes are cast.
#include <memory>

#include "CommonLib/Openers.h"
#include "WishingActView_ui.h"
#include "host/PopupBaseView.h"

namespace {

class WishingActView : public PopupBaseView {
public:
    static std::shared_ptr<WishingActView> create() {
        auto view = std::make_shared<WishingActView>();
        return WishingActView_ui::create(*view) ? view : nullptr;
    }

    void onPoolClick() {
        closeSelf();
        openFull("SacrificePopUpView");
    }

    std::shared_ptr<WishingActView_ui> ui;
};

const ScreenRows screens{{"WishingActView", creates<&WishingActView::create>}};

}  // namespace
