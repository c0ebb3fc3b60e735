// The host's main screen.
#pragma once

#include <cstdint>

#include "engine/Node.h"
#include "host/HostObject.h"

/// What the main screen's bar shows over a popup.
enum class HudMode {
    Plain = 1,        ///< The way back and nothing else.
    WithGold = 4,     ///< The player's gold, too: for screens that use up items or gold.
    Map = 5,          ///< The way back over what can be moved about: a map, a long catalogue.
    Trade = 7,        ///< The player's gold beside a merchant's goods.
    Shop = 8,         ///< The player's gold beside a shop's goods.
    Heroes = 9,       ///< The bar of the heroes' panels.
    Collecting = 13,  ///< The bar of the hunt for heirlooms.
    IdleBattle = 14,  ///< The bar of the idle battles.
};

class UIComponent {
public:
    static void showPopupView(HudMode mode) { host().call("showPopupView", static_cast<int>(mode)); }
    /// 1 while the forge is open: the button beside it leads to the bag then, and not to the equipment.
    static void showEquipOrBagBtn(int mode) { host().call("showEquipOrBagBtn", mode); }
    /// What its return button does.
    static void onPopupReturnClick(int event) { host().call("onPopupReturnClick", Value(), event); }
    /// For a screen that draws the way back itself.
    static void hideReturnBtn() { host().call("hideReturnBtn"); }
    /// The player's resources stay in sight above a popup.
    static void showResourceBar(bool isShown) { host().call("showResourceBar", isShown); }
    /// The player's new total of gold.
    static void updateGold(std::int64_t total) { host().call("updateGold", total); }
    /// The main screen's picture of a resource, such as "m_woodIcon"; nothing when it is not there.
    static NodePtr icon(std::string_view name) { return host().get<NodePtr>(name); }
    /// The button that leads back from a full screen.
    static NodePtr popupReturnBtn() { return host().get<NodePtr>("m_popupReturnBtn"); }
    /// Opens the shop that sells gold.
    static void showGoldBuyPanel() { host().call("showGoldBuyPanel"); }
    /// Lets the picture of a resource flash.
    static void playIconByType(int resourceType) { host().call("playIconByType", resourceType); }
    static void onMailClick() { host().call("onMailClick"); }
    static void onChatBtnClick() { host().call("onChatBtnClick"); }
    /// Leads to a target of the main screen and points at it.
    static void onMoveAndPlay(int target) { host().call("onMoveAndPlay", target); }
    /// Looks again at what the tutorial shows.
    static void CheckGuideUIShow() { host().call("CheckGuideUIShow"); }
    /// Where the middle of the map is.
    static std::string getXCoord() { return host().call<std::string>("getXCoord"); }
    static std::string getYCoord() { return host().call<std::string>("getYCoord"); }
    /// The same, as its labels "m_xCoordText" and "m_yCoordText" say.
    static std::string coordText(std::string_view label) {
        return host().get<HostRef>(label).call<std::string>("getString");
    }

private:
    static HostRef host() { return HostRef::named("UIComponent"); }
};
