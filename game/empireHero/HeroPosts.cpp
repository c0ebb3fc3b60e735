#include "game/empireHero/HeroPosts.h"

HeroPosts::HeroPosts(EmpireHeroSelectType use)
    : use_(use), idleBattle_(EmpireHeroManager::getInstance().getHeroAutoFightController()) {
    constexpr int kGuards = 3, kOffices = 8;
    const EmpireHeroManager& hall = EmpireHeroManager::getInstance();
    const bool isGarrison = use == EmpireHeroSelectType::Garrison;
    for (const auto& [slot, hero] : isGarrison ? hall.garrison() : hall.offices()) {
        if (slot <= (isGarrison ? kGuards : kOffices)) picks_.set(slot, hero);
    }
    opening_ = sent_ = picks_;
}

void HeroPosts::save() {
    if (idleBattle_.expired() || (picks_ == opening_ && picks_ == sent_)) return;
    sent_ = picks_;
    EmpireHeroManager& hall = EmpireHeroManager::getInstance();
    if (use_ == EmpireHeroSelectType::Garrison) hall.sendGarrison(picks_.slotList());
    else hall.sendOffices(picks_.slotList());
}
