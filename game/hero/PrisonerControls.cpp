/*
 * Shows one prisoner, found by his key, and carries out what the player does to him. show() stores
 * the key and update() redraws the buttons and times from the hero manager's list, so the object
 * itself keeps only the key and whether somebody was there at the last show(). Each action looks
 * the prisoner up again and does nothing when he is gone. The times move on only when update() is
 * called again.
 */
#include "game/hero/PrisonerControls.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Shake.h"
#include "engine/Sprite.h"
#include "engine/UnderFinger.h"
#include "game/hero/HeroInsults.h"
#include "host/LuaController.h"

std::string ownerOf(const HeroPrisoner& prisoner) {
    return (prisoner.ownerAlliance.empty() ? "" : "(" + prisoner.ownerAlliance + ")") + prisoner.ownerName;
}

void PrisonerControls::show(const std::string& key) {
    // The answer that takes the last prisoner away shows the next one.
    if (isHeld_ && !prisoner()) {
        for (Button* button : {freeBtn_, killBtn_}) underFinger::changedByItself(*button);
    }
    // The check above has to come before this: there prisoner() still looks up the old key, and so
    // tells whether the one shown until now has left.
    key_ = key;
    isHeld_ = prisoner() != nullptr;
    update();
}

const HeroPrisoner* PrisonerControls::prisoner() const {
    const auto& prisoners = heroes().getPrisonerInfo();
    return findIn(prisoners, key_);
}

void PrisonerControls::update() {
    const HeroPrisoner* held = prisoner();
    const double now = getTimeStamp();
    for (const Insult& insult : insults_) {
        insult.button->setEnabled(held != nullptr);
        insult.label->setString("");
        if (held) updateInsult(insult, held->insultTime.at(insult.type) - now);
    }
    freeBtn_->setEnabled(held != nullptr);
    killBtn_->setEnabled(held && held->killTime <= now);
    updateExecution(held, now);
}

void PrisonerControls::updateInsult(const Insult& insult, double rest) const {
    const bool rests = rest > 0;
    insult.icon->setGray(rests);
    insult.label->setString(rests ? format_time(rest) : getLang(insult.textId));
    insult.label->setColor(rests ? Color3{161, 161, 161} : Color3{234, 211, 148});
    insult.button->setEnabled(!rests);
}

void PrisonerControls::updateExecution(const HeroPrisoner* prisoner, double now) {
    const double left = prisoner ? prisoner->killTime - now : 0;
    timeNode_->setVisible(left > 0);
    if (left <= 0) return;
    const double whole = prisoner->killTime - prisoner->robTime;
    // Robbed at 1000, to be killed at 4600 and now 3700: 900 of 3600 are left, a share of 0.25,
    // and the bar stands at 75. The cap keeps the bar from going below 0 when now lies before
    // robTime.
    const double share = whole > 0 ? std::min(left / whole, 1.0) : 0;
    progress_->setPercentage(static_cast<float>(100 * (1 - share)));
    progressTxt_->setString(getLang("164880") + format_time(left));
}

void PrisonerControls::insult(HeroInsultType type, Node& place, Vec2 at) {
    constexpr float kSeconds = 1;
    constexpr Vec2 kStrength{20, 20};
    const HeroPrisoner* held = prisoner();
    if (!held) return;
    const int kind = static_cast<int>(type);
    // Sent before the animation is looked for, so an insult without a picture still counts.
    heroes().insultHero(held->ownerUid, held->generalId, std::to_string(kind));
    const auto animation = getHeroInsultAnimation(kind);
    if (!animation) return;
    animation->setPosition(at);
    place.addChild(animation);
    // The layout may still shake from the insult before.
    layout_->stopAllActions();
    // A shake that is stopped halfway can leave the layout off its place, and the next would start
    // from there.
    layout_->setPosition(0, 0);
    layout_->runAction(actions::sequence(
        {actions::delay(type == HeroInsultType::Lash ? 0.1f : 1.0f), actions::shake(kSeconds, kStrength)}));
}

bool PrisonerControls::setFree() {
    const HeroPrisoner* held = prisoner();
    if (!held) return false;
    heroes().freeHero(held->ownerUid, held->generalId);
    return true;
}

bool PrisonerControls::execute() {
    const HeroPrisoner* held = prisoner();
    if (!held) return false;
    heroes().killHero(held->ownerUid, held->generalId);
    return true;
}

void PrisonerControls::showOwner() const {
    if (const HeroPrisoner* held = prisoner())
        LuaController::openPopViewInLua({{"name", "RoleInfoView"}, {"uid", held->ownerUid}});
}
