// Entries of the main screen that follow a new player's progress: the story chapter and the carnival.
#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Effects.h"
#include "engine/Sprite.h"
#include "game/CommonPopup/UiCompoentLuaLayer.h"
#include "game/controller/ChapterController.h"
#include "game/controller/ChapterNotifications.h"
#include "game/newuserquest/NewUserQuestController.h"
#include "game/utility/UiCompoentParts.h"
#include "game/utility/gameConst.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/RollingText.h"
#include "host/UIComponent.h"
#include "host/ZKSkeletonAnimation.h"

namespace {

// Builds the chapter bar and the carnival entry and keeps both up to date. For the chapter,
// createChapterNode makes the parts and asks for the list, refreshChapterMsg fills in text and
// award, and refreshChapgerNode decides whether the bar shows. For the carnival, resetCarnivalNode
// builds the entry, updateCarnivalNode runs its countdown and refreshCarnivalTip its badge.
// Pointers to inner parts are kept beside the nodes, so a rebuild has to renew or clear them; null
// means that the part is not there.
constexpr Size kChapter{360, 80};
constexpr Size kChapterBar{360, 57};
/// Height of the chapter bar's parts in its entry.
constexpr float kChapterY = 60;
constexpr float kChapterIcon = 56;

// The two scales are absolute and replace the one the node has, so a caller whose node was fitted
// to a size must work them out from that scale. It runs until the node's actions are stopped.
void pulse(Node& node, float seconds, Vec2 small, Vec2 large) {
    node.runAction(actions::repeatForever(
        actions::sequence({actions::scaleTo(seconds, small.x, small.y), actions::scaleTo(seconds, large.x, large.y)})));
}

}  // namespace

// --- The chapter

void UiCompoentLuaLayer::createChapterNode() {
    if (!m_chapterBaseNode) return;
    constexpr int kSheets = 504;
    // Has to come before the pictures below are created, as they are looked up by name.
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    // The member is null before the old node goes, so the early return below leaves no entry,
    // which the other chapter methods take as a reason to do nothing.
    if (m_chapterNode) std::exchange(m_chapterNode, nullptr)->removeFromParent();
    chapterIcon_ = CCLoadSprite::createSprite("chapter_icon.png");
    // Without its picture there is no entry: an empty one would still take taps.
    if (!chapterIcon_) return;

    m_chapterNode = Node::create();
    m_chapterNode->setName("m_chapterNode");
    m_chapterNode->setContentSize(kChapter);
    m_chapterNode->setAnchorPoint(0, 0.5f);
    m_chapterNode->setPosition(0, 20);
    // Stays hidden until refreshChapgerNode has checked scene and chapter.
    m_chapterNode->setVisible(false);
    m_chapterBaseNode->addChild(m_chapterNode);

    m_chapterParticlNode = Node::create();
    m_chapterParticlNode->setName("m_chapterParticlNode");
    m_chapterParticlNode->setPosition(kChapterBar.width / 2, kChapterY);
    if (const auto frame = CCLoadSprite::createScale9Sprite("kuang_eff.png")) {
        frame->setContentSize(kChapterBar);
        pulse(*frame, 0.5f, {1, 0.85f}, {1.05f, 0.95f});
        m_chapterParticlNode->addChild(frame);
    }
    hudParts::addParticle(*m_chapterParticlNode, "Chapter_Particle", {});
    // The glow belongs to a waiting award; showChapterAward turns it on.
    m_chapterParticlNode->setVisible(false);
    m_chapterNode->addChild(m_chapterParticlNode);

    if (const auto bar = CCLoadSprite::createScale9Sprite("bg_tishi.png")) {
        bar->setInsets(20, 10, 20, 10);
        bar->setContentSize(kChapterBar);
        bar->setAnchorPoint(0, 0.5f);
        bar->setPosition(0, kChapterY);
        // refreshChapterMsg finds the bar by this name to fit its width to the text.
        bar->setName("m_chapterNodeBg");
        m_chapterNode->addChild(bar);
    }
    constexpr Vec2 kIconPlace{38, kChapterY};
    chapterIconBg_ = hudParts::addPicture(*m_chapterNode, "vq_btn_03.png", kChapterIcon, kIconPlace);
    CCCommonUtilsForLua::setSpriteMaxSize(chapterIcon_.get(), kChapterIcon, true);
    chapterIcon_->setPosition(kIconPlace);
    m_chapterNode->addChild(chapterIcon_);
    m_chapterNameNode = Node::create();
    m_chapterNameNode->setName("m_chapterNameNode");
    m_chapterNameNode->setPosition(80, kChapterY);
    m_chapterNode->addChild(m_chapterNameNode);

    const auto area = TouchLayer::create(kChapter);
    area->began = [this](Vec2 at) {
        // A press is refused while a popup is open or the layer has not been entered, so it does
        // not reach the chapter through something lying above it.
        return hasEnter_ && PopupViewController::getCurrViewCount() == 0 &&
               isTouchInside(m_chapterNode.get(), at.x, at.y);
    };
    area->tapped = [this](Vec2 at) {
        // Checked again on release, because the bar may have been hidden since the press or the
        // finger may have moved off it.
        if (!m_chapterNode || !m_chapterNode->isVisible() || !isTouchInside(m_chapterNode.get(), at.x, at.y)) return;
        CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, "UI_chapter");
        ChapterController::getInstance().openChapterView();
    };
    m_chapterNode->addChild(area);
    // Asked for last, when all parts are in place for whatever the answer brings.
    ChapterController::getInstance().sendGetChapterList();
}

