// How often something was shown to a player, kept on the device: "KEY;COUNT|" for each key.
#pragma once

#include <map>
#include <string>

class ShownCounts {
public:
    ShownCounts() = default;
    /// Counts that are never reset.
    static ShownCounts kept(const std::string& storeKey);
    /// Counts of the day: empty once the next daily reset is another than the one stored under `timeKey`.
    static ShownCounts ofToday(const std::string& storeKey, const std::string& timeKey);

    int of(const std::string& key) const;
    int total() const;
    bool empty() const { return counts_.empty(); }
    /// Gives keys that were never counted a 0.
    void know(const std::string& key) { counts_.try_emplace(key, 0); }
    /// One more, stored at once.
    void add(const std::string& key);

private:
    std::string storeKey_;
    std::map<std::string, int> counts_;
};
