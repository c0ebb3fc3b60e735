/*
 * Draws heroes' heads with their state, and lines them up in a scrolling strip where one is marked
 * as chosen. A head looks its hero up by id when it is made or updated, and hands a tap to the
 * callback it was given. In a strip that callback is choose, which moves the mark and then tells
 * the strip's owner. The strip keeps plain pointers to its heads, which live as children of the
 * scroll view's container.
 */
#include "game/hero/HeroHeadPortrait.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/hero/HeroManager.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"

namespace {

// What a head shows for one state. The mark is a pointer to a member of the layout, so one
// constant table serves every head; null means that no mark is lit.
struct StateLook {
    HeroState state;
    const char* textId;
    Color3 color;
    Node* HeroHeadPortrait_ui::*mark;
};
constexpr Color3 kGreen{53, 195, 46}, kGold{234, 211, 148}, kGrey{161, 161, 161};
// The state in this row is not compared: lookOf returns the row before it searches the table.
constexpr StateLook kNotOwned{HeroState::Free, "164886", kGrey, &HeroHeadPortrait_ui::m_lockNode};
constexpr StateLook kFree{HeroState::Free, "164881", kGreen, nullptr};
constexpr StateLook kStates[] = {{HeroState::March, "164883", kGold, &HeroHeadPortrait_ui::m_marchNode},
                                 {HeroState::Garrison, "164882", kGold, &HeroHeadPortrait_ui::m_garrisonNode},
                                 {HeroState::Captured, "164885", kGrey, &HeroHeadPortrait_ui::m_capturedNode},
                                 {HeroState::Dead, "164884", kGrey, &HeroHeadPortrait_ui::m_deadNode}};

// Ownership is tested first because a hero the server hasn't told of has the state Free and would
// look ready for use. A state that isn't in the table falls back to kFree.
const StateLook& lookOf(const NewHeroInfo& hero) {
    if (!hero.isObtain()) return kNotOwned;
    const auto known = std::find_if(std::begin(kStates), std::end(kStates),
                                    [&](const StateLook& look) { return look.state == hero.state; });
    return known == std::end(kStates) ? kFree : *known;
}

const ScreenRows screens{
    {"HeroHeadPortrait", creates<&HeroHeadPortrait::create>, {"53502"}, Shown::Node},
    {"HeroListNode",
     [](const Args& args) {
         // Argument 0 is the height and argument 1 the list of ids; the ids are turned into text,
         // whatever type they came as.
         std::vector<std::string> heroIds;
         for (const Value& id : args.array(1)) heroIds.push_back(id.text());
         return HeroListNode::create(static_cast<float>(args.number(0)), args.function<std::string>(), heroIds);
     },
     {160, Array{"53501", "53502", "53504", "53505", "53506", "53507"}},
     Shown::Node},
};

}  // namespace

std::shared_ptr<HeroHeadPortrait> HeroHeadPortrait::create(const std::string& heroId, Tapped callBack,
                                                           const std::string& buildUuid, HeroHeads heads) {
    constexpr int kSheets = 310;
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    CCLoadSprite::loadDynamicResourceByName("newHero");
    auto head = std::make_shared<HeroHeadPortrait>();
    if (!HeroHeadPortrait_ui::create(*head)) return nullptr;
    head->callBack_ = std::move(callBack);
    head->buildUuid_ = buildUuid;
    head->heads_ = heads;
    head->setTouchEnabled(true);
    addParticles(*head->ui->m_selectEffect, "HeroSelect_", 3);
    // The mark is hidden from the start, and the strip lights it when it chooses.
    head->updateSelectState(false);
    // Comes after heads_ is set, because that decides whether the id is looked up among the
    // player's heroes or in his prison.
    head->updateHeroHead(heroId);
    return head;
}

void HeroHeadPortrait::updateHeroHead(const std::string& heroId) {
    heroId_ = heroId;
    // Everything is reset first, so an id that finds nobody leaves a blank head and no mark of the
    // previous state.
    for (Node* mark : {ui->m_marchNode, ui->m_garrisonNode, ui->m_lockNode, ui->m_capturedNode, ui->m_deadNode})
        mark->setVisible(false);
    ui->m_heroHeadNode->removeAllChildren();
    ui->m_lableHeroName->setString("");
    ui->m_statePlate->setVisible(false);
    if (heads_ == HeroHeads::Captured) {
        const auto& prisoners = heroes().getPrisonerInfo();
        // The id is only the prisoner's key here, and the picture goes by his generalId. heroId_
        // keeps the key, so that is what a tap reports.
        if (const auto* prisoner = findIn(prisoners, heroId))
            showHead(prisoner->generalId, "164885", kGrey, ui->m_capturedNode, false);
    } else if (const HeroPtr hero = heroes().getHeroInfoById(heroId)) {
        const StateLook& look = lookOf(*hero);
        showHead(heroId, look.textId, look.color, look.mark ? (*ui).*look.mark : nullptr,
                 hero->state == HeroState::Dead);
    }
}

void HeroHeadPortrait::showHead(const std::string& heroId, const char* textId, Color3 color, Node* mark,
                                bool isGray) const {
    if (mark) mark->setVisible(true);
    ui->m_statePlate->setVisible(true);
    ui->m_lableHeroName->setString(getLang(textId));
    ui->m_lableHeroName->setColor(color);
    const auto picture = HeroManager::createHeroHead(heroId);
    // The state has been written by now, so a hero without a picture still shows what he is doing.
    if (!picture) return;
    CCCommonUtilsForLua::setSpriteGray(picture.get(), isGray);
    ui->m_heroHeadNode->addChild(picture);
}

