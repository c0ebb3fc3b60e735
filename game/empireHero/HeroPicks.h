// Which heroes were picked for which slots: of a march, of the garrison or of the offices. Each screen has its own.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

struct HeroPick {
    int hero = 0;
    /// From 1.
    int slot = 0;
};
/// Reads "hero;slot|hero;slot"; entries without a slot are left out.
std::vector<HeroPick> readPicks(std::string_view slotList);

class HeroPicks {
public:
    /// The hero in a slot, counted from 1; 0 for none.
    int at(int slot) const;
    /// Hero 0 empties the slot.
    void set(int slot, int hero);
    /// The slot of a hero; 0 for none.
    int slotOf(int hero) const;
    bool has(int hero) const { return slotOf(hero) != 0; }
    bool empty() const { return heroes_.empty(); }
    void clear() { heroes_.clear(); }

    /// "hero;hero"
    std::string heroList() const;
    /// "hero;slot|hero;slot"
    std::string slotList() const;

    /// Pairs of slot and hero, by slot.
    auto begin() const { return heroes_.begin(); }
    auto end() const { return heroes_.end(); }
    bool operator==(const HeroPicks&) const = default;

private:
    std::map<int, int> heroes_;
};
