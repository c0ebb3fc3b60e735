// The mine itself: its level, what is missing until the box can be opened, and how long it stays locked after that.
#include "game/brotherhood/TreasureView.h"

#include <algorithm>

#include "CommonLib/Analytics.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/AnimationManager.h"
#include "engine/Label.h"
#include "engine/Shake.h"
#include "engine/Sprite.h"
#include "game/command/TreasureCommands.h"
#include "game/utility/BoundFacebook.h"
#include "game/utility/DeviceSize.h"
#include "game/utility/ParticleFireAni.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/CommonText.h"
#include "host/FBUtiliesInLua.h"
#include "host/GameClock.h"
#include "host/GameController.h"
#include "host/LuaController.h"
#include "host/SocialController.h"
#include "host/TipsView.h"
#include "host/UIComponent.h"

namespace {

const ScreenRows screens{{"TreasureView", creates<&TreasureView::create>, {0}, Shown::Full}};

}  // namespace

// Builds the screen in the state before any login: box closed, and the miners known so far on the
// bar. checkBaoZang leaves all that alone until checksMine_ is set.
std::shared_ptr<TreasureView> TreasureView::create(int panelType) {
    auto view = std::make_shared<TreasureView>();
    if (!BaozangView_v2_ui::create(*view)) return nullptr;
    view->setFollowsChildTouches(true);
    view->m_panelType = panelType;
    for (Node* place : {view->ui->m_fireNode1, view->ui->m_fireNode2}) place->addChild(ParticleFireAni::create());
    view->showBox(false);
    view->showProgress(SocialController::miner(), SocialController::xml_miner(),
                       std::to_string(SocialController::miner()) + "/" + std::to_string(SocialController::xml_miner()));
    view->showLevel();
    view->rewardShow();
    // The flag is static and outlives a screen, so a new one has to clear it. Left set, it would
    // make onTouchBegan refuse every touch.
    isExplained_ = false;
    view->refreshHelpData();
    view->ui->m_friendNode->setVisible(false);
    // The friends stay hidden until the layout's animation is over. The callback holds a plain
    // pointer, since a shared one would let the view keep itself alive through its own ui.
    view->ui->mAnimationManager->setAnimationCompletedCallback(
        [view = view.get()] { view->ui->m_friendNode->setVisible(true); });
    view->ui->mAnimationManager->runAnimationsForSequenceNamed("FadeIn");
    view->observeFriends();
    view->observeLogin();
    // Comes last, when the observers for friends and login are already registered.
    view->initLogin();
    return view;
}

void TreasureView::hear(Notification name, std::function<void(const Value&)> handler) {
    CCSafeNotificationCenter::registerScriptObserver(this, std::move(handler), name);
}

void TreasureView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    setTitleName(getLang("107050"));
    // One timer serves both the friends and the mine. The same two checks run once more below, so
    // that the screen needn't wait a second for its first values.
    scheduleInScene(
        [this](float) {
            if (looksForFriends_) checkFriendsData();
            checkBaoZang();
        },
        1);
    if (looksForFriends_) checkFriendsData();
    checkBaoZang();
}

void TreasureView::onExit() {
    FBUtiliesInLua::setBusy(false);
    GameController::removeWaitInterface();
}

void TreasureView::onCleanup() {
    constexpr int kFromVip = 1;
    // Other panel types leave without opening anything.
    if (m_panelType == kFromVip) LuaController::openPopViewInLua({{"name", "VIPActiveView"}});
}

/// The mine's, up to the highest that its rewards know.
int TreasureView::shownLevel() {
    const int highest = GlobalData::object().get<int>("glodMine_fb_k4");
    // With a highest level of 10 in the table, level 12 is shown as 10. A level of 0 is shown as
    // 1.
    return std::max(std::min(highest, SocialController::xml_lv()), 1);
}

bool TreasureView::isReady() { return SocialController::miner() >= SocialController::xml_miner(); }

// Sets what depends on the login. The lock is hidden in each state, and checkBaoZang shows it
// again if time is left. While the login node is visible, that check leaves the mine alone.
// Checking shows neither login, record nor help.
void TreasureView::setState(State state) {
    ui->m_fbLoginNode->setVisible(state == State::LoggedOut);
    ui->m_btnRecord->setVisible(state == State::Working);
    ui->m_lockNode->setVisible(false);
    showHelp(state == State::Working);
}

void TreasureView::showHelp(bool isShown) {
    ui->m_helpNode->setVisible(isShown);
    ui->m_helpTipNode->setVisible(isShown);
}

/// Once a second: friends help, and the lock runs out. All stays as it is while nobody is logged in.
void TreasureView::checkBaoZang() {
    if (!checksMine_) return;
    // Counts the checks, not exact seconds, since onEnter and showCD call this too. It runs on
    // below 0, which is why onBoxClick asks for more than 0. It stands before the next test so
    // that a blocked tap is freed even while the rest is skipped.
    --m_timeCount;
    if (!isFacebookInUse() || ui->m_fbLoginNode->isVisible()) return;
    // What is left of the lock: with mineTime at 1000 and the clock at 940, 60 remain. At 0 or
    // below the mine is open.
    const double locked = SocialController::mineTime() - getWorldTime();
    ui->m_lockNode->setVisible(locked > 0);
    showHelp(locked <= 0);
    // While locked, the bar isn't touched, so it keeps the experience that showCD has put there.
    // Only an open mine goes back to counting its miners.
    if (locked > 0) return ui->m_timeTxt->setString(format_time(locked));
    ui->m_buttomNode->setVisible(true);
    // More miners than needed count as just enough: 7 of 5 reads "5/5", and the number still
    // missing can't fall below 0.
    const int needed = SocialController::xml_miner(), done = std::min(SocialController::miner(), needed);
    showProgress(done, needed, std::to_string(done) + "/" + std::to_string(needed));
    showBox(isReady());
    ui->m_helpDesc->setString(isReady() ? getLang("107058") : getLang("107056", needed - done));
    ui->m_btnCallHelp->setVisible(done < needed);
}

