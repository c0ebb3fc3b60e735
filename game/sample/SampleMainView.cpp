// The least that a screen can be: a layout and nothing else.
#include "AASample_ui.h"
#include "CommonLib/Screens.h"
#include "host/PopupBaseView.h"

class SampleMainView : public PopupBaseView {
public:
    static std::shared_ptr<SampleMainView> create();

    std::shared_ptr<AASample_ui> ui;
};

std::shared_ptr<SampleMainView> SampleMainView::create() {
    auto view = std::make_shared<SampleMainView>();
    return AASample_ui::create(*view) ? view : nullptr;
}

static const ScreenRows screens{
    {"SampleMainView", creates<&SampleMainView::create>, {}},
};
