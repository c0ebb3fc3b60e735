// What can be prayed for, and how the wishing pool keeps it.
#pragma once

#include "host/SacrificeInfo.h"

struct Wish {
    int resource;
    /// Properties of the pool's record.
    const char* amount;
    const char* cost;
    /// The new total in a reply, and where the host keeps it.
    const char* total;
    const char* held;
    const char* picture;
    const char* sound;
    /// The main screen's picture of it; nothing for steel.
    const char* icon;

    /// Nothing for a resource that can't be prayed for.
    static const Wish* of(int resource);

    int amountNow() const { return GlobalData::sacrificeInfo().get<int>(amount); }
    int costNow() const { return GlobalData::sacrificeInfo().get<int>(cost); }
};

extern const Wish kWishes[5];
