// The popup around a tapped tile of the world map: a title and up to five buttons. Its frame and its place on the map
// are the host's; each kind of tile that features handle has a class of its own built on it.
#pragma once

#include <functional>
#include <string_view>

#include "engine/Node.h"
#include "host/WorldController.h"

/// The look of a button.
enum class TileButtonState : int {
    ButtonInformation = 1,
    ButtonMarch,
    ButtonScout,
    ButtonStation,
    ButtonGoHome,
    ButtonEnterCity,
    ButtonProfile,
    ButtonSupport,
    ButtonRally,
    ButtonOccupy,
    ButtonSkill,
    ButtonRepair,
    ButtonSpeed,
    ButtonFavorite,
    ButtonMass,
    ButttonTreasureMapSPD,
    ButtonKingdomRally,
};

class NewBaseTileLuaInfo : public Node {
public:
    /// One of the two comes first: the tile that the popup is for.
    void setCityIndex(int index);
    void setCityInfo(const CityInfo& city);
    /// False when the tile can't have a popup.
    bool initTile(bool isLua = true);
    /// Puts it on the map.
    void addToParent();
    void closeThis();

    CityInfo getCityInfo();
    /// Fetches what the server knows of the tile.
    void getTileInfoDetail();

    void setTitleIcon(std::string_view frame);
    void setTitleString(std::string_view title);
    void setTitleColor(Color3 color);
    /// One button uses slot 1, two use 2 and 3, three use 1 to 3, four use 2 to 5.
    void setButtonCount(int count);
    void setButtonName(int slot, std::string_view name);
    void setButtonState(int slot, TileButtonState state);
    void setButtonCallback(int slot, std::function<void()> action);
    /// All three.
    void setButton(int slot, std::string_view name, TileButtonState state, std::function<void()> action);

private:
    template <class... Args>
    Value host(std::string_view operation, const Args&... arguments);
};
