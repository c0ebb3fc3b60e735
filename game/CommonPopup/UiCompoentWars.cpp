// Entries of the main screen for wars between kingdoms, for the king, and those on the top edge.
#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Effects.h"
#include "engine/Files.h"
#include "engine/Sprite.h"
#include "game/CommonPopup/UiCompoentLuaLayer.h"
#include "game/MergeServer/MergeServerManager.h"
#include "game/TimeLimitBuff/TimeLimitBuffManager.h"
#include "game/civilization/CivilizationController.h"
#include "game/controller/ActivityController.h"
#include "game/fortress/FortressController.h"
#include "game/utility/UiCompoentParts.h"
#include "host/CCLoadSprite.h"
#include "host/GameSettings.h"
#include "host/KingRewardPopUpView.h"
#include "host/PopupViewController.h"
#include "host/SceneController.h"
#include "host/ServerInfo.h"
#include "host/WorldController.h"

namespace {

// Builds the entries for the expedition, the neutral land, the king's rewards and the merging of
// servers, and two smaller ones on the top edge. The nodes are made when first needed and kept;
// later calls mostly decide whether they show, from the state of the controllers and the scene.
// The update methods for the shared place and the top edge go by the current state alone, so they
// can be called again and again. The timer's parts are held in members that a rebuild of the
// expedition's node replaces.
constexpr char kExpedition[] = "57155";
constexpr char kNeutralLand[] = "57131";
/// Pictures of events on their plates.
constexpr float kEventPicture = 60;
/// Size of the entries on the top edge, before their scale.
constexpr float kTopEntry = 90, kTopPicture = 76;

FortressController& expedition() { return FortressController::getInstance(); }

// The stage kMatched itself does not count yet; only a later one does.
bool hasBegun() { return expedition().getCurStage() > FortressController::kMatched; }

void addEventPicture(Node& to, const std::string& frame, const char* otherwise, int sheets) {
    // The sheets are needed just for the substitute picture, so they are loaded only when there is
    // no frame name.
    if (frame.empty()) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    hudParts::addPlate(to);
    hudParts::addPicture(to, frame.empty() ? otherwise : frame, kEventPicture);
}

/// A bell that is rung again and again.
void shake(Node& node) {
    // Starts each round upright. The turns add up, giving 15, -15, 7, -7 and 0 degrees, so the
    // bell ends where it began. With the pause a round takes 0.01 + 0.5 + 2 = 2.51 seconds.
    std::vector<ActionPtr> swings{actions::rotateTo(0.01f, 0)};
    for (const float degrees : {15.0f, -30.0f, 22.0f, -14.0f, 7.0f}) swings.push_back(actions::rotateBy(0.1f, degrees));
    swings.push_back(actions::delay(2));
    node.runAction(actions::repeatForever(actions::sequence(std::move(swings))));
}

}  // namespace

// --- The neutral land and the expedition share a place; the former comes first.

void UiCompoentLuaLayer::update_17_WK_Node() {
    const bool isNeutral = !isInWorld() && checkNeutraNode();
    // Looked at only when the neutral land does not show, so the two are never visible together
    // through this method. On the world map both are hidden.
    const bool isExpedition = !isInWorld() && !isNeutral && check_17_WK_State();
    showNeutraNode(isNeutral);
    // Built when first wanted; show17WKNode then has the last word on the visibility that the
    // reset has set.
    if (isExpedition && !m_17_wkNode) reset_17_WK_Node();
    show17WKNode(isExpedition);
    if (!isExpedition || !expeditionTimeNode_) return;
    const ActivityObj event = ActivityController::getActObj(kExpedition);
    expeditionTimeNode_->setVisible(static_cast<bool>(event));
    // Held at 0, so an event that ended 30 seconds ago shows no negative time.
    if (event) expeditionTime_->setString(format_time(std::max(0.0, event.endTime() - getWorldTime())));
}

bool UiCompoentLuaLayer::check_17_WK_State() const { return isFunOpenByKey("17_wk_ui") && hasBegun(); }

void UiCompoentLuaLayer::show17WKNode(bool visible) {
    if (m_17_wkNode) m_17_wkNode->setVisible(visible);
}

