// One prisoner on the whole window. A swipe across him goes on to the next place of the list that opened the screen.
#include <algorithm>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "HeroPrisonView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/hero/HeroNotifications.h"
#include "game/hero/NewUI/HeroParts.h"
#include "game/hero/PrisonerControls.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"

// Shows the prisoner at place_ in the list places_ and turns to a neighbouring place on a swipe.
// create checks the key, fills the list and builds controls_ and swipe_ on the loaded layout, so
// both exist before onEnter makes the first refresh. After that only onTouchEnded changes place_.
// It then posts kPrisonersChanged, which the view itself observes, so a turn of the page and a
// change among the prisoners redraw along the same path. The buttons hand their work to controls_,
// which is told the current place at each refresh.
class NewHeroPrisonView : public PopupBaseView {
public:
    /// `places` holds the keys of prisoners, then "empty" for free places and "lock" for closed ones. Nothing when there
    /// is no such prisoner.
    static std::shared_ptr<NewHeroPrisonView> create(const std::string& key, const Array& places);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    // A cancelled touch goes to rest without asking for a turn, so place_ stays as it was.
    void onTouchCancelled(float, float) override { swipe_->rest(); }

    void onClickInsult1() { insult(HeroInsultType::Lash); }
    void onClickInsult2() { insult(HeroInsultType::Enslave); }
    void onClickInsult3() { insult(HeroInsultType::Abuse); }
    void onClickInsult4() { insult(HeroInsultType::ForcedConfession); }
    void onClickFreeBtn() { closeIf(controls_->setFree()); }
    void onClickKillBtn() { closeIf(controls_->execute()); }
    void onClickOwner() { controls_->showOwner(); }
    void onTipBtnClick() { LuaController::showFAQ("45248"); }

    std::shared_ptr<HeroPrisonView_ui> ui;

private:
    void refresh(bool fadesIn);
    void showOwner(const HeroPrisoner& prisoner);
    void insult(HeroInsultType type);
    // Asks for all popups to be removed, not just this view, and only when controls_ returned
    // true. On false the screen stays open.
    static void closeIf(bool judged) {
        if (judged) PopupViewController::removeAllPopupView();
    }

    // Optional because it is built on ui, which create has to load first. The other methods
    // dereference it and swipe_ without a check.
    std::optional<PrisonerControls> controls_;
    std::optional<HeroSwipe> swipe_;
    std::vector<std::string> places_;
    // Must stay below places_.size(), since refresh indexes with it unchecked.
    std::size_t place_ = 0;
    // Whether the current press began inside m_bg. Moves and the end of a touch count as a swipe
    // only if it did.
    bool swipes_ = false;
};

namespace {

const ScreenRows screens{{"NewHeroPrisonView",
                          creates<&NewHeroPrisonView::create>,
                          {"70000004253508", Array{"70000004253508", "70000005153503", "empty", "lock"}},
                          Shown::Full}};

}  // namespace

std::shared_ptr<NewHeroPrisonView> NewHeroPrisonView::create(const std::string& key, const Array& places) {
    if (!heroes().getPrisonerInfo().contains(key)) return nullptr;
    HeroManager::loadDynamicHeroResource();
    auto view = std::make_shared<NewHeroPrisonView>();
    if (!HeroPrisonView_ui::create(*view)) return nullptr;
    for (const Value& place : places) view->places_.push_back(place.text());
    const auto found = std::find(view->places_.begin(), view->places_.end(), key);
    // The index is taken before push_back, which may invalidate found. For a missing key it equals
    // the old size, just where the key is then appended: with three places and an unlisted key,
    // place_ is 3 and the list grows to four.
    view->place_ = static_cast<std::size_t>(found - view->places_.begin());
    if (found == view->places_.end()) view->places_.push_back(key);
    view->controls_.emplace(*view->ui);
    const bool isTablet = CCCommonUtilsForLua::isIosAndroidPad();
    view->swipe_.emplace(view->ui->img_heroBody, view->ui->nodeccb->getContentSize().width, isTablet ? 0.25f : 0.5f);
    showParticles(*view->ui->node_particle, {"HeroJail_0", "HeroJail_1"});
    // The view opens without a background if the sprite is missing. The anchor is the middle of
    // the top edge, so a larger scale extends the picture downwards and to both sides.
    if (const auto cell = CCLoadSprite::createSprite("hero_prison_bg.png")) {
        cell->setAnchorPoint(0.5f, 1);
        cell->setScale(isTablet ? 4 : 2.65f);
        view->ui->img_heroBg->addChild(cell);
    }
    return view;
}