void UiCompoentLuaLayer::refreshChapterMsg() {
    if (!m_chapterNode) return;
    ChapterController& chapters = ChapterController::getInstance();
    const std::string id = chapters.getChapterBase().text("id");
    // Without a current chapter the bar keeps the text it had.
    if (id.empty()) return;
    const auto [done, all] = chapters.getProgress();
    // Ends with the progress: 3 done of 5 gives "(3/5)".
    const std::string text = getLang(CCCommonUtilsForLua::getPropById(id, "chapter")) + ": " +
                             getLang(CCCommonUtilsForLua::getPropById(id, "title")) + " (" + std::to_string(done) +
                             "/" + std::to_string(all) + ")";
    // As wide as its text, which runs only when it is longer than the window could take.
    constexpr float kFont = 20, kShortest = 240, kLongest = 440, kBeside = 110;
    constexpr Color3 kInk{40, 21, 7};
    // The label is made only to be measured. A text 300 wide gives 304 and a bar of 414; one of
    // 100 is raised to 240, and one of 600 is cut to 440.
    const float width = std::clamp(Label::create(text, kFont)->getContentSize().width + 4, kShortest, kLongest);
    if (Node* const bar = m_chapterNode->findByName("m_chapterNodeBg"))
        bar->setContentSize({width + kBeside, kChapterBar.height});
    // Each refresh adds a new line, so the old one has to go or the two would overlap.
    m_chapterNameNode->removeAllChildren();
    if (const NodePtr line = RollingText::createForLua(Array{text}, width, kInk)) {
        line->setAnchorPoint(0, 0.5f);
        m_chapterNameNode->addChild(line);
    }
    showChapterAward(chapters.hasRewardTask());
}

void UiCompoentLuaLayer::showChapterAward(bool waits) {
    if (!m_chapterNode) return;
    m_chapterParticlNode->setVisible(waits);
    // Stops the pulse of an earlier call, which would otherwise go on changing the scale that is
    // set and read below.
    chapterIcon_->stopAllActions();
    static_cast<Sprite&>(*chapterIcon_)
        .setFrame(CCLoadSprite::loadResource(waits ? "nn_icon_libao_zhangjie.png" : "chapter_icon.png"));
    // The two pictures may differ in size, so the icon is fitted anew after each change.
    CCCommonUtilsForLua::setSpriteMaxSize(chapterIcon_.get(), kChapterIcon, true);
    if (chapterIconBg_) chapterIconBg_->setVisible(!waits);
    if (!waits) return;
    constexpr float kSwell = 0.05f;
    // Read after the fitting, so the pulse swings around the right size: a scale of 0.8 goes
    // between 0.84 and 0.76.
    const float scale = chapterIcon_->getScale();
    const float large = scale * (1 + kSwell), small = scale * (1 - kSwell);
    pulse(*chapterIcon_, 0.4f, {large, large}, {small, small});
}

