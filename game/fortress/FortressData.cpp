/*
 * Turns rows of configuration and records from the server into the expedition's data types, mostly
 * in their constructors. A stage splits its reward text into bands of ranks, and each band asks
 * for its own reward data. Malformed bands are kept but match no rank.
 */
#include "game/fortress/FortressData.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "host/RewardData.h"

namespace {

// Empty text is caught before splitting, so it gives no parts whatever splitString would make of
// it.
std::vector<std::string> partsOf(const std::string& text, std::string_view delimiter) {
    return text.empty() ? std::vector<std::string>() : splitString(text, delimiter);
}

std::optional<int> placeIn(const std::string& text) {
    double place = 0;
    return spellsNumber(text, place) ? std::optional(Value(place).integer()) : std::nullopt;
}

}  // namespace

FortressKingdom::FortressKingdom(const Dictionary& record)
    // The match says "serverid", past results "serverId".
    : serverid(record.integer("serverid", record.integer("serverId"))),
      score(tonumber(record["score"])),
      name(record.text("name")),
      banner(record.text("banner")),
      hasWon(record.integer("win") == 1) {}

FortressStageRankRwdData::FortressStageRankRwdData(const std::string& band) {
    const std::vector<std::string> parts = partsOf(band, ";");
    // Without exactly two parts the band stays empty: it has no bottom rank, so isContain refuses
    // it, and no reward is requested.
    if (parts.size() != 2) return;
    rwdId_ = parts[1];
    // "4-10;77" covers ranks 4 to 10 and wins reward 77. "4;77" has no dash and is marked single.
    const std::size_t dash = parts[0].find('-');
    bottomRank_ = placeIn(parts[0].substr(0, dash));
    isSingle_ = dash == std::string::npos;
    if (!isSingle_) topRank_ = placeIn(parts[0].substr(dash + 1));
}

bool FortressStageRankRwdData::isContain(int rank) const {
    // Both ends are inclusive. A missing top sets no upper limit, so "11-x" takes every rank from
    // 11 on.
    return bottomRank_ && rank >= *bottomRank_ && (!topRank_ || rank <= *topRank_);
}

void FortressStageRankRwdData::checkAndRequestRewardData() const {
    if (!rwdId_.empty()) GlobalData::checkAndRequestRewardData(rwdId_);
}

FortressStageData::FortressStageData(const Dictionary& row)
    : stage_(row.integer("stage")), name_(row.text("name")), ways_(partsOf(row.text("score"), ";")) {
    // "1;70|2-3;71" becomes two bands, in the order of the text.
    for (const std::string& band : partsOf(row.text("rankreward"), "|")) bands_.emplace_back(band);
}

std::string FortressStageData::getName() const { return getLang(name_); }

void FortressStageData::checkAndRequestRewardData() const {
    for (const FortressStageRankRwdData& band : bands_) band.checkAndRequestRewardData();
}

FortressResult::FortressResult(const Dictionary& record)
    : stage(record.integer("stage")), begintime(record.number("begintime")) {
    for (const Dictionary& kingdom : record.array("kingdomlist").records()) kingdomlist.emplace_back(kingdom);
    // The winner comes first; kingdoms with the same outcome keep the server's order.
    std::ranges::stable_sort(kingdomlist, std::greater(), &FortressKingdom::hasWon);
    for (const Dictionary& lord : record.array("userlist").records()) {
        userlist.push_back({lord.text("uid"), lord.text("name"), lord.text("pic"), lord.text("abbr"),
                            lord.integer("picVer", -1), lord.integer("serverId"), lord.integer("ranking")});
    }
    std::ranges::stable_sort(userlist, {}, &Lord::ranking);
}
