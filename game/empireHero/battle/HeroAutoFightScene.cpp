/*
 * Plays the idle battle as a written show in which the heroes strike one target in turn and it
 * never strikes back. startFight clears the places, builds the fighters and writes the rounds, but
 * the first round waits for the end of the target's born animation. After that, the ends of
 * animations mark seats as done in the current stage. The heroes are read from the controller,
 * which must have chosen them before startFight.
 */
#include "game/empireHero/battle/HeroAutoFightScene.h"

#include "CommonLib/Random.h"
#include "engine/Node.h"
#include "game/ecs/World.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/battle/HeroAutoFightController.h"

namespace {

constexpr double kHitPoints = 100;

HeroAutoFightController& idleBattle() { return *heroHall().getHeroAutoFightController(); }

}  // namespace

HeroAutoFightScene::HeroAutoFightScene(std::vector<Node*> heroSeats, std::vector<Node*> monsterSeats)
    : m_heroSeats(std::move(heroSeats)), m_monsterSeats(std::move(monsterSeats)) {
    constexpr float kScale = 0.8f;
    // Everybody is drawn looking to the left.
    for (Node* seat : m_heroSeats) seat->setScale(-kScale, kScale);
    for (Node* seat : m_monsterSeats) seat->setScale(kScale, kScale);
}

const std::vector<std::string>& HeroAutoFightScene::getAutoFightFormation() const {
    return idleBattle().m_autoFightFormation;
}

void HeroAutoFightScene::startFight() {
    // Drawn before addFighter, which needs the monster's number for both its place and its model.
    idleBattle().randomMonster();
    World::getInstance().removeEntities("auto");
    for (const auto* seats : {&m_heroSeats, &m_monsterSeats}) {
        for (Node* seat : *seats) seat->removeAllChildren();
    }
    const int heroes = static_cast<int>(getAutoFightFormation().size());
    for (int seat = 1; seat <= heroes; ++seat) {
        addFighter(seat);
        play(seat, enumAnimationStatus::idle, true);
    }
    addFighter(kMonsterSeatIdxBegin);
    play(kMonsterSeatIdxBegin, enumAnimationStatus::born, true);
    writeScript();
}

void HeroAutoFightScene::addFighter(int seat) {
    const std::string id = getEntityId(seat);
    Entity& fighter = World::getInstance().createOrGetEntity(id);
    // The animation callback gets only an id and finds the seat through this field.
    fighter.seatIdx = seat;
    fighter.lc = std::make_unique<LifeComponent>(kHitPoints);
    fighter.ac = std::make_unique<AnimationComponent>();
    fighter.ac->setEntityId(id);
    fighter.ac->bindNode(getSeatNode(seat));
    const FighterModel model = getJsonAtlas(seat);
    fighter.ac->createSpine(model.json, model.atlas);
}

/// Each hero strikes once a round. The last blow fells the target, whatever is left of it.
void HeroAutoFightScene::writeScript() {
    constexpr int kFewest = 7, kMost = 9;
    const int attacks = kFewest + randomBelow(kMost - kFewest + 1),
              heroes = static_cast<int>(getAutoFightFormation().size());
    std::vector<StageData> round;
    for (int seat = 1; seat <= heroes; ++seat) {
        round.push_back({.attackSeatId = seat, .beattackSeatId = kMonsterSeatIdxBegin, .damage = kHitPoints / attacks});
    }
    // Three heroes and 8 attacks give 8 / 3 = 2 rounds, so 6 blows of 100 / 8 = 12.5. The first
    // five take 62.5, and the last is raised to 100 so that the target falls. Without heroes there
    // are no rounds, and nothing is divided by 0.
    std::vector<std::vector<StageData>> rounds(heroes > 0 ? static_cast<std::size_t>(attacks / heroes) : 0, round);
    if (!rounds.empty()) rounds.back().back().damage = kHitPoints;
    setRounds(rounds);
}

void HeroAutoFightScene::onCallBackAnimationFinished(const Array& params) {
    using namespace enumAnimationStatus;
    if (params.size() < 2) return;
    const std::string animation = params[0].text(), id = params[1].text();
    const Entity* const fighter = World::getInstance().getEntity(id);
    if (!id.starts_with("auto") || !fighter) return;
    const int seat = fighter->seatIdx;
    const bool isMonster = seat >= kMonsterSeatIdxBegin;
    const auto finish = [&] {
        // Before the first round and after the last there is no stage, and a late animation end is
        // ignored.
        if (Stage* const stage = currentStage()) stage->setSeatPlayFinished(seat, true);
    };
    if (animation == born) {
        // The born animation is played as a loop and may end more than once; the check lets only
        // the first end start the fight.
        if (m_curRoundIdx == 0) nextRound();
    } else if (animation == attack) {
        play(seat, idle, true);
        finish();
    } else if (animation == damage && isMonster) {
        // Idle is played once here, not as a loop. Its end, in the branch below, is what marks the
        // monster's seat as done.
        play(seat, idle, false);
    } else if (animation == idle && isMonster) {
        finish();
    }
}

std::string HeroAutoFightScene::getEntityId(int seat, CampType) const {
    return (seat < kMonsterSeatIdxBegin ? "auto_hero_" : "auto_monster") + std::to_string(seat);
}

Node* HeroAutoFightScene::getSeatNode(int seat) const {
    // Seats count from 1. The monster's place follows its number and not its seat, so monster 2
    // stands on the second place.
    return seat < kMonsterSeatIdxBegin ? m_heroSeats[seat - 1] : m_monsterSeats[idleBattle().m_monsterId - 1];
}

FighterModel HeroAutoFightScene::getJsonAtlas(int seat) const {
    if (seat < kMonsterSeatIdxBegin) return getJsonAtlasBy(getAutoFightFormation()[seat - 1]);
    constexpr const char* kTargets[] = {"bazi", "caoren", "caoduo"};
    // The number must be 1 to 3, as randomMonster sets it; 2 picks the second name.
    return {std::string("Spine/Rpg/") + kTargets[idleBattle().m_monsterId - 1] + "_target.json",
            "rpg_animation/new_monster.atlas"};
}
