/*
 * Works out, from a battle's times and the clock, what the knockout pages show about it and what a
 * tap on it does. battleOf copies the id, times and ticket out of a team's record, so the battle
 * stays usable when the record changes. phase() reads the clock at each call, and timeText and
 * isToWatch build on it. watchBattle and supportTeam compare the times themselves and either
 * explain a refusal or go on. The remaining functions fill labels and flags.
 */
#include "game/dragonWorldCup/KnockoutBattles.h"

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Label.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "game/dragonWorldCup/WorldCupParts.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/FBUtiliesInLua.h"
#include "host/SocialShareController.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

WorldCupBattle::Phase WorldCupBattle::phase() const {
    const double now = getTimeStamp();
    // A start of 0 skips this test, so a battle with only an end counts as running until then.
    // With start 100 and end 200, second 99 is Coming, 100 to 199 Running and 200 Over. Once the
    // start has passed, an end of 0 gives NotSet.
    if (start > 0 && now < start) return Phase::Coming;
    if (now < end) return Phase::Running;
    return end > 0 ? Phase::Over : Phase::NotSet;
}

std::string WorldCupBattle::timeText() const {
    switch (phase()) {
        case Phase::Coming: return format_time(start - getTimeStamp());
        case Phase::Running: return getLang("140364");
        case Phase::Over: return getLang("140337");
        default: return {};
    }
}

bool WorldCupBattle::isToWatch() const {
    const Phase now = phase();
    return isFunOpenByKey("wag_ob") && (now == Phase::Coming || now == Phase::Running);
}

WorldCupBattle battleOf(const WorldCupTeam& team) {
    // Only the exact text "true" counts as paid here, whereas worldCupFlag takes everything but
    // "0" and "false" for yes.
    return {team.allianceId, team.battleStartTime, team.battleEndTime, team.ticketPayed == "true"};
}

void watchBattle(const Node* page, const WorldCupBattle& battle, EndedBattle ended) {
    const double now = getTimeStamp();
    if (now < battle.start) return void(YesNoDialog::show(getLang("140365", format_time(battle.start - now))));
    // With IsAskedFor an ended battle gets past this line, and the request to enter it goes out as
    // for a running one.
    if (ended == EndedBattle::IsTold && now > battle.end) return void(YesNoDialog::show(getLang("140367")));
    // The battle is captured by value, because the question may be answered long after the
    // caller's reference has gone.
    const auto enter = [battle] { worldCup().enterDragonBattle(battle.allianceId, true); };
    if (battle.ticketPayed) return enter();
    const ToolInfo ticket = ToolController::getToolInfoByIdForLua(DragonWorldCupManager::getPlayOffObItemId());
    YesNoDialog::show(getLang("140366", ticket.getName(), ticket.getCNT()), tied(page, enter));
}

void supportTeam(const WorldCupBattle& battle, bool isOpen, bool isSupported) {
    // This comes before isOpen: once the battle has begun, that is the reason given, whatever else
    // holds. A start of 0 lies in the past too, so a team without a time can't be supported.
    if (getTimeStamp() > battle.start) return CCCommonUtilsForLua::flyHint(getLang("5200127"));
    if (!isOpen) return CCCommonUtilsForLua::flyHint(getLang(isSupported ? "5200035" : "5200034"));
    openDialog("DragonWorldCupSupportView", {battle.allianceId});
}

void showSupport(Label& label, const WorldCupTeam& team) {
    label.setString(getLang("5200142", CC_CMDITOA(team.thumbUps)));
}

void countSupport(Label& label, const WorldCupTeam& team, Color3 color) {
    constexpr float kRise = 30, kSeconds = 0.5f, kFont = 14;
    showSupport(label, team);
    const auto more = Label::create("+1", kFont);
    more->setColor(color);
    // Measured after showSupport has set the new count, since a longer number moves the right
    // edge. The box is in the parent's coordinates, so the "+1" is added to the parent and not to
    // the label.
    const Rect box = label.getBoundingBox();
    more->setPosition(box.x + box.width, label.getPositionY());
    label.getParent()->addChild(more);
    // Rising and fading run together for half a second; then the label removes itself, so repeated
    // support leaves no invisible labels behind.
    more->runAction(actions::sequence(
        {actions::spawn({actions::moveBy(kSeconds, {0, kRise}), actions::fadeOut(kSeconds)}), actions::removeSelf()}));
}

std::string fullName(const WorldCupAlliance& alliance) { return alliance.name + "(" + alliance.abbr + ")"; }

std::string groupLetter(int groupIndex) {
    constexpr int kLetters = 26;
    // 1 gives 'A', 3 gives 'A' + 3 - 1 = 'C' and 26 gives 'Z'. 0, negative numbers and 27 upwards
    // give an empty string.
    return groupIndex > 0 && groupIndex <= kLetters ? std::string(1, static_cast<char>('A' + groupIndex - 1))
                                                    : std::string();
}

void showAlliance(const AlliancePlace& place, const WorldCupAlliance& alliance, float flagScale) {
    place.name->setString(getLang("108596", fullName(alliance)));
    place.kingdom->setString(getLang("140031", alliance.kingdomName));
    showAllianceFlag(*place.flag, alliance.icon, flagScale);
    showCountryFlag(*place.country, alliance.country);
}

void thankForShares(Node* page) {
    CCSafeNotificationCenter::observe(page, {MSG_FB_FEED_RESULT, MSG_WEIBO_FEED_RESULT}, [page] {
        constexpr float kAfterDialog = 0.5f;
        // A result that arrives while the page isn't running is dropped and not shown later.
        if (page->isRunning())
            page->scheduleOnce([] { CCCommonUtilsForLua::flyHint(getLang("111137")); }, kAfterDialog);
    });
}
