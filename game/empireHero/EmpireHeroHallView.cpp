// The hero hall: the player's heroes and those whom he can call now, above those who are still to be found.
#include <algorithm>
#include <cmath>
#include <iterator>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "EmpireHeroHallView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroCell.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/EmpireHeroNotifications.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/PopupBaseView.h"

// Keeps hero ids in two groups, filled by findHeroes(). choose() sets the arm and layOut() builds
// the cards from both groups, so findHeroes() has to run before the first layout.
class EmpireHeroHallView : public PopupBaseView {
public:
    static std::shared_ptr<EmpireHeroHallView> create();

    void onEnter() override;
    Node* getGuideNode(std::string_view key) override;

    void onClickButton1() { choose(0); }
    void onClickButton2() { choose(1); }
    void onClickButton3() { choose(2); }
    void onClickButton4() { choose(3); }

    std::shared_ptr<EmpireHeroHallView_ui> ui;

private:
    /// Heroes of one arm, or of all with 0.
    void choose(int arm);
    /// Sorts the heroes into those who are here or can be called, and those still to be found.
    void findHeroes();
    // Throws the old list away and builds a new one from here_, missing_ and arm_.
    void layOut();
    std::vector<std::string> ofArm(const std::vector<std::string>& heroes) const;
    // `top` is the upper edge of the block in the container, where y counts upwards; rows are
    // placed downwards from it.
    void addCards(Node& list, const std::vector<std::string>& heroes, float top);

    // Also the index of the chosen tab: 0 for all heroes, then 1 to 3 for the arms.
    int arm_ = 0;
    std::vector<std::string> here_, missing_;
    // Plain pointers to cards that the list holds. They must be cleared whenever the list is
    // removed.
    std::vector<EmpireHeroCell*> cards_;
};

namespace {

constexpr int kColumns = 4;
constexpr float kDivider = 100;

// Rounds up to full rows: 5 cards in 4 columns give 1.25, so 2 rows, and no cards give 0. The cast
// keeps the division from dropping the fraction.
float heightOf(std::size_t cards) {
    return std::ceil(static_cast<float>(cards) / kColumns) * EmpireHeroCell::getCellSize().height;
}

/// Between the heroes who are here and the others.
NodePtr makeDivider() {
    constexpr float kHalf = 0.85f;
    const float middle = kColumns * EmpireHeroCell::getCellSize().width / 2;
    const NodePtr divider = Node::create(), bar = Node::create();
    bar->setPosition(middle, kDivider / 2);
    // Mirrors just the bar. The caption hangs on the divider itself, so its text stays readable.
    if (CCCommonUtilsForLua::isFlip()) bar->setScaleX(-1);
    divider->addChild(bar);
    for (const bool isRight : {false, true}) {
        const auto half = CCLoadSprite::createSprite("tianfudi.png");
        // Both halves sit at the bar's origin. The left one is anchored at its right edge and the
        // right one at its left edge, so they meet in the middle.
        half->setAnchorPoint(isRight ? 0 : 1, 0.5f);
        half->setScaleX(kHalf);
        half->setFlippedX(isRight);
        bar->addChild(half);
    }
    const auto caption = Label::create(getLang("700245"), 26);
    caption->setColor({0, 0, 0});
    caption->setPosition(middle, kDivider / 2);
    divider->addChild(caption);
    return divider;
}

const ScreenRows screens{
    {"EmpireHeroHallView", creates<&EmpireHeroHallView::create>, {}, Shown::Full},
};

}  // namespace

std::shared_ptr<EmpireHeroHallView> EmpireHeroHallView::create() {
    CCLoadSprite::loadDynamicResourceByName("eh_common_7");
    auto view = std::make_shared<EmpireHeroHallView>();
    if (!EmpireHeroHallView_ui::create(*view)) return nullptr;
    view->setTitleName(getLang("700286"));
    view->findHeroes();
    return view;
}