void NewHeroPrisonView::onEnter() {
    setTitleName(getLang("164864"));
    // Later refreshes pass false, so the figure fades in on opening but stands there at once after
    // a swipe or a change.
    CCSafeNotificationCenter::observe(this, {kPrisonersChanged}, [this] { refresh(false); });
    // Once a second the controls update themselves, without the figure being built again.
    scheduleInScene([this](float) { controls_->update(); }, 1);
    refresh(true);
}

void NewHeroPrisonView::refresh(bool fadesIn) {
    constexpr float kAroundFigure = 240;
    constexpr float kFadeIn = 0.5f;
    // This comes first because prisoner() below is read for the place that controls_ has just been
    // given.
    controls_->show(places_[place_]);
    swipe_->showPlace(place_);
    ui->m_figureNode->removeAllChildren();
    const HeroPrisoner* prisoner = controls_->prisoner();
    ui->m_hyperLinkNode->setVisible(prisoner != nullptr);
    // For a place without a prisoner the old figure is already gone and the owner's line hidden,
    // so nothing of the previous place remains.
    if (!prisoner) return;
    showOwner(*prisoner);
    const auto figure =
        HeroManager::createHeroBody(prisoner->generalId, ui->nodeccb->getContentSize().height - kAroundFigure);
    if (!figure) return;
    figure->setPositionX(swipe_->at(place_));
    ui->m_figureNode->addChild(figure);
    if (!fadesIn) return;
    figure->setOpacity(0);
    figure->runAction(actions::fadeIn(kFadeIn));
}

// Puts the title directly after the owner's name and fits both into 600. The button is as wide as
// the name alone, so the title is not part of it. Widths of 450 and 300 make 750 and a scale of
// 0.8; a total of 400 would give 1.5, which min holds at 1. The labels must have their texts
// before they are measured.
void NewHeroPrisonView::showOwner(const HeroPrisoner& prisoner) {
    constexpr float kWidest = 600;
    // Players choose their names: they stand in labels of their own, not in a text with marks.
    ui->m_ownerLabel->setString(ownerOf(prisoner));
    ui->m_heroTitleLabel->setString(":" + getLang(fieldOf(prisoner.generalId, "title")));
    const Size owner = ui->m_ownerLabel->getContentSize();
    const float width = owner.width + ui->m_heroTitleLabel->getContentSize().width;
    const float height = ui->m_hyperLinkNode->getContentSize().height;
    ui->m_ownerBtn->setContentSize(owner.width, height);
    ui->m_heroTitleLabel->setPositionX(owner.width);
    ui->m_hyperLinkNode->setContentSize(width, height);
    ui->m_hyperLinkNode->setScale(std::min(1.0f, kWidest / width));
}

void NewHeroPrisonView::insult(HeroInsultType type) {
    constexpr float kRaisedOnTablets = 500;
    // On phones the height is the swipe position of place 1, whichever place is shown; only the x
    // value follows place_.
    const float raised = CCCommonUtilsForLua::isIosAndroidPad() ? kRaisedOnTablets : swipe_->at(1);
    controls_->insult(type, *ui->m_insultNode, {swipe_->at(place_), raised});
}

bool NewHeroPrisonView::onTouchBegan(float x, float y) {
    swipes_ = isTouchInside(ui->m_bg, x, y);
    if (swipes_) swipe_->begin({x, y});
    // The touch is claimed even outside m_bg; swipes_ is what keeps it from moving the page.
    return true;
}

void NewHeroPrisonView::onTouchMoved(float x, float y) {
    if (swipes_ && isTouchInside(ui->m_bg, x, y)) swipe_->follow({x, y});
}

void NewHeroPrisonView::onTouchEnded(float x, float y) {
    const int turn = swipes_ ? swipe_->end({x, y}) : 0;
    // A negative turn goes back, a positive one forward, and zero stays. In a list of two
    // prisoners, "empty" and "lock", a forward swipe from place 2 is refused because place 3 is
    // "lock", and a backward one from place 0 because nothing precedes it. The size is compared
    // before places_[place_ + 1] is read.
    const bool turns = turn < 0 ? place_ > 0 : turn > 0 && place_ + 1 < places_.size() && places_[place_ + 1] != "lock";
    if (!turns) return swipe_->rest();
    place_ = turn < 0 ? place_ - 1 : place_ + 1;
    // place_ is already changed here, because the view's own observer answers with refresh, which
    // reads it.
    CCSafeNotificationCenter::postNotification(kPrisonersChanged);
}
