// The guide to the new army.
#include <memory>

#include "CommonLib/Screens.h"
#include "Glory6IntroductionView_ui.h"
#include "engine/Control.h"
#include "engine/Sprite.h"
#include "game/Glory6/Glory6Introduction/IntroducePages.h"
#include "host/CCLoadSprite.h"
#include "host/KeyValueStore.h"
#include "host/LogController.h"

class Glory6IntroductionView : public GuideBook {
public:
    static std::shared_ptr<Glory6IntroductionView> create();

    std::shared_ptr<Glory6IntroductionView_ui> ui;
};

namespace {

// The cover has a resource of its own; when that cannot be loaded, the cover of the manual takes
// its place, so the guide opens either way.
std::shared_ptr<Sprite> coverPicture() {
    if (CCLoadSprite::loadDynamicResourceByName("glory6_ext"))
        return CCLoadSprite::createSprite("gloryIntroduction.png");
    return coverOfManual();
}

// The name must match the one that the event openGlory6IntroductionView opens in Glory6Events.cpp.
const ScreenRows screens{
    {"Glory6IntroductionView", creates<&Glory6IntroductionView::create>, {}},
};

}  // namespace

std::shared_ptr<Glory6IntroductionView> Glory6IntroductionView::create() {
    auto view = std::make_shared<Glory6IntroductionView>();
    if (!Glory6IntroductionView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    // Noted only once the layout exists, so a guide that failed to open does not count as opened.
    KeyValueStore::set("p6_introduce", "opened");
    LogController::postEventLog("CLICK_PRESTIGE6_PRESS_BTN");
    const auto& ui = *view->ui;
    // The cover and the topic menu are passed as functions and not as finished pages.
    view->open({ui.m_nodeBG, ui.m_scrollNode, ui.m_nextBtn, ui.m_nextSprite},
               {"149900", coverPicture, createTopicMenu, Color3{58, 38, 10}});
    return view;
}
