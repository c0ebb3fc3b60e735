// One item of a reward, as the host and the server deliver it.
#pragma once

#include <string>
#include <vector>

#include "host/ResourceType.h"
#include "host/Value.h"

struct RewardEntry {
    RewardEntry() = default;
    explicit RewardEntry(const Dictionary& record);

    /// A `RewardTypeConfig`, or `kTextLine`.
    int type = -1;
    /// Of goods and equipment; empty when the record names none.
    std::string id;
    /// How many goods, or the amount of a resource; of no kind when it is not told.
    Value count;
    /// The weight with which a drawn reward comes.
    double rate = 0;
    /// What a text line says.
    std::string label;

    static constexpr int kTextLine = 1000;
    bool isItem() const { return type == R_GOODS || type == R_EQUIP; }
    /// The count with thousands separators; empty when it is no number.
    std::string countText() const;
};

std::vector<RewardEntry> readRewards(const Array& records);
/// The same from whatever names a reward: its records, or the id of a definition that the host keeps.
std::vector<RewardEntry> rewardsOf(const Value& recordsOrId);
