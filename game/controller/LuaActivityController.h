// Small pieces of server state that several events share: values with their refresh times, and the boss's progress.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class LuaActivityController : public Controller<LuaActivityController> {
public:
    void requestServerActValue(const std::string& key);
    /// What the server last said about a key; empty when nothing.
    std::string getValueByKey(const std::string& key) const { return find(values_, key); }
    /// In milliseconds.
    std::string getTimeByKey(const std::string& key) const { return find(times_, key); }
    /// In seconds.
    std::optional<double> getRealRefreshIntervalByKey(const std::string& key) const;

    void onMonsterKillCntChange(const Dictionary& progress);
    void retEggsData(const Dictionary& board);

    int actValue = 0;
    int actMaxValue = 0;
    int actProType = 0;
    /// The golden-egg board as the server sent it.
    Dictionary eggs;

private:
    using Texts = std::map<std::string, std::string>;
    static std::string find(const Texts& texts, const std::string& key);

    Texts values_;
    Texts times_;
    Texts refreshTypes_;
    Texts refreshIntervals_;
};
