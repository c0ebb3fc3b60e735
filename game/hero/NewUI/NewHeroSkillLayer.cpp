// A hero's active skills while heroes can't raise their stars, with a glance at his gifts.
#include <array>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "HeroSkillLayer_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroNotifications.h"
#include "game/hero/HeroSkillCell.h"
#include "game/hero/NewUI/HeroParts.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

namespace {

// The screen holds nothing of the hero but his id. onEnter watches for changes and draws, and each
// notice draws everything anew through refresh, so a change made elsewhere shows up without this
// class keeping a copy.
class NewHeroSkillLayer : public PopupBaseView {
public:
    static std::shared_ptr<NewHeroSkillLayer> create(const std::string& heroId);

    void onEnter() override;
    void onClickTalent() { openFull("HeroTalentView", {heroId_, ""}); }

    std::shared_ptr<HeroSkillLayer_ui> ui;

private:
    void refresh();
    void showGifts(const NewHeroInfo& hero);

    // Set once in create and looked up again on each refresh, because the hero behind it may have
    // changed or gone by then.
    std::string heroId_;
};

const ScreenRows screens{
    {"NewHeroSkillLayer",
     [](const Args& args) { return NewHeroSkillLayer::create(args.dictionary(0).text("heroId")); },
     {Dictionary{{"heroId", "53501"}}},
     Shown::Full,
     "m_btnUse: acts as soon as it is touched"},
};

std::shared_ptr<NewHeroSkillLayer> NewHeroSkillLayer::create(const std::string& heroId) {
    for (const char* pack : {"newHero", "science", "goods", "dragonCave"})
        CCLoadSprite::loadDynamicResourceByName(pack);
    auto view = std::make_shared<NewHeroSkillLayer>();
    // This must succeed before the lines below, which reach into view->ui; on failure the caller
    // gets null and no screen.
    if (!HeroSkillLayer_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->setTitleName(getLang("102539"));
    // Has to be set before onEnter, whose first refresh already looks the hero up by it.
    view->heroId_ = heroId;
    showHeroFigure(*view->ui->img_heroBg, *view->ui->img_heroBody, heroId);
    return view;
}

void NewHeroSkillLayer::onEnter() {
    UIComponent::showPopupView(HudMode::Heroes);
    CCSafeNotificationCenter::observe(this, kHeroesChanged, [this] { refresh(); });
    // create fills in neither skills nor gifts, so the first drawing happens here and later ones
    // come from the notification.
    refresh();
}

void NewHeroSkillLayer::refresh() {
    const HeroPtr hero = heroes().getHeroInfoById(heroId_);
    // Without a hero the list of ids is empty, which clears the table instead of leaving the
    // skills of a hero who is gone.
    const auto skills = hero ? heroes().getListedSkillIds(heroId_) : std::vector<std::string>();
    ui->setTableViewDataSource<NewHeroSkillLayerCell>(ui->m_infoList, skills);
    if (!hero) return;
    showTalentButton(*ui, *hero);
    showGifts(*hero);
}

void NewHeroSkillLayer::showGifts(const NewHeroInfo& hero) {
    constexpr float kScale = 0.65F;
    // Gifts of the first star only, and of these no more than the two places below can show.
    const auto gifts = hero.getBaseSkillIdsByStar(1);
    const std::array nodes{ui->m_skillNode1, ui->m_skillNode2}, pictures{ui->m_skillPic1, ui->m_skillPic2};
    const std::array levels{ui->m_skillLv1, ui->m_skillLv2}, texts{ui->m_skillDesc1, ui->m_skillDesc2};
    for (std::size_t i = 0; i < nodes.size(); ++i) {
        nodes[i]->setVisible(i < gifts.size());
        if (i >= gifts.size()) continue;
        const NewHeroBaseSkillInfo gift(gifts[i]);
        // The level is always written as 1 here, whatever level the gift has been raised to.
        levels[i]->setString(1);
        texts[i]->setString(gift.getDescription());
        // refresh runs many times over the same nodes: without this the pictures would pile up on
        // one another.
        pictures[i]->removeAllChildren();
        const auto picture = CCLoadSprite::createSprite(gift.getIconStr());
        if (!picture) continue;
        picture->setScale(kScale);
        picture->setGray(isAway(hero));
        pictures[i]->addChild(picture);
    }
    // A single gift stands in the middle.
    const float middle = ui->nodeccb->getContentSize().width / 2;
    constexpr float kLeft = 166;
    Node* first = ui->m_skillNode1->getParent();
    // It is the parent of the first place that moves. With a width of 640 a single gift stands at
    // 320; with none or two it goes back to 166, as an earlier refresh may have moved it.
    first->setPositionX(gifts.size() == 1 ? middle : kLeft);
}

}  // namespace
