// The guide to the civilizations.
#include <memory>

#include "CivilizationIntroductionView_ui.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "engine/Sprite.h"
#include "game/civilization/prestige/CivilizationIntroducePages.h"
#include "host/CCLoadSprite.h"

// The view only supplies the guide's contents. GuideBook::open() gets the layout nodes, a title
// key, a function for the cover and a function for the topics.
class CivilizationIntroductionView : public GuideBook {
public:
    static std::shared_ptr<CivilizationIntroductionView> create();

    std::shared_ptr<CivilizationIntroductionView_ui> ui;
};

namespace {

// Without the "race_base" pack the guide falls back to the general manual cover. With it the
// result can still be null, when the sprite can't be created.
std::shared_ptr<Sprite> coverPicture() {
    constexpr float kLower = 60;
    if (!CCLoadSprite::loadDynamicResourceByName("race_base")) return coverOfManual();
    auto kings = CCLoadSprite::createSprite("civilizationKings.png");
    if (kings) kings->setPosition(0, -kLower);
    return kings;
}

const ScreenRows screens{{"CivilizationIntroductionView", creates<&CivilizationIntroductionView::create>}};

}  // namespace

std::shared_ptr<CivilizationIntroductionView> CivilizationIntroductionView::create() {
    auto view = std::make_shared<CivilizationIntroductionView>();
    // Nothing may read *view->ui before this succeeds, because ui starts out null.
    if (!CivilizationIntroductionView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    // These packs are requested before open(), and their results are not checked, unlike that of
    // "race_base" in coverPicture().
    for (const char* pack : {"glory6_ext", "glory6"}) CCLoadSprite::loadDynamicResourceByName(pack);
    const auto& ui = *view->ui;
    view->open({ui.m_nodeBG, ui.m_scrollNode, ui.m_nextBtn, ui.m_nextSprite},
               {"5530100", coverPicture, createCivilizationTopics});
    return view;
}
