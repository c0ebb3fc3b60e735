// What the game server answers about the heroes' roulette.
#include <random>

#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

// Answers for a wheel with one free spin a day. The wins live in won_, so tell() shows what spin()
// has added since the object was made, after the two entries it starts with.
class Roulette {
public:
    explicit Roulette(LocalHost& host) : host_(host) {
        // Set to 1 rather than raised: an unused free spin does not carry over.
        host.player().eachDay([this] { free_ = 1; });
    }

    Value tell(const Dictionary&) const {
        const Array news{Dictionary{{"name", "Sigrun"}, {"itemid", "211301"}},
                         Dictionary{{"name", "Oswin"}, {"itemid", "211361"}},
                         Dictionary{{"name", "Grimwald"}, {"itemid", "211305"}}};
        return Dictionary{{"isTheSameDate", free_}, {"show_list", news}, {"self_show_list", Array(won_)}};
    }

    Value spin(const Dictionary& params) {
        const std::string wheel = params.text("id");
        const auto field = [&](const char* name) { return host_.configuration().field(wheel, name); };
        const auto items = split(field("item"), ';'), counts = split(field("item_num"), ';');
        const int count = params.integer("num");
        // Both lists are indexed by the same slot, so their lengths must match. An empty list
        // would also make size() - 1 wrap around below.
        if (items.empty() || counts.size() != items.size() || (count != 1 && count != 10)) return refusal();
        // The free spin takes one price off: ten spins cost nine prices, a single one nothing.
        // free_ is cleared only after the payment went through.
        if (const Value no = host_.player().spend({.gold = Value(field("gold")).number() * (count - free_)})) return no;
        free_ = 0;
        Array list;
        for (int i = 0; i < count; ++i) {
            const std::size_t slot = std::uniform_int_distribution<std::size_t>(0, items.size() - 1)(random_);
            const int number = Value(counts[slot]).integer();
            list.add(Dictionary{{"item", items[slot]}, {"num", number}, {"index", static_cast<int>(slot)}});
            host_.player().addItem(items[slot], number);
            won_.push_back(Dictionary{{"itemid", items[slot]}, {"itemnum", number}});
        }
        return Dictionary{{"list", list}};
    }

private:
    LocalHost& host_;
    int free_ = 1;
    Values won_{Dictionary{{"itemid", "200201"}, {"itemnum", 10}}, Dictionary{{"itemid", "211303"}, {"itemnum", 5}}};
    // The fixed seed gives the same run of draws for each new object.
    std::mt19937 random_{5};
};

}  // namespace

static const ServerPart<Roulette> part{{"generaltrun.openui", &Roulette::tell},
                                       {"generaltrun.openwheel", &Roulette::spin}};