void UiCompoentLuaLayer::reset_17_WK_Node() {
    if (!m_17_wkNode) m_17_wkNode = makeEntry("m_17_wkNode", {45, 40});
    m_17_wkNode->removeAllChildren();
    m_17_wkNode->setVisible(!isInWorld() && !checkNeutraNode());

    std::string picture;
    if (const ActivityEventObj event = ActivityController::getActObj(kExpedition)) {
        // The event's own frame name only decides the matter; the picture drawn is a fixed one.
        // Without an event or a frame the name stays empty, and addEventPicture takes its
        // substitute.
        if (!event.getIconFrame().empty()) picture = "activity_57155_list_cell_head_new.png";
        event.requestActivityDetail();
    }
    constexpr int kSheets = 515;
    addEventPicture(*m_17_wkNode, picture, "Dragon_icon.png", kSheets);
    const hudParts::Strip time = hudParts::addStrip(*m_17_wkNode, "technology_11.png", {45, 6});
    // Assigned even when the strip could not be made, because the old parts went with the children
    // and their pointers must not stay.
    expeditionTimeNode_ = time.node;
    expeditionTime_ = time.label;
    if (expeditionTimeNode_) {
        // Hidden until update_17_WK_Node finds an event whose time it can show.
        expeditionTimeNode_->setVisible(false);
        expeditionTimeNode_->setName("m_17_wkTimeNode");
        expeditionTime_->setName("m_17_wkTimeLabel");
    }
    // The glow is decided only while building, so a reward that comes or is fetched later changes
    // it at the next reset.
    if (!hasBegun() || !expedition().isHasRewardNotGet()) return;
    for (const char* glow : {"QueueGlow_1", "QueueGlow_2"}) hudParts::addParticle(*m_17_wkNode, glow);
}

void UiCompoentLuaLayer::openExpedition() {
    constexpr int kMainScreen = 1;
    postEventLog("enterFortressSellView", {{"pos", kMainScreen}});
    // Before the start the tap leads to the event's description; after it, a waiting reward goes
    // before the sale.
    if (!hasBegun()) {
        openDialog("ActivityViewPlus", {kExpedition});
    } else if (expedition().isHasRewardNotGet()) {
        openFull("FortressActView");
    } else {
        openFull("FortressSellView");
    }
}

bool UiCompoentLuaLayer::checkNeutraNode() const {
    // Being on the neutral server is enough by itself, whatever state the event is in.
    const NeutralLandState state = ActivityController::neutralState();
    // Whoever is there finds the way home behind it.
    return state == NeutralLandPreFight || state == NeutralLandFight || state == NeutralLandCarry ||
           GlobalData::isOnNeutralServer();
}

void UiCompoentLuaLayer::resetNeutralNode() {
    constexpr int kSheets = 500;
    m_NeutralNode = makeEntry("m_NeutralNode", {45, 40});
    addEventPicture(*m_NeutralNode, ActivityController::getActObj(kNeutralLand).getIconFrame(),
                    "Ativity_iconLogo_1.png", kSheets);
}

void UiCompoentLuaLayer::showNeutraNode(bool visible) {
    // Made even when it is to be hidden, so the node exists after the first call with either
    // value.
    if (!m_NeutralNode) resetNeutralNode();
    m_NeutralNode->setVisible(visible);
}

// --- The king's entries

void UiCompoentLuaLayer::createKingCompensate() {
    if (!m_kingCompensateNode) {
        m_kingCompensateNode = makeEntry("m_kingCompensateNode", {45, 40});
        // Plate and picture hang on a node of their own, so they swing together while the entry
        // itself stays upright.
        NodePtr bell = Node::create();
        bell->setPosition(hudParts::kMiddle.x, hudParts::kMiddle.y - 10);
        hudParts::addPlate(*bell, {}, "Btn_shoucang.png");
        hudParts::addPicture(*bell, "princessIcon.png", 76, {1, 10});
        shake(*bell);
        m_kingCompensateNode->addChild(std::move(bell));
    }
    // Runs on each call, also when the entry was there already, so calling this again brings its
    // visibility up to date.
    resetKingCompensate();
}

void UiCompoentLuaLayer::resetKingCompensate() {
    if (m_kingCompensateNode) m_kingCompensateNode->setVisible(isInCity() && GlobalData::kingCompensateCount() > 0);
    // Places are given out anew even when the entry was just hidden, so that it leaves no gap.
    placeEntries();
}

void UiCompoentLuaLayer::openKingRewards() {
    postEventLog("kingReward");
    PopupViewController::addPopupView(KingRewardPopUpView::create());
}

void UiCompoentLuaLayer::createMergeServer() {
    if (!m_mergeServerNode) {
        m_mergeServerNode = makeEntry("m_mergeServerNode", {45, 40});
        hudParts::addPicture(*m_mergeServerNode, "mergeServerIcon.png", 74);
        for (const char* effect : {"CombineServer_0", "CombineServer_1"})
            hudParts::addParticle(*m_mergeServerNode, effect);
        constexpr Color3 kText{255, 250, 230};
        const hudParts::Strip plate =
            hudParts::addStrip(*m_mergeServerNode, "shengdianBoard_03.png", {45, 10}, getLang("167051"));
        // The strip may come back without a label.
        if (plate.label) plate.label->setColor(kText);
    }
    // The parts are built once, but the state is asked for at each call.
    m_mergeServerNode->setVisible(getMergeServerState(false));
}

