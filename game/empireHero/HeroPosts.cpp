/*
 * Loads the posts of one use from the hall and sends them back as a slot list if they changed.
 */
#include "game/empireHero/HeroPosts.h"

HeroPosts::HeroPosts(EmpireHeroSelectType use) : use_(use), idleBattle_(heroHall().getHeroAutoFightController()) {
    constexpr int kGuards = 3, kOffices = 8;
    const bool isGarrison = use == EmpireHeroSelectType::Garrison;
    for (const auto& [slot, hero] : isGarrison ? heroHall().garrison() : heroHall().offices()) {
        if (slot <= (isGarrison ? kGuards : kOffices)) picks_.set(slot, hero);
    }
    opening_ = sent_ = picks_;
}

void HeroPosts::save() {
    // Undoing a change already sent makes picks_ equal opening_ but not sent_, so the undoing is
    // sent too.
    if (idleBattle_.expired() || (picks_ == opening_ && picks_ == sent_)) return;
    sent_ = picks_;
    if (use_ == EmpireHeroSelectType::Garrison) heroHall().sendGarrison(picks_.slotList());
    else heroHall().sendOffices(picks_.slotList());
}
