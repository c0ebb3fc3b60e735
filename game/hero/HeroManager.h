// The heroes: every configured one, the player's skills, talents, prisoners and offices, and all that can be asked of
// the server for them.
//
// Read the records in place and keep a `HeroPtr`, not a copy. What changes them posts a notification afterwards, and
// the screens that show them read again:
//   "hero_info_refresh"            levels, states, skills, talents
//   "hero_info_back_breach"        a breakthrough
//   "hero_info_back_upstar"        a new star; with the hero id
//   "hero_info_back_upskill"       a base skill was raised; with the skill id
//   "hero_refine_SX", "hero_refine_CZ", "hero_refine_active", "hero_info_back_refresh", "hero_info_lock_refresh"
//                                  refining: new values, new kinds, activated, rolled back, a slot locked
//   "hero_fregment_refresh"        fragments were bought
//   "hero_prisoner_info_refresh"   prisoners
// Hero and skill ids are texts of digits. Requests do nothing when an argument makes no sense.
#pragma once

#include <array>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Controller.h"
#include "game/hero/HeroInfo.h"
#include "game/hero/HeroOffice.h"
#include "game/utility/HeroPictures.h"
#include "host/ItemId.h"
#include "host/Notification.h"
#include "host/Value.h"

/// An active skill that the player has learned; times in seconds, 0 for none.
struct HeroLearnedSkill {
    /// End of the cooldown.
    double endTime = 0;
    /// 0 while it is not in use.
    int state = 0;
    /// End of its effect.
    double actTime = 0;
    std::string ownerId;
};

/// A captured hero of another player; times in seconds.
struct HeroPrisoner {
    std::string ownerUid;
    std::string generalId;
    double robTime = 0;
    /// When the hero will be executed.
    double killTime = 0;
    std::string ownerAlliance;
    std::string ownerName;
    /// When each insult may be repeated, by its kind.
    std::map<HeroInsultType, double> insultTime;

    std::string key() const { return ownerUid + generalId; }
};

/// How often fragments of a hero were bought, by kind of purchase; -1 where the server names no count.
using HeroBuyCounts = std::array<int, 4>;
using HeroTable = std::map<std::string, HeroPtr>;
using HeroTalents = std::map<std::string, int>;

class HeroManager : public Controller<HeroManager>, public HeroPictures {
public:
    void purge();

    /// By hero id. Empty before the login data has come and after a purge.
    const HeroTable& getHeroInfo() const { return heroes_; }
    /// Nothing for an unknown id; a number will do.
    HeroPtr getHeroInfoById(const ItemId& heroId) const;
    /// The configured type; 0 for an unknown hero.
    int getHeroType(const ItemId& heroId) const;
    /// Any field of his record by its name; nothing for an unknown hero.
    Value getHeroProperty(const ItemId& heroId, std::string_view name) const;
    /// Nothing for a hero without buffs.
    const std::vector<HeroBuff>* getHeroEffectInfo(const std::string& heroId) const;
    /// Levels by talent id; nothing for a hero of whom the server has told none.
    const HeroTalents* getHeroTalentInfo(const std::string& heroId) const;
    /// Learned active skills by skill id.
    const std::map<std::string, HeroLearnedSkill>& getHeroSkillInfo() const { return skills_; }
    /// By the owner's uid followed by the hero id.
    const std::map<std::string, HeroPrisoner>& getPrisonerInfo() const { return prisoners_; }
    /// Nothing when the server has sent none for that hero.
    const HeroBuyCounts* getBuyCounts(const std::string& heroId) const;
    /// The settings for buying fragments.
    const Dictionary& getDataConfig() const { return settings_.buy; }

    // Active skills (HeroActiveSkills.cpp).
    /// The ids of all heroes' skills that the player can see, learned ones first.
    std::vector<std::string> getAllActiveSkillIds() const;
    /// What the heroes' own lists show, of every hero or of one: an advanced version waits there only behind its basic one.
    std::vector<std::string> getListedSkillIds(const std::string& ofHero = {}) const;
    NewHeroActiveSkillInfo getActiveSkillInfoById(const ItemId& skillId) const {
        return NewHeroActiveSkillInfo(skillId.text());
    }
    /// Some skills that bring resources take the player to the world map first, to pick a tile.
    void useSkill(int heroId, const std::string& skillId);
    /// The tile has been picked: `data` holds its "points".
    void useHeroSkillBySaveData(const Dictionary& data);

    // Offices and garrisons (HeroOffices.cpp).
    /// The highest first.
    const std::vector<HeroOffice>& getHeroOfficeInfo() const { return offices_; }
    /// Takes the "heroOffice" list of an office reply.
    const std::vector<HeroOffice>& refreshOfficeInfo(const Array& list);
    /// Nothing for an unknown one. Keep the id: a new login brings new offices.
    const HeroOffice* getOfficeById(const ItemId& officeId) const;
    /// Its seats, and those that hold a hero; none of an unknown one.
    int getOfficeNumByOfficeId(const ItemId& officeId) const;
    int getOfficeOccupyNumByOfficeId(const ItemId& officeId) const;
    /// The lines that tell what an office gives.
    std::vector<HeroOfficeLine> getLabelData(bool isShowOrigin, const ItemId& officeId) const;
    /// Points that these lines need beyond an office's usual height.
    static float getLabelHeightByOfficeId(const std::string& effectShow);
    /// The player's current value of effects whose ids are separated by ";".
    static double getMyEffectValue(const std::string& effectIds);
    /// What a hero's running buffs add to an effect.
    double updateHeroEffectList(const ItemId& heroId, int effect) const;
    /// The same for effects whose ids are separated by ";".
    double getHeroValue(const ItemId& heroId, const std::string& effectIds) const;
    /// What an office's holders add to them, each by the weight of his seat.
    double getOfficeValue(const HeroOffice& office, const std::string& effectIds) const;
    /// What the bonuses of a seat's holder count for; all of them when the server has told nothing.
    double officeMultiplier(int seat) const;
    bool hasOfficeMultipliers() const;
    /// What the heroes in office add to it.
    double getHeroOfficeBuff(int effect) const;
    static HeroGarrisonInfo getBuildGarrisonInfo(const ItemId& buildingType);
    /// `done` runs with the request's own answer.
    void heroGarrison(int heroId, const std::string& buildingUuid, std::function<void()> done);
    void cancleGarrison(int heroId, const std::string& buildingUuid, std::function<void()> done);
    void heroGarrisonCallBack();

