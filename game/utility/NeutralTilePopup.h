// What the popups at the buildings of the neutral land have in common: troops that come, go home, scout or stay.
#pragma once

#include "CommonLib/Lang.h"
#include "host/NewBaseTileLuaInfo.h"
#include "host/WorldCityType.h"

class NeutralTilePopup : public NewBaseTileLuaInfo {
public:
    /// The server has told more of the tile: the buttons may be others.
    void onEnter() override;

protected:
    /// False when the tile can't have a popup.
    bool prepare(int index, WorldCityType kind);
    virtual void refreshView() = 0;

    template <class Self>
    void add(int slot, const char* text, TileButtonState state, void (Self::*action)()) {
        setButton(slot, getLang(text), state, [this, action] {
            const auto alive = ref(this);
            (static_cast<Self*>(this)->*action)();
        });
    }

    /// Only from a watch tower of the city can scouts be sent.
    static bool hasWatchTower();
    bool hasTroopsHere() const;
    /// As the map has it now.
    CityInfo tile() const { return WorldController::getCityInfoByIndex(cityIndex); }

    void clickGoHome();
    /// Troops that stay, whatever the building needs them for.
    void clickSupport();
    // Both ask before the player's peace ends, and don't wait for the answer.
    void clickScout();
    void clickMarch();
    /// The march deployment, without that question.
    static void deploy(int index);
    /// Closes once the rally opens: whoever keeps his peace finds the popup as it was.
    void rally(void (*open)(int tileIndex));

    int cityIndex = 0;

private:
    WorldCityType kind_ = WorldCityType::LuaNewTile;
};
