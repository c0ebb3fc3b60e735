// What the server knows of a page of the seven days' offers: its packs, which are bought one after the other, its boxes,
// and the prizes of its lucky draw.
#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "game/utility/RewardEntry.h"
#include "host/Value.h"

struct SevenDayStage {
    explicit SevenDayStage(const Dictionary& record);

    /// As it was sent: the host's payment wants all of it.
    Dictionary record;
    std::string id;
    int number = 0;
    std::string name;
    bool isHot = false;
    /// What it cost before, and what it costs; `productId` has the store write its price.
    std::string price, dollar, productId;
    /// Under which the host sells it.
    std::string exchangeId;
    double gold = 0;
    double percent = 0;
    /// The gold first.
    std::vector<RewardEntry> contents;
};

struct SevenDayPrize {
    explicit SevenDayPrize(const Dictionary& record);

    /// Also that of its row in the group "luck_draw".
    std::string id;
    /// It is a timed bonus.
    bool hasBonus = false;
    /// When the player's timed bonus from this prize ends, on the client's clock; 0 for none.
    double bonusEnd = 0;
};

struct SevenDayWinner {
    explicit SevenDayWinner(const Dictionary& record);
    bool operator==(const SevenDayWinner& other) const {
        return prize == other.prize && time == other.time && name == other.name;
    }

    std::string prize, time, name, alliance, role;
};

struct SevenDayRecord {
    explicit SevenDayRecord(const Dictionary& reply);

    bool isBought(const SevenDayStage& stage) const { return stage.number <= bought; }
    /// Its turn has come, though it may have to wait for its time.
    bool isNext(const SevenDayStage& stage) const { return stage.number == bought + 1; }
    /// In seconds; 0 when the next stage can be bought.
    double wait() const;
    /// For the look of a buy button.
    bool canBuy(const SevenDayStage& stage) const;

    int bought = 0;
    /// When the next stage opens, on the world clock.
    double opensAt = 0;
    int draws = 0;
    /// The page has prizes to draw.
    bool hasDraw = false;
    std::vector<SevenDayStage> stages;
    /// Ids of the stages with a box, and of the boxes that were opened.
    std::set<std::string> boxes, opened;
    std::vector<SevenDayPrize> prizes;
    std::vector<SevenDayWinner> winners;
    /// A pack went to payment.
    bool isOrdered = false;
    /// It may have been bought since: nothing is for sale before the next record.
    bool isOld = false;
};
using SevenDayRecordPtr = std::shared_ptr<SevenDayRecord>;
