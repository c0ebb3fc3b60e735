// What the player has. Features' server files charge him and pay him here, and nowhere else.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "host/Value.h"

class LocalHost;

/// What something costs: whatever isn't named is free.
struct Price {
    double gold = 0;
    double energy = 0;
    std::vector<std::pair<int, double>> resources = {};      ///< by `WorldResourceType`
    std::vector<std::pair<std::string, double>> items = {};  ///< by item id
};

/// The answer to a request that can't be granted; the feature layer shows the text of that id.
Dictionary refusal(std::string_view textId = "host_not_enough");

/// Entries for `Player::give`; a resource has the number of its reward (`R_WOOD`, `R_GOLD`).
Dictionary itemReward(const std::string& id, double count);
Dictionary resourceReward(int type, double amount);
/// The item of a stack in the bag, "tool_ITEM" in requests; empty for anything else.
std::string itemOfStack(const std::string& uuid);

class Player {
public:
    explicit Player(LocalHost& host);
    Player(const Player&) = delete;
    Player& operator=(const Player&) = delete;

    /// Who he is, as the feature layer reads it ("playerInfo").
    Dictionary record() const;
    double gold() const;
    double energy() const;
    /// Bound and free together.
    double resource(int type) const;
    double items(const std::string& id) const;

    /// Takes the whole price, or nothing and answers the refusal: `if (const Value no = player.spend({.gold = 50})) return no;`
    Value spend(const Price& price);
    /// The refusal alone.
    Value lacks(const Price& price) const;
    /// Gives a price back.
    void refund(const Price& price);
    /// The same price with gold for the resources that the player lacks.
    Price withGold(Price price) const;
    /// Pays rewards out and answers them as a reply's "award".
    Array give(const Array& rewards);
    /// The rewards of a definition, which configuration names by its id.
    Array give(const std::string& rewardId);
    Array rewardsOf(const std::string& rewardId) const;

    void addGold(double amount);
    void addEnergy(double amount);
    void addResource(int type, double amount);
    void addItem(const std::string& id, double count);
    /// Something else that the main screen shows has changed.
    void showChanges() { resourcesChanged_ = true; }

    /// The server's days by their number: each begins at the daily reset.
    int day() const;
    int dayOf(double serverTime) const;
    /// From 0, which is Sunday.
    int weekday() const;

    /// At each daily reset, also while the player goes on playing: what is counted by the day begins anew.
    void eachDay(std::function<void()> begin) { eachDay_.push_back(std::move(begin)); }
    /// At Sunday's, before what begins with the day.
    void eachWeek(std::function<void()> begin) { eachWeek_.push_back(std::move(begin)); }

    /// Lets the days begin that are due.
    void beginDays();

    /// "gold" and the resources by name, as replies tell them and as `take` reads them.
    Dictionary totals() const;
    void take(const Dictionary& totals);

    /// Whether what the feature layer counts by itself changes anything. In the default game the server has charged and paid
    /// before it answers; where a session answers in its place, nobody has.
    bool takesCounts() const;
    void setAnsweredByHand(bool isByHand) { isAnsweredByHand_ = isByHand; }
    /// What the feature layer hands to the host's receipt: rewards, or the new counts of items.
    void receive(const Array& rewards);
    void receiveCounts(const Array& items);

private:
    double add(const Dictionary& reward);
    void announce();
    void rest();
    double serverTime() const;

    LocalHost& host_;
    std::vector<std::function<void()>> eachDay_, eachWeek_;
    double rested_;
    std::optional<int> begun_;  ///< the last day that has begun
    bool resourcesChanged_ = false;
    bool itemsChanged_ = false;
    bool isAnsweredByHand_ = false;
};
