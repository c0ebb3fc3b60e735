// The player's idle formation: a tap on a hero puts him into it or takes him out, a drag moves him to another place.
#pragma once

#include <array>
#include <memory>

#include "EmpireHeroEmbattleView_ui.h"
#include "game/empireHero/HeroPicks.h"
#include "host/PopupBaseView.h"

class EmpireHeroEmbattleHeroCell;
class HeroAutoFightController;

class EmpireHeroEmbattleView : public PopupBaseView {
public:
    static std::shared_ptr<EmpireHeroEmbattleView> create();

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void touchMoved(const Touch& touch) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float x, float y) override;
    void onTap(float x, float y) override;

    void onSaveClick();

    const HeroPicks& formation() const { return tmpFormation_; }
    /// The hero takes the first free place, or leaves his.
    void addHeroInTemp(int heroId, bool isIn);

    std::shared_ptr<EmpireHeroEmbattleView_ui> ui;

private:
    static constexpr int kSlots = 6;

    /// The place under a point; 0 for none.
    int slotAt(float x, float y) const;
    void endDrag();
    /// Starts from the formation as it is now.
    void takeFormation();
    void showList();
    void showFormation();

    HeroPicks tmpFormation_;
    /// Until then it follows the server's.
    bool isEdited_ = false;
    /// Gone with the player whose formation it is.
    std::weak_ptr<HeroAutoFightController> idleBattle_;
    std::array<EmpireHeroEmbattleHeroCell*, kSlots> cards_{};
    EmpireHeroEmbattleHeroCell* dragged_ = nullptr;
    int touchItem_ = 0;
    bool moveFlag_ = false;
};
