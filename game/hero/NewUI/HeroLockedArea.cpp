/*
 * Fills the part of a hero's screen meant for one who is captured or dead, using widgets of the
 * layout that the constructor receives. `show` picks between the two states and stores the hero's
 * id, on which `letDie` and `revive` later act, so it has to run before them. `countDown` repeats
 * the time part through `showTime` and reports when the time has run out. Both actions look up an
 * item first, then either ask the player or open "ItemGetMethodView" for that item. After the
 * player agrees, the hero's state is checked once more.
 */
#include "game/hero/NewUI/HeroLockedArea.h"

#include <algorithm>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "HeroMainView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/command/HeroQuickReliveCmd.h"
#include "game/hero/HeroManager.h"
#include "game/utility/navigation.h"
#include "host/CCLoadSprite.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/LuaController.h"
#include "host/ToolController.h"
#include "host/WorldController.h"
#include "host/YesNoDialog.h"
#include "host/ZKHyperlinkText.h"

namespace {

/// Lets a captured hero die.
constexpr int kLastCup = 211185;
/// Brings a dead hero back at once.
constexpr int kPhoenixFeather = 212113;

/// The host keeps no record for the player of an item that he has never had.
ToolInfo itemOf(int itemId) {
    // The second lookup can come back empty as well, which is why `letDie` tests the result.
    const ToolInfo held = ToolController::getToolInfoForLua(itemId);
    return held ? held : ToolController::getToolInfoByIdForLua(itemId);
}

/// A hero may have come free while the player was asked.
bool isIn(const std::string& heroId, HeroState state) {
    // Looks the hero up anew by id; one who can't be found counts as not being in the state.
    const HeroPtr hero = heroes().getHeroInfoById(heroId);
    return hero && hero->state == state;
}

/// Players choose their names: the signs of the markup give way to others that look alike.
std::string withoutMarkup(const std::string& name) {
    std::string plain;
    // Going byte by byte keeps UTF-8 names whole, because these three signs don't occur inside a
    // longer sequence. The "@" matters as much as the brackets: "@1>" ends a link in `showCaptor`.
    for (const char sign : name) {
        if (sign == '<') plain += "\u2039";
        else if (sign == '>') plain += "\u203A";
        else if (sign == '@') plain += "\uFF20";
        else plain += sign;
    }
    return plain;
}

}  // namespace

// The label is made in code and takes its anchor from `m_itemName`, 50 units below it. The member
// keeps hold of it so that `show` can switch it with the other widgets for captives.
HeroLockedArea::HeroLockedArea(const HeroMainView_ui& ui) : ui_(ui) {
    constexpr float kFont = 22;
    constexpr float kBelowName = 50;
    capturedLabel_ = Label::create(getLang("164885"), kFont, "Helvetica");
    capturedLabel_->setColor({161, 161, 161});
    capturedLabel_->setAlignment(HAlign::Left, VAlign::Top);
    capturedLabel_->setAnchorPoint(ui_.m_itemName->getAnchorPoint());
    capturedLabel_->setPosition(ui_.m_itemName->getPosition() - Vec2{0, kBelowName});
    ui_.m_heroTimeNode->addChild(capturedLabel_);
}

void HeroLockedArea::show(const NewHeroInfo& hero) {
    constexpr float kIconScale = 1.1f;
    constexpr float kLeastWidth = 10;
    // `exchange` stores the new id and returns the old one, so the time is wiped when the hero
    // changes but not when the same hero is shown again.
    if (std::exchange(heroId_, hero.id()) != hero.id()) {
        // One whose time is over or unknown doesn't take over that of the hero before him.
        ui_.m_labelTime->setString("");
        ui_.m_timeBar->setPercentage(0);
    }
    ui_.m_killItemNode->removeAllChildren();
    const auto icon = CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(kLastCup));
    // A picture no wider than 10 counts as missing and leaves the place empty.
    if (icon && icon->getContentSize().width > kLeastWidth) {
        icon->setScale(kIconScale);
        ui_.m_killItemNode->addChild(icon);
    }
    ui_.m_itemName->setString(CCCommonUtilsForLua::getNameById(kLastCup));
    const bool isCaptured = hero.state == HeroState::Captured;
    // The list needs a single element type, hence the casts to `Node*`.
    for (Node* node : {static_cast<Node*>(ui_.m_itemName), static_cast<Node*>(capturedLabel_.get()),
                       static_cast<Node*>(ui_.m_btnKill), ui_.m_killItemNode}) {
        node->setVisible(isCaptured);
    }
    // `showTime` returns for a captive before it touches the revival widgets, so they have to be
    // hidden here.
    if (isCaptured) hideRevival();
    showTime(hero);
    ui_.node_countdown->setVisible(!isCaptured);
}

void HeroLockedArea::hideRevival() const {
    ui_.m_reviveNode->setVisible(false);
    ui_.btn_revive->setEnabled(false);
}

// The order of the tests matters: null is ruled out before the hero is read, and a hidden time
// node ends the check without drawing or reporting anything.
bool HeroLockedArea::countDown(const HeroPtr& hero) const {
    return hero && ui_.m_heroTimeNode->isVisible() && showTime(*hero);
}

