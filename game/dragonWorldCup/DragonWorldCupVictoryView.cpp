// How a battle on the dragons' battlefield ended, and the way home.
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "DragonWorldCupVictoryView_ui.h"
#include "engine/Control.h"
#include "engine/Effects.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "game/utility/Particles.h"
#include "game/utility/Skeletons.h"
#include "host/AsksBeforeBack.h"
#include "host/CommonNodes.h"
#include "host/PopupBaseView.h"

// create fills the result while it is hidden, then starts the banner. The result appears when the
// banner has passed once, after the longest wait, or at once if there is no banner. From then on
// the button and the back key both lead to leaveDragonBattle.
class DragonWorldCupVictoryView : public PopupBaseView, public AsksBeforeBack {
public:
    static std::shared_ptr<DragonWorldCupVictoryView> create(const Dictionary& marchData);

    void leaveDragonBattle() { DragonWorldCupManager::leaveBattle(ui->m_okBtn); }
    /// There is no other way home from here, and none before the result is shown.
    bool takesBack() override {
        // Before the result the back key does nothing, yet true is returned in both cases, so the
        // key counts as handled and the page stays.
        if (hasResult_) leaveDragonBattle();
        return true;
    }

    std::shared_ptr<DragonWorldCupVictoryView_ui> ui;

private:
    /// False when there is no banner, whose end brings the result.
    bool addParticle();
    void createResultView(const Dictionary& marchData);
    void showResultView();

    // create sets it before createResultView and addParticle, since both choose their pictures and
    // effects by it.
    bool isWin_ = false;
    // Turns true once, in showResultView, and never back.
    bool hasResult_ = false;
};

namespace {

const Dictionary sample{{"isWin", "1"}, {"score", "1860"}, {"teamScore", "24310"}};
const ScreenRows screens{{"DragonWorldCupVictoryView", creates<&DragonWorldCupVictoryView::create>, {sample}}};

void addScaledParticles(Node& to, std::initializer_list<const char*> names, float scale) {
    for (const char* name : names) {
        // An effect that can't be made is left out, and the others still appear.
        if (const NodePtr particle = addParticle(to, name)) particle->setScale(scale);
    }
}

}  // namespace

std::shared_ptr<DragonWorldCupVictoryView> DragonWorldCupVictoryView::create(const Dictionary& marchData) {
    auto view = std::make_shared<DragonWorldCupVictoryView>();
    if (!DragonWorldCupVictoryView_ui::create(*view)) return nullptr;
    // Two spellings stand for a victory, "true" and "1"; any other text counts as a defeat.
    const std::string result = marchData.text("isWin");
    view->isWin_ = result == "true" || result == "1";
    view->createResultView(marchData);
    // Without a banner nothing would call showResultView later, and the player would be left
    // without the button home.
    if (!view->addParticle()) view->showResultView();
    return view;
}

bool DragonWorldCupVictoryView::addParticle() {
    constexpr float kScale = 1.1f, kLongest = 6;
    // The dragon is an extra: when it is missing the return value doesn't change. It hangs in a
    // node of its own, so it stays when showResultView empties m_effectNode.
    if (const NodePtr dragon =
            createDownloadedSkeleton("dragonUpDown.json", "dragonUpDown.atlas", isWin_ ? "bian1" : "bian2"))
        ui->m_dragonNode->addChild(dragon);
    if (isWin_)
        addScaledParticles(*ui->m_effectNode, {"dragonBattleWin1", "dragonBattleWin2", "dragonBattleWin3"}, kScale);
    else addScaledParticles(*ui->m_effectNode, {"dragonBattleLost1", "dragonBattleLost2"}, kScale);
    const std::string animation = isWin_ ? "WIN_" : "LOST_";
    const auto banner = createDownloadedSkeleton("dragonVictory.json", "dragonVictory.atlas", animation);
    if (!banner) return false;
    // The animation repeats, so this may be called more than once, and the delay below calls
    // showResultView as well. The first call wins.
    banner->passed = [this](const std::string&) { showResultView(); };
    banner->setAnimation(0, animation, true);
    ui->m_effectNode->addChild(banner);
    // A damaged animation never ends, and the result holds the way home.
    performWithDelay(
        this, [this] { showResultView(); }, kLongest);
    return true;
}

void DragonWorldCupVictoryView::createResultView(const Dictionary& marchData) {
    CCCommonUtilsForLua::setButtonTitle(ui->m_okBtn, getLang("confirm"));
    // A score that the march data lacks is shown as -1.
    ui->m_scoreLabel->setString(getLang("5200141", marchData.text("score", "-1"), marchData.text("teamScore", "-1")));
    ui->m_title1Sprite->setFrame(isWin_ ? "jlzy_sl_1.png" : "jlzy_sb_1.png");
    ui->m_title2Sprite->setFrame(isWin_ ? "jlzy_sl_2.png" : "jlzy_sb_2.png");
    if (isWin_) addScaledParticles(*ui->m_particleNode, {"DragonBattleRewards_win_0", "DragonBattleRewards_win_1"}, 1);
    else addScaledParticles(*ui->m_particleNode, {"DragonBattleRewards_lost"}, 1);
    // Everything is filled in beforehand, so showResultView has only to uncover it.
    ui->m_resultNode->setVisible(false);
}

void DragonWorldCupVictoryView::showResultView() {
    constexpr float kFade = 1.5f;
    // Sets the flag and looks at its former value in one step: later calls return here and don't
    // start the fade again.
    if (std::exchange(hasResult_, true)) return;
    ui->m_resultNode->setVisible(true);
    // The parts are made transparent first, so that the fade of 1.5 seconds starts from nothing
    // rather than from a result already in full view.
    for (const NodePtr& part : ui->m_resultNode->getChildren()) {
        part->setOpacity(0);
        part->runAction(actions::fadeIn(kFade));
    }
    ui->m_effectNode->removeAllChildren();
}
