// Where the heroes of the hall fight while the player does other things, and what they have earned there.
//
// The server counts; this is the last that it told. `EmpireHeroManager` owns the controller and drops it with the player:
// a screen that outlives a moment keeps a weak pointer and closes when it has expired.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "host/ItemId.h"
#include "host/Value.h"

class HeroAutoFightScene;
class Node;

/// Experience for all heroes, and items by id.
struct IdleYield {
    int exp = 0;
    std::map<std::string, int> items;
};

class HeroAutoFightController {
public:
    static constexpr int kFormationSlots = 6;

    /// Asks the server to let the heroes fight on a stage that the player has finished.
    void changeAutoFightScene(const ItemId& stage);

    /// Takes what the server says of the idle battle. `changeEmbattle`: it answers a new formation, with which the
    /// fight begins anew.
    void processGetIdleInfo(const Dictionary& info, bool changeEmbattle = false);
    /// The same after an order or a challenge: the idle battle screen shows its stages and the fight anew.
    void processBeginIdle(const Dictionary& info);

    bool isChapterFinished(const ItemId& chapter) const { return finishChapters.contains(chapter.text()); }

    /// Builds the fight on the places of a screen, which owns it, and starts it.
    std::shared_ptr<HeroAutoFightScene> initFightScene(const std::vector<Node*>& heroSeats,
                                                       const std::vector<Node*>& monsterSeats);
    /// The fight that is shown, or nothing.
    std::shared_ptr<HeroAutoFightScene> getScene() const { return m_heroAutoFightScene.lock(); }

    /// Draws one of the three training monsters, with its place.
    void randomMonster();
    /// The first heroes of the formation show the fight.
    void randomHero();

    /// The stage; 0 for a player whose heroes have never fought.
    int m_curSceneId = 0;
    int m_monsterId = 0;
    /// Heroes by slot, 1 to 6.
    std::map<int, std::string> m_heroFormationInfo;
    /// The heroes that are seen fighting, three at most.
    std::vector<std::string> m_autoFightFormation;
    /// In milliseconds; 0 for never.
    double m_lastGetRewardTime = 0;
    std::set<std::string> finishChapters;
    std::set<std::string> finishPhases;
    /// Earned and not yet collected.
    IdleYield pending;

private:
    void takeRewardTime(double lastReward);

    std::weak_ptr<HeroAutoFightScene> m_heroAutoFightScene;
};
