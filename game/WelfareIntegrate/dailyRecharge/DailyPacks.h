// The gift packs that the welfare center sells anew each day.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "engine/Object.h"
#include "game/controller/GiftPack.h"

struct DailyPack {
    GiftPackPtr pack;
    bool m_canBuy = true;
};

class DailyPacks : public Controller<DailyPacks> {
public:
    DailyPacks();

    /// Asks the server which packs there are today; `kGroupPacksArrived` follows.
    static void fetch();

    /// The cheapest first.
    std::vector<DailyPack> list() const;
    /// One of today's packs was bought, or has gone for another reason.
    bool hasSold() const;
    /// Compares with what the store sells. False while it doesn't know yet.
    bool processData();

private:
    void take(const Array& exchange);
    bool isBought(const DailyPack& entry) const;

    std::map<std::string, DailyPack> allDataList;
    std::shared_ptr<Object> observer_;
};

inline DailyPacks& dailyPacks() { return DailyPacks::getInstance(); }
