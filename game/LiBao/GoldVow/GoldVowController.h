// The fountain in which new players wish for gold.
#pragma once

#include <string_view>

#include "host/Value.h"

class GoldVowController {
public:
    static GoldVowController& getInstance();

    void initData(const Dictionary& login);
    void purge() { *this = {}; }

    int remain = 0;
    int wished = 0;
    /// In seconds.
    double endTime = 0;

    /// Posted with the result of a wish.
    static constexpr std::string_view getWishKey = "GoldVowController.getWishKey";
};
