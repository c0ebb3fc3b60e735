/*
 * Shows how far the player's claimed quests have come within the current stage and hands out its
 * chest. The stage is read from `QuestController` afresh whenever it is needed; only the hand, the
 * sparks and the open preview are kept here. A press on the chest shows its contents, at once if
 * they are known, otherwise after a request whose answer leads to `onRetRewardInfo`. After a claim
 * a spark flies first, and the bar is redrawn when it lands.
 */
#include "game/quest/QuestStageBar.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "QuestViewNewCCB_v2_ui.h"
#include "engine/Control.h"
#include "engine/Easing.h"
#include "engine/Effects.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/Particles.h"
#include "game/utility/QuestRewardInfoView.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"
#include "host/FBUtiliesInLua.h"
#include "host/KeyValueStore.h"
#include "host/PopupViewController.h"
#include "host/QuestController.h"

namespace {

/// The player has looked into a chest once: no hand points at it any more.
constexpr char kKnowsChest[] = "ArchievementGuideFinish";

}  // namespace

// One reading of the stage. Counts are totals over all stages, so progress is measured from
// `start`: with `start` 10, `end` 20 and `count` 15, `left()` is 5 and `share()` is 0.5.
struct QuestStageBar::Stage {
    bool isShown;
    int count, start, end;
    int reward;

    int left() const { return end - count; }
    bool isEarned() const { return left() <= 0; }
    float share() const {
        if (isEarned()) return 1;
        // A count below `start` gives 0 instead of a negative share, and a stage with no length is
        // never divided by.
        return end > start ? std::max(0.0F, static_cast<float>(count - start) / static_cast<float>(end - start)) : 0;
    }
};

// Nothing is cached, so callers see the count and the row as they are at that moment. A row
// without an icon means that there is no stage to show.
QuestStageBar::Stage QuestStageBar::current() {
    const std::string row = QuestController::stageRow();
    const auto field = [&](const char* name) { return fieldOf(row, name); };
    const auto number = [&](const char* name) { return Value(tonumber(field(name))).integer(); };
    return {.isShown = !field("icon").empty() && CCCommonUtilsForLua::isTestPlatformAndServer("quest_stage"),
            .count = QuestController::stageCount(),
            .start = number("para0"),
            .end = number("para1"),
            .reward = number("reward")};
}

// Holds references to the screen and its layout, so both have to outlive the bar. The nodes made
// here belong to their parents; the bar keeps bare pointers to them.
QuestStageBar::QuestStageBar(Node& screen, const QuestViewNewCCB_v2_ui& ui) : screen_(screen), ui_(ui) {
    const auto add = [](Node& to) {
        const NodePtr node = Node::create();
        to.addChild(node, 1);
        return node.get();
    };
    m_particleStageNode = add(screen);
    m_arrowPar = add(*ui.m_handNode);
    // If the picture can't be loaded, `m_flyArrow` stays null, and showing or hiding the hand does
    // nothing.
    if (const auto hand = CCLoadSprite::createSprite("UI_hand.png")) {
        hand->setName("m_flyArrow");
        hand->setAnchorPoint(0, 0);
        hand->setRotation(90);
        hand->setFlippedX(CCCommonUtilsForLua::isFlip());
        hand->setVisible(false);
        ui.m_handNode->addChild(hand, 1);
        m_flyArrow = hand.get();
    }
}

void QuestStageBar::onUpdateStageInfo() {
    m_waitInterfaceStage.remove();
    const Stage stage = current();
    ui_.m_stageNode->setVisible(stage.isShown);
    ui_.m_fire->setVisible(stage.isShown);
    if (!stage.isShown) return;
    // Both labels count from the start of the stage: 15 between 10 and 20 reads "5 / 10".
    ui_.m_stageStartLabel->setString(std::to_string(stage.count - stage.start));
    ui_.m_stageEndLabel->setString(" / " + std::to_string(stage.end - stage.start));
    const float share = stage.share();
    ui_.m_stagePro->setScaleX(share);
    ui_.m_progressFront->setVisible(share > 0);
    ui_.m_progressEnd->setVisible(share >= 1);
    // Puts the marker at the end of the filled part: with the bar at 30, a width of 200 and a
    // share of 0.5 it stands at 130.
    ui_.m_stageMoveNode->setPositionX(ui_.m_stagePro->getPositionX() + share * ui_.m_stagePro->getContentSize().width);
    showChest(stage.isEarned());
}

void QuestStageBar::showChest(bool isEarned) {
    Node& place = *ui_.m_boxIconNode;
    place.removeAllChildren();
    // The bar is drawn repeatedly and the wobble runs on this node without end. Stopping it may
    // leave the node tilted or enlarged, so rotation and scale are reset as well.
    place.stopAllActions();
    place.setRotation(0);
    place.setScale(1);
    if (const auto chest = CCLoadSprite::createSprite("quest_gaojibaoxiang.png")) {
        CCCommonUtilsForLua::setSpriteGray(chest.get(), !isEarned);
        place.addChild(chest);
    }
    if (!isEarned) return;
    place.runAction(actions::repeatForever(
        actions::sequence({actions::scaleTo(0.2F, 1.1F), actions::rotateTo(0.1F, -7.5F), actions::rotateTo(0.1F, 7.5F),
                           actions::rotateTo(0.1F, 0), actions::scaleTo(0.2F, 1), actions::delay(1)})));
    if (!KeyValueStore::boolean(kKnowsChest)) onShowHand();
}

