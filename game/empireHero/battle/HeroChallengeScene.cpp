/*
 * Replays a finished challenge with one entity for each fighter. startFight creates the entities
 * and hands the report's blows to FightScene as rounds; the replay then waits at round 0 while the
 * fighters enter. The first entrance animation to end, or the countdown in update, begins the
 * rounds. From there update drives the stages and the blood bars, while the animation callback
 * tells the current stage who is done. stopFight ends it all and shows the outcome.
 */
#include "game/empireHero/battle/HeroChallengeScene.h"

#include "engine/Node.h"
#include "game/ecs/World.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/battle/HeroChallengeController.h"
#include "game/empireHero/battle/UtilHeroTable.h"

namespace {

/// The fighters of replays; those of the idle fight have another one.
constexpr char kPrefix[] = "ch";
/// Without a figure nobody tells that he has entered.
constexpr float kLongestEntrance = 5;

}  // namespace

HeroChallengeScene::HeroChallengeScene(const HeroChallengeController& challenge, Seats heroSeats, Seats monsterSeats,
                                       Node* bloodBarLayer)
    : challenge_(challenge),
      m_heroSeats(std::move(heroSeats)),
      m_monsterSeats(std::move(monsterSeats)),
      m_bloodBarLayer(bloodBarLayer) {
    constexpr float kScale = 0.8f;
    // Everybody is drawn looking to the left.
    for (Node* seat : m_heroSeats) seat->setScale(-kScale, kScale);
    for (Node* seat : m_monsterSeats) seat->setScale(kScale, kScale);
}

void HeroChallengeScene::startFight() {
    // Entities live in a world shared with other fights, so those of an earlier replay are removed
    // by their prefix before new ones take the same ids.
    World::getInstance().removeEntities(kPrefix);
    // Stays 0 if no fighter gets a skeleton; the first update then begins the rounds at once.
    entering_ = 0;
    for (const CampType camp : {CampType::Player, CampType::Monster}) {
        for (const auto& [seat, member] : challenge_.getCampInfos(camp)) addFighter(member);
    }
    resetRounds();
}

void HeroChallengeScene::addFighter(const BattleMemberInfo& member) {
    const bool isHero = member.m_camp == CampType::Player;
    // Seats count from 1 and the places from 0: seat 6 is element 5. The controller has already
    // dropped seats outside 1 to 6, but the screen must supply six places a camp.
    Node* const seat = (isHero ? m_heroSeats : m_monsterSeats)[member.m_seatIdx - 1];
    seat->removeAllChildren();

    const std::string id = getEntityId(member.m_seatIdx, member.m_camp);
    Entity& fighter = World::getInstance().createOrGetEntity(id);
    fighter.seatIdx = member.m_seatIdx;
    fighter.camp = member.m_camp;
    fighter.lc = std::make_unique<LifeComponent>(member.m_maxHp);
    fighter.lc->setHp(member.m_curHp);
    fighter.ac = std::make_unique<AnimationComponent>();
    fighter.ac->setEntityId(id);
    fighter.ac->bindNode(seat);
    const FighterModel model = UtilHeroTable::getJsonAndAtlas(member.m_objTableId);
    // One skeleton is enough to make everybody wait, as its entrance can report an end. The
    // countdown covers the case that no report comes.
    if (fighter.ac->createSpine(model.json, model.atlas)) entering_ = kLongestEntrance;
    fighter.ac->playAnimation(enumAnimationStatus::born, false);
    fighter.bbc = std::make_unique<BloodBarComponent>();
    fighter.bbc->bindNodes(m_bloodBarLayer, seat);
    fighter.bbc->showBloodBar(member.m_camp == CampType::Monster);
    fighter.bbc->setLevel(member.m_level);
    fighter.bbc->enable(true);
}

void HeroChallengeScene::resetRounds() {
    std::vector<std::vector<StageData>> rounds;
    for (const RoundInfo& round : challenge_.roundInfos()) {
        std::vector<StageData>& stages = rounds.emplace_back();
        for (const StageInfo& action : round.m_stageInfos) {
            // Reading the first hit needs no check, because processRound drops actions without
            // hits. Further hits of the same action are not replayed.
            const AffectObjsInfo& hit = action.m_affectObjsInfos.front();
            stages.push_back({.attackSeatId = action.m_attackSeatIdx,
                              .beattackSeatId = action.m_attackTargetSeatIdx,
                              .damage = hit.m_damage,
                              .attackCamp = action.m_attackCamp,
                              .beattackCamp = hit.m_camp,
                              .isCri = hit.m_isCri >= 1});
        }
    }
    setRounds(rounds);
}

void HeroChallengeScene::beginRounds() {
    // A report without a blow has only an outcome.
    if (!nextRound()) stopFight();
}

void HeroChallengeScene::update(float dt) {
    if (m_curRoundIdx == kOver) return;
    // During the entrance neither stages nor blood bars are updated.
    if (m_curRoundIdx == 0) {
        entering_ -= dt;
        if (entering_ <= 0) beginRounds();
        return;
    }
    // The stages go first, so that the bars show the damage of this very frame.
    FightScene::update(dt);
    updateBloodBar(dt);
}

void HeroChallengeScene::updateBloodBar(float dt) {
    for (auto& [id, fighter] : World::getInstance().getAllEntity()) {
        // The world holds other entities too, and a fighter needs both a bar and a life for the
        // steps below.
        if (!id.starts_with(kPrefix) || !fighter.bbc || !fighter.lc) continue;
        fighter.bbc->update(dt);
        fighter.bbc->setBarLen(fighter.lc->share());
        if (fighter.lc->isDied()) fighter.bbc->delayDisable();
    }
}

void HeroChallengeScene::onCallBackAnimationFinished(const Array& params) {
    using namespace enumAnimationStatus;
    if (params.size() < 2) return;
    // The animation's name comes first, then the id of the entity that played it.
    const std::string animation = params[0].text(), id = params[1].text();
    const Entity* const fighter = World::getInstance().getEntity(id);
    if (!id.starts_with(kPrefix) || !fighter) return;
    if (animation == born) {
        // The first fighter to finish entering starts the fight for all; the round check keeps the
        // later ones from starting it again.
        if (m_curRoundIdx == 0) beginRounds();
    } else if (animation == attack || animation == damage || animation == dead) {
        // A replay's stage waits for camps, not seats, so the camp is the key here. The end of an
        // idle animation is ignored.
        if (Stage* const stage = currentStage()) stage->setSeatPlayFinished(static_cast<int>(fighter->camp), true);
    }
}

void HeroChallengeScene::stopFight() {
    m_curRoundIdx = kOver;
    // The flag is set in the same step as it is read, so a second call leaves without opening
    // another popup.
    if (std::exchange(isShown_, true)) return;
    heroHall().showBattleResaultView();
}

// Seat 3 gives "ch_hero_3" for the player and "ch_monster_3" for any other camp. startFight and
// updateBloodBar rely on the prefix.
std::string HeroChallengeScene::getEntityId(int seat, CampType camp) const {
    return std::string(kPrefix) + (camp == CampType::Player ? "_hero_" : "_monster_") + std::to_string(seat);
}
