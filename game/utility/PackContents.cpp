/*
 * Works out what a gift pack holds, from its texts, from functions registered through PackExtras
 * and from the option the player has chosen. Everything is inserted at the front, so what is added
 * last is shown first: the option, then the extras, equipment and items. The choice is kept on the
 * device per pack and counts from 1.
 */
#include "game/utility/PackContents.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "engine/Label.h"
#include "host/CommonConfig.h"
#include "host/KeyValueStore.h"

namespace {

constexpr int kBrightest = 5;

using ExtrasOf = std::vector<RewardEntry> (*)(const std::string& productId);

// Built at the first call, so registering works even from the constructors of globals in other
// source files, whatever order they run in.
std::vector<ExtrasOf>& extraOwners() {
    static std::vector<ExtrasOf> owners;
    return owners;
}

/// `counts` says how many entries shine in each colour, from the brightest down.
void highlight(std::vector<PackItem>& list, std::string_view counts) {
    std::size_t next = 0;
    int colour = kBrightest;
    // "2|1" gives the first two entries colour 5 and the next one 4; a count of 0 skips its
    // colour. It ends with the list or after colour 0.
    for (const std::string& count : splitString(counts, "|")) {
        for (double left = tonumber(count); left >= 1 && next < list.size(); --left) list[next++].shine = colour;
        if (--colour < 0) return;
    }
}

std::string optionKey(const std::string& packId) { return packId + "key.libao.group.index"; }

}  // namespace

LibaoCommonFunc::PackExtras::PackExtras(ExtrasOf of) { extraOwners().push_back(of); }

// Each entry goes to the front, so "a;2|b;3" ends up as b, a. An entry without an id is dropped,
// and a missing or unreadable count becomes 1.
void LibaoCommonFunc::parseFunction(std::vector<RewardEntry>& list, std::string_view items, RewardTypeConfig type) {
    for (const auto& fields : splitRows(items, "|", ";")) {
        if (fields[0].empty()) continue;
        double count = 1;
        if (fields.size() > 1 && !spellsNumber(fields[1], count)) count = 1;
        list.insert(list.begin(), {type, fields[0], count});
    }
}

std::vector<PackItem> LibaoCommonFunc::getGoldItemList(const GiftPack& pack, bool hasShine) {
    std::vector<RewardEntry> contents;
    parseFunction(contents, pack.item, R_GOODS);
    parseFunction(contents, pack.equipment, R_EQUIP);
    std::vector<PackItem> list(contents.begin(), contents.end());
    // Must come before the extras and the option are inserted, because the counts refer to the
    // pack's own entries from the top.
    if (hasShine && !pack.para3.empty()) highlight(list, pack.para3);
    for (const auto extrasOf : extraOwners()) {
        const std::vector<RewardEntry> entries = extrasOf(pack.product_id);
        std::vector<PackItem> extra(entries.begin(), entries.end());
        for (PackItem& item : extra) item.shine = kBrightest;
        list.insert(list.begin(), extra.begin(), extra.end());
    }
    if (pack.options && !pack.options->empty()) {
        PackItem option;
        // chosenOption returns at least 1 and at most the number of options, and there is one at
        // least, so the index fits.
        const std::string& items = (*pack.options)[chosenOption(pack) - 1];
        parseFunction(option.groupItemList.emplace(), items, R_GOODS);
        list.insert(list.begin(), std::move(option));
    }
    return list;
}

// One list for each option, in the pack's order, so that option n is at n - 1; only the entries
// within a list are reversed.
std::vector<std::vector<RewardEntry>> LibaoCommonFunc::getGroupItemList(const GiftPack& pack) {
    std::vector<std::vector<RewardEntry>> options;
    if (!pack.options) return options;
    for (const std::string& items : *pack.options) parseFunction(options.emplace_back(), items, R_GOODS);
    return options;
}

// Price times count, summed: two items at 50 and one at 30 make 130.
double LibaoCommonFunc::worthOf(const std::vector<RewardEntry>& items) {
    double worth = 0;
    for (const RewardEntry& item : items) worth += tonumber(fieldOf(item.id, "price")) * item.count.number();
    return worth;
}

// A slogan comes before the computed text. Without one, a pack that has no items, or whose gold
// and worth are both 0, gets an empty text.
std::string LibaoCommonFunc::getItemLangDes(const GiftPack& pack) {
    if (!pack.m_slogan.empty()) return getLang(pack.m_slogan);
    if (pack.item.empty()) return {};
    std::vector<RewardEntry> items;
    parseFunction(items, pack.item, R_GOODS);
    const double gold = tonumber(pack.gold_doller), worth = worthOf(items);
    return gold > 0 || worth > 0 ? getLang("9000032", gold, worth) : std::string();
}

void LibaoCommonFunc::showTimeLeft(Label& label, Node& clock, const std::string& time) {
    label.setString(time);
    const float clockWidth = clock.getContentSize().width * clock.getScaleX();
    // Puts the clock just left of a text that ends at the label's x. With the label at 200, 80
    // wide, and a clock 20 wide after scaling, its middle is at 200 - 80 - 10 = 110. The text must
    // be set first, as its width counts.
    clock.setPositionX(label.getPositionX() - label.getContentSize().width - clockWidth / 2);
}

// What is stored may be missing or no number, and then it is 1. The range isn't checked here;
// chosenOption does that.
int LibaoCommonFunc::getGroupIndexById(const std::string& packId) {
    double index = 1;
    return spellsNumber(KeyValueStore::text(optionKey(packId)), index) ? Value(index).integer() : 1;
}

int LibaoCommonFunc::setGroupIndexById(const std::string& packId, int index) {
    KeyValueStore::set(optionKey(packId), std::to_string(index));
    return index;
}

int LibaoCommonFunc::chosenOption(const GiftPack& pack) {
    const int index = getGroupIndexById(pack.id);
    const int count = pack.options ? static_cast<int>(pack.options->size()) : 0;
    // The stored choice may not fit the pack's options: 4 out of 3 falls back to 1. A pack without
    // options also gives 1.
    return index >= 1 && index <= count ? index : 1;
}
