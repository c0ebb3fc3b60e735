// One hero on the whole window: picture, level, stars and equipment, or what it takes to win, free or revive him.
// A swipe across the picture goes on to the next hero of the list that opened the screen.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "HeroMainView_ui.h"
#include "game/hero/NewUI/HeroEquipArea.h"
#include "game/hero/NewUI/HeroLockedArea.h"
#include "game/hero/NewUI/HeroRecruitArea.h"
#include "host/ItemId.h"
#include "host/PopupBaseView.h"

class NewHeroMainView : public PopupBaseView {
public:
    /// `heroIds` may end in places without a hero ("lock", "empty").
    static std::shared_ptr<NewHeroMainView> create(const ItemId& heroId, std::vector<std::string> heroIds);

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float x, float y) override;

    void onEquipClick();
    void onTalentClick();
    void onPropertyClick();
    void onClickExperience();
    void onClickTupo();
    /// Goes to the building that the hero guards.
    void onClickInfo();

    void onClickEquip1() { equipment_->select(0); }
    void onClickEquip2() { equipment_->select(1); }
    void onClickEquip3() { equipment_->select(2); }
    void onClickEquip4() { equipment_->select(3); }
    void onClickEquip5() { equipment_->select(4); }
    void onClickEquip6() { equipment_->select(5); }
    void onTakeOffClick1() { equipment_->takeOff(0); }
    void onTakeOffClick2() { equipment_->takeOff(1); }
    void onTakeOffClick3() { equipment_->takeOff(2); }
    void onTakeOffClick4() { equipment_->takeOff(3); }
    void onTakeOffClick5() { equipment_->takeOff(4); }
    void onTakeOffClick6() { equipment_->takeOff(5); }

    void onClickNewFragment() { recruiting_->recruit(); }
    void onKillHeroClick() { locked_->letDie(); }
    void onClickRevive() {
        locked_->revive(tied(this, [this] { locked_->hideRevival(); }));
    }

    std::shared_ptr<HeroMainView_ui> ui;

private:
    /// A bubble that bobs while there is something to do.
    struct Badge {
        Node* node;
        Label* number;
        float restY;

        void show(int count) const;
    };
    enum class Touching { Nothing, Stars, Picture };

    void setUp();
    HeroPtr hero() const;
    void updateView();
    void resetPage();
    void showPicture(const NewHeroInfo& hero);
    void showBackground(const NewHeroInfo& hero);
    void showExperience(const NewHeroInfo& hero);
    void showState(const NewHeroInfo& hero);
    void showStars(const HeroPtr& hero);
    void showHero(const std::string& heroId);
    /// Of the strip on which the pictures stand side by side.
    float stripX() const;
    void startClock();
    void tick();

    std::string heroId_;
    std::vector<std::string> heroIds_;
    std::size_t place_ = 0;
    std::optional<HeroEquipArea> equipment_;
    std::optional<HeroRecruitArea> recruiting_;
    std::optional<HeroLockedArea> locked_;
    std::optional<Badge> talentBadge_, refineBadge_;
    /// The hero shown last, unless he was locked, is the player's.
    bool owned_ = false;
    int timer_ = 0;
    Touching touching_ = Touching::Nothing;
    float pressX_ = 0;
    float lastX_ = 0;
};
