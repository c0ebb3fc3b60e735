// The fountain in which new players wish for gold.
#pragma once

#include <string_view>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class GoldVowController : public Controller<GoldVowController> {
public:
    void initData(const Dictionary& login);
    /// The player has the fountain.
    bool checkEnableState() const;

    int remain = 0;
    int wished = 0;
    /// In seconds.
    double endTime = 0;
    bool isKnown = false;

    /// Posted with the result of a wish.
    static constexpr std::string_view getWishKey = "GoldVowController.getWishKey";
};
