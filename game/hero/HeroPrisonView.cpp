// The prisoners as a row of heads, and one of them at full length.
#include <algorithm>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "CommonLib/Screens.h"
#include "YingXiongPrisonView_ui.h"
#include "engine/Label.h"
#include "game/hero/HeroHeadPortrait.h"
#include "game/hero/HeroNotifications.h"
#include "game/hero/NewUI/HeroParts.h"
#include "game/hero/PrisonerControls.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/UIComponent.h"

// The choice is kept in controls_, not in the view. A head's callback goes to select(), which
// hands the key to controls_, and showHeads() reads the key back from there when it rebuilds the
// row.
class HeroPrisonView : public PopupBaseView {
public:
    /// Creates the screen and opens it.
    static std::shared_ptr<HeroPrisonView> create();

    void onEnter() override;
    bool onTouchBegan(float, float) override { return true; }

    void onClickInsult1() { insult(HeroInsultType::Lash); }
    void onClickInsult2() { insult(HeroInsultType::Enslave); }
    void onClickInsult3() { insult(HeroInsultType::Abuse); }
    void onClickInsult4() { insult(HeroInsultType::ForcedConfession); }
    void onClickFreeBtn() { controls_->setFree(); }
    void onClickKillBtn() { controls_->execute(); }
    void onClickInfo() { controls_->showOwner(); }
    void onTipBtnClick() { LuaController::showFAQ("45248"); }

    std::shared_ptr<YingXiongPrisonView_ui> ui;

private:
    void showHeads();
    void select(const std::string& key);
    void insult(HeroInsultType type) { controls_->insult(type, *ui->m_insultNode, {}); }

    std::optional<PrisonerControls> controls_;
};

namespace {

const ScreenRows screens{{"HeroPrisonView", creates<&HeroPrisonView::create>, {}, Shown::Self}};

}  // namespace

std::shared_ptr<HeroPrisonView> HeroPrisonView::create() {
    auto view = std::make_shared<HeroPrisonView>();
    if (!YingXiongPrisonView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    // Built from the finished ui, hence the optional. The buttons, the timer and select()
    // dereference it unchecked, so it has to be filled before the view is put on screen.
    view->controls_.emplace(*view->ui);
    view->ui->img_heroBg->addChild(createHeroPlace("hero_prison_bg.png"));
    showParticles(*view->ui->node_particle, {"HeroJail_0", "HeroJail_1"});
    PopupViewController::addPopupInView(view, true);
    return view;
}

void HeroPrisonView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    // The answers to freeing, executing and insulting a prisoner all end in this notification, so
    // the row is rebuilt from the list as they have left it.
    CCSafeNotificationCenter::observe(this, {kPrisonersChanged}, [this] { showHeads(); });
    scheduleInScene([this](float) { controls_->update(); }, 1);
    showHeads();
}

void HeroPrisonView::showHeads() {
    // With 2 prisoners and 5 places this becomes two keys and three empty strings. With more
    // prisoners than places, the max() below keeps resize() from cutting any off.
    std::vector<std::string> places;
    for (const auto& [key, prisoner] : heroes().getPrisonerInfo()) places.push_back(key);
    // Free places are listed with an empty key.
    places.resize(std::max(places.size(), prisonPlaces()));
    // An empty row has no head to choose, so the name and figure of the former prisoner are
    // cleared here.
    if (places.empty()) select("");
    const auto heads = HeroListNode::create(ui->node_heroList->getContentSize().height,
                                            [this](const std::string& key) { select(key); }, places,
                                            {.heads = HeroHeads::Captured, .chosen = controls_->key()});
    ui->node_heroList->removeAllChildren();
    ui->node_heroList->addChild(heads);
}

void HeroPrisonView::select(const std::string& key) {
    constexpr float kFigure = 700, kAbove = 100, kFadeIn = 0.5f;
    // Compared before show() takes over the new key; afterwards a refresh would look the same as a
    // new choice.
    const bool isOther = key != controls_->key();
    controls_->show(key);
    const HeroPrisoner* prisoner = controls_->prisoner();
    ui->m_nameTxt->setString(prisoner ? ownerOf(*prisoner) : "");
    // insult() lends this node to controls_, so a refresh of the same prisoner leaves its content
    // in place.
    if (isOther) ui->m_insultNode->removeAllChildren();
    ui->img_heroBody->removeAllChildren();
    if (!prisoner) return;
    // In a view 1000 high with the body at 350, 550 is left and limits the figure; from 800
    // upwards it stays at 700.
    const float room = ui->nodeccb->getContentSize().height - ui->img_heroBody->getPositionY() - kAbove;
    const auto figure = HeroManager::createHeroBody(prisoner->generalId, std::min(kFigure, room));
    if (!figure) return;
    ui->img_heroBody->addChild(figure);
    // Only a newly chosen prisoner fades in; a refresh swaps the figure at full opacity.
    if (!isOther) return;
    figure->setOpacity(0);
    figure->runAction(actions::fadeIn(kFadeIn));
}
