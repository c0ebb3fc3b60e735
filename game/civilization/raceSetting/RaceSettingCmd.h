// Chooses the player's civilization, or changes it.
#pragma once

#include <functional>
#include <utility>

#include "CommonLib/LuaCommandBase.h"
#include "host/Notification.h"

/// The server has answered a choice: its reply, with "success".
constexpr Notification kRaceSettingRefresh{"Race_Setting_Refresh"};

/// What the host says when it is to show a civilization's art.
enum RaceArt : int {
    Loading = 0,   ///< it is not there yet
    Switched = 1,  ///< the city shows it now
    Ready = 2,
};

class RaceSettingCmd : public LuaCommandBase {
public:
    /// `chosen` hears a `RaceArt`; tie it.
    RaceSettingCmd(int type, std::function<void(int art)> chosen)
        : LuaCommandBase("civilization.change"), type_(type), chosen_(std::move(chosen)) {
        putParam("civilization_type", type);
    }

protected:
    /// Takes the new civilization in, whatever became of the screen.
    void onReply(const Dictionary& params) override;

private:
    int type_;
    std::function<void(int art)> chosen_;
};
