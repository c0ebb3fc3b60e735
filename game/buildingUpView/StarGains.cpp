/*
 * Works out what a building's next star brings: either rows with a name, the present value and the
 * gain, or one description. starGainsOf makes a Reader for the building, which splits the next
 * values once. read() then chooses by building type and fills gains_ through the helpers. Most
 * rows are compared by number, the building's own value against the next one at the same place.
 * Where values are missing, the helpers leave rows or gains out, so a result may be empty.
 */
#include "game/buildingUpView/StarGains.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "host/CommonItems.h"
#include "host/CommonText.h"
#include "host/FunBuildController.h"
#include "host/ResourceType.h"

namespace {

using Fields = std::vector<std::string>;

// An empty text gives an empty list here, without asking splitString. The size checks further down
// count on that.
Fields split(const std::string& text, std::string_view delimiter) {
    return text.empty() ? Fields() : CCCommonUtilsForLua::splitString(text, delimiter);
}

/// How a gain is written.
struct Style {
    const char* before = "+";
    const char* after = "";
};
constexpr Style kPercent{"+", "%"};

// Writes the difference, not the new value: 100 now and 130 next become "+30", or "+30%" with
// kPercent.
std::string gain(const Value& current, const Value& next, Style style = {}) {
    return style.before + numberText(tonumber(next) - tonumber(current)) + style.after;
}

/// Reads one building; its values are counted from 1.
class Reader {
public:
    // Keeps only a reference to the building, so a Reader must not outlive it. starGainsOf uses it
    // up within one expression.
    explicit Reader(const FunBuildInfo& building)
        : building_(building), next_(split(building.get<std::string>("nextLevelParas"), ",")) {}

    StarGains read();

private:
    // Numbers start at 1. One past the end gives an empty text instead of reading outside the
    // list.
    std::string next(std::size_t number) const { return number <= next_.size() ? next_[number - 1] : std::string(); }
    std::string para(int number) const { return building_.para(number).text(); }
    // Both sides must have that many values, since each row compares the present one with the
    // next.
    bool has(int values) const { return static_cast<int>(next_.size()) >= values && building_.paraCount() >= values; }
    std::string own(std::string_view textId) const { return getLang(building_.get<std::string>(textId)); }

    // The row is the place on the screen, the number is the value to read, and the two may differ.
    // The unit goes behind the present value only; the gain takes its signs from the style. So a
    // percentage needs both.
    void add(int row, std::string name, int number, Style style = {}, const char* unit = "") {
        gains_.rows.push_back({row, std::move(name), para(number) + unit,
                               gain(para(number), next(static_cast<std::size_t>(number)), style)});
    }
    /// Rows one below the other for the first values, when there are that many.
    void addAll(std::initializer_list<const char*> names, Style style = {}) {
        // All or nothing: with one value too few no row is added, rather than some with gaps.
        if (!has(static_cast<int>(names.size()))) return;
        int number = 0;
        for (const char* name : names) {
            ++number;
            add(number, getLang(name), number, style);
        }
    }

    void field();
    void cellar();
    void wall();
    void arrowTower();
    void watchTower();
    void barracks(const char* text);

