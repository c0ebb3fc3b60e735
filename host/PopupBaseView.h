// The popup that every screen is built on. Its frame, its place on the stack and its closing are the host's.
#pragma once

#include <string>
#include <string_view>

#include "engine/Node.h"
#include "host/Value.h"

/// The frame that the host gives a popup.
enum class ViewType {
    Titled = 0,        ///< The host's title bar.
    OwnTitle = 1,      ///< The whole window: the screen draws its own title beside the way back.
    Reports = 3,       ///< A list of battle reports.
    Wheel = 4,         ///< A wheel that is spun for gold.
    Building = 6,      ///< What is done at a building of the city.
    Trade = 7,         ///< What is bought or sold over the city.
    Shop = 8,          ///< A shop with the player's gold in its bar.
    CrystalGear = 10,  ///< The crystal gear.
    Loadout = 12,      ///< A set of equipment.
    IdleBattle = 14,   ///< The idle battles and their heroes.
};

class PopupBaseView : public Layer {
public:
    /// False when the host can't show a popup now.
    bool init(bool isLua = true, ViewType viewType = ViewType::Titled);
    void setTitleName(const std::string& title);
    /// Marks a screen whose layout follows the rules for tablets.
    void setHDPanelFlag(bool flag);
    void changeBGHeight(Node* background);
    /// Points that the window offers beyond the layout's design height.
    float getExtendHeight();
    void closeSelf();
    /// What a layout's close button calls unless the screen says otherwise: each goes by one of these names.
    void onCloseBtnClick() { closeSelf(); }
    void onCloseButtonClick() { closeSelf(); }
    void onCloseClick() { closeSelf(); }
    void onClickClose() { closeSelf(); }
    void onClickCloseBtn() { closeSelf(); }
    /// Excluded popups stay when the host clears the others.
    void setExcluded(bool excluded);
    void setModelLayerOpacity(int opacity);
    /// Without its layer the scene behind a full screen stays in view.
    void setModelLayerDisplay(bool display);
    /// Every node under a touch is asked at once.
    void setNeedCheckUpperAllAtOneceListenner(bool check);
    void setCallbackNative(bool native);
    void setCallbackViewName(const std::string& name);
    /// The opening animation has ended.
    bool isAniComplete();

    /// The node that the tutorial points at for a step, or nothing.
    virtual Node* getGuideNode(std::string_view) { return nullptr; }

private:
    template <class... Args>
    Value host(std::string_view operation, const Args&... arguments);
};
