// The hero hall: collected heroes who grow, join marches, guard the city and hold offices.
//
// `getHeroInfoById` gives the record of a hero; what changes it posts one of the notifications in
// EmpireHeroNotifications.h. Screens keep the id and look the hero up each time: the next player has other heroes.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "CommonLib/Controller.h"
#include "game/empireHero/EmpireHeroInfo.h"
#include "game/empireHero/HeroPicks.h"
#include "host/ItemId.h"
#include "host/Value.h"

class HeroAutoFightController;
class HeroChallengeController;
struct IdleYield;
class Sprite;

/// Its count is shown beside the pooled experience.
constexpr int EmpireHeroAwardItemID = 214000;

/// What heroes are picked for.
enum class EmpireHeroSelectType { Battle = 1, Garrison = 2, Appoint = 3 };
/// Kinds of slots, by the researches that open them.
enum class HeroSlotScience { Appoint = 1, Battle = 2, Garrison = 3 };

class EmpireHeroManager : public Controller<EmpireHeroManager> {
public:
    using Roster = std::map<std::string, EmpireHeroPtr>;

    EmpireHeroManager();
    void initConfigData(const Dictionary& config);
    void sendGetHeroData();

    // The heroes, owned or not, by id.
    const Roster& HeroInfos() const;
    /// Nothing for a hero who isn't collected here.
    EmpireHeroPtr getHeroInfoById(const ItemId& heroId) const;
    int getObtainHeroCnt() const;
    /// The order of lists: who can be composed first, then by level, quality and star.
    bool sort(const std::string& a, const std::string& b) const;
    /// Opens the detail screen of an owned hero who can gain a level (1), a quality (2) or, on its star page, a star (3).
    void showDefaultDetailView(int index) const;

    // Configuration groups by row id.
    const Dictionary& HeroExp() const { return group("new_hero_exp"); }
    /// Read them by `EmpireHeroSkill` and `EmpireHeroTalent`.
    const Dictionary& HeroSkills() const { return group("new_hero_skill"); }
    const Dictionary& HeroDefalutSkills() const { return group("new_hero_talent"); }
    /// What a hero brings to battle at a level, before his stars; nothing when it isn't configured.
    std::optional<HeroStats> getStatus(const std::string& heroId, int level) const;
    /// A skill's picture, or that of a skill without one.
    static std::shared_ptr<Sprite> showSkillIcon(const std::string& frame);

    // Growing (EmpireHeroRequests.cpp).
    void doHeroCompose(const std::string& mixture);
    void doHeroLevelup(const ItemId& heroId);
    void doHeroStarUp(const ItemId& heroId);
    /// A cover lies over the window until the answer.
    void doHeroUpQuality(const ItemId& heroId);
    /// Takes what the server says of heroes; those who aren't collected here are left out.
    void refreshInfo(const Array& heroes);
    /// Takes what the server says of a hero; false when he is none of the roster.
    bool takeHero(const Dictionary& sent);
    void updateExp(double exp) { playerExp = exp; }
    void onHeroExpChange(const Dictionary& data);

    // Idle battles.
    /// Never nothing; the next player has another one.
    const std::shared_ptr<HeroAutoFightController>& getHeroAutoFightController();
    /// Collects what the heroes have earned.
    void getReward(std::function<void()> refused = {});
    void getIdleInfo();
    void beginIdle(const std::string& stage);
    /// Lets the server fight for a stage; its report opens the replay.
    static void beginChallenge(const std::string& stage);
    /// The last one; nothing before the first.
    const std::shared_ptr<HeroChallengeController>& getHeroChallengeController() const { return challenge_; }
    void initChallengeController();
    /// Opens the popup that tells how the last challenge went.
    void showBattleResaultView() const;

    // Where heroes are (EmpireHeroDeployment.cpp).
    /// Open slots.
    static int getHeroMarchCount();
    static int getHeroGarrisonCount();
    static int getAppointCount();
    /// The research that opens the next slot; 0 when all are done.
    static int getHeroScienceIdByType(HeroSlotScience kind);
    /// The heroes on their posts now.
    HeroPicks garrison() const;
    HeroPicks offices() const;
    /// Asks for other heroes there: "hero;slot|hero;slot", empty for nobody.
    void sendGarrison(const std::string& slotList);
    void sendOffices(const std::string& slotList);
    /// The server has granted such a list.
    void onHandleHeroGarrison(std::string_view slotList);
    void onHandleHeroAppoint(std::string_view slotList);
    void updateHeroMarchInfo(const Array& heroes, const std::string& march);
    /// The sum over the heroes who hold an office.
    double getEffectValueByNum(int effect) const;
    /// The portrait of the highest office holder, or nothing.
    std::shared_ptr<Sprite> getFristAppointImg() const;

    // The heroes picked for the march that is being prepared.
    const HeroPicks& tmpBattleHero() const { return picked_; }
    void setTmpBattleHero(HeroPicks picks);
    std::string getTmpBattleHeroList() const { return picked_.heroList(); }
    std::string getTmpBattleHeroListByKey() const { return picked_.slotList(); }
    /// With a check type of 1 heroes in the garrison stay out too.
    void setTmpBattleHeroListByKey(std::string_view list, int checkType);
    double getBattleHerosEffect(int effect) const;
    /// 2 when a listed hero guards the city, else 1 when one is on a march, else 0.
    int checkBattleHero(std::string_view list) const;

    /// Gold that fills up the picked heroes whose energy is below the limit.
    double getAllBattleHerosEnergyPrice(std::optional<double> limit = {}) const;
    /// Gold that fills up one hero.
    double getEnergyPrice(const EmpireHeroInfo& hero) const;
    void showAddEnergyYesNoDialog(double limit);
    /// Buys energy for "hero;hero".
    void recoverEnergy(const std::string& heroes);
    void onHandleHeroEnergyAdd(const Dictionary& data);

    /// Experience that any hero can be given.
    double playerExp = 0;
    double heroMaxEnergy = 100;
    /// Seconds for a point.
    double energyPerSec = 360;
    /// What a march takes.
    double marchEnergy = 10;
    /// Points for a gold piece.
    double energyPrice = 1;
    std::string m_Restraint;
    /// The idle formation as the player last arranged it in its editor.
    HeroPicks tmpFormation;
    /// The finished chapter whose successor the player has looked for.
    int m_showChapter = 1;

private:
    const Dictionary& group(const std::string& name) const;
    /// The picked heroes whose energy is below the limit: "hero;hero".
    std::string tiredHeroes(double limit) const;
    void place(int EmpireHeroInfo::*position, std::string_view slotList);
    HeroPicks placed(int EmpireHeroInfo::*position) const;

    /// Made from configuration on first use.
    mutable Roster heroes_;
    mutable std::map<std::string, Dictionary> groups_;
    /// By hero id and level.
    mutable std::map<std::string, std::map<int, HeroStats>> status_;
    HeroPicks picked_;
    std::shared_ptr<HeroAutoFightController> idleBattle_;
    std::shared_ptr<HeroChallengeController> challenge_;
};

inline EmpireHeroManager& heroHall() { return EmpireHeroManager::getInstance(); }
