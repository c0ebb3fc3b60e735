// What the castle brings in: the income of each basic resource and what the troops eat.
#pragma once

#include "MainCityView02_Lua_ui.h"
#include "ResInfoCell_Lua_ui.h"
#include "host/PopupBaseView.h"

class MainCityView : public PopupBaseView {
public:
    /// Nothing without a building.
    static std::shared_ptr<MainCityView> create(int buildId);

    std::shared_ptr<MainCityView02_Lua_ui> ui;

private:
    void showTitle();

    int m_buildId = 0;
};

/// One resource: its income in an hour, or the castle level from which it is there.
class ResInfoCell : public Layer {
public:
    static std::shared_ptr<ResInfoCell> create(int type, int buildId);

    /// Taps count only inside this node.
    void setTouchNode(Node* node) { m_touchNode = node; }
    void updateInfo();
    void onClickMoreBtn();

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float, float) override {}

    std::shared_ptr<ResInfoCell_Lua_ui> ui;

private:
    void showUpkeep();
    double income() const;

    int m_type = 0;
    int m_buildId = 0;
    Node* m_touchNode = nullptr;
    float m_startY = 0;
};
