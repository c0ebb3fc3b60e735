#include "local/Deeds.h"

void Deeds::tell(const Deed& deed) {
    totals_[{deed.did, deed.id}] += deed.count;
    // A listener may add others, which leaves those that a deque holds in their places.
    for (std::size_t i = 0; i < listeners_.size(); ++i) listeners_[i](deed);
}

double Deeds::total(Did did, const std::string& id) const {
    double sum = 0;
    for (const auto& [done, count] : totals_) {
        if (done.first == did && (id.empty() || done.second == id)) sum += count;
    }
    return sum;
}
