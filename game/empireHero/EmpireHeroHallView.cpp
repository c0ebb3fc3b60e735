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
#include "host/Notifications.h"
#include "host/PopupBaseView.h"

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
    void layOut();
    /// Answers the height that the cards take.
    float addCards(std::vector<std::string>& heroes, float top);

    int arm_ = 0;
    ScrollView* list_ = nullptr;
    std::vector<EmpireHeroCell*> cards_;
};

namespace {

constexpr int kColumns = 4;
constexpr float kDivider = 100;

float heightOf(std::size_t cards) {
    return std::ceil(static_cast<float>(cards) / kColumns) * EmpireHeroCell::getCellSize().height;
}

/// Between the heroes who are here and the others.
NodePtr makeDivider() {
    constexpr float kBar = 56;
    const float width = kColumns * EmpireHeroCell::getCellSize().width;
    const NodePtr divider = Node::create();
    const auto bar = Scale9Sprite::create("tianfudi.png", {width - 12, kBar});
    bar->setPosition(width / 2, kDivider / 2);
    divider->addChild(bar);
    const auto caption = Label::create(getLang("700245"), 26);
    caption->setColor({0, 0, 0});
    caption->setPosition(width / 2, kDivider / 2);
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
    return view;
}

void EmpireHeroHallView::onEnter() {
    choose(arm_);
    CCSafeNotificationCenter::observe(
        this, {MSG_HERO_COMPOSE, MSG_HERO_HALL_REFRESH, MSG_TOOL_CHANGE, MSG_REFREASH_TOOL_DATA}, [this] { layOut(); });
}

void EmpireHeroHallView::choose(int arm) {
    Button* const tabs[] = {ui->m_btnTab_1, ui->m_btnTab_2, ui->m_btnTab_3, ui->m_btnTab_4};
    for (int i = 0; i < std::ssize(tabs); ++i) tabs[i]->setEnabled(i != arm);
    if (arm != arm_) list_ = nullptr;
    arm_ = arm;
    layOut();
}

void EmpireHeroHallView::layOut() {
    std::vector<std::string> here, missing;
    for (const auto& [id, hero] : EmpireHeroManager::getInstance().HeroInfos()) {
        if (arm_ == 0 || hero->getArmyType() == arm_)
            (hero->obtain || hero->fracEnough() ? here : missing).push_back(id);
    }
    // How far down the player has scrolled stays as it is, unless he chose other heroes.
    const float scrolled = list_ ? list_->getContentOffset().y - list_->minContainerOffset().y : 0;
    const float scale = ui->mListNode->getContentSize().width / (kColumns * EmpireHeroCell::getCellSize().width);
    const float height = heightOf(here.size()) + kDivider + heightOf(missing.size());

    ui->mListNode->removeAllChildren();
    cards_.clear();
    const Size area = ui->mListNode->getContentSize();
    const auto list = ScrollView::create({area.width / scale, area.height / scale});
    list->setScale(scale);
    list->setDirection(Direction::Vertical);
    list->setScrollSize({area.width / scale, height});
    list_ = list.get();
    ui->mListNode->addChild(list);

    const float middle = height - addCards(here, height) - kDivider;
    const NodePtr divider = makeDivider();
    divider->setPosition(0, middle);
    list_->getContainer()->addChild(divider);
    addCards(missing, middle);
    list_->setContentOffset({0, std::min(list_->minContainerOffset().y + scrolled,
                                         std::max(list_->minContainerOffset().y, list_->maxContainerOffset().y))});
}

float EmpireHeroHallView::addCards(std::vector<std::string>& heroes, float top) {
    const EmpireHeroManager& hall = EmpireHeroManager::getInstance();
    std::ranges::sort(heroes, [&](const std::string& a, const std::string& b) { return hall.sort(a, b); });
    const Size size = EmpireHeroCell::getCellSize();
    for (std::size_t i = 0; i < heroes.size(); ++i) {
        const auto card = EmpireHeroCell::create(heroes[i]);
        if (!card) continue;
        card->setPosition(static_cast<float>(i % kColumns) * size.width, top - heightOf(i + 1));
        list_->getContainer()->addChild(card);
        cards_.push_back(card.get());
    }
    return heightOf(heroes.size());
}

Node* EmpireHeroHallView::getGuideNode(std::string_view key) {
    const auto parts = splitString(key, "_");
    if (parts.size() < 3 || parts[0] != "NewHero" || parts[1] != "Hall") return nullptr;
    const auto card = std::ranges::find(cards_, parts[2], &EmpireHeroCell::heroId);
    return card == cards_.end() ? nullptr : *card;
}
