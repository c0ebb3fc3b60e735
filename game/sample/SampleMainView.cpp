#include "game/sample/SampleMainView.h"

#include "AASample_ui.h"
#include "CommonLib/Screens.h"

std::shared_ptr<SampleMainView> SampleMainView::create() {
    auto view = std::make_shared<SampleMainView>();
    return AASample_ui::create(*view) ? view : nullptr;
}

static const ScreenRow screens[] = {
    {"SampleMainView", [](const Args&) { return SampleMainView::create(); }, {}},
};
static const ScreenRows rows(screens);