void TreasureView::showProgress(int done, int needed, const std::string& text) {
    constexpr float kWhole = 100;
    // 3 of 4 fills the bar to 75. Anything beyond the whole stays at 100, which matters for
    // callers that don't cap their value, such as create and showCD.
    ui->m_progress->setPercentage(std::min(static_cast<float>(done) / static_cast<float>(needed), 1.0f) * kWhole);
    ui->m_lvTxt->setString(text);
}

void TreasureView::showLevel() { CCCommonUtilsForLua::setButtonTitle(ui->m_btnLv, getLang("107005", shownLevel())); }

void TreasureView::showBox(bool isOpen) {
    ui->m_boxOpen->setVisible(isOpen);
    ui->m_boxClose->setVisible(!isOpen);
}

/// Wherever the touch began.
void TreasureView::onTouchEnded(float x, float y) {
    // The level button is asked first, so it wins wherever the two areas overlap.
    if (isTouchInside(ui->m_btnLv, x, y)) onLvClick();
    else if (isTouchInside(ui->m_clickRewardArea, x, y)) onBoxClick();
}

// Sends the dig if enough miners are there, and shakes the tips if not. The box doesn't open here
// but in digMineSuccess, once the reply has come.
void TreasureView::onBoxClick() {
    constexpr int kUntilAnswered = 4;
    if (m_timeCount > 0) return;
    if (!isReady()) return shakeTips();
    // Keeps a second tap from sending the command again while the first is under way. The reply
    // sets it back to 0. A failure does nothing, so then the count runs out over four checks and
    // the box can be tapped again.
    m_timeCount = kUntilAnswered;
    std::make_shared<FBMineDigCmd>(tied(this, [this](const Dictionary& reply) { digMineSuccess(reply); }), [] {})
        ->send({.covers = true});
    ui->m_boxNode->runAction(actions::shake(0.4f, {16, 13}));
}

/// The box doesn't open: these tell what is missing.
void TreasureView::shakeTips() {
    constexpr float kSeconds = 0.7f;
    // Blocks the box until the next check, so that quick taps don't pile one shake on another.
    m_timeCount = 1;
    // Both tips shake whatever the login state is; one that is hidden simply isn't seen.
    for (Node* tip : {ui->m_loginTipNode, ui->m_helpTipNode}) tip->runAction(actions::shake(kSeconds, {15, 6}));
    ui->m_boxNode->runAction(actions::shake(kSeconds, {18, 15}));
}

void TreasureView::onLvClick() const {
    TipsView::show(getLang("107055") + "\n" + getLang("107006", SocialController::exp(), SocialController::xml_exp()));
}

void TreasureView::onExpHelpClick() const { TipsView::show(getLang("107007")); }

void TreasureView::onFBInfoBtnClick() const { TipsView::show(getLang("107014")); }

void TreasureView::onRecordClick() const {
    postEventLog("FBReward_ClickRecord");
    openDialog("FBHelpRecordView");
}

/// What the box may hold.
void TreasureView::rewardShow() {
    constexpr std::size_t kMost = 6;
    constexpr float kFrame = 100, kIcon = 90;
    const float scale = sized(0.8f, 1.6f);
    const float tipBelow = sized(60, 120);
    // Row 0 stands for no item. Then, as with an empty list, the strip stays empty and the tip
    // below keeps its place.
    const int row = SocialController::itemId();
    const std::string list = row == 0 ? "" : fieldOf(row, "k1");
    if (list.empty()) return;
    std::vector<std::string> items = CCCommonUtilsForLua::splitString(list, "|");
    // Cuts the list to six. The smaller of the two sizes is taken because resize would otherwise
    // fill a shorter list with empty items.
    items.resize(std::min(items.size(), kMost));
    Node& strip = *ui->m_rewardShowNode;
    // Fewer items stand further apart. A strip 600 wide with six of them gives a gap of 100 and
    // centres at 50, 150 and so on up to 550.
    const float gap = strip.getContentSize().width / static_cast<float>(items.size());
    for (std::size_t i = 0; i < items.size(); ++i) {
        const auto item = Node::create();
        item->setScale(scale);
        item->setPosition(gap * (static_cast<float>(i) + 0.5f), 0);
        // The frame goes in first and is larger than the icon, 100 against 90, so that its edge
        // shows around it.
        addPicture(*item, CCLoadSprite::createSprite("icon_kuang.png"), kFrame);
        CCCommonUtilsForLua::createGoodsIcon(items[i], item.get(), {kIcon, kIcon});
        strip.addChild(item);
    }
    ui->m_newtips2->setPositionY(strip.getPositionY() - tipBelow);
}
