#include "game/NeutralLand/NeutralLandManager.h"

#include <string>

void NeutralLandManager::refreshData(const Dictionary& data) {
    load = data.number("neutralload", load);
    addedLoad = data.number("addiload", addedLoad);
    state = data.integer("neutralstate", state);
    if (data.has("neutralbufflist")) buffs = data.array("neutralbufflist");
    cooldown = data.dictionary("dataConfig").number("neutral_CD_time", cooldown);
    takeMiracle(data, "miracle");
}

void NeutralLandManager::refreshMiracleData(const Dictionary& data) {
    takeMiracle(data, "");
}

void NeutralLandManager::takeMiracle(const Dictionary& data, std::string_view prefix) {
    const auto key = [&](const char* name) { return std::string(prefix) + name; };
    const auto seconds = [&](const char* name, double known) {
        return data.has(key(name)) ? data.number(key(name)) / 1000 : known;
    };
    miracle.maxDefence = data.number(key("maxdef"), miracle.maxDefence);
    miracle.defence = data.number(key("curdef"), miracle.defence);
    miracle.state = data.integer(key("state"), miracle.state);
    miracle.speed = data.number(key("speed"), miracle.speed);
    miracle.startTime = seconds("starttime", miracle.startTime);
    miracle.updateTime = seconds("updatetime", miracle.updateTime);
}
