// The player's achievements and medals, and the store platform's game service.
#pragma once

#include <string>
#include <string_view>

#include "host/HostObject.h"
#include "host/Notification.h"

enum class AchievementState : int { InProgress = 0, Claimable = 1, Completed = 2 };

/// A chain of steps, one of which is current.
class AchievementInfo : public HostRef {
public:
    using HostRef::HostRef;

    /// The current step's configuration row, and its number from 1.
    std::string currentItemId() const { return get<std::string>("currentItemId"); }
    int showOrder() const { return get<int>("showOrder"); }
    int series() const { return get<int>("series"); }
    AchievementState state() const { return static_cast<AchievementState>(get<int>("state")); }
    std::string name() const { return get<std::string>("name"); }
    std::string description() const { return get<std::string>("description"); }
    std::string medalId() const { return get<std::string>("medalId"); }
    Array reward() const { return get<Array>("reward"); }
    double currentNum() const { return get<double>("currentNum"); }
    double totalNum() const { return get<double>("totalNum"); }
    /// In seconds; `kNoEnd` for a chain without a deadline.
    double end() const { return get<double>("end"); }
    static constexpr double kNoEnd = 9223372036854776;

    /// Its row is unfolded.
    bool getOpen() const { return call<bool>("getOpen"); }
    void setOpen(bool isOpen) const { call("setOpen", isOpen); }
};

class MedalInfo : public HostRef {
public:
    using HostRef::HostRef;

    int medalId() const { return get<int>("medalId"); }
    /// A picture's name.
    std::string icon_main() const { return get<std::string>("icon_main"); }
    bool hasGet() const { return get<bool>("hasGet"); }
    std::string name() const { return get<std::string>("name"); }
    int level() const { return get<int>("level"); }
    /// Of its glow: 0 red, 1 blue, 2 purple.
    int icon_color() const { return get<int>("icon_color"); }
    /// The configuration row of the achievement that grants it.
    std::string achievement() const { return get<std::string>("achievement"); }
};

class AchievementController {
public:
    /// Posted when the records have arrived or changed.
    static constexpr Notification kVisibleChanged{"achievementVisibleChange"};
    static constexpr Notification kStateChanged{"achievementStateChange"};

    static bool isDataBack() { return host().get<bool>("isDataBack"); }
    static void getDataFromServer() { host().call("getDataFromServer"); }
    /// Ids of the chains in the order in which they are shown.
    static Array getSortedAchievement() { return host().call<Array>("getSortedAchievement"); }
    /// Empty for a chain that is gone.
    static AchievementInfo info(std::string_view groupId) {
        return AchievementInfo(host().get<Dictionary>("m_infos")[groupId]);
    }
    /// Claims the reward of a step.
    static void getReward(std::string_view stepId) { host().call("getReward", stepId); }

    /// Ids of the player's medals, or of those of the player who is looked at.
    static Array getMyMedalInfo() { return host().call<Array>("getMyMedalInfo"); }
    static Array getOtherMedalInfo() { return host().call<Array>("getOtherMedalInfo"); }
    static MedalInfo myMedal(std::string_view id) { return MedalInfo(host().get<Dictionary>("m_myMedalInfos")[id]); }
    static MedalInfo otherMedal(std::string_view id) {
        return MedalInfo(host().get<Dictionary>("m_otherMedalInfos")[id]);
    }
    /// The medal that the player displays.
    static std::string displayedMedal() { return HostRef::named("GlobalData").get<std::string>("medalid"); }
    static void display(const std::string& medalId) {
        HostRef::named("GlobalData").set("medalid", medalId);
        host().call("changePlayerMedalId");
    }

    static void doOpenGooglePlay() { host().call("doOpenGooglePlay"); }

private:
    static HostRef host() { return HostRef::named("AchievementController"); }
};
