// The sections of a scout report about who defends the target.
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "game/Mail/DetectCells.h"
#include "game/Mail/DetectMailPopupView.h"
#include "game/Mail/ExploreCells.h"
#include "game/Mail/MailForceCells.h"

namespace {

// An estimated number gets a "~" in front, so a total of 500 marked "about" reads "~500". The flag
// is read from the same record as the number.
std::string count(const Dictionary& record, std::string_view key = "total") {
    return (record.boolean("about") ? std::string("~") : std::string()) + CC_CMDITOA(record.number(key));
}

// The arguments id and number are the names of keys, not values: the defence lists its troops
// under "id" and "num", reinforcements and rallies under "armyId" and "count". The race is added
// only when the caller gives one.
void addTroops(MailCommonBg& section, const Dictionary& troops, const char* id, const char* number, bool isAbout,
               const Value& race = {}) {
    Dictionary row{{"armId", troops.text(id)},
                   {"num", troops.number(number)},
                   {"starLevel", troops.integer("star")},
                   {"isAbout", isAbout}};
    if (race) row.set("race", race);
    section.append(MailArmyInfoCell::create(row));
}

}  // namespace

void DetectMailPopupView::addArmyInfo(const Dictionary& report, WorldCityType tile) {
    using enum WorldCityType;
    // Without a defence entry an alliance building still gets a line with "~0"; for other tiles
    // the section is left out.
    if (!report.has("defence")) {
        const bool isBuilding = tile == Tile_allianceArea || tile == tile_flagsbuilding || tile == tile_Cannon;
        if (isBuilding) addCaptions(getLang("105530"), "~0");
        return;
    }
    const Dictionary defence = report.dictionary("defence");
    // Barbarians show what is left of their army against the whole, such as "300/500", from the
    // report itself. Other targets show the defence's own total.
    const std::string total = tile == Barbarian ? CC_CMDITOA(report.number("barbarionCurrentArmyCount")) + "/" +
                                                      CC_CMDITOA(report.number("barbarionTotalArmyCount"))
                                                : count(defence);
    const auto section = addSection("", getLang("105530"), total);
    if (!section) return;
    addDragon(*section, defence.array("defDrag"));
    for (const Dictionary& hero : defence.array("generalInfo").records()) addHero(*section, hero);
    // The race belongs to the scouted user, so it is read once and handed to all of the troops.
    const int race = report.dictionary("user").integer("race");
    for (const Dictionary& troops : defence.array("arms").records())
        addTroops(*section, troops, "id", "num", true, race);
    endBlock(*section);
}

// Takes the report by value because it may add a "rein_about" entry to it; the caller's report
// stays as it was.
void DetectMailPopupView::addAllianceHelpInfo(Dictionary report) {
    const Array troops = report.array("rein_about_detail");
    // When only the details came, the total is summed over the troops of all players: one with 100
    // and 50 and another with 30 give 180. It is stored in the form that count() reads, so both
    // kinds of report share the code below.
    if (report.has("rein_about_detail") && !report.has("rein_about")) {
        double total = 0;
        bool isAbout = false;
        for (const Value& player : troops) {
            for (const Dictionary& entry : player.array().records()) {
                total += entry.number("count");
                isAbout = entry.boolean("about");
            }
        }
        report.set("rein_about", Dictionary{{"total", numberText(total)}, {"about", isAbout ? "true" : "false"}});
    }
    if (!report.has("rein_about")) return;
    const auto section = addSection("", getLang("105531"), count(report.dictionary("rein_about")));
    if (!section) return;
    const Array players = report.array("rein_detail");
    // Players, dragons, generals and troops lie in separate lists that match by position: entry i
    // of each belongs to player i. Sorting or filtering one of them alone would give players the
    // wrong troops.
    for (std::size_t i = 0; i < players.size(); ++i) {
        section->append(MailAllianceHelpCell::create(players[i].dictionary()));
        addDragon(*section, report.array("rein_about_detail_pet_dragon")[i].array());
        const Dictionary hero = report.array("generalList")[i].dictionary();
        // An entry without a general's id stands for no hero and gets no row.
        if (!hero.text("generalId").empty()) addHero(*section, hero);
        for (const Dictionary& kind : troops[i].array().records()) {
            addTroops(*section, kind, "armyId", "count", kind.boolean("about"));
        }
    }
    endBlock(*section);
}

