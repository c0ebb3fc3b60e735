// How far the players' hunt has come toward the next world boss.
#pragma once

#include <array>

#include "MonsterPro_ui.h"
#include "game/UIComponent/UIComponent.h"

class MonsterPro : public HudProgressBar {
public:
    static std::shared_ptr<MonsterPro> create();

    /// Leads to the boss on the map, or to its event.
    void onTouched() override;
    void onEnter() override;
    void onExit() override;

    std::shared_ptr<MonsterPro_ui> ui;

private:
    struct Boss {
        const char* activity;
        int type;
        /// The kind of hunt that calls it.
        int hunt;
    };
    static const std::array<Boss, 5> kBosses;
    /// The boss that the hunt calls now; nothing while none of its events runs.
    static const Boss* currentBoss();

    void refreshSelf() override;
    void onSceneChanged() override;
    bool checkBShowInWorld() const;
    bool getRequestBossInfo();
    void onBossTime(const Value& bossType);
    void endRequest();

    NodePtr clipNode;
    /// Type of the boss whose time was asked for; 0 while nothing is out. The bar is hidden until the answer.
    int requestedBoss_ = 0;
    bool isTouched = false;
    int timeout_ = 0;
};