// --- The top edge

void UiCompoentLuaLayer::resetTimeLimitBuffNode() {
    if (m_timeLimitBuffNode) return;
    const Size size = getContentSize();
    m_timeLimitBuffNode = makeTopEntry("m_timeLimitBuffNode", size.width - 500, m_timeLimitBuffBg);
    // makeTopEntry sets this only when the frame's picture could be made.
    if (m_timeLimitBuffBg) m_timeLimitBuffBg->setName("m_timeLimitBuffBg");
    // The art comes with the game's downloads.
    const std::string folder = files::writablePath() + "/dresource/";
    NodePtr picture = Node::create();
    picture->setName("m_timeLimitBuffAniNode");
    picture->setPosition(kTopEntry / 2, kTopEntry / 2);
    m_timeLimitBuffNode->addChild(picture);
    buffSkeleton_ = hudParts::createSkeleton(folder + "skeleton.json", folder + "sk_TimeLimitBuffCell_face.atlas");
    if (!buffSkeleton_) {
        hudParts::addPicture(*picture, "icon_speed_up.png", kTopPicture, {});
        // Leaves buffSkeleton_ null, which onEnterFrame takes to mean that there is nothing to
        // animate.
        return;
    }
    buffSkeleton_->setPosition(0, -30);
    // Played once and not looped; onEnterFrame starts it from the beginning.
    buffSkeleton_->setAnimation(0, "animation", false);
    picture->addChild(buffSkeleton_);
}

void UiCompoentLuaLayer::resetNewKingdomWarNode() {
    if (m_newKingdomWarNode) return;
    // The sheet has to be loaded before the icon below is created from it.
    CCLoadSprite::doLoadResource("World/World_2.plist");
    m_newKingdomWarNode = makeTopEntry("m_newKingdomWarNode", getContentSize().width / 2, m_newKingdomWarBg2);
    if (m_newKingdomWarBg2) m_newKingdomWarBg2->setName("m_newKingdomWarBg2");
    const NodePtr picture =
        hudParts::addPicture(*m_newKingdomWarNode, "icon_216000.png", kTopPicture, {kTopEntry / 2, kTopEntry / 2});
    if (picture) picture->setName("m_newKingdomWarBg");
}

// Hands the frame back through ground, and leaves ground untouched if the picture is missing.
// Callers place their own parts in the unscaled square of 90.
NodePtr UiCompoentLuaLayer::makeTopEntry(std::string_view name, float x, NodePtr& ground) {
    constexpr float kScale = 0.6f;
    NodePtr entry = makeEntry(name, {x, getContentSize().height});
    entry->setContentSize(kTopEntry, kTopEntry);
    // Shrinks the content along with the entry: 90 becomes 54 in the layer's units.
    entry->setScale(kScale);
    if (const auto frame = CCLoadSprite::createScale9Sprite("new_iconBg.png")) {
        frame->setContentSize({kTopEntry, kTopEntry});
        frame->setPosition(kTopEntry / 2, kTopEntry / 2);
        entry->addChild(frame);
        ground = frame;
    }
    return entry;
}

void UiCompoentLuaLayer::onEnterFrame() {
    // Both top entries are used here directly, so their reset methods have to run before the first
    // call.
    m_timeLimitBuffNode->setVisible(TimeLimitBuffManager::checkEnableState());
    if (buffSkeleton_) buffSkeleton_->setAnimation(0, "animation", false);

    constexpr int kThroneFight = 3;
    const ServerType server = GlobalData::serverType();
    const bool isHome = server == SERVER_NORMAL || server == SERVER_TEST || server == SERVER_INNER_TEST;
    // All four conditions must hold: the world map, one of the three home server types, the throne
    // fight in state 3 and no tag set by crossThroneObTag.
    m_newKingdomWarNode->setVisible(SceneController::getCurrentSceneId() == SCENE_ID_WORLD && isHome &&
                                    WorldController::getKingActivityStateByType(0) == kThroneFight &&
                                    !GlobalData::crossThroneObTag());
}

void UiCompoentLuaLayer::civLevelUp() {
    CivilizationController::getInstance().fireCommonEvent("openCivilizationUpgradeView", {});
}