void DetectMailPopupView::addFortInfo(const Dictionary& report) {
    if (!report.has("fort")) return;
    const Dictionary fort = report.dictionary("fort");
    const auto section = addSection("", getLang("105529"), count(fort));
    if (!section) return;
    // The title carries the total of all forts, and each kind then has a row with its own number.
    for (const Dictionary& kind : fort.array("forts").records()) {
        section->append(ExploreLoseCell::create(kind.text("id"), kind.number("num")));
    }
    endBlock(*section);
}

void DetectMailPopupView::addTowerInfo(const Dictionary& report) {
    constexpr float kWidth = 640;
    if (!report.has("tower")) return;
    const auto section = addSection("", getLang("102016"));
    if (!section) return;
    const Value tower = report["tower"];
    // The report holds either one tower as a dictionary or a list of them; wrapping the single one
    // lets the loop serve both. At most two are shown.
    const Array towers = tower.isDictionary() ? Array{tower} : tower.array();
    const bool isPair = towers.size() > 1;
    auto row = Node::create();
    float height = 0;
    for (std::size_t i = 0; i < towers.size() && i < 2; ++i) {
        const Dictionary entry = towers[i].dictionary();
        // A tower with at least one star shows its stars, any other its level, each with its own
        // caption.
        const bool hasStars = entry.number("star") >= 1;
        const auto badge = MailItemCell::create(
            getLang(hasStars ? "160001" : "108634") + count(entry, hasStars ? "star" : "level"), "pic417000_2.png");
        if (!badge) continue;
        const Size size = badge->getContentSize();
        // The share is where the badge's middle goes: 320 for a single tower, 160 and 480 for a
        // pair. Half the badge's width is then taken off, so a single one 100 wide is placed at
        // 270.
        const float share = !isPair ? 0.5F : i == 0 ? 0.25F : 0.75F;
        badge->setPosition(kWidth * share - size.width / 2, 0);
        row->addChild(badge);
        height = size.height;
    }
    row->setContentSize(kWidth, height);
    // The height stays 0 when no badge could be made, and then no empty row is added.
    if (height > 0) section->appendChild(row, height);
    endBlock(*section);
}

void DetectMailPopupView::addRallyInfo(const Dictionary& report) {
    // What is seen of a rally grows with the level.
    constexpr int kLeadersTroops = 23, kTotal = 25, kMembersTroops = 27;
    const Dictionary rally = report.dictionary("aggregation");
    if (!rally.has("originator")) return;
    // At level 24 the leader's troops are listed, but the rally's total is missing and members
    // show only their counts. Level 25 adds the total, and level 27 the members' troops.
    const int level = rally.integer("bLevel");
    addCaptions(getLang("105166"), "");
    if (level >= kTotal) addCaptions(getLang("105168"), CC_CMDITOA(rally.number("total")));
    addRallyMember(rally.dictionary("originator"), level >= kLeadersTroops);
    for (const Dictionary& member : rally.array("members").records()) addRallyMember(member, level >= kMembersTroops);
}

// The player's row and the count are added in either case; showsTroops decides only whether the
// kinds of troops follow. These are always marked as estimates.
void DetectMailPopupView::addRallyMember(const Dictionary& member, bool showsTroops) {
    addHeader(MailAllianceHelpCell::create(member));
    const auto section = addSection("", getLang("105167"), count(member));
    if (!section) return;
    if (showsTroops) {
        for (const Dictionary& troops : member.array("armys").records())
            addTroops(*section, troops, "armyId", "count", true);
    }
    endBlock(*section);
}
