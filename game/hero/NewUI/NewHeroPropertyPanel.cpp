// What a hero's running buffs give, one line for each kind of bonus, over his picture.
#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "NewHeroPropertyPanel_ui.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/hero/HeroManager.h"
#include "game/hero/NewUI/HeroParts.h"
#include "game/utility/DeviceSize.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

// Lays a hero's picture behind a scrolling list of his bonuses, each with a name, a value and a
// thin divider below. All of this is built once, in create: showPicture works from the id alone,
// while showBonuses needs the hero's data. onEnter does not fill the list again, so bonuses that
// change while the panel is open do not appear in it.
class NewHeroPropertyPanel : public PopupBaseView {
public:
    static std::shared_ptr<NewHeroPropertyPanel> create(const std::string& heroId);

    void onEnter() override;

    std::shared_ptr<NewHeroPropertyPanel_ui> ui;

private:
    void showPicture(const std::string& heroId);
    void showBonuses(const std::vector<HeroBonus>& bonuses);
};

namespace {

// The screen takes a dictionary and create wants a plain id, so the row reads "heroId" out of the
// first argument.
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
    // If no hero is found for the id, the panel still opens with an empty list.
    if (const HeroPtr hero = heroes().getHeroInfoById(heroId)) view->showBonuses(bonusesOf(*hero));
    return view;
}

// Fills the list from the top down, with y as the upper edge of the next line. The content is at
// least as high as the view, so a short list starts at the top: 3 lines in a view of 400 start at
// 400, with centres at 382.5, 347.5 and 312.5. 20 lines need 700 and end with a divider at 0.
void NewHeroPropertyPanel::showBonuses(const std::vector<HeroBonus>& bonuses) {
    constexpr Size kLine{480, 35}, kDivider{480, 2};
    constexpr float kFont = 18, kTitleX = 100, kValueX = 480;
    constexpr std::uint8_t kFaint = 51;
    const Size view = ui->m_infoList->getViewSize();
    float y = std::max(view.height, kLine.height * static_cast<float>(bonuses.size()));
    ui->m_infoList->setScrollSize({view.width, y});
    // The anchor is the left edge at half height, so atY is the middle of a node. That is why the
    // labels sit half a line below y.
    const auto add = [&](const NodePtr& node, float x, float atY) {
        node->setAnchorPoint(0, 0.5f);
        node->setPosition(x, atY);
        ui->m_infoList->getContainer()->addChild(node);
    };
    // Captures y by reference and draws at its current value. The loop therefore lowers y first,
    // which puts the divider under the line just added.
    const auto addDivider = [&] {
        const auto divider = Scale9Sprite::create("Items_tips33.png", kDivider);
        divider->setOpacity(kFaint);
        add(divider, kTitleX, y);
    };
    // A divider above the first line appears only if that bonus is of the first kind. The test for
    // empty must come first, as front() needs an element.
    if (!bonuses.empty() && bonuses.front().isFirstKind) addDivider();
    for (const HeroBonus& bonus : bonuses) {
        const auto title = Label::create(bonus.name, kFont), value = Label::create(bonus.value, kFont);
        title->setName("m_title");
        value->setName("m_value");
        add(title, kTitleX, y - kLine.height / 2);
        add(value, kValueX, y - kLine.height / 2);
        y -= kLine.height;
        addDivider();
    }
    // Starts at the smallest offset, where the top of the content is in view; this has to follow
    // setScrollSize, which settles the range.
    ui->m_infoList->setContentOffset(ui->m_infoList->minContainerOffset());
}

void NewHeroPropertyPanel::onEnter() { UIComponent::showPopupView(HudMode::Heroes); }

void NewHeroPropertyPanel::showPicture(const std::string& heroId) {
    constexpr float kAboveHero = 226, kTablet = 1.7F;
    const float window = Director::getInstance().getWinSize().height;
    // The second size divides the window before taking off the 226: a window of 1000 gives 774 by
    // the first rule and about 362 by the second.
    const float height = sized(window - kAboveHero, window / kTablet - kAboveHero);
    if (const auto background = HeroManager::createHeroBackground(heroId)) {
        background->setAnchorPoint(0.5f, 0.5f);
        background->setScale(sized(2, 5));
        ui->m_bgNode->addChild(background);
    }
    if (const auto body = HeroManager::createHeroBody(heroId, height)) ui->m_bodyNode->addChild(body);
}
