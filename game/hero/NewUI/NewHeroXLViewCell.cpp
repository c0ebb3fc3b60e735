/*
 * Draws one place of a hero's refining: an open slot with its value, colour and bar, or a closed
 * one with what it takes to open it. create picks between the two and draws once; a cell is not
 * updated afterwards but replaced by a new one. For an open slot showOpen sets the resting state,
 * then showChange or showSaved adds the difference and the movement. The map of shares belongs to
 * the caller and outlives the cells, which is how a new cell knows where the bar of the last one
 * stood. Presses only send requests to heroes().
 */
#include "game/hero/NewUI/NewHeroXLViewCell.h"

#include <algorithm>
#include <array>
#include <charconv>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/hero/HeroManager.h"
#include "game/hero/NewUI/HeroCost.h"
#include "game/hero/NewUI/HeroParts.h"
#include "game/utility/Particles.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"

namespace {

constexpr Color3 kGain = colors::kGreen, kLoss = colors::kRed, kGrey{128, 128, 128};
constexpr float kSeconds = 1;

// A highest value of zero gives an empty bar instead of a division by zero, and a value beyond the
// highest a full one: 30 of 40 is 0.75, 50 of 40 is 1.
float shareOf(const RefineSlot& slot) {
    return slot.maxvalue > 0 ? std::clamp(static_cast<float>(slot.value / slot.maxvalue), 0.0f, 1.0f) : 0;
}

/// By how near a value is to the highest: the thresholds are percentages.
Color3 colourOf(const RefineSlot& slot) {
    constexpr std::array<Color3, 4> kTiers{{{21, 159, 246}, {177, 56, 246}, {245, 114, 12}, {255, 246, 0}}};
    const auto limits = splitString(heroes().settings().refineColours, "|");
    // Three limits part four colours. With any other number the search below could point past the
    // colours, so the first one is used.
    if (limits.size() + 1 != kTiers.size()) return kTiers[0];
    // The first limit that isn't exceeded decides, so they must rise. With limits of 30, 60 and
    // 90, a value at 50 percent gets the second colour; above 90 none is found and the last colour
    // is taken.
    const auto limit = std::find_if(limits.begin(), limits.end(), [&](const std::string& percent) {
        return portion(100, slot.value, slot.maxvalue) <= tonumber(percent);
    });
    return kTiers[limit - limits.begin()];
}

std::string twoDecimals(double value) {
    std::array<char, 32> text{};
    const auto end = std::to_chars(text.data(), text.data() + text.size(), value, std::chars_format::fixed, 2).ptr;
    return {text.data(), end};
}

/// A bar is as long as its scale says, from its left end.
void setShare(Node* bar, float share) {
    // A movement still running would go on changing the scale after it is set here.
    bar->stopAllActions();
    bar->setScaleX(share);
}
void growTo(Node* bar, float share) { bar->runAction(actions::scaleTo(kSeconds, share, 1)); }

}  // namespace

std::shared_ptr<NewHeroXLViewCell> NewHeroXLViewCell::create(int place, const HeroPtr& hero, HeroXLType type,
                                                             std::map<int, float>& shares) {
    auto cell = std::make_shared<NewHeroXLViewCell>();
    if (!hero || !HeroPropertyCellForLua_ui::create(*cell)) return nullptr;
    cell->place_ = place;
    cell->hero_ = hero;
    // Places count from 1, the slots from 0.
    const auto slot = static_cast<std::size_t>(place) - 1;
    const bool isOpen = slot < hero->propertyList.size();
    cell->ui->m_openNode->setVisible(isOpen);
    cell->ui->m_closedNode->setVisible(!isOpen);
    if (isOpen) cell->showOpen(hero->propertyList[slot], type, shares);
    else cell->showClosed();
    return cell;
}

void NewHeroXLViewCell::flip(Node& node) {
    // Folds the node flat and opens it again; it ends at full scale, so a node with another scale
    // would not get its own back.
    node.runAction(actions::sequence({actions::scaleTo(0.1f, 1, 0), actions::scaleTo(0.3f, 1, 1)}));
}

