// Where the player tops up a resource with items: the amounts, a tab for each resource of the group, and its items.
#pragma once

#include <vector>

#include "UseResToolView_lua_ui.h"
#include "host/PopupBaseView.h"
#include "host/enums.h"

class UseResToolView : public PopupBaseView {
public:
    /// Stamina is topped up here too; it is no resource.
    static constexpr int kStamina = 13;

    static std::shared_ptr<UseResToolView> create(int resType);

    void onClickWoodBtn() { show(WorldResourceType::Wood); }
    void onClickFoodBtn() { show(WorldResourceType::Food); }
    void onClickIronBtn() { show(WorldResourceType::Iron); }
    void onClickStoneBtn() { show(WorldResourceType::Stone); }
    void onClickSandBtn() { show(WorldResourceType::Sandstone); }
    void onClickCarbiteBtn() { show(WorldResourceType::Carbite); }
    void onClickMarbleBtn() { show(WorldResourceType::Marble); }
    void onClickGraniteBtn() { show(WorldResourceType::Granite); }
    void onClickLimeBtn() { show(WorldResourceType::Limestone); }
    void onTipBtnClick();
    void onEnter() override;

    std::shared_ptr<UseResToolView_lua_ui> ui;

private:
    /// A resource with the members that show it. Only the basic ones have a bound amount.
    struct Tab {
        int type;
        Button* button;
        Label* label;
        Sprite* icon;
        const char* amount;
        Sprite* boundIcon = nullptr;
    };

    bool isSingle() const { return m_resType == kStamina || m_resType == WorldResourceType::Silver; }
    std::vector<Tab> basicTabs() const;
    std::vector<Tab> allianceTabs() const;
    void arrangeTabs();
    static void spread(const std::vector<Tab>& shown, float width);

    void show(int resType);
    void updateInfo();
    void updateResInfo();
    void updateBindResInfo();
    void updateList(bool stays);
    void updateAdvert();
    void refreshData();

    int m_resType = 0;
    float listHeight_ = 0;
    NodePtr advert_;
};
