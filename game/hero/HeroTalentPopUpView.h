// Raises a hero's talent by one level or as far as the points go. One that can't be learned yet shows what it waits for.
#pragma once

#include "HeroTalentPopViewLua_ui.h"
#include "game/hero/HeroTalents.h"
#include "game/utility/PanelPopup.h"

class HeroTalentPopUpView : public PanelPopup {
public:
    static std::shared_ptr<HeroTalentPopUpView> create(const std::string& skillId, const TalentTree& tree);

    /// Reads points and levels again, and closes once the talent is mastered.
    void refreshData();

    void onEnter() override;
    void onUpdateOneClick();
    void onUpdateMaxClick();

    std::shared_ptr<HeroTalentPopViewLua_ui> ui;

private:
    void showFixed();
    /// Of the bar at least `least` of a level is seen.
    void showLevels(float least);
    void showWhatIsNeeded();
    void raise(int levels, bool isFull);

    std::string field(const char* name) const;
    bool isSkill() const;
    bool isLord() const;
    /// What a level gives, or adds; the larger of two parts counts.
    double valueOf(const char* name) const;
    std::string textOf(double value) const;

    std::string skillId_;
    TalentTree tree_;
};
