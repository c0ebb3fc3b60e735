/*
 * Turns the rows of skills and talents into texts and numbers. Each object looks its row up in the
 * hall's configuration when it is made and answers from that row afterwards. A skill has a column
 * for each star, while a talent's value is worked out from the level. Descriptions take the value
 * as finished text, so a caller can colour it first.
 */
#include "game/empireHero/EmpireHeroSkills.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "game/empireHero/EmpireHeroManager.h"

namespace {

std::string unitOf(const Dictionary& row) { return row.text("num_type") == "1" ? "%" : ""; }

}  // namespace

EmpireHeroSkill::EmpireHeroSkill(const ItemId& id) : row_(heroHall().HeroSkills().dictionary(id.text())) {}

std::string EmpireHeroSkill::getName() const { return getLang(row_.text("name")); }

std::string EmpireHeroSkill::getTypeName() const {
    switch (row_.integer("type")) {
        case 1: return getLang("700274");
        case 2: return getLang("700275");
        case 4: return getLang("700276");
        default: return "";
    }
}

double EmpireHeroSkill::getValue(int star) const { return row_.number("base_" + std::to_string(star)); }

std::string EmpireHeroSkill::getValueText(int star) const {
    // The column is read as text and shown as configured: a base_2 of 5 with num_type 1 gives
    // "5%".
    return row_.text("base_" + std::to_string(star)) + unitOf(row_);
}

std::string EmpireHeroSkill::getDescription(const std::string& value) const {
    // Two text ids, "sentence;value": the value is put into the second text, and the result into
    // the first.
    const auto texts = splitString(row_.text("desc"), ";");
    const std::string valueId = texts.size() > 1 ? texts[1] : "102200";
    return getLang(texts.empty() ? "" : texts[0], getLang(valueId, value));
}

std::string EmpireHeroSkill::getShortDescription() const { return getLang(row_.text("desclittle"), ""); }

EmpireHeroTalent::EmpireHeroTalent(const ItemId& id) : row_(heroHall().HeroDefalutSkills().dictionary(id.text())) {}

std::string EmpireHeroTalent::getName() const { return getLang(row_.text("name")); }

double EmpireHeroTalent::first(std::string_view list) const {
    // "5|7" gives 5; without a bar find returns npos and substr takes everything.
    const std::string values = row_.text(list);
    return Value(values.substr(0, values.find('|'))).number();
}

// With base 5 and level_add 2, level 10 gives 5 + 2 * 10 = 25.
double EmpireHeroTalent::getValue(int level) const { return first("base") + first("level_add") * level; }

std::string EmpireHeroTalent::withUnit(double value) const { return Value(value).text() + unitOf(row_); }
std::string EmpireHeroTalent::getValueText(int level) const { return withUnit(getValue(level)); }
std::string EmpireHeroTalent::getGrowthText() const { return " " + withUnit(first("level_add")); }

std::string EmpireHeroTalent::getDescription(const std::string& value) const {
    return getLang(row_.text("description"), value);
}
