/*
 * Keeps small pieces of event state from the server's answers and posts a notification when most
 * of them change, so that screens read the fields again. Activity values lie in four maps under
 * the same keys, filled together by one request. The song's requests all end in `takeSong`, which
 * keeps today's counts. Listening also starts a timer that brings the scene's music back once the
 * song's time is over.
 */
#include "game/controller/LuaActivityController.h"

#include <array>
#include <functional>
#include <utility>

#include "CommonLib/Display.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Request.h"
#include "CommonLib/Tables.h"
#include "game/controller/ActivityNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameClock.h"
#include "host/ImperialScene.h"
#include "host/SoundController.h"
#include "host/WorldMapView.h"

namespace {

/// A refusal says nothing to the player.
void ask(std::string_view name, const Dictionary& params, std::function<void(const Dictionary&)> take) {
    strictRequest(&activityValues(), name, params, std::move(take), ignoreRefusal);
}

}  // namespace

// An absent key gives an empty value, while a key stored with nothing after its "=" gives an empty
// text.
Value LuaActivityController::find(const Texts& texts, const std::string& key) {
    const auto* found = findIn(texts, key);
    return found ? Value(*found) : Value();
}

// The answer is merged into the maps: keys it doesn't mention keep what they had. The notification
// carries the answer's "keys", or "nil" without them.
void LuaActivityController::requestServerActValue(const std::string& key, const std::string& version) {
    Dictionary params{{"keys", key}};
    if (!version.empty()) params.set("version", version);
    ask("get.activity.value", params, [this](const Dictionary& reply) {
        const auto takeIn = [&](std::string_view name, Texts& texts) {
            for (const std::string& entry : splitString(reply.text(name), ";")) {
                const std::size_t middle = entry.find('=');
                // An entry needs exactly one "=": "a=1;b=2" stores 1 under a and 2 under b, while
                // "a" and "a=1=2" are skipped.
                if (middle != std::string::npos && middle == entry.rfind('='))
                    texts[entry.substr(0, middle)] = entry.substr(middle + 1);
            }
        };
        takeIn("values", values_);
        takeIn("refreshTimes", times_);
        takeIn("refreshType", refreshTypes_);
        takeIn("refreshInterval", refreshIntervals_);
        CCSafeNotificationCenter::postNotification(kActivityValues, reply.text("keys", "nil"));
    });
}

std::optional<double> LuaActivityController::getRealRefreshIntervalByKey(const std::string& key) const {
    constexpr std::array<double, 6> units = {
        60, 60 * 60, SEC_OF_DAY, 7 * SEC_OF_DAY, 30 * SEC_OF_DAY, 365 * SEC_OF_DAY};
    const Value count = find(refreshIntervals_, key);
    const int type = find(refreshTypes_, key).integer();
    // Without an interval, or with a type outside 1 to 6, there is no result; the check also keeps
    // the index inside `units`. Type 2 with interval 3 gives 3 * 3600 = 10800 seconds.
    if (count.text().empty() || type < 1 || type > static_cast<int>(units.size())) return {};
    return count.number() * units[type - 1];
}

void LuaActivityController::onMonsterKillCntChange(const Dictionary& progress) {
    // Halves are rounded up: 2.5 becomes 3, and -2.5 becomes -2.
    const auto rounded = [&](const char* key) { return static_cast<int>(std::floor(progress.number(key) + 0.5)); };
    // Progress without a "value" empties `actValue`, so an older count doesn't linger beside the
    // new maximum.
    actValue = progress.has("value") ? std::optional(rounded("value")) : std::nullopt;
    actMaxValue = rounded("max_value");
    actProType = progress.integer("type");
    CCSafeNotificationCenter::postNotification(kActivityProgress);
}

void LuaActivityController::retEggsData(const Dictionary& board) {
    eggs = {.quality_list = board.array("quality_list"),
            .receive_list = board.array("receive_list"),
            .free_num = board.integer("free_num"),
            .free_time = secondsOf(board["free_time"]),
            .need_gold = board.integer("need_gold"),
            .lastReqEggDataTime = getTimeStamp()};
    CCSafeNotificationCenter::postNotification(kEggsArrived);
}

void LuaActivityController::takeSong(const Dictionary& reply) {
    // The time is noted for an answer without "info" too; the counts then stay as they were.
    lastmoravinrefreshtime = getTimeStamp();
    if (reply.has("info")) {
        const Dictionary info = reply.dictionary("info");
        moravindata = {.listened_times_today = info.integer("listen"),
                       .listen_total_times_today = info.integer("listen_total_times"),
                       .shared_times_today = info.integer("share"),
                       .share_total_times_today = info.integer("share_total_times")};
    }
}

void LuaActivityController::takeSongReward(const Dictionary& reply) {
    // The counts are taken in before the rewards fly. Unlike `startGetMoravinData`, this posts no
    // `kSongArrived`.
    takeSong(reply);
    flyInRewards(reply.array("rewards"));
}

void LuaActivityController::startGetMoravinData() {
    ask("minstrel.info", {}, [this](const Dictionary& reply) {
        takeSong(reply);
        CCSafeNotificationCenter::postNotification(kSongArrived);
    });
}

void LuaActivityController::startShitingMoravin() {
    ask("minstrel.listen", {}, [this](const Dictionary& reply) { takeSongReward(reply); });
    // Listening counts from the request, not from its answer, and the timer below measures from
    // here.
    lastlistenmoravintime = getTimeStamp();
    // The pointer owns the schedule: resetting it, replacing it by listening again, or the end of
    // the controller unschedules the callback, which uses `this`.
    musicTimer_ =
        std::shared_ptr<int>(new int(scheduleScriptFunc(nullptr, [this] { bringMusicBack(); })), [](int* timer) {
            unscheduleScriptFunc(*timer);
            delete timer;
        });
}

void LuaActivityController::startFenxiangMoravin() {
    ask("minstrel.share", {}, [this](const Dictionary& reply) { takeSongReward(reply); });
}

void LuaActivityController::bringMusicBack() {
    // The timer calls this again and again; for a song begun at 100 nothing happens before 135.
    if (getTimeStamp() < lastlistenmoravintime + MORAVIN_MUSIC_TIME_SPAN) return;
    lastlistenmoravintime = 0;
    // The city is asked first, then the world map. In neither, whatever is playing goes on.
    const char* music = host::ImperialScene::getInstance() ? "m_city_new"
                        : WorldMapView::instance()         ? "m_field_new"
                                                           : nullptr;
    if (music) {
        SoundController::stopAllMusic();
        SoundController::playBGMusic(music);
    }
    // This comes last because it unschedules the very callback that is running.
    musicTimer_.reset();
}
