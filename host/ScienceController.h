// The player's researches, and the sciences that the members of his alliance research together.
#pragma once

#include <string>

#include "host/HostObject.h"

/// One of three offers to donate to a science.
struct DonateChoice {
    /// 0 until the server has made the offers.
    double amount = 0;
    /// `WorldResourceType`
    int resource = 0;
    /// What it adds to the science, and to the player's contribution.
    int progress = 0;
    int contribution = 0;
    bool isAvailable = false;

    bool operator==(const DonateChoice&) const = default;
};

class AllianceScience : public HostRef {
public:
    using HostRef::HostRef;

    /// Text ids.
    std::string name() const { return get<std::string>("name"); }
    std::string des() const { return get<std::string>("des"); }
    std::string icon() const { return get<std::string>("icon") + ".png"; }
    int level() const { return get<int>("level"); }
    int maxLv() const { return get<int>("maxLv"); }
    /// Each level is won by filling its stars one after the other: the star in progress, from 1, and what it takes.
    int curStar() const { return get<int>("curStar"); }
    int sumStars() const { return get<int>("sumStars"); }
    int currentPro() const { return get<int>("currentPro"); }
    int needPro() const { return get<int>("needPro"); }
    /// Begin and end of its research, in seconds of the world clock.
    double researchTime() const { return get<double>("researchTime"); }
    double finishTime() const { return get<double>("finishTime"); }
    /// Points of the alliance from which it can be donated to.
    int lockPoints() const { return get<int>("lockPoints"); }
    /// The effect at this level and at the next.
    std::string para2() const { return get<std::string>("para2"); }
    std::string nextPara2() const { return get<std::string>("nextPara2"); }
    bool isRecommended() const { return get<bool>("isRecommended"); }
    void setRecommended(bool isRecommended) const { set("isRecommended", isRecommended); }

    bool isAtMaximum() const { return level() >= maxLv(); }
    bool isFullyDonated() const { return curStar() >= sumStars() && currentPro() >= needPro(); }
    /// From 1, the smallest, to 3. The first is always offered.
    DonateChoice choice(int number) const {
        const std::string which = number == 1 ? "low" : number == 2 ? "mid" : "high";
        return {get<double>(which + "DonateNum"), get<int>(which + "Res"), get<int>(which + "Progress"),
                get<int>(which + "Contribute"), number == 1 || get<int>(which + "Available") != 0};
    }
};

class ScienceController {
public:
    /// Of a research of the player's own; 0 until it is done.
    static int getScienceLevel(int id) { return host().call<int>("getScienceLevel", id); }

    static AllianceScience science(int id) {
        return AllianceScience(host().get<Dictionary>("allianceScienceMap")[std::to_string(id)]);
    }
    /// The ids of the sciences by floor, from 1 on.
    static Dictionary floors() { return host().get<Dictionary>("aScienceFloorMap"); }
    static int getTotalAllScPoints() { return host().call<int>("getTotalAllScPoints"); }
    static int getRecommendedSciCnt() { return host().call<int>("getRecommendedSciCnt"); }
    /// The floor of the first recommended science, and its place there from 1.
    static Array getFirstRecScienceIdPos() { return host().call<Array>("getFirstRecScienceIdPos"); }

    static void startDonate(int id, int choice) { host().call("startDonate", id, choice); }
    /// Pays for the time until the next donation.
    static void costCDDonate() { host().call("costCDDonate"); }
    /// Asks for new offers.
    static void startDonateRefresh(int id) { host().call("startDonateRefresh", id); }
    /// False when the research can't begin.
    static bool startResearchAllSc(int id) { return host().call<bool>("startResearchAllSc", id); }
    static void initAllianceScienceData(const Array& sciences) { host().call("initAllianceScienceData", sciences); }

private:
    static HostRef host() { return HostRef::named("ScienceController"); }
};