    // Requests (HeroRequests.cpp).
    /// Feeds experience items to a hero.
    void addHeroExp(int heroId, const std::string& goodUuid, int count);
    void startTupo(const ItemId& heroId);
    /// False when the last one has no answer yet.
    bool startUpStar(const ItemId& heroId);
    bool startUpBaseSkill(const ItemId& skillId);
    void recruitHero(int heroId);
    /// `bought` runs before the screens are told.
    void buyHeroFragment(int heroId, int buyCountType, int buyNum, std::function<void()> bought = {});
    void activeTalent(int heroId, int talentId, int full);
    void resetTalent(int heroId);
    void heroRefineLock(int heroId, int cellIndex, int lock);
    void heroRefineBack(int heroId);
    void heroRefineSX(int heroId, int times);
    void heroRefineCZ(int heroId);
    void heroRefineActive(int heroId);
    void requestPrisonerInfo();
    void insultHero(const std::string& ownerUid, const std::string& generalId, const std::string& insultType);
    void freeHero(const std::string& ownerUid, const std::string& generalId);
    void killHero(const std::string& ownerUid, const std::string& generalId);
    void suicideHero(const std::string& generalId);
    void heroCheckRelive(const std::string& generalId);

    /// The talent that the player looked at last, whose success the tree celebrates; empty for none.
    std::string nowSkillId;

    // Free refines.
    /// How many are left today.
    int getRefineCanUseNum();
    void setRefineCanUseNum(int count);

    /// Opens the refine screen of the last hero who serves the player, or else the list of heroes.
    void jumpIntoPropertyXL() const;

    /// A loadout's talents take the place of the hero's.
    void replaceTalents(const std::string& heroId, HeroTalents talents, int pointsLeft);

    // What the login, pushes and replies bring.
    /// Builds a record for every configured hero, unless there are some.
    void initHeroInfoFromXML();
    /// Takes "generallist" and "generalBuyList".
    void initHeroInfo(const Dictionary& data);
    void refreshInfo(const Array& heroes);
    void refreshFragmet(const Array& counts);
    /// Takes what a reply says about the refining of the hero whom its "infoDic" names.
    void refreshRefine(const Dictionary& reply);
    /// Replaces the prisoners by "prisonlist"; `refreshPrisonerInfo` only adds to them.
    void initPrisonerInfo(const Dictionary& data);
    void refreshPrisonerInfo(const Dictionary& data);
    void removePrisoner(const std::string& ownerUid, const std::string& generalId) {
        prisoners_.erase(ownerUid + generalId);
    }
    void initHeroDataConfigData(const Dictionary& login);

    /// What the login data sets for heroes. All but the count of refines are the game's own and outlive the player.
    struct Settings {
        /// What the buffs of master, adjutant and executive count for.
        std::array<std::optional<double>, HeroOffice::kMostSeats> officeMultipliers{};
        Dictionary buy;
        int refineMaximum = 0;
        int refinesUsed = 0;
        int refinesLeft = 0;
        /// When the counter last started anew, in seconds; 0 for never.
        double refineDay = 0;
        /// Shares in percent by which refined values are coloured: "30|60|90".
        std::string refineColours;
    };
    const Settings& settings() const { return settings_; }

private:
    /// A resource skill waits for the player to pick a tile.
    struct SavedSkill {
        int heroId = 0;
        std::string skillId;
        int openType = 0;
    };

    void initHeroOfficeInfo();
    void refreshSkillInfo(const std::string& heroId, const Dictionary& entry);
    void refreshTalentInfo(const std::string& heroId, const Dictionary& entry);
    void analyzePrisonerInfo(const Value& prisoner);
    void onUseAddResSkill(int heroId, const std::string& skillId, int openType);
    void sendGarrison(std::string_view command, int heroId, const std::string& buildingUuid,
                      std::function<void()> done);
    void judge(const char* command, const std::string& ownerUid, const std::string& generalId, const char* hint);
    std::vector<std::string> learnedFirst(std::vector<std::string> ids) const;
    /// With a talent goes the skill that it brought.
    void forgetSkills(const std::string& heroId, const HeroTalents& left);
    void onExpAdded(const std::string& heroId, int items, const Dictionary& reply);

    HeroTable heroes_;
    std::map<std::string, HeroLearnedSkill> skills_;
    /// Those that went with their talents: they rest on, and are not ready when a loadout brings them back.
    std::map<std::string, HeroLearnedSkill> unlearned_;
    std::map<std::string, HeroTalents> talents_;
    std::map<std::string, HeroPrisoner> prisoners_;
    std::map<std::string, HeroBuyCounts> buyCounts_;
    std::vector<HeroOffice> offices_;
    Settings settings_;
    SavedSkill savedSkill_;
    std::function<void()> garrisonCallBack_;
};

inline HeroManager& heroes() { return HeroManager::getInstance(); }