void HeroHeadPortrait::updateSelectState(bool selected) const {
    ui->m_selectEffect->setVisible(selected);
    ui->m_blackLayer->setVisible(selected);
}

// Keeps a drag of the strip from choosing a head: a way of (10, -4) is a tap, (11, 0) is not.
bool HeroHeadPortrait::isTap(const Touch& touch) const {
    constexpr float kTremble = 10;
    return std::fabs(touch.way().x) <= kTremble && std::fabs(touch.way().y) <= kTremble;
}

void HeroHeadPortrait::onTap(float x, float y) {
    if (isPointInside({x, y}) && callBack_) callBack_(heroId_);
}

std::shared_ptr<HeroListNode> HeroListNode::create(float listHeight, Chosen callBack,
                                                   const std::vector<std::string>& heroIds, const Options& options) {
    constexpr float kWidth = 640, kStart = 5, kOnTablets = 2.1f;
    auto strip = std::make_shared<HeroListNode>();
    strip->setContentSize(kWidth, listHeight);
    strip->callBack_ = std::move(callBack);
    const auto list = ScrollView::create({kWidth, listHeight});
    list->setDirection(Direction::Horizontal);
    strip->list_ = list.get();
    strip->addChild(list);
    float x = kStart;
    for (const std::string& id : heroIds) {
        const HeroPtr hero = heroes().getHeroInfoById(id);
        const auto head = HeroHeadPortrait::create(
            id, [strip = strip.get()](const std::string& tapped) { strip->choose(tapped); },
            hero ? hero->buildUuid : std::string(), options.heads);
        // A head that can't be made leaves no gap, so an index in heads_ need not match one in
        // heroIds.
        if (!head) continue;
        const Size size = head->getContentSize();
        // Heads are scaled to the strip's height and packed by their scaled width: at height 160,
        // heads of 200 by 200 get the scale 0.8 and stand at 5, 165 and 325.
        const float scale = listHeight / size.height;
        head->setAnchorPoint(0, 0);
        head->setScale(scale);
        head->setPosition(x, 0);
        x += size.width * scale;
        strip->heads_.push_back(head.get());
        list->getContainer()->addChild(head);
    }
    // The rest of a tablet's row is empty.
    const bool isLonger = options.heads == HeroHeads::Own && CCCommonUtilsForLua::isIosAndroidPad();
    list->setScrollSize({isLonger ? kOnTablets * x : x, listHeight});
    // Must come last, since it needs the heads, their positions and the scroll size. It calls the
    // owner's callback before the owner has been given the strip.
    strip->chooseFirst(options.chosen);
    return strip;
}

// Tries the wanted hero, then the first place that isn't free. If all places are free the owner is
// told an empty id; with no heads at all he is told nothing.
void HeroListNode::chooseFirst(const std::string& wanted) const {
    if (heads_.empty()) return;
    const auto find = [this](const auto& isRight) { return std::find_if(heads_.begin(), heads_.end(), isRight); };
    auto first = find([&](const auto* head) { return !wanted.empty() && head->getHeroId() == wanted; });
    if (first == heads_.end()) first = find([](const auto* head) { return !head->getHeroId().empty(); });
    if (first == heads_.end()) return choose("");
    // How far the head's right edge lies past the view: a head 160 wide at 645 ends at 805, so a
    // view of 640 is scrolled by 165. A head that already fits leaves the strip at its start.
    const float beyond =
        (*first)->getPositionX() + (*first)->getContentSize().width * (*first)->getScale() - list_->getViewSize().width;
    if (beyond > 0) list_->setContentOffset({-beyond, 0});
    choose((*first)->getHeroId());
}

void HeroListNode::choose(const std::string& heroId) const {
    updateCurrentHero(heroId);
    if (callBack_) callBack_(heroId);
}

void HeroListNode::updateCurrentHero(const std::string& heroId) const {
    // Free places have empty ids too, so without the first test choosing nobody would mark them
    // all.
    for (const HeroHeadPortrait* head : heads_) head->updateSelectState(!heroId.empty() && head->getHeroId() == heroId);
}

void HeroListNode::setGarrisonHeroFirst(const std::string& buildUuid) const {
    if (buildUuid.empty()) return;
    // Compares the building ids that the heads were given when they were made; updateList doesn't
    // renew them.
    const auto guard =
        std::find_if(heads_.begin(), heads_.end(), [&](const auto* head) { return head->getBuildUuid() == buildUuid; });
    if (guard == heads_.end()) return;
    // Kept before the guard moves, because the first head needs his old place. Only positions
    // change; the order in heads_ stays.
    const Vec2 place = (*guard)->getPosition();
    (*guard)->setPosition(heads_.front()->getPosition());
    if (guard != heads_.begin()) heads_.front()->setPosition(place);
    choose((*guard)->getHeroId());
}

void HeroListNode::updateList() const {
    // Each head gets its own id back and looks its hero up again. The mark stays and the owner
    // isn't called.
    for (HeroHeadPortrait* head : heads_) head->updateHeroHead(head->getHeroId());
}
