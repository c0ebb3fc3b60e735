// The endless fight that the idle battle screen shows: the first heroes of the formation train on a straw man. Nothing of
// it comes from the server.
#pragma once

#include <vector>

#include "game/empireHero/battle/FightScene.h"
#include "game/empireHero/battle/UtilHeroTable.h"
#include "host/Value.h"

class Node;

class HeroAutoFightScene : public FightScene {
public:
    /// The places of the screen that owns the scene: three for heroes, three for the target.
    HeroAutoFightScene(std::vector<Node*> heroSeats, std::vector<Node*> monsterSeats);

    /// Begins anew, with another target.
    void startFight();
    /// What Msg_Animation_Play_End tells.
    void onCallBackAnimationFinished(const Array& params);

    /// The heroes on their seats, three at most.
    const std::vector<std::string>& getAutoFightFormation() const;
    Node* getSeatNode(int seat) const;
    FighterModel getJsonAtlas(int seat) const;
    /// That of a hero.
    static FighterModel getJsonAtlasBy(const ItemId& heroId) { return UtilHeroTable::getJsonAndAtlas(heroId); }

    std::string getEntityId(int seat, CampType camp = CampType::None) const override;

private:
    void onFightFinished() override { startFight(); }
    void addFighter(int seat);
    void writeScript();
    void play(int seat, std::string_view status, bool loop) const { playAnimation(seat, CampType::None, status, loop); }

    std::vector<Node*> m_heroSeats, m_monsterSeats;
};
