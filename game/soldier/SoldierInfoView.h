// One kind of soldier or trap: its attributes, how many are at home, and their dismissal.
#pragma once

#include <memory>

#include "SoldierInfoView_lua_ui.h"
#include "game/soldier/Dismissal.h"
#include "host/PopupBaseView.h"

class SoldierInfoView : public PopupBaseView {
public:
    static std::shared_ptr<SoldierInfoView> create(const ArmyInfo& info, int buildingId);

    void onOkclick();
    void onAddClick() { dismissal_.add(1); }
    void onSubClick() { dismissal_.add(-1); }
    /// The button's tag is the attribute.
    void onInfoDetailClick(Node* sender, int event);
    void onCloseclick();

    void onEnter() override;
    void onExit() override;
    void onCleanup() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;

    std::shared_ptr<SoldierInfoView_lua_ui> ui;

private:
    void showKind();
    void showTrapWorkshop();
    void showDismissal(bool isShown);

    ArmyInfo m_info;
    int m_buildingId = 0;
    Dismissal dismissal_;
};
