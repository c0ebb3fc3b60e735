// The knight titles, the one that the lord wears, and the badges that they are made of.
#pragma once

#include <string>

#include "host/HostObject.h"
#include "host/ItemId.h"
#include "host/Notification.h"

/// A put-on or a take-off was answered.
constexpr Notification kTitlePutOn{"knight.put.msg"};
/// A badge was tapped in a view of the host's; with its item id.
constexpr Notification kBadgeTapped{"knight.bedge.click"};

enum class KnightType : int {
    Normal = 1,    ///< worn with its badges in the bag
    Ancient = 2,   ///< its badges unlock it for good
    Contract = 3,  ///< its badges pay for a time
};

class KnightTitle : public HostRef {
public:
    using HostRef::HostRef;

    int getItemId() const { return call<int>("getItemId"); }
    /// Text ids.
    std::string getName() const { return call<std::string>("getName"); }
    std::string getDes() const { return call<std::string>("getDes"); }
    KnightType getType() const { return static_cast<KnightType>(call<int>("getType")); }
    /// Its rank, and the one in which a title must have been activated before.
    int getClassify() const { return call<int>("getClassify"); }
    int getPreClassify() const { return call<int>("getPreClassify"); }
    /// Of a contract: when its time ends, and how long that is; in seconds.
    double getEndTime() const { return call<double>("getEndTime"); }
    double getPeriodTime() const { return call<double>("getPeriodTime"); }
    bool getBeUnlocked() const { return call<bool>("getBeUnlocked"); }
    bool isBuildLvConditionOkToUnlock() const { return call<bool>("isBuildLvConditionOkToUnlock"); }
    bool isRankConditionOkToUnlock() const { return call<bool>("isRankConditionOkToUnlock"); }
    /// Item ids of its badges in the order of their slots.
    Array mateVec() const { return get<Array>("mateVec"); }

    // What it gives, by line number from "1": effects, and what else it does.
    Dictionary showDias() const { return get<Dictionary>("showDias"); }
    Dictionary values() const { return get<Dictionary>("values"); }
    std::string getEffPMByOrd(int line) const { return call<std::string>("getEffPMByOrd", line); }
    std::string getEffFormatByOrd(int line) const { return call<std::string>("getEffFormatByOrd", line); }
    Dictionary funShowDias() const { return get<Dictionary>("funShowDias"); }
    Dictionary funValues() const { return get<Dictionary>("funValues"); }
    std::string getFunPMByOrd(int line) const { return call<std::string>("getFunPMByOrd", line); }
    std::string getFunFormatByOrd(int line) const { return call<std::string>("getFunFormatByOrd", line); }
};

class KnightTitleController {
public:
    /// Ranks, and the titles of one, in the order in which they are shown.
    static Array getShowKnightListRank() { return host().call<Array>("getShowKnightListRank"); }
    static Array getShowKnightIdsByRank(int rank) { return host().call<Array>("getShowKnightIdsByRank", rank); }
    /// A text id.
    static std::string getRankName(int rank) { return host().call<std::string>("getRankName", rank); }
    /// Empty for an unknown title.
    static KnightTitle getKnightInfoById(int id) { return host().call<KnightTitle>("getKnightInfoById", id); }
    /// What the lord wears: 0 or less, and an empty record, for none.
    static int getCurrentOnId() { return host().call<int>("getCurrentOnId"); }
    static KnightTitle getCurrentOnInfo() { return host().call<KnightTitle>("getCurrentOnInfo"); }
    /// How many of a badge the worn title holds.
    static int GetUseBedgeById(const ItemId& badge) { return host().call<int>("GetUseBedgeById", badge); }
    /// Badges that the player can make, joined by ";".
    static std::string DrogenStoneIds() { return host().get<std::string>("DrogenStoneIds"); }

    /// Activates it first where that is needed; -1 takes the worn one off. `kTitlePutOn` tells that it was answered.
    static void startPutOnKnightTitle(int id) { host().call("startPutOnKnightTitle", id); }
    /// What a reply says of the worn title: "knightId".
    static void retPutOnKnightTitle(const Dictionary& reply) { host().call("retPutOnKnightTitle", reply); }
    /// `count` badges become half as many of the next tier. `MSG_BEDGE_UPDATE` tells the new counts.
    static void startComposeBedge(int badge, int count) { host().call("startComposeBedge", badge, count); }
    /// Each becomes two of the tier below.
    static void startDecBedge(int badge, int count) { host().call("startDecBedge", badge, count); }

private:
    static HostRef host() { return HostRef::named("KnightTitleController"); }
};