// The rolled but unsaved slot at this place, or null if there is none. It points into the hero's
// own list, so it is for use at once and not for keeping.
const RefineSlot* NewHeroXLViewCell::rolled() const {
    const auto place = static_cast<std::size_t>(place_) - 1;
    const auto& all = hero_->canbackrefinepropertylist;
    return place < all.size() ? &all[place] : nullptr;
}

void NewHeroXLViewCell::showOpen(const RefineSlot& slot, HeroXLType type, std::map<int, float>& shares) {
    const auto kinds = refineKinds(hero_->id());
    const Dictionary kind = valueIn(kinds, slot.id);
    ui->m_nameLabel->setString(getLang(fieldOf(slot.id, "name")));
    ui->m_lockBtn->setVisible(slot.isLock);
    ui->m_openLockBtn->setVisible(!slot.isLock);
    if (slot.isLock) {
        ui->m_nameLabel->setColor(kGrey);
    } else {
        for (const char* effect : {"HeroRebuild_0", "HeroRebuild_1"}) {
            addParticle(*ui->m_parNode, effect);
        }
        if (type == HeroXLType::Kinds) flip(*ui->m_nameNode);
    }
    ui->m_valueLabel->setString(bonusText(kind, twoDecimals(slot.value)));
    ui->m_valueLabel->setColor(colourOf(slot));
    // showChange leaves this text alone when nothing has changed at the highest value, and
    // otherwise may write over it.
    if (type != HeroXLType::Active && slot.value == slot.maxvalue) ui->m_changeLabel->setString(getLang("169814"));
    ui->m_changeLabel->setColor(colourOf(slot));
    // Both are emptied first, because after an opening neither showSaved nor showChange runs to
    // set them.
    for (Node* bar : {ui->m_gainBar, ui->m_lossBar}) setShare(bar, 0);
    const float share = shareOf(rolled() ? *rolled() : slot);
    setShare(ui->m_nowBar, share);
    if (type == HeroXLType::Saved) showSaved(share, shares);
    else if (type != HeroXLType::Active) showChange(slot, kind, type, shares);
    // Has to come last: the value stands to the left of the change, whose width depends on the
    // text written above.
    ui->m_valueLabel->setPositionX(ui->m_changeLabel->getPositionX() - ui->m_changeLabel->getContentSize().width);
}

/// What saving would change.
void NewHeroXLViewCell::showChange(const RefineSlot& slot, const Dictionary& kind, HeroXLType type,
                                   std::map<int, float>& shares) {
    const RefineSlot* rolled = this->rolled();
    const double change = rolled ? rolled->value - slot.value : 0;
    const float before = shareOf(slot), after = shareOf(rolled ? *rolled : slot);
    // Remembered for showSaved, which starts from here: the length of the value in force, not of
    // the one rolled.
    shares[place_] = change == 0 ? after : before;
    if (!rolled || (change == 0 && slot.value == slot.maxvalue)) return;
    const std::string unit = kind.text("show") == "0" ? "%" : "";
    // A negative number brings its own sign; a gain and a zero get a plus.
    const std::string text = (change < 0 ? "" : "+") + twoDecimals(change) + unit;
    ui->m_changeLabel->setString(change == 0 ? text : "(" + text + ")");
    ui->m_changeLabel->setColor(change < 0 ? kLoss : kGain);
    if (change == 0) return;
    // With a highest value of 60, a roll from 30 to 42 keeps this bar at 0.5 while the gain grows
    // from 0.5 to 0.7. From 42 to 30 it stays at 0.7, and the loss grows from that end back to the
    // left until it is 0.2 long.
    setShare(ui->m_nowBar, before);
    Node* bar = change < 0 ? ui->m_lossBar : ui->m_gainBar;
    // A loss is the end of the bar that would go; a gain looks out from behind it.
    if (change < 0) {
        bar->setAnchorPoint(1, 0.5f);
        bar->setPositionX(ui->m_nowBar->getPositionX() + ui->m_nowBar->getContentSize().width * before);
    }
    const float from = change < 0 ? 0 : before, to = change < 0 ? before - after : after;
    // Locking doesn't alter the values, so the bar stands at its final length at once instead of
    // playing the change again.
    setShare(bar, type == HeroXLType::Lock ? to : from);
    if (type != HeroXLType::Lock) growTo(bar, to);
}

