// The player's wall of honour: his achievements on one tab, his medals on the other.
#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "WallOfHonor_ui.h"
#include "engine/Control.h"
#include "game/role/AchieveNodeView.h"
#include "game/role/MedalNewNode.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

class WallOfHonor : public PopupBaseView {
public:
    /// `openType`: 0 opens the achievements, anything else the medals.
    static std::shared_ptr<WallOfHonor> create(int openType);

    void onSelectBtnClick() { select(true); }
    void onSelectBtnClick1() { select(false); }
    void onEnter() override;
    void onExit() override;
    void onCleanup() override;

    std::shared_ptr<WallOfHonor_ui> ui;

private:
    void showGround();
    void select(bool isAchievements);

    // The page that isn't shown waits outside of the scene.
    NodePtr achievements_, medals_;
};

namespace {

const ScreenRows screens{{"WallOfHonor", creates<&WallOfHonor::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<WallOfHonor> WallOfHonor::create(int openType) {
    auto view = std::make_shared<WallOfHonor>();
    if (!WallOfHonor_ui::create(*view)) return nullptr;
    view->showGround();
    const Size room = view->ui->m_achieveNode->getContentSize();
    view->achievements_ = AchieveNodeView::create(room);
    view->medals_ = MedalNewNode::create(MedalNewNode::medalType_My, room);
    view->select(openType == 0);
    return view;
}

void WallOfHonor::showGround() {
    constexpr float kFade = 0.5f;
    addWrapSprite(ui->m_bgNode, "technology_09.png", ui->nodeccb->getContentSize().height);
    for (const NodePtr& strip : ui->m_bgNode->getChildren()) {
        strip->setOpacity(0);
        strip->runAction(actions::fadeIn(kFade));
    }
}

void WallOfHonor::onEnter() {
    UIComponent::showPopupView(HudMode::Heroes);
    setTitleName(getLang("137400"));
}

void WallOfHonor::onExit() {
    if (const NodePtr store = UIComponent::icon("m_googlePlayNode")) store->setVisible(false);
}

void WallOfHonor::onCleanup() {
    for (const NodePtr& page : {achievements_, medals_}) {
        if (page && !page->getParent()) page->cleanup();
    }
}

void WallOfHonor::select(bool isAchievements) {
    ui->m_achieveBtn->setEnabled(!isAchievements);
    ui->m_medalBtn->setEnabled(isAchievements);
    const NodePtr& shown = isAchievements ? achievements_ : medals_;
    const NodePtr& hidden = isAchievements ? medals_ : achievements_;
    if (hidden && hidden->getParent()) ui->m_achieveNode->takeChild(hidden.get());
    if (shown && !shown->getParent()) ui->m_achieveNode->addChild(shown);
}
