// One thing that can be won, bought or had: goods, equipment, or an amount of something.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "host/ItemId.h"
#include "host/ResourceType.h"
#include "host/Value.h"

struct RewardEntry {
    RewardEntry() = default;
    /// As the host and the server deliver it.
    explicit RewardEntry(const Dictionary& record);
    RewardEntry(int type, const ItemId& id, Value count = {}) : type(type), id(id.text()), count(std::move(count)) {}

    /// A `RewardTypeConfig`, or `kTextLine`.
    int type = -1;
    /// Of goods and equipment; empty when the record names none. Goods below 10 are kinds of `WorldResourceType`.
    std::string id;
    /// How many goods, or the amount of a resource; of no kind when it is not told.
    Value count;
    /// The weight with which a drawn reward comes.
    double rate = 0;
    /// What a text line says.
    std::string label;

    static constexpr int kTextLine = 1000;
    bool isItem() const { return type == R_GOODS || type == R_EQUIP; }
    bool isResource() const;
    /// The count with thousands separators, behind a sign; empty when it is no number.
    std::string countText(std::string_view sign = "") const;
    /// The same of what is always some, 0 when that isn't told; empty for an effect, which is none.
    std::string amountText(std::string_view sign = "X") const;
};

std::vector<RewardEntry> readRewards(const Array& records);
/// The same from whatever names a reward: its records, or the id of a definition that the host keeps.
std::vector<RewardEntry> rewardsOf(const Value& recordsOrId);