void UiCompoentLuaLayer::refreshChapgerNode(std::optional<bool> force) {
    if (!m_chapterNode) return;
    const bool isOpen = ChapterController::getInstance().isChapterOpen();
    // Sent at each call, not just on a change: "0" while the chapter is open, "1" when it is not.
    CCSafeNotificationCenter::postNotification(kChapterFinished, isOpen ? "0" : "1");
    const bool canShow = isInCity() && isOpen;
    // Without a value, or with true, scene and chapter alone decide; false hides the bar even when
    // it could show.
    m_chapterNode->setVisible(canShow && force.value_or(true));
    // Only for a bar that could show and was hidden on purpose, not for one that is missing
    // anyway.
    if (canShow && force == false) UIComponent::CheckGuideUIShow();
    // An open chapter takes the place of the host's quest node in any scene. Nothing here shows
    // that node again.
    if (isOpen && m_UIQuestNode) m_UIQuestNode->setVisible(false);
    // Comes after the visibility is settled, since the places depend on which entries show.
    placeEntries();
}

// --- The carnival

void UiCompoentLuaLayer::resetCarnivalNode() {
    if (!isFunOpenByKey("Novice_Carnival")) return;
    constexpr int kSheets = 523;
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    if (!m_activityCarnivalNode) {
        const Size size = getContentSize();
        m_activityCarnivalNode =
            makeEntry("m_activityCarnivalNode", {size.width - 55, size.height - hudParts::kEntry.height});
    }
    m_activityCarnivalNode->removeAllChildren();
    m_activityCarnivalNode->setVisible(false);
    // Their nodes went with the children above. Cleared before the returns below, so that no
    // method writes to a part that is gone.
    carnivalTime_ = carnivalTip_ = nullptr;
    carnivalTipNode_ = nullptr;
    const double left = NewUserQuestController::getInstance().m_activeTime - getWorldTime();
    // An end time equal to now counts as over.
    if (left <= 0) return;

    // A still picture stands in for the animation while its files are missing.
    if (const auto skeleton =
            hudParts::createSkeleton("Spine/Imperial/Carnival_Icon.json", "Imperial/Imperial_32.atlas")) {
        skeleton->setPosition(hudParts::kMiddle);
        skeleton->setAnimation(0, "animation", true);
        m_activityCarnivalNode->addChild(skeleton);
    } else if (!hudParts::addPicture(*m_activityCarnivalNode, "Carnival_Icon.png", 76)) {
        // With neither animation nor picture the entry stays hidden and carnivalTime_ null, which
        // makes showCarnivalNode try again next time.
        return;
    }
    const hudParts::Strip time =
        hudParts::addStrip(*m_activityCarnivalNode, "carnivaltextbg.png", {45, 4}, format_time(left));
    // This label also marks the entry as built: showCarnivalNode and updateCarnivalNode go by it.
    carnivalTime_ = time.label;
    if (carnivalTime_) carnivalTime_->setName("CarnivalTimeLabel");
    const hudParts::Strip tip = hudParts::addBadge(*m_activityCarnivalNode, {80, 72});
    carnivalTipNode_ = tip.node;
    carnivalTip_ = tip.label;
    if (carnivalTipNode_) carnivalTipNode_->setName("m_activityCarnivalTipNode");
    if (carnivalTip_) carnivalTip_->setName("m_activityCarnivalTipLabel");
    m_activityCarnivalNode->setVisible(true);
    refreshCarnivalTip();
}

void UiCompoentLuaLayer::refreshCarnivalTip() {
    const NewUserQuestController& carnival = NewUserQuestController::getInstance();
    // Once the carnival has closed, the badge keeps its last state.
    if (!carnivalTipNode_ || !carnival.isOpen()) return;
    const int waiting = carnival.getRewardQuestCount();
    carnivalTip_->setString(waiting);
    carnivalTipNode_->setVisible(waiting > 0);
}

void UiCompoentLuaLayer::updateCarnivalNode() {
    // The label is tested first: it is set only after the node was made, so the node can then be
    // used without a test of its own.
    if (!carnivalTime_ || !m_activityCarnivalNode->isVisible()) return;
    const double left = NewUserQuestController::getInstance().m_activeTime - getWorldTime();
    if (left > 0) {
        carnivalTime_->setString(format_time(left));
    } else {
        m_activityCarnivalNode->setVisible(false);
    }
}

void UiCompoentLuaLayer::showCarnivalNode(bool visible) {
    // What was missing before may be there now.
    if (visible && !carnivalTime_) resetCarnivalNode();
    if (!m_activityCarnivalNode) return;
    m_activityCarnivalNode->setVisible(visible && carnivalTime_);
    // A carnival that ran out still has its label, so the line above shows it; this call hides it
    // again before the entries are placed.
    updateCarnivalNode();
    placeEntries();
}
