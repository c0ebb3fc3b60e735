// The rows of the troops overview. Each reads the host when it is made; the overview makes them anew at every change.
#pragma once

#include <memory>
#include <string>

#include "NewTroopsArmyTitle_lua_ui.h"
#include "NewTroopsBtn_lua_ui.h"
#include "NewTroopsCell_lua_ui.h"
#include "NewTroopsMarchCell_lua_ui.h"
#include "NewTroopsMarchTitle_lua_ui.h"
#include "NewTroopsTrapTitle_lua_ui.h"
#include "engine/Node.h"

/// How far a finger may move on a row, also on tablets.
constexpr float kTroopsTap = 10;

/// The formations that the player may keep, a button each.
class NewTroopsBtn : public Layer {
public:
    static std::shared_ptr<NewTroopsBtn> create();
    static int formationCount();

    void onFormation1Click() { open(1); }
    void onFormation2Click() { open(2); }
    void onFormation3Click() { open(3); }
    void onFormation4Click() { open(4); }
    void onFormation5Click() { open(5); }

    std::shared_ptr<NewTroopsBtn_lua_ui> ui;

private:
    static void open(int formation);
};

/// Troops, marches, food and wounded in numbers.
class NewTroopsArmyTitle : public Layer {
public:
    static std::shared_ptr<NewTroopsArmyTitle> create();

    std::shared_ptr<NewTroopsArmyTitle_lua_ui> ui;
};

class NewTroopsTrapTitle : public Layer {
public:
    static std::shared_ptr<NewTroopsTrapTitle> create();

    std::shared_ptr<NewTroopsTrapTitle_lua_ui> ui;
};

/// One kind of soldier or trap at home. A tap shows its details.
class NewTroopsCell : public Layer {
public:
    static std::shared_ptr<NewTroopsCell> create(int id);

    /// What the tutorial asked the overview for last. Cells take no taps until the player has touched it.
    static inline std::string guideKey;

    void onEnter() override { setTouchEnabled(true); }
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override { return touch.isWithin(kTroopsTap); }
    void onTap(float x, float y) override;

    std::shared_ptr<NewTroopsCell_lua_ui> ui;

private:
    void showTroop();
    void showTrap();
    void showDetails() const;

    int id_ = 0;
};

/// A march under way. A tap shows or hides its troops.
class NewTroopsMarchTitle : public Layer {
public:
    /// The position counts from 0.
    static std::shared_ptr<NewTroopsMarchTitle> create(int position, double troops, const std::string& uuid);
    /// Marks the march whose troops are shown.
    void setRotate();

    void onEnter() override { setTouchEnabled(true); }
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override { return touch.isWithin(kTroopsTap); }
    void onTap(float x, float y) override;

    std::shared_ptr<NewTroopsMarchTitle_lua_ui> ui;

private:
    std::string uuid_;
};

/// One kind of soldier on a march.
class NewTroopsMarchCell : public Layer {
public:
    static std::shared_ptr<NewTroopsMarchCell> create(int armyId, double count);

    void onCleanup() override;

    std::shared_ptr<NewTroopsMarchCell_lua_ui> ui;
};
