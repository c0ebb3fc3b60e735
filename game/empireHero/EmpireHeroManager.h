// The hero hall: collected heroes with energy, who join marches, guard the city and hold offices.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class Sprite;

class EmpireHeroInfo {
public:
    explicit EmpireHeroInfo(Dictionary row) : row(std::move(row)) {}

    void updateServerData(const Dictionary& sent);
    /// `march` names the march that the hero is on; empty for none.
    void updateMarchInfo(const Dictionary& sent, const std::string& march);

    /// It comes back with time.
    double getHeroEnergy() const;
    /// What the hero's skills and talent add to an effect.
    double getEffectValueByNum(int effect) const;
    /// What the hero's office adds to it.
    double getAppointEffectValueByNum(int effect) const;
    bool isMarching() const { return !marchUuid.empty(); }
    bool isInGarrison() const { return garrisonPos != 0; }

    /// The configuration row.
    Dictionary row;
    bool obtain = false;
    int star = 0;
    int level = 0;
    int quality = 0;
    double exp = 0;
    double heroEnergy = 0;
    /// In seconds; 0 while no energy is coming back.
    double lastEnergyTime = 0;
    std::string marchUuid;
    int garrisonPos = 0;
    int appointPos = 0;

private:
    std::map<int, double> officeEffects_;
};

class EmpireHeroManager : public Controller<EmpireHeroManager> {
public:
    void initConfigData(const Dictionary& config);
    /// From what heroes are put together, by the id that a hero names as his "mixture": "quality", the fragments'
    /// "item" and their "number".
    Dictionary HeroMix() const;
    void sendGetHeroData();

    void onHandleHeroEnergyAdd(const Dictionary& data);
    void onHeroExpChange(const Dictionary& data);
    void updateHeroMarchInfo(const Array& heroes, const std::string& march);
    void beginIdle(const std::string& stage);

    /// The sum over the heroes who hold an office.
    double getEffectValueByNum(int effect) const;
    /// The portrait of the highest office holder, or nothing.
    std::shared_ptr<Sprite> getFristAppointImg() const;

    // --- The heroes picked for a march, by slot. As text: "hero;slot|hero;slot".
    std::string getTmpBattleHeroList() const;
    std::string getTmpBattleHeroListByKey() const;
    /// With a check type of 1 heroes in the garrison stay out too.
    void setTmpBattleHeroListByKey(std::string_view list, int checkType);
    double getBattleHerosEffect(int effect) const;
    /// 2 when a listed hero guards the city, else 1 when one is on a march, else 0.
    int checkBattleHero(std::string_view list) const;
    /// Gold that fills up the picked heroes whose energy is below the limit.
    double getAllBattleHerosEnergyPrice(std::optional<double> limit = {}) const;
    void showAddEnergyYesNoDialog(double price, double limit);

    double playerExp = 0;
    double heroMaxEnergy = 100;
    double energyPerSec = 360;
    double marchEnergy = 10;
    double energyPrice = 1;
    std::string m_Restraint;

private:
    /// Made from configuration on first use.
    std::map<int, EmpireHeroInfo>& heroes();
    const std::map<int, EmpireHeroInfo>& heroes() const { return const_cast<EmpireHeroManager*>(this)->heroes(); }
    const EmpireHeroInfo* find(int heroId) const;
    void buyEnergy(double limit);

    std::map<int, EmpireHeroInfo> heroes_;
    std::map<int, int> picked_;
    /// Energy was paid for, and its answer is awaited until then.
    double recoveringUntil_ = 0;
};

/// What the feature layer adds to an effect: the host asks for it by name.
double getInLuaEffectValueByNum(int effect);