void QuestStageBar::onShowHand() {
    constexpr float kSeconds = 5;
    constexpr Vec2 kPress{20, -30};
    // A visible hand is already moving; a second start would add another movement and another
    // timer.
    if (!m_flyArrow || m_flyArrow->isVisible()) return;
    m_flyArrow->setPosition(0, 0);
    m_flyArrow->setVisible(true);
    // The two moves cancel each other out, so the hand doesn't drift however often they repeat.
    m_flyArrow->runAction(
        actions::repeatForever(actions::sequence({actions::moveBy(0.5F, kPress), actions::moveBy(0.5F, kPress * -1)})));
    addParticle(*m_arrowPar, "FingerHit");
    performWithDelay(
        ui_.m_stageEndLabel, [this] { hideFlyArrow(); }, kSeconds);
}

void QuestStageBar::hideFlyArrow() {
    if (!m_flyArrow) return;
    m_flyArrow->stopAllActions();
    m_flyArrow->setVisible(false);
    m_arrowPar->removeAllChildren();
}

void QuestStageBar::onClickStageBtn() {
    const int reward = current().reward;
    if (QuestController::isStageRDExist(reward)) return onRetRewardInfo();
    // Shown before the request goes out, so that an answer that comes at once finds it and can
    // remove it.
    m_waitInterfaceStage.show(ui_.m_stageBtn);
    QuestController::startGetRewardById(reward);
    KeyValueStore::set(kKnowsChest, true);
}

void QuestStageBar::onRetRewardInfo() {
    m_waitInterfaceStage.remove();
    // A host may tell twice that it knows the contents.
    if (!preview_.expired()) return;
    // Read again here, because the count may have changed while the contents were on their way.
    const Stage stage = current();
    const auto chest = QuestRewardInfoView::create(QuestController::getStageRDById(stage.reward));
    if (!chest) return;
    // An earned chest gets a button that claims it; otherwise the text says how many quests are
    // left.
    if (stage.isEarned()) {
        chest->setCallback(tied(&screen_, [this] { getStageRd(); }), getLang("107516"), getLang("133251"));
        chest->showTitle();
    } else {
        chest->setCallback({}, getLang("confirm"), getLang("2000291", stage.left()));
    }
    // Held weakly: the popup lives as long as it is open, and once it has gone a new one may be
    // shown.
    preview_ = chest;
    PopupViewController::addPopupView(chest);
}

void QuestStageBar::getStageRd() {
    m_waitInterfaceStage.show(ui_.m_stageBtn);
    QuestController::startGetStageRd();
    GameController::callXCApi("action=questStageRd_click");
    FBUtiliesInLua::addEvent_questStageRd_click();
}

// Takes the point by reference and clears it after use, so that one claim makes one flight.
// Without a point, or with the stage hidden, the bar is just redrawn.
void QuestStageBar::onStageRdUpdate(std::optional<Vec2>& claimPoint) {
    m_waitInterfaceStage.remove();
    // What was claimed in a quest's detail counts without a flight.
    if (!claimPoint || !ui_.m_stageNode->isVisible()) return onUpdateStageInfo();
    flyStageParticle(*claimPoint);
    claimPoint.reset();
}

void QuestStageBar::flyStageParticle(Vec2 from) {
    constexpr Color3 kGold{255, 206, 92};
    Node& sparks = *m_particleStageNode;
    // A new claim cuts off a flight that is still under way, together with its redraw at the end;
    // the new flight does that instead.
    sparks.stopAllActions();
    sparks.removeAllChildren();
    // The last flight faded this node out.
    sparks.setOpacity(255);
    sparks.setPosition(screen_.convertToNodeSpace(from));
    for (int i = 1; i <= 3; ++i) {
        if (const NodePtr spark = addParticle(sparks, "Collection_expF_" + std::to_string(i))) spark->setColor(kGold);
    }
    const Vec2 target = screen_.convertToNodeSpace(ui_.m_particleNode->convertToWorldSpace({}));
    // The sparks are gone after 0.3 of the 0.7 seconds, but the eased move is fastest at the start
    // and has covered about 95 percent of the way by then. The bar changes when the move ends.
    sparks.runAction(actions::sequence({actions::delay(0.2F), actions::fadeOut(0.1F)}));
    sparks.runAction(
        actions::sequence({actions::easeExponentialOut(actions::moveTo(0.7F, target)), actions::call([this] {
                               m_particleStageNode->removeAllChildren();
                               onUpdateStageInfo();
                           })}));
}