// False means a captive, an unknown time or time still running; true is left for a known time that
// has passed. With `robtime` 400, `reviveTime` 1000 and the clock at 700, 300 of 600 are left and
// the bar stands at 50.
bool HeroLockedArea::showTime(const NewHeroInfo& hero) const {
    // One who came home meanwhile is still shown as dead until his time is over.
    if (hero.state == HeroState::Captured) return false;
    const bool revives = hero.state == HeroState::Dead && isFunOpenByKey("hero_revival");
    ui_.m_reviveNode->setVisible(revives);
    ui_.btn_revive->setEnabled(revives);
    if (hero.reviveTime <= 0) return false;
    const double left = std::max(0.0, hero.reviveTime - getTimeStamp());
    // Emptied first, so the bar stays at zero when the time is up or when its start is unknown.
    ui_.m_timeBar->setPercentage(0);
    if (left <= 0) return true;
    ui_.m_labelTime->setString(getLang("164917") + format_time(left));
    const double whole = hero.reviveTime - hero.robtime;
    // The share needs a start and a positive span; without the second test a span of zero would be
    // divided by.
    if (hero.robtime > 0 && whole > 0) ui_.m_timeBar->setPercentage(static_cast<float>(100 * left / whole));
    return false;
}

void HeroLockedArea::showCaptor(const NewHeroInfo& hero) const {
    Node* place = ui_.node_prisoner;
    place->removeAllChildren();
    const bool isHeld = hero.isObtain() && hero.state == HeroState::Captured && !hero.ownername.empty();
    place->setVisible(isHeld);
    if (!isHeld) return;

    // The second line hangs lower by twice as much on tablets, in step with the text size that
    // `addCaptorLine` doubles there.
    const float apart = CCCommonUtilsForLua::isIosAndroidPad() ? 100 : 50;
    // Alliance and owner are joined before the signs are replaced, as players choose both.
    // Alliance "AB" and owner "Tom" give "(AB)Tom"; without an alliance the brackets are dropped
    // too.
    const std::string name =
        withoutMarkup((hero.alliancename.empty() ? "" : "(" + hero.alliancename + ")") + hero.ownername);
    const std::string link = "<c 00ff00ff><h ";
    // The id is copied into the callback, because the tap comes long after `hero` was passed in.
    addCaptorLine("<c ca965dff>" + getLang("169753") + link + name + "@1>", 0, [uid = hero.predatoruid] {
        if (!uid.empty()) LuaController::openPopViewInLua({{"name", "RoleInfoView"}, {"uid", uid}});
    });
    // Without a tile the captor's name stands alone, with no line for coordinates.
    if (hero.pointid <= 0) return;
    const HostRef point(WorldController::getPointByIndex(hero.pointid));
    addCaptorLine(
        link + "X:" + std::to_string(point.get<int>("x")) + " Y:" + std::to_string(point.get<int>("y")) + "@1>", -apart,
        [tile = hero.pointid] { goToWorldTile(tile); });
}

// `tapped` must hold a function, since calling an empty one throws. A line that can't be created
// is left out.
void HeroLockedArea::addCaptorLine(const std::string& markup, float y, std::function<void()> tapped) const {
    constexpr float kWidth = 600;
    const auto line = ZKHyperlinkText::create((CCCommonUtilsForLua::isIosAndroidPad() ? "<s 48>" : "<s 24>") + markup,
                                              kWidth, false, true);
    if (!line) return;
    line->setAnchorPoint(1, 1);
    line->setPosition(0, y);
    ui_.node_prisoner->addChild(line);
    // A line has one link, so the text handed to the callback isn't needed to tell links apart.
    ZKHyperlinkText::SetHyperlinkTextClickLuaCallback(line,
                                                      [tapped = std::move(tapped)](const std::string&) { tapped(); });
}

void HeroLockedArea::letDie() const {
    const ToolInfo cup = itemOf(kLastCup);
    if (!cup) return;
    if (cup.getCNT() > 0) {
        // The callback holds a copy of the id and not `this`, so it doesn't depend on this object
        // still being there or still showing the same hero.
        YesNoDialog::show(getLang("164918"), [heroId = heroId_] {
            if (isIn(heroId, HeroState::Captured)) heroes().suicideHero(heroId);
        });
    } else {
        // The item is known but none is held, so the player is led to ways of getting it.
        openDialog("ItemGetMethodView", {std::to_string(kLastCup)});
    }
}

void HeroLockedArea::revive(std::function<void()> sent) const {
    const ToolInfo feather = itemOf(kPhoenixFeather);
    if (feather.getCNT() <= 0) {
        openDialog("ItemGetMethodView", {std::to_string(kPhoenixFeather)});
        return;
    }
    // `sent` is skipped when the hero is no longer dead or when `send` reports failure. It must
    // not be empty, because it is called without a test.
    YesNoDialog::show(getLang("104955", feather.getName()), [heroId = heroId_, sent = std::move(sent)] {
        if (isIn(heroId, HeroState::Dead) &&
            std::make_shared<HeroQuickReliveCmd>(heroId)->send({.about = "revival of hero " + heroId}))
            sent();
    });
}
