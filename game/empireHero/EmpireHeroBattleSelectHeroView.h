// Chooses one of the player's heroes for a slot of a march, of the garrison or of the offices.
#pragma once

#include <functional>
#include <memory>

#include "EmpireHeroBattleSelectHeroView_ui.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/utility/PanelPopup.h"

class EmpireHeroSelectHeroCell;

class EmpireHeroBattleSelectHeroView : public PanelPopup {
public:
    using CallBack = std::function<void(int heroId)>;

    /// `heroId` stands in the slot now; 0 for none. `callBack` gets the choice when it is confirmed, 0 without one.
    /// Heroes in the other slots of `picks` are not offered.
    static std::shared_ptr<EmpireHeroBattleSelectHeroView> create(EmpireHeroSelectType use, int heroId,
                                                                  CallBack callBack, const HeroPicks& picks);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float x, float y) override;
    void onOkClick();
    void onAddEnergyBtn();
    void onSkillClick(Node* sender, int event);
    /// A hero of the list was tapped.
    void addHeroInTemp(int heroId);
    int chosen() const { return m_currentHeroId; }
    /// There are more heroes than the list has room for.
    bool scrolls() const;

    std::shared_ptr<EmpireHeroBattleSelectHeroView_ui> ui;

private:
    EmpireHeroPtr hero() const;
    void choose(int heroId);
    void showList(const HeroPicks& picks);
    void refreshView();
    void showEnergy();
    void initEnergyTip();

    EmpireHeroSelectType use_{};
    int m_currentHeroId = 0;
    CallBack callBackFunc;
    EmpireHeroSelectHeroCell* card_ = nullptr;
    Vec2 pressed_;
};
