#include "CommonLib/Controller.h"

#include <vector>

#include "host/OnItsWay.h"
#include "host/OpenQuestions.h"

namespace {
std::vector<void (*)()>& purges() {
    static std::vector<void (*)()> purges;
    return purges;
}
}  // namespace

void controllers::atPurge(void (*forget)()) { purges().push_back(forget); }

void controllers::purge() {
    forgetQuestions();
    OnItsWay::forget();
    // By index: a purge may be the first to use another controller.
    for (std::size_t i = purges().size(); i-- > 0;) purges()[i]();
}
