// The city's wall: what is left of it, whether it burns, and the ways to save it.
#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "CityDefenseViewForLua_ui.h"
#include "engine/Effects.h"
#include "host/PopupBaseView.h"

class LuaCityDefenseView : public PopupBaseView {
public:
    /// Shows itself.
    static std::shared_ptr<LuaCityDefenseView> create(const Dictionary& dict);

    void onHelpClick();
    void onClickAddDefense();
    void onFuFeiClick();

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(float, float) override { return true; }

    std::shared_ptr<CityDefenseViewForLua_ui> ui;

private:
    void showFirstTexts();
    void onEnterFrame();
    void showRepair(double now);
    double wallValue(double now);
    void showFull();
    void showBurning(double secondsLeft);
    void showDamaged();
    void showBar(double value, double maximum);

    void parseAddInfo(const Dictionary& reply);
    void parseInfo(const Dictionary& reply);
    void parseCsInfo(const Dictionary& reply);
    void fuFeiHandle();

    void changeST(bool burns);
    void addParticle(std::string_view name, Vec2 at);
    void addParticleToBatch(const NodePtr& particle);

    /// Particles that are mixed alike are drawn together.
    std::vector<std::pair<BlendFunc, Node*>> m_parVec;
    bool burns_ = false;
    int m_updateId = 0;
    double m_cityDefenseVal = 0;
    bool isDespot_ = false;
    bool isInBattleZone_ = false;
    /// What the despot server said: points a second, and the wall counted down from there.
    std::optional<double> fireRate_;
    std::optional<double> csDefenseVal_;
};
