// Welcomes a hero who has just been called to the hall.
#include "CommonLib/Screens.h"
#include "Editor/CustomUtility.h"
#include "EmpireHeroGetHeroView_ui.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/battle/UtilHeroTable.h"
#include "host/PopupBaseView.h"

// Everything shown is read once, in create(), from the hero's record; later changes to the hero do
// not reach an open popup.
class EmpireHeroGetHeroView : public PopupBaseView {
public:
    static std::shared_ptr<EmpireHeroGetHeroView> create(const std::string& heroId);

    /// Only the button closes it.
    bool onTouchBegan(float, float) override { return true; }
    void onOkClick() { closeSelf(); }

    // Filled in by EmpireHeroGetHeroView_ui::create, so it must not be used before that has
    // succeeded.
    std::shared_ptr<EmpireHeroGetHeroView_ui> ui;
};

namespace {

const ScreenRows screens{
    {"EmpireHeroGetHeroView", creates<&EmpireHeroGetHeroView::create>, {"4130001"}},
};

}  // namespace

std::shared_ptr<EmpireHeroGetHeroView> EmpireHeroGetHeroView::create(const std::string& heroId) {
    const EmpireHeroPtr hero = heroHall().getHeroInfoById(heroId);
    auto view = std::make_shared<EmpireHeroGetHeroView>();
    // The hero is tested first, so no layout is built for an unknown id. Either failure gives null
    // instead of a half-filled popup.
    if (!hero || !EmpireHeroGetHeroView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->ui->m_heroNameLabel->setString(hero->getName());
    view->ui->m_typeIcon->setFrame(hero->getTypeIcon());
    const FighterModel model = UtilHeroTable::getJsonAndAtlas(hero->id());
    // Both files must be found. If one is missing, the popup still opens with name and type icon,
    // but without the figure.
    if (files::findArt(model.json) && files::findArt(model.atlas))
        CustomUtility::createSpine(*view->ui->m_heroNode, model.json, model.atlas, "idle");
    return view;
}
