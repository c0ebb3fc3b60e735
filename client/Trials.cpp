/*
 * Helpers for trying things out on a running game: they let time pass, take stock of what the
 * player has, read orders out of the journal's lines, and switch refusals on and off. refuse
 * changes both the host and the server and stays in force until grantAgain resets both.
 */
#include "client/Trials.h"

#include <algorithm>
#include <string_view>

#include "client/Game.h"
#include "engine/Director.h"
#include "host/Json.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Player.h"

namespace {

LocalHost& host() { return LocalHost::getInstance(); }

}  // namespace

void letPass(double seconds) {
    constexpr double kFrame = 0.0625;
    // A sixteenth of a second is exact in binary, so the sum doesn't drift: one second is 16
    // steps, and 0.1 seconds are rounded up to 2.
    for (double passed = 0; passed < seconds; passed += kFrame) Director::getInstance().step(kFrame);
    Game::getInstance().settle();
}

Dictionary purse() {
    // Copied, so that the items are not added to the player's own totals.
    Dictionary all = host().player().totals().copy();
    for (const auto& [id, count] : host().object("ToolController")->data.dictionary("counts"))
        all.set("item " + id, count);
    return all;
}

bool isOrder(const std::string& line) {
    constexpr std::string_view kDeeds[] = {".buy", ".use", ".shopBuy", ".start", ".cost", ".rent"};
    return line.starts_with("{\"command\"") ||
           (line.starts_with("{\"call\"") &&
            std::ranges::any_of(kDeeds, [&](std::string_view deed) { return line.find(deed) != std::string::npos; }));
}

std::string orderOf(const std::string& line) {
    // A line that can't be parsed is treated as an empty dictionary.
    const Dictionary told = json::parse(line).value_or(Dictionary()).dictionary();
    return told.has("call") ? told.text("call") : told.text("command");
}

void refuse(const std::set<std::string>& orders) {
    host().manner.refused = orders;
    host().server().answerAll([](std::string_view, const Dictionary&) {
        return Value(Dictionary{{"errorCode", "E100018"}});
    });
}

void grantAgain() {
    host().manner.refused.clear();
    host().server().answerAll({});
}
