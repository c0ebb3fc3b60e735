/*
 * Works out how fast the wall burns and what is left of it, from CityWall's stamps, the fire
 * settings and the player's effects. Nothing is kept between calls. wallLeft() builds on rate(),
 * while rateLine() chooses its source by itself, because it also tells a despot server's rate; a
 * new kind of fire therefore concerns both.
 */
#include "game/cityDefense/WallFire.h"

#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "host/ActivityController.h"
#include "host/CityWall.h"
#include "host/CommonDevice.h"
#include "host/ServerInfo.h"
#include "host/WorldBossController.h"
#include "host/WorldController.h"

namespace {

constexpr int kFireEffect = 122;

double setting(std::string_view name) { return CityWall::fire(name).number(); }
/// The share by which the player's effects change the ordinary fire.
double effect() { return CCCommonUtilsForLua::getEffectValueByNum(kFireEffect) / 100; }
double bossRate() { return WorldBossController::getCityFireRate(WorldController::getSelfCityIndex()); }

/// Servers for battles have a rate of their own.
std::optional<double> battleRate() {
    switch (GlobalData::serverType()) {
        case SERVER_DRAGON_BATTLE:
        case SERVER_DRAGON_BATTLE_GLOBAL: return host::ActivityController::wa_fire_k1();
        case SERVER_BATTLE_FIELD: return host::ActivityController::wb_fire_k1();
        default: return {};
    }
}

std::string line(const Value& points, const Value& seconds) { return getLang("102337", points, seconds); }
// Whole points only: 7250 an hour are told as 2 a second, and less than one a second as 0.
std::string perSecond(double pointsPerHour) { return line(std::floor(std::floor(pointsPerHour) / SEC_OF_HOUR), "1"); }

/// The seconds in which an ordinary fire takes one point.
double secondsForPoint(double bonus) {
    // With fire_0 at 60, a bonus of 0.2 and fire1_0 at 3, the rate is 72 and a point lasts 360 /
    // 72 = 5 seconds. A rate of 0 gives 0 rather than a division by zero.
    const double rate = setting("fire_0") * (1 + bonus);
    return rate == 0 ? 0 : setting("fire1_0") * 120 / rate;
}

}  // namespace

// The first source that applies wins: battle server, neutral land, world boss, ordinary fire. The
// player's effects change only the last.
double WallFire::rate() {
    if (const auto battle = battleRate()) return std::floor(*battle);
    if (CityWall::isOnNeutralLand()) return std::floor(setting("fire_2"));
    const double boss = bossRate();
    return std::floor(boss != 0 ? boss : exact(setting("fire_0") * (1 + effect())));
}

double WallFire::wallLeft() {
    constexpr double kHour = 3600000;
    const double now = WorldController::getTime();
    const double fireEnds = CityWall::cityFireStamp();
    const double since = CityWall::cityStartFireStamp();
    // Stamps are in milliseconds and the rate is per hour: 1800000 at a rate of 1001 is 500.5, so
    // 500 points are lost. The present rate counts for the whole time since the stamp. Without a
    // running fire the stored value is returned unchanged.
    const double loss = now < fireEnds && since < fireEnds ? std::floor((now - since) * rate() / kHour) : 0;
    return std::floor(CityWall::cityDefenseVal() - loss);
}

std::string WallFire::rateLine(std::optional<double> despotRate) {
    constexpr double kNoEffect = 0.001;
    const double bonus = effect();
    // Effects of a thousandth or less, up or down, count as none.
    const bool hasEffect = std::abs(bonus) > kNoEffect;
    if (const auto battle = battleRate()) return perSecond(*battle);
    if (CityWall::isOnNeutralLand()) {
        const double share = setting("fire1_0") * 120 * (hasEffect ? bonus : 1);
        return line(share == 0 ? Value("0") : Value(numberText(setting("fire_2") / share)), "1");
    }
    const ServerType server = GlobalData::serverType();
    if (!hasEffect && (server == SERVER_DESPOT || server == SERVER_EMPIRE)) {
        // Empty until the server has named its rate, so no wrong number is shown meanwhile.
        return despotRate ? line(*despotRate, "1") : std::string();
    }
    const double boss = hasEffect ? std::floor(bossRate()) : bossRate();
    if (boss > 0) return perSecond(boss);
    if (hasEffect && setting("fire_0") == 0) return {};
    return line("1", CC_ITOA_1(secondsForPoint(hasEffect ? bonus : 0)));
}

std::string WallFire::firstLine() { return line("1", CC_ITOA_1(effect() == 0 ? 0 : secondsForPoint(effect()))); }

std::string WallFire::timeLeft(double seconds) {
    const auto whole = [&](int unit, const char* name) {
        return numberText(std::floor(seconds / unit)) + getLang(name);
    };
    if (seconds >= SEC_OF_DAY) return whole(SEC_OF_DAY, "105592");
    if (seconds >= SEC_OF_HOUR) return whole(SEC_OF_HOUR, "105591");
    if (seconds >= SEC_OF_MIN) return whole(SEC_OF_MIN, "105590");
    // Less than a minute, even 0, is still told as one minute.
    return "1" + getLang("105590");
}
