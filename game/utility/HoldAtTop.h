// A list that nobody pulls down past its first row.
#pragma once

#include "engine/ScrollView.h"

/// Or only `beyond` points past it.
inline void holdAtTop(ScrollView& list, float beyond = 0) {
    list.scrolled = [&list, beyond] {
        const float lowest = list.minContainerOffset().y - beyond;
        if (list.getContentOffset().y < lowest) list.setContentOffset({0, lowest});
    };
}
