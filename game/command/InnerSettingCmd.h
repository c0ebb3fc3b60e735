// Settings that the game server keeps, and what famous players write about themselves.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "CommonLib/LuaCommandBase.h"
#include "host/Notification.h"

/// What a famous player writes about himself has come; the object is the text.
constexpr Notification kSupermanTip{"msg_change_superman_tip"};

class SettingRequest : public LuaCommandBase {
public:
    /// Gets what a good reply brings.
    std::function<void(const Dictionary& reply)> callback;

protected:
    using LuaCommandBase::LuaCommandBase;
    void onReply(const Dictionary& params) override;
    /// The request's own part of a good reply.
    virtual void take(const Dictionary&) {}
};

/// Turns a setting on (1) or off (0).
class SettingSwitchCmd : public SettingRequest {
public:
    bool isOn() const { return getData().integer(parameter_) == 1; }

protected:
    SettingSwitchCmd(std::string name, std::string_view parameter, int isOn);
    /// Writes the state that the server answers, if it does, into the player's record.
    static bool takeShown(const Dictionary& params, std::string_view field);

private:
    std::string_view parameter_;
};

/// Others see what the lord wears.
class SetUserEquipShowCommand : public SettingSwitchCmd {
public:
    explicit SetUserEquipShowCommand(int isOn) : SettingSwitchCmd("equip.show", "show", isOn) {}

private:
    void take(const Dictionary& params) override;
};

/// Colours for players who can't tell some of them apart.
class daltoncmd : public SettingSwitchCmd {
public:
    explicit daltoncmd(int isOn) : SettingSwitchCmd("colorblind.set", "set", isOn) {}

private:
    void take(const Dictionary& params) override { takeShown(params, "isDaltonOn"); }
};

/// The country's flag beside the player's messages.
class bannercmd : public SettingSwitchCmd {
public:
    explicit bannercmd(int isOn) : SettingSwitchCmd("banner.set", "set", isOn) {}

private:
    void take(const Dictionary& params) override;
};

/// Others see the player's medals.
class medelshowcmd : public SettingSwitchCmd {
public:
    explicit medelshowcmd(int isOn) : SettingSwitchCmd("medal.show", "show", isOn) {}

private:
    void take(const Dictionary& params) override { takeShown(params, "shouldShowMedal"); }
};

/// Soldiers walk along with marches.
class marchPosShowcmd : public SettingSwitchCmd {
public:
    explicit marchPosShowcmd(int isOn) : SettingSwitchCmd("march.soldier.show", "show", isOn) {}

private:
    void take(const Dictionary& params) override { takeShown(params, "shouldChangePos"); }
};

/// The signs of the kingdom's offices are small on the world map.
class OfficerPicSmallCommand : public SettingSwitchCmd {
public:
    explicit OfficerPicSmallCommand(int isSmall) : SettingSwitchCmd("kingdom.position.small", "isSmall", isSmall) {}
};

class supermanDesGetCommand : public SettingRequest {
public:
    supermanDesGetCommand(const std::string& uid, int serverId);

private:
    void take(const Dictionary& params) override;
};

class supermanDesSaveCommand : public SettingRequest {
public:
    explicit supermanDesSaveCommand(const std::string& description);
};