    const FunBuildInfo& building_;
    Fields next_;
    StarGains gains_;
};

// Unlike add, this reads the present values by property name and shows the rows even without next
// values. Then the gain stays empty, and a missing present value reads "0".
void Reader::field() {
    const bool grows = next_.size() >= 2;
    const auto row = [&](int number, const char* name, const char* property) {
        const Value current = building_.get(property);
        gains_.rows.push_back({number, getLang(name), current.text("0"),
                               grows ? gain(current, next(static_cast<std::size_t>(number))) : ""});
    };
    row(1, "102122", "para1");
    row(2, "108543", "para2");
}

void Reader::cellar() {
    // With this function open and a star rate of 0 or more, a description takes the place of the
    // rows. It needs three parts in the fifth value, divided by "_"; with fewer, the building's
    // own text is used.
    if (building_.starRate() >= 0 && isFunOpenByKey("glory_warehouse")) {
        const Fields parts = split(next(5), "_");
        gains_.description = parts.size() > 2 ? getLang("111919", parts[0], CC_CMDITOA(parts[1]), CC_CMDITOA(parts[2]))
                                              : own("starDescription");
        return;
    }
    if (!has(4)) return;
    // Row and value differ here: the rows run wood, food, iron, stone, but read the values 1, 4, 3
    // and 2.
    const auto resource = [&](int row, int type, int number) {
        add(row, CCCommonUtilsForLua::getResourceNameByType(type), number);
    };
    const int castle = FunBuildController::getMainCityLv();
    resource(1, WorldResourceType::Wood, 1);
    resource(2, WorldResourceType::Food, 4);
    // Iron and stone wait for their castle levels. All four values must be there even when just
    // two rows are shown.
    if (castle >= FunBuildController::building_base_k3()) resource(3, WorldResourceType::Iron, 3);
    if (castle >= FunBuildController::building_base_k4()) resource(4, WorldResourceType::Stone, 2);
}

void Reader::wall() {
    // The same choice as in the cellar, but with the third value and two parts.
    if (building_.starRate() >= 0 && isFunOpenByKey("glory_wall")) {
        const Fields parts = split(next(3), "_");
        gains_.description = parts.size() > 1 ? getLang("111920", parts[0], parts[1]) : own("starDescription");
        return;
    }
    addAll({"102185", "102206"});
}

// Compares two entries of the star list instead of the next values. With 2 stars held it sets
// entry 2 against entry 3. When there is no entry after the present one, no rows are added.
void Reader::arrowTower() {
    constexpr std::size_t kLastLevel = 31;
    const Fields stars = split(building_.get<std::string>("starInformation"), "|");
    // A negative star number is raised to 0 before the cast, which would otherwise make it a huge
    // index.
    const auto held = static_cast<std::size_t>(std::max(0, building_.starNum()));
    if (held + 1 >= stars.size()) return;
    const Fields levels = split(building_.get<std::string>(getNewColName("information")), "|");
    const std::string level = levels.size() >= kLastLevel ? levels[kLastLevel - 1] : "";
    // Without a star there is no earlier star to compare with, so the entry of level 31 takes its
    // place. If the list is shorter, the text is empty and the size check below ends the method.
    const Fields now = split(held == 0 ? level : stars[held], ";");
    const Fields then = split(stars[held + 1], ";");
    if (now.size() < 3 || then.size() < 3) return;
    const auto value = [](const std::string& field) { return pieceAt(split(field, ","), 1); };
    gains_.rows.push_back({1, getLang("102259"), value(now[1]), gain(value(now[1]), value(then[1]))});
    gains_.rows.push_back({2, getLang("102260"), value(now[2]), gain(value(now[2]), value(then[2]), kPercent)});
}

void Reader::watchTower() {
    constexpr int kSeesAll = 4;
    // Below four stars the whole third value goes into the text, undivided. At four the text is
    // fixed, but two parts must be there. Everything else falls back to the building's own
    // description.
    const Fields parts = next_.size() >= 3 ? split(next(3), "_") : Fields();
    if (!parts.empty() && building_.starNum() < kSeesAll) gains_.description = getLang("102545", next(3));
    else if (parts.size() > 1 && building_.starNum() == kSeesAll) gains_.description = getLang("102547");
    else gains_.description = own("starDescription");
}

void Reader::barracks(const char* text) {
    constexpr int kMostStars = 10;
    const int star = building_.starNum() + 1;
    // The coming star goes into the text twice. At ten stars there is none, and the description is
    // a single space, not an empty text.
    gains_.description = building_.starNum() == kMostStars ? " " : getLang(text, star, star);
}

StarGains Reader::read() {
    switch (building_.type()) {
        case FUN_BUILD_STONE:
        case FUN_BUILD_WOOD:
        case FUN_BUILD_IRON:
        case FUN_BUILD_FOOD: field(); break;
        case FUN_BUILD_MAIN:
        case FUN_BUILD_WONDER:
        case FUN_BUILD_SCIENCE:
        case FUN_BUILD_HIGHTECH: gains_.description = own("starDescription"); break;
        case FUN_BUILD_CELLAR: cellar(); break;
        case FUN_BUILD_BARRACK:
            if (!has(2)) break;
            add(1, getLang("102213"), 1);
            // The present value gets its sign from the last argument and the gain from the style,
            // such as "5%" and "+2%".
            add(2, getLang("102264"), 2, kPercent, "%");
            break;
        case FUN_BUILD_WALL: wall(); break;
        case FUN_BUILD_HOSPITAL: addAll({"102186"}); break;
        case FUN_BUILD_TRAINFIELD: addAll({"102228"}); break;
        case FUN_BUILD_FORGE: addAll({"102362", "102363"}, kPercent); break;
        case FUN_BUILD_ARROWTOWER: arrowTower(); break;
        case FUN_BUILD_TAVERN:
            if (!has(2)) break;
            add(1, getLang("102219"), 1);
            // The empty style shows the bare difference, without a plus.
            add(2, getLang("102220"), 2, {"", ""});
            break;
        case FUN_BUILD_SMITHY: addAll({"102311"}); break;
        case FUN_BUILD_BARRACK1: barracks("160105"); break;
        case FUN_BUILD_BARRACK2: barracks("160106"); break;
        case FUN_BUILD_BARRACK3: barracks("160107"); break;
        case FUN_BUILD_BARRACK4: barracks("160108"); break;
        case FUN_BUILD_STABLE: addAll({"102218", "102221", "102258"}); break;
        case FUN_BUILD_SACRIFICE: gains_.description = own("starTip"); break;
        case FUN_BUILD_WATCHTOWER: watchTower(); break;
        default: break;
    }
    // A member isn't moved by a plain return, so this is written out. It empties the Reader, which
    // therefore serves for one call.
    return std::move(gains_);
}

}  // namespace

StarGains starGainsOf(const FunBuildInfo& building) { return Reader(building).read(); }
