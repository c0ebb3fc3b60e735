// The player's heroes and prisoners, built from configuration and kept up to date by the server.
#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "host/Value.h"

enum class HeroState { Free = 1, Garrison = 2, March = 3, Captured = 4, Dead = 5, Office = 6 };

/// One hero that the configuration knows, owned or not.
struct NewHeroInfo {
    bool obtain = false;
    HeroState state = HeroState::Free;
    /// The configuration row, overlaid with what the server last said: skills and talents are among it.
    Dictionary fields;
};

/// How often fragments of a hero were bought, by kind of purchase; -1 where the server names no count.
using HeroBuyCounts = std::array<int, 4>;

class HeroManager {
public:
    static HeroManager& getInstance();

    /// Builds a record for every configured hero, unless there are some.
    void initHeroInfoFromXML();
    void initHeroInfo(const Dictionary& data);
    void initPrisonerInfo(const Dictionary& data);
    void initHeroDataConfigData(const Dictionary& login);
    void purge();

    /// By hero id.
    const std::map<std::string, NewHeroInfo>& getHeroInfo() const { return heroes_; }
    const std::vector<Dictionary>& getPrisonerInfo() const { return prisoners_; }
    /// Nothing when the server has sent none for that hero.
    const HeroBuyCounts* getBuyCounts(const std::string& heroId) const;

    /// Feeds experience items to a hero. False when there is no such hero or nothing to feed with.
    bool addHeroExp(int heroId, const std::string& goodUuid, int count);

    /// Remembers a resource skill until the player has picked a tile on the world map.
    void saveSkillForUse(int heroId, std::string skillId, int resourceKind);
    /// The tile has been picked: `data` holds its "points".
    void useHeroSkillBySaveData(const Dictionary& data);

    /// What the player's login data sets for heroes.
    struct Settings {
        std::array<double, 3> officeMultipliers{};
        Dictionary buy;
        int refineMaximum = 0;
        std::string refineColours;
        int refinesUsed = 0;
    };
    const Settings& settings() const { return settings_; }

private:
    struct SavedSkill {
        int heroId = 0;
        std::string skillId;
        int resourceKind = 0;
    };

    int levelOf(const std::string& heroId) const;
    void onExpAdded(const std::string& heroId, const Dictionary& reply);

    std::map<std::string, NewHeroInfo> heroes_;
    std::map<std::string, HeroBuyCounts> buyCounts_;
    std::vector<Dictionary> prisoners_;
    Settings settings_;
    SavedSkill savedSkill_;
};
