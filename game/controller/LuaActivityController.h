// Small pieces of server state that several events share: values with their refresh times, the progress of the monster
// hunt, the board of golden eggs, and how often the celebrity's song may be heard and shared today.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "CommonLib/Config.h"
#include "CommonLib/Controller.h"
#include "host/Value.h"

class LuaActivityController : public Controller<LuaActivityController> {
public:
    void requestServerActValue(const std::string& key, const std::string& version = {});
    /// What the server last said about a key; no value when nothing.
    Value getValueByKey(const std::string& key) const { return find(values_, key); }
    /// In milliseconds.
    Value getTimeByKey(const std::string& key) const { return find(times_, key); }
    /// From "1", a minute, to "6", a year.
    Value getRefreshTypeByKey(const std::string& key) const { return find(refreshTypes_, key); }
    /// A count of what the type names.
    Value getRefreshIntervalByKey(const std::string& key) const { return find(refreshIntervals_, key); }
    /// In seconds.
    std::optional<double> getRealRefreshIntervalByKey(const std::string& key) const;

    void onMonsterKillCntChange(const Dictionary& progress);
    void retEggsData(const Dictionary& board);

    std::optional<int> actValue;
    int actMaxValue = 0;
    int actProType = 0;

    struct EggBoard {
        Array quality_list;
        Array receive_list;
        int free_num = 0;
        /// When the next free refresh is due, in seconds.
        double free_time = 0;
        int need_gold = 0;
        /// When the board arrived, in seconds.
        double lastReqEggDataTime = 0;
    };
    EggBoard eggs;
    /// The kinds of eggs as the configuration has them, by their ids.
    static Dictionary getEggInfos() { return getGroupByKey("lucky_egg"); }
    static Value getEggInfoById(const std::string& id) { return getEggInfos()[id]; }

    // The celebrity's song. The screen that lets it be heard plays it; the scene's music comes back by itself.
    struct Moravin {
        int listened_times_today = 0;
        int listen_total_times_today = 0;
        int shared_times_today = 0;
        int share_total_times_today = 0;
    };
    static constexpr double MORAVIN_MUSIC_TIME_SPAN = 35;

    void startGetMoravinData();
    void startShitingMoravin();
    void startFenxiangMoravin();

    /// Nothing before the first answer.
    std::optional<Moravin> moravindata;
    /// Seconds on the client's clock; 0 before the first answer, and while nothing is heard.
    double lastmoravinrefreshtime = 0;
    double lastlistenmoravintime = 0;

private:
    using Texts = std::map<std::string, std::string>;
    void takeSong(const Dictionary& reply);
    void takeSongReward(const Dictionary& reply);
    void bringMusicBack();
    static Value find(const Texts& texts, const std::string& key);

    Texts values_;
    Texts times_;
    Texts refreshTypes_;
    Texts refreshIntervals_;
    /// Waits for the end of the song; ends with this.
    std::shared_ptr<void> musicTimer_;
};

inline LuaActivityController& activityValues() { return LuaActivityController::getInstance(); }
