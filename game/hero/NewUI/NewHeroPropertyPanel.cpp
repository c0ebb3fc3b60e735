// What a hero's running buffs give, one line for each kind of bonus, over his picture.
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "NewHeroPropertyPanel_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/hero/HeroManager.h"
#include "game/hero/NewUI/HeroParts.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

class NewHeroPropertyPanel : public PopupBaseView {
public:
    static std::shared_ptr<NewHeroPropertyPanel> create(const std::string& heroId);

    void onEnter() override;

    std::shared_ptr<NewHeroPropertyPanel_ui> ui;

private:
    void showPicture(const std::string& heroId);
    /// The plate is as high as they need, as far as the window allows.
    void showBonuses(const std::vector<HeroBonus>& bonuses);
};

namespace {

const ScreenRows screens{
    {"NewHeroPropertyPanel",
     [](const Args& args) { return NewHeroPropertyPanel::create(args.dictionary(0).text("heroId")); },
     {Dictionary{{"heroId", "53501"}}},
     Shown::Full},
};

}  // namespace

std::shared_ptr<NewHeroPropertyPanel> NewHeroPropertyPanel::create(const std::string& heroId) {
    auto view = std::make_shared<NewHeroPropertyPanel>();
    if (!NewHeroPropertyPanel_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->setTitleName(getLang("102136"));
    view->showPicture(heroId);
    if (const HeroPtr hero = HeroManager::getInstance().getHeroInfoById(heroId)) view->showBonuses(bonusesOf(*hero));
    return view;
}

void NewHeroPropertyPanel::showBonuses(const std::vector<HeroBonus>& bonuses) {
    constexpr BonusLine kLine{.height = 44, .side = 0.03f};
    const Size most = ui->m_infoList->getViewSize();
    const float needed = kLine.height * static_cast<float>(std::max<std::size_t>(bonuses.size(), 1));
    const float spare = std::max(0.0f, most.height - needed);
    const Size plate = ui->m_plate->getContentSize();
    ui->m_infoList->setViewSize({most.width, most.height - spare});
    ui->m_plate->setContentSize({plate.width, plate.height - spare});
    ui->m_headLabel->setPositionY(ui->m_headLabel->getPositionY() - spare);
    showBonusList(*ui->m_infoList, bonuses, kLine);
}

void NewHeroPropertyPanel::onEnter() { UIComponent::showPopupView(HudMode::Heroes); }

void NewHeroPropertyPanel::showPicture(const std::string& heroId) {
    constexpr float kAboveHero = 226;
    const float height = ui->nodeccb->getContentSize().height - kAboveHero;
    if (const auto background = HeroManager::createHeroBackground(heroId)) ui->m_bgNode->addChild(background);
    if (const auto body = HeroManager::createHeroBody(heroId, height)) ui->m_bodyNode->addChild(body);
}