/// The bar goes from where it was to what was saved.
void NewHeroXLViewCell::showSaved(float share, std::map<int, float>& shares) {
    const auto* known = findIn(shares, place_);
    // No earlier length is known for this place, so the bar stays as showOpen has set it.
    if (!known) return;
    const float before = *known;
    // Saved lower, say from 0.7 to 0.5: the main bar is already at 0.5, and the lost 0.2 beyond
    // its end shrinks away. Saved higher, the gain shows its full length at once and the main bar
    // grows over it.
    if (before > share) {
        ui->m_lossBar->setPositionX(ui->m_nowBar->getPositionX() + ui->m_nowBar->getContentSize().width * share);
        setShare(ui->m_lossBar, before - share);
        growTo(ui->m_lossBar, 0);
    } else {
        setShare(ui->m_gainBar, share);
        setShare(ui->m_nowBar, before);
        growTo(ui->m_nowBar, share);
    }
}

void NewHeroXLViewCell::onLockClick() {
    // One slot must stay unlocked: with two unlocked one may still be locked, with one left only a
    // hint appears.
    if (RefineCosts(*hero_).unlocked > 1) lock(true);
    else CCCommonUtilsForLua::flyHint(getLang("169800"));
}
void NewHeroXLViewCell::onUnlockClick() { lock(false); }
void NewHeroXLViewCell::lock(bool isLocked) { heroes().heroRefineLock(heroId(), place_, isLocked ? 1 : 0); }

void NewHeroXLViewCell::showClosed() {
    constexpr float kIcon = 36;
    const auto place = static_cast<std::size_t>(place_) - 1;
    const std::string level = refineEntry(*hero_, "unlock_level", place),
                      star = refineEntry(*hero_, "unlock_star", place);
    const ItemCost cost{hero_->fieldNumber("goods_id"),
                        Value(refineEntry(*hero_, "unlock_goods_num", place)).integer()};
    const int held = std::max(heldOf(cost), 0);
    const bool needsStar = isFunOpenByKey("star_up") && !star.empty() && hero_->getCurStar() <= Value(star).integer();
    const bool isKnown = !level.empty() || needsStar;
    // The server opens the next one, whichever is asked for.
    const bool isNext = place == hero_->propertyList.size();
    // All of these must hold together: the slot is the next in turn, its level is known and
    // reached, and enough items are held.
    const bool canOpen = isNext && !level.empty() && hero_->getLevel() >= Value(level).integer() && held >= cost.count;
    ui->m_canOpenNode->setVisible(canOpen);
    ui->m_canOpenLabel->setString(getLang("169802", level));
    ui->m_cannotOpenBtn->setVisible(!canOpen);
    ui->m_cannotOpenBtn->setEnabled(isKnown && held < cost.count);
    ui->m_notOpenBtn->setVisible(!isKnown);
    // Without an entry for this place there is nothing to require, so the labels below are left
    // alone.
    if (!isKnown) return;
    // A missing star is named before the level.
    ui->m_requireLabel->setString(needsStar ? getLang("169868", star) : getLang("169777", level));
    showIcon(ui->m_itemNode, cost.itemId, kIcon);
    ui->m_haveLabel->setString(held);
    ui->m_haveLabel->setColor(held < cost.count ? kLoss : kGrey);
    ui->m_needLabel->setString("/" + std::to_string(cost.count));
    // Placed after the held count is written, because its width decides where this one begins.
    ui->m_needLabel->setPositionX(ui->m_haveLabel->getPositionX() + ui->m_haveLabel->getContentSize().width);
}

void NewHeroXLViewCell::onOpenClick() { heroes().heroRefineActive(heroId()); }
void NewHeroXLViewCell::onGetClick() { openGetWay({hero_->fieldNumber("goods_id"), 0}, hero_->id()); }
void NewHeroXLViewCell::onClosedClick() { CCCommonUtilsForLua::flyHint(getLang("102515")); }
