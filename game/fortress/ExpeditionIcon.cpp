/*
 * Shows the expedition's icon on the main screen, with the time left until the activity ends.
 * updateEvent decides whether it is visible and builds it on first need through reset_17_WK_Node;
 * touchEvent opens the screen that fits the stage.
 */
#include "game/fortress/ExpeditionIcon.h"

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Openers.h"
#include "game/controller/ActivityController.h"
#include "game/fortress/FortressController.h"
#include "game/utility/Particles.h"
#include "game/utility/UiCompoentParts.h"
#include "host/NeutralLandValues.h"

namespace {

// The matched stage itself does not count yet; only a later one does.
bool hasBegun() { return expedition().getCurStage() > FortressController::kMatched; }

const HudIconRows icons{{"m_17_wkNode", IconPlace::Expedition, makesIcon<ExpeditionIcon>}};

}  // namespace

bool ExpeditionIcon::check_17_WK_State() { return isFunOpenByKey("17_wk_ui") && hasBegun(); }

void ExpeditionIcon::updateEvent() {
    const bool isShown = !isInWorld() && !neutralLandValues::isOpen() && check_17_WK_State();
    if (isShown && !isMade_) reset_17_WK_Node();
    setVisible(isShown);
    // time_ is empty if the picture or the strip could not be made.
    if (!isShown || !time_) return;
    const ActivityObj event = ActivityController::getActObj(FortressController::kActivity);
    time_->setVisible(static_cast<bool>(event));
    if (event) timeLabel_->setString(format_time(event.endTime() - getWorldTime()));
}

// Looks only at whether the icon was built; updateEvent checks the other conditions again.
void ExpeditionIcon::onSceneChanged(int) { setVisible(isMade_ && !isInWorld()); }

void ExpeditionIcon::reset_17_WK_Node() {
    // Set before anything can fail, so updateEvent doesn't try to rebuild at each call.
    isMade_ = true;
    removeAllChildren();
    // Its node has just been removed with the children and must not be used again.
    time_ = nullptr;
    setVisible(true);
    std::string picture;
    if (const ActivityEventObj event = ActivityController::getActObj(FortressController::kActivity)) {
        if (!event.getIconFrame().empty()) picture = "activity_57155_list_cell_head_new.png";
        event.requestActivityDetail();
    }
    constexpr int kSheets = 515;
    if (!hudParts::addEventPicture(*this, picture, "Dragon_icon.png", kSheets)) return;
    constexpr float kFontSize = 18;
    const hudParts::Strip time = hudParts::addStrip(*this, "technology_11.png", {45, 0}, {}, {136, 24}, kFontSize);
    time_ = time.node;
    timeLabel_ = time.label;
    if (time_) {
        // Hidden until updateEvent finds the activity and has a time to write.
        time_->setVisible(false);
        time_->setName("m_17_wkTimeNode");
        timeLabel_->setName("m_17_wkTimeLabel");
    }
    // The glow is chosen only while building, so a reward fetched later doesn't remove it before
    // the next rebuild.
    if (!hasBegun() || !expedition().isHasRewardNotGet()) return;
    for (const char* glow : {"QueueGlow_1", "QueueGlow_2"}) addParticle(*this, glow, hudParts::kMiddle);
}

void ExpeditionIcon::touchEvent() {
    constexpr int kMainScreen = 1;
    postEventLog("enterFortressSellView", {{"pos", kMainScreen}});
    // Before the start the general activity dialog opens. Afterwards a waiting reward leads to
    // FortressActView, otherwise to FortressSellView.
    if (!hasBegun()) openDialog("ActivityViewPlus", {FortressController::kActivity});
    else openFull(expedition().isHasRewardNotGet() ? "FortressActView" : "FortressSellView");
}
