// Welcomes a hero who has just been called to the hall.
#include "CommonLib/Screens.h"
#include "Editor/CustomUtility.h"
#include "EmpireHeroGetHeroView_ui.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/battle/UtilHeroTable.h"
#include "game/utility/PanelPopup.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"

class EmpireHeroGetHeroView : public PanelPopup {
public:
    static std::shared_ptr<EmpireHeroGetHeroView> create(const std::string& heroId);

    /// Only the button closes it.
    bool onTouchBegan(float, float) override { return true; }
    void onOkClick() { closeSelf(); }

    std::shared_ptr<EmpireHeroGetHeroView_ui> ui;
};

namespace {

const ScreenRows screens{
    {"EmpireHeroGetHeroView", creates<&EmpireHeroGetHeroView::create>, {"4130001"}},
};

/// He moves where there is art for that.
NodePtr figureOf(const EmpireHeroInfo& hero) {
    constexpr float kHeight = 440, kLarge = 2;
    const FighterModel model = UtilHeroTable::getJsonAndAtlas(hero.id());
    if (files::findArt(model.json) && files::findArt(model.atlas)) {
        const NodePtr moving = Node::create();
        moving->setScale(kLarge);
        if (CustomUtility::createSpine(*moving, model.json, model.atlas, "idle")) return moving;
    }
    CCLoadSprite::loadDynamicResourceByName("eh_common_7");
    const auto picture = CCLoadSprite::createSprite(hero.getFaceIcon());
    if (!picture) return nullptr;
    picture->setAnchorPoint(0.5f, 0);
    picture->setScale(kHeight / picture->getContentSize().height);
    return picture;
}

}  // namespace

std::shared_ptr<EmpireHeroGetHeroView> EmpireHeroGetHeroView::create(const std::string& heroId) {
    const EmpireHeroPtr hero = EmpireHeroManager::getInstance().getHeroInfoById(heroId);
    auto view = std::make_shared<EmpireHeroGetHeroView>();
    if (!hero || !EmpireHeroGetHeroView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->ui->m_heroNameLabel->setString(hero->getName());
    view->ui->m_typeIcon->setFrame(hero->getTypeIcon());
    if (const NodePtr figure = figureOf(*hero)) view->ui->m_heroNode->addChild(figure);
    return view;
}