void EmpireHeroHallView::onEnter() {
    // Goes through choose() rather than layOut() so that the tabs are set as well; the arm chosen
    // earlier is kept.
    choose(arm_);
    CCSafeNotificationCenter::observe(this, MSG_HERO_COMPOSE, [this] {
        findHeroes();
        layOut();
    });
}

void EmpireHeroHallView::findHeroes() {
    here_.clear();
    missing_.clear();
    // fracEnough() is false for a hero already owned, so `obtain` must be tested too, or owned
    // heroes would land among the missing.
    for (const auto& [id, hero] : heroHall().HeroInfos()) {
        (hero->obtain || hero->fracEnough() ? here_ : missing_).push_back(id);
    }
}

void EmpireHeroHallView::choose(int arm) {
    Button* const tabs[] = {ui->m_btnTab_1, ui->m_btnTab_2, ui->m_btnTab_3, ui->m_btnTab_4};
    // The chosen tab is disabled and the others enabled: choose(2) disables the third tab and
    // shows arm 2.
    for (int i = 0; i < std::ssize(tabs); ++i) tabs[i]->setEnabled(i != arm);
    // Must come before layOut(), since ofArm() filters by arm_.
    arm_ = arm;
    layOut();
}

void EmpireHeroHallView::layOut() {
    ui->mListNode->removeAllChildren();
    cards_.clear();
    const auto here = ofArm(here_), missing = ofArm(missing_);
    // With cells 200 high, 5 heroes here and 3 missing, the height is 400 + 100 + 200 = 700.
    // `middle` is then 700 - 400 - 100 = 200, the lower edge of the divider and the top of the
    // missing block.
    const float height = heightOf(here.size()) + kDivider + heightOf(missing.size());
    const float middle = height - heightOf(here.size()) - kDivider;

    const Size area = ui->mListNode->getContentSize();
    const auto list = ScrollView::create(area);
    list->setDirection(Direction::Vertical);
    list->setScrollSize({area.width, height});
    ui->mListNode->addChild(list);
    addCards(*list->getContainer(), here, height);
    const NodePtr divider = makeDivider();
    divider->setPosition(0, middle);
    list->getContainer()->addChild(divider);
    addCards(*list->getContainer(), missing, middle);
    // The first cards lie at the upper end of the container, so the list starts at its lowest
    // offset to show them.
    list->setContentOffset(list->minContainerOffset());
}

std::vector<std::string> EmpireHeroHallView::ofArm(const std::vector<std::string>& heroes) const {
    std::vector<std::string> shown;
    std::ranges::copy_if(heroes, std::back_inserter(shown), [&](const std::string& id) {
        return arm_ == 0 || heroHall().getHeroInfoById(id)->getArmyType() == arm_;
    });
    std::ranges::sort(shown, [&](const std::string& a, const std::string& b) { return heroHall().sort(a, b); });
    return shown;
}

void EmpireHeroHallView::addCards(Node& list, const std::vector<std::string>& heroes, float top) {
    const Size size = EmpireHeroCell::getCellSize();
    for (std::size_t i = 0; i < heroes.size(); ++i) {
        const auto card = EmpireHeroCell::create(heroes[i]);
        // A card that cannot be made leaves a gap, as its index still counts for the places of the
        // others.
        if (!card) continue;
        // heightOf(i + 1) takes in the card's own row. Card 5 goes to column 1, two cell heights
        // below `top`.
        card->setPosition(static_cast<float>(i % kColumns) * size.width, top - heightOf(i + 1));
        list.addChild(card);
        cards_.push_back(card.get());
    }
}

Node* EmpireHeroHallView::getGuideNode(std::string_view key) {
    // Expects "NewHero_Hall_" and then the hero's id; further parts are ignored.
    const auto parts = splitString(key, "_");
    if (parts.size() < 3 || parts[0] != "NewHero" || parts[1] != "Hall") return nullptr;
    // Searches the cards now laid out, so a hero hidden by the chosen arm gives null.
    const auto card = std::ranges::find(cards_, parts[2], &EmpireHeroCell::heroId);
    return card == cards_.end() ? nullptr : *card;
}
