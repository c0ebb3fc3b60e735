#include "engine/StandIns.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <optional>

#include "engine/Signs.h"

namespace {

using namespace painting;
using standIns::hasWord;

// The casts are needed because a plain char can be negative, for which the functions of cctype are
// undefined.
bool isLetter(char c) { return std::isalpha(static_cast<unsigned char>(c)) != 0; }
bool isSmall(char c) { return std::islower(static_cast<unsigned char>(c)) != 0; }
bool isCapital(char c) { return std::isupper(static_cast<unsigned char>(c)) != 0; }

/// Figures are drawn large.
constexpr int kFigurePixels = 256, kSignPixels = 64;

/// A plate with a rim: the common shape of panels, buttons and tiles.
std::unique_ptr<Texture> paintPlate(int size, float radius, Ink outline, Ink rim, float rimWidth, Ink top, Ink bottom,
                                    float shine) {
    return std::make_unique<Texture>(size, size, [=] {
        const float half = float(size) / 2;
        // The corner radius shrinks with the box, so that the layers run parallel, but stays at
        // least 1.
        const auto inset = [&](float by) { return roundBox(half - by, half - by, std::max(radius - by, 1.0f)); };
        Painter paint(size, outline);
        // Painted from the outside in, each layer covering the middle of the one before. With a
        // rimWidth of 1.5 the outline shows for 1.5 pixels, the rim for another 1.5, and the
        // filling begins 3 pixels from the edge.
        paint.shape(inset(0), outline).shape(inset(1.5f), rim).shape(inset(1.5f + rimWidth), top, bottom);
        if (shine > 0) {
            const float start = 2.5f + rimWidth;
            const auto lower = inset(start);
            // Leaves a strip 2.5 pixels high under the upper edge. For size 48 and rimWidth 1.5,
            // half is 24 and start is 4, so p.y runs from 17.5 to 20.
            paint.shape(both(lower, [=](Vec2 p) { return half - start - 2.5f - p.y; }), ink(0xffffff, shine));
        }
        return paint.done();
    });
}

/// What is laid around the chosen one.
std::unique_ptr<Texture> paintRim(int size, float radius, float width, Ink top, Ink bottom) {
    return std::make_unique<Texture>(size, size, [=] {
        const float half = float(size) / 2;
        const auto outer = roundBox(half, half, radius);
        // Distances are negative inside a shape, and the larger of the two cuts a hole. With width
        // 4, a point 2 pixels inside gives max(-2, -2) and is painted; one 10 pixels inside gives
        // max(-10, 6) and stays open.
        return Painter(size, top)
            .shape([=](Vec2 p) { return std::max(outer(p), -outer(p) - width); }, top, bottom)
            .done();
    });
}

// Picks tiles, inks, signs and faces where a name says nothing, so another formula would give
// those names other looks. Unlike std::hash it is spelled out here and doesn't vary with the
// library. The last line folds high bits into the low ones, which the remainders taken from it
// depend on.
std::size_t hashOf(std::string_view name) {
    std::size_t hash = 1469598103u;
    for (char c : name) hash = (hash ^ static_cast<unsigned char>(c)) * 1099511628211u;
    return hash ^ hash >> 23;
}

/// What a panel is for, by which it is told from what it lies on.
enum Role {
    // Roles index kPanels and are stored as the shade of a panel's recipe, so a new one needs its
    // row there at the same place.
    kDialog,
    kPage,
    kList,
    kPlate,
    kRow,
    kSlot,
    kTitle,
    kStrip,
    kTab,
    kChosenTab,
    kChosen,
    kPaper,
    kDarkTab,
    kRoleCount
};

bool isMarkOfChosen(std::string_view name) { return hasWord(name, {"glow", "select", "selected", "sel", "xuan"}); }
// A mark laid over a chosen tab is no tab itself: "tab_select" becomes the rim of kChosen, while
// "tab_chosen" is a tab and becomes kChosenTab.
bool isTab(std::string_view name) { return hasWord(name, {"tab", "tabs"}) && !isMarkOfChosen(name); }

Role roleOf(std::string_view name) {
    // What bears dark texts.
    const bool isPaper = hasWord(name, {"paper", "jlzy"});
    // Tabs are asked about before paper, since on paper the chosen one turns dark: "paper_tab" is
    // kPaper, "paper_tab_chosen" is kDarkTab.
    if (isTab(name)) {
        if (hasWord(name, {"chosen"})) return isPaper ? kDarkTab : kChosenTab;
        return isPaper ? kPaper : kTab;
    }
    if (isPaper) return kPaper;
    if (isMarkOfChosen(name)) return kChosen;
    if (hasWord(name, {"slot", "icon", "checkbox", "socket"})) return kSlot;
    if (hasWord(name, {"title", "biaoti"})) return kTitle;
    if (hasWord(name,
                {"text", "*textbg", "caption", "heading", "name", "word", "time", "count", "shengdian", "hongdai"}))
        return kStrip;
    // Stands before the list, so that "list_item_bg" is a row and not the list around it.
    if (hasWord(name, {"row", "cell", "item", "tile", "card"})) return kRow;
    if (hasWord(name, {"page", "background", "bottom"})) return kPage;
    if (hasWord(name, {"list"})) return kList;
    if (hasWord(name, {"dialog", "popup", "tip", "tips"})) return kDialog;
    return kPlate;
}

struct PanelLook {
    Ink top, bottom, rim;
    float shine = 0;  ///< of the upper edge, for what is raised
};

/// Dark, so that red and green texts stand out from them.
constexpr PanelLook kPanels[kRoleCount] = {
    /* kDialog */ {ink(0x3a2a1b), ink(0x2a1d15), ink(0xa9854a), 0.08f},
    /* kPage   */ {ink(0x2a1e17), ink(0x1a120e), ink(0x4a3826), 0},
    /* kList   */ {ink(0x140d0a), ink(0x1d1510), ink(0x4d3a27), 0},
    /* kPlate  */ {ink(0x3c2c22), ink(0x30231a), ink(0x74593a), 0.04f},
    /* kRow    */ {ink(0x4b3726), ink(0x3b2b1e), ink(0x86683f), 0.08f},
    /* kSlot   */ {ink(0x1c130e), ink(0x2e2118), ink(0x6b5233), 0},
    /* kTitle  */ {ink(0x74301f), ink(0x4d1f16), ink(0xb08746), 0.12f},
    /* kStrip  */ {ink(0x1f1610), ink(0x2b1f16), ink(0x54402a), 0},
    /* kTab    */ {ink(0x3a2a1f), ink(0x2a1e16), ink(0x6b5233), 0.04f},
    /* kChosenTab */ {ink(0xd29a40), ink(0x9a6a22), ink(0xffe0a0), 0.28f},
    /* kChosen */ {ink(0xffd98a), ink(0xe0a848), ink(0xfff0c0), 0},
    /* kPaper  */ {ink(0xe6d3aa), ink(0xd3bb8c), ink(0x8a6c3e), 0.10f},
    /* kDarkTab */ {ink(0x1f1610), ink(0x2b1f16), ink(0xffe0a0), 0},
};

enum class Tone { Amber, Green, Red, Blue, Violet, Grey };

// The first colour word in this order wins, whatever its place in the name. Short ones must stand
// alone: "btn_lv" is green, but the "lv" within "silver" doesn't count, as a small letter follows
// it.
Tone toneOf(std::string_view name, Tone otherwise) {
    if (hasWord(name, {"green", "lv", "lvse", "lvjiantou"})) return Tone::Green;
    if (hasWord(name, {"red", "hong", "hongse"})) return Tone::Red;
    if (hasWord(name, {"blue", "lan", "lanse"})) return Tone::Blue;
    if (hasWord(name, {"purple", "violet", "zi", "zise"})) return Tone::Violet;
    if (hasWord(name, {"gray", "grey", "hui", "huise"})) return Tone::Grey;
    if (hasWord(name, {"yellow", "amber", "huang"})) return Tone::Amber;
    return otherwise;
}

// Has no default, so that a compiler can warn of a tone without a colour; the return at the end
// serves values outside the enum.
Ink inkOf(Tone tone) {
    switch (tone) {
        case Tone::Amber: return ink(0xc68a35);
        case Tone::Green: return ink(0x64913c);
        case Tone::Red: return ink(0xb04a34);
        case Tone::Blue: return ink(0x4a7da0);
        case Tone::Violet: return ink(0x85609c);
        case Tone::Grey: return ink(0x85786a);
    }
    return ink(0xc68a35);
}

Sign buttonSign(std::string_view name) {
    // The star lets "cha" end a longer word, as in "btncha.png", while "chat" doesn't match
    // because a small letter follows.
    if (hasWord(name, {"close", "guanbi", "*cha"})) return Sign::Close;
    if (hasWord(name, {"add", "plus", "jiahao", "jia"})) return Sign::Plus;
    if (hasWord(name, {"sub", "minus", "jianhao", "jian"})) return Sign::Minus;
    if (hasWord(name, {"back", "return", "fanhui", "left"})) return Sign::Left;
    if (hasWord(name, {"right", "next"})) return Sign::Right;
    if (hasWord(name, {"info", "help", "tips"})) return Sign::Info;
    return Sign::None;
}

/// What signs are drawn with; each name keeps its own.
constexpr Ink kSignInks[] = {kParchment,    ink(0xffd257), ink(0xe6b98a), ink(0xf2cf5b), ink(0xd3dae2),
                             ink(0x8fe6e0), ink(0xffab98), ink(0xc9ec9f), ink(0xd9bdf5), ink(0xa9d2ff)};
// Indexes kSignInks, so both must keep the same order and length; kSignInkCount bounds the ink
// that iconRecipe picks by hash.
enum SignInk { kPale, kGolden, kWooden, kWheaten, kSteel, kMithril, kRose, kMint, kLilac, kSky, kSignInkCount };

/// What a name speaks of. Only what must be told apart at a glance has colours of its own.
struct Meaning {
    Sign sign = Sign::None;
    // An empty tone or sort is no error: iconRecipe fills it from a colour word where it looks for
    // one, or else from the hash of the name.
    std::optional<Tone> tone = {};
    std::optional<SignInk> sort = {};
};

/// Gems and other wares that name their colour have it, a gem its ground, too.
Meaning colored(std::string_view name, Sign sign) {
    struct Color {
        std::string_view word;
        Tone tone;
        SignInk ink;
    };
    constexpr Color kColors[] = {{"white", Tone::Grey, kPale},     {"grey", Tone::Grey, kSteel},
                                 {"green", Tone::Green, kMint},    {"blue", Tone::Blue, kSky},
                                 {"purple", Tone::Violet, kLilac}, {"red", Tone::Red, kRose},
                                 {"yellow", Tone::Amber, kGolden}, {"orange", Tone::Amber, kWooden}};
    for (const Color& color : kColors) {
        if (hasWord(name, {color.word})) return {sign, color.tone, color.ink};
    }
    return {sign};
}

/// Rocks lie side by side as prices.
std::optional<SignInk> rockOf(std::string_view name) {
    constexpr std::pair<std::string_view, SignInk> kRocks[] = {
        {"sandstone", kGolden}, {"carbite", kLilac}, {"marble", kPale}, {"granite", kRose}, {"limestone", kMint}};
    for (const auto& [word, ink] : kRocks) {
        if (hasWord(name, {word})) return ink;
    }
    return {};
}

/// Wares come before what they are made of: a gold chest is a chest.
Meaning meaningOf(std::string_view name) {
    // The first line that matches decides, and a word of more than three letters is also found
    // inside others. A new word therefore belongs before each line that would catch it by a part,
    // and after those that should outrank it.
    if (hasWord(name, {"add", "jia"})) return {Sign::Plus};
    if (hasWord(name, {"chest", "box", "baoxiang", "xiangzi", "xiang", "treasure"})) return {Sign::Chest};
    if (hasWord(name, {"pack", "packs", "gift", "libao", "bag", "reward"})) return {Sign::Pack};
    if (hasWord(name, {"infantry", "bubing", "sword", "weapon", "attack", "battle", "*war"})) return {Sign::Sword};
    if (hasWord(name, {"cavalry", "qibing", "horse", "march", "rider", "stable"})) return {Sign::Horse};
    if (hasWord(name, {"archer", "archers", "gongbing", "*bow"})) return {Sign::Bow};
    if (hasWord(name, {"siege", "wheel", "lucky", "cannon", "trebuchet"})) return {Sign::Wheel};
    if (hasWord(name, {"dragon"})) return {Sign::Dragon};
    if (hasWord(name, {"helmet", "crown"})) return {Sign::Helmet};
    if (hasWord(name, {"boots", "shoes"})) return {Sign::Boots};
    if (hasWord(name, {"greaves", "trousers"})) return {Sign::Legs};
    if (hasWord(name, {"ring"})) return {Sign::Ring};
    if (hasWord(name, {"armor", "armour", "hauberk", "equip"})) return {Sign::Armour};
    if (hasWord(name, {"flag", "banner", "zhanzheng"})) return {Sign::Flag};
    if (hasWord(name, {"hospital", "heal", "cure"})) return {Sign::Cross};
    // A skill is no kill.
    if (hasWord(name, {"monster", "boss", "barbarian", "skull"}) ||
        (hasWord(name, {"kill"}) && !hasWord(name, {"skill"})))
        return {Sign::Skull};
    if (hasWord(name, {"hammer", "forge", "smithy", "repair", "worker", "builder", "fazhan"})) return {Sign::Hammer};
    // Has to precede the castle, whose "tower" is also found in "watchtower".
    if (hasWord(name, {"scout", "watchtower", "*spy", "*eye"})) return {Sign::Eye};
    if (hasWord(name, {"search", "find"})) return {Sign::Lens};
    if (hasWord(name, {"flower"})) return {Sign::Flower};
    if (hasWord(name, {"egg", "eggs"})) return {Sign::Egg};
    if (hasWord(name, {"heart", "love", "zengsongliwu"})) return {Sign::Heart};
    // Has to precede the next line, whose "xingbiao" is also found in "xingbiao1"; only this one
    // fixes its colours.
    if (hasWord(name, {"xingji", "xingxing", "xingbiao1"})) return {Sign::Star, Tone::Amber, kGolden};
    if (hasWord(name, {"star", "vip", "xingbiao"})) return {Sign::Star};
    if (hasWord(name, {"sanchuhaoyou"})) return {Sign::Close};
    if (hasWord(name, {"hero", "head", "bust", "princess", "player", "woman", "portrait", "general", "king", "npc"}))
        return {Sign::Person};
    if (hasWord(name, {"shield", "army", "military", "barrack", "defense", "alliance", "soldier", "item500"}))
        return {Sign::Shield};
    if (hasWord(name, {"castle", "wall", "house", "building", "tower"})) return {Sign::Castle};
    if (hasWord(name, {"book", "exp", "skill", "jineng", "technology", "science", "academy"})) return {Sign::Book};
    if (hasWord(name, {"mail", "xiugaibizhu", "task", "quest", "chapter", "rename", "*map", "scroll"}))
        return {Sign::Scroll};
    if (hasWord(name, {"speed", "time", "clock", "shijian"})) return {Sign::Clock};
    if (hasWord(name, {"lock", "suo"})) return {Sign::Lock};
    if (hasWord(name, {"*key"})) return {Sign::Key};
    if (hasWord(name, {"power", "effect", "buff"})) return {Sign::Bolt};
    if (hasWord(name, {"stamina", "potion", "energy", "tili"})) return {Sign::Flask};
    if (hasWord(name, {"info", "help", "tips"})) return {Sign::Info};
    // Has to precede "stone" below, or "sandstone" and "limestone" would become gems.
    if (const auto sort = rockOf(name)) return {Sign::Rock, {}, sort};
    // Goods with both colours given here look alike under different names, as nothing is left to
    // the hash; a colour word in the name can still change the ground of a tile.
    if (hasWord(name, {"wood", "item400"})) return {Sign::Log, Tone::Red, kWooden};
    if (hasWord(name, {"food", "wheat", "grain", "bread", "item403"})) return {Sign::Wheat, Tone::Green, kWheaten};
    if (hasWord(name, {"iron", "item402"})) return {Sign::Ingot, Tone::Grey, kSteel};
    // "keystone" gets past "*key" above, since a small letter follows "key", and must be caught
    // here before "stone" makes it a gem.
    if (hasWord(name, {"ore", "charcoal", "keystone"})) return {Sign::Rock};
    if (hasWord(name, {"oak"})) return {Sign::Log};
    if (hasWord(name, {"silver", "steel"})) return {Sign::Ingot, Tone::Blue, kSky};
    if (hasWord(name, {"stone", "mithril", "item401"})) return {Sign::Gem, Tone::Blue, kMithril};
    if (hasWord(name, {"gold", "money", "jinbi", "item406"})) return {Sign::Coin, Tone::Amber, kGolden};
    if (hasWord(name, {"coin", "chip", "yinbi"})) return {Sign::Coin};
    if (hasWord(name, {"*gem", "diamond", "crystal", "zuanshi", "longjing", "jiejing"}))
        return colored(name, Sign::Gem);
    // Often only where the picture is seen.
    if (hasWord(name, {"city", "*cityskin"})) return {Sign::Castle};
    // No sign means that the name says nothing: recipeOf then paints a view, and iconRecipe picks
    // a sign by hash.
    return {};
}

// An item with such a word in its name stays an item.
bool isBadge(std::string_view name) { return hasWord(name, {"badge", "*dot", "hongdian"}) && !hasWord(name, {"item"}); }
bool isSpinner(std::string_view name) { return hasWord(name, {"loading", "spinner"}); }

Sign markSign(std::string_view name) {
    if (isBadge(name)) return Sign::Dot;
    if (isSpinner(name)) return Sign::Wheel;
    if (hasWord(name, {"tick", "gou", "duihao"})) return Sign::Tick;
    if (hasWord(name, {"restriction"})) return Sign::Lock;
    if (hasWord(name, {"wrong", "cuowu"})) return Sign::Close;
    if (hasWord(name, {"left", "zuo"})) return Sign::Left;
    if (hasWord(name, {"up", "shang", "lvjiantou"})) return Sign::Up;
    if (hasWord(name, {"down", "xia"})) return Sign::Down;
    // An arrow that names no direction points right.
    return Sign::Right;
}

// Tells the empty groove of a bar from its filling: "progress_bg" is painted dark, "progress" in
// its tone.
bool isTrack(std::string_view name) { return hasWord(name, {"*bg", "di", "kuang", "track", "back", "frame"}); }

/// What a look is painted from: names that agree in it share one.
struct Recipe {
    StandIn kind;
    Tone tone;
    Sign sign;
    // Its meaning depends on the kind: the Role of a panel, 1 for the groove of a bar and 0 for
    // its filling, the SignInk of an icon. For a picture 0 means a view on a plate, and a larger
    // number is a SignInk plus one.
    int shade;
    int face = 0;  ///< which of `kFaces` a person has

    // Makes the recipe a key of the map in lookOf. It compares each field, so whatever paint
    // depends on must be a field here, or different looks would be taken for the same.
    auto operator<=>(const Recipe&) const = default;
};

/// Drawn people, of whom everybody without a picture takes one.
constexpr std::string_view kFaces[] = {"bertrand", "corvin", "garrick", "hroth", "isaura",   "kestrel",
                                       "linnet",   "maude",  "oswin",   "pell",  "thessaly", "ysolde"};

// Mixes the hash once more and takes its upper 24 bits, so that the face doesn't simply follow
// from the remainders used for signs and tiles.
int faceOf(std::string_view name) { return int((hashOf(name) * 0x9E3779B97F4A7C15u >> 40) % std::size(kFaces)); }

/// Wares lie on whatever is behind them, such as the colour of their quality; the others stand on a tile.
bool isWare(std::string_view name, Sign sign) {
    return sign == Sign::Chest || hasWord(name, {"item", "goods", "xingji"}) || hasWord(name, {"ui"});
}

// Divides the hash differently for each choice, so that sign, ink and ground don't change in step.
// A hash of 1000 gives 1000 % 5 = 0, a coin; 1000 / 64 % 10 = 5, kMithril; and 1000 / 7 % 5 = 2, a
// red tile.
Recipe iconRecipe(std::string_view name, const Meaning& meaning) {
    constexpr Tone kTiles[] = {Tone::Amber, Tone::Green, Tone::Red, Tone::Blue, Tone::Violet};
    constexpr Sign kAny[] = {Sign::Coin, Sign::Gem, Sign::Star, Sign::Shield, Sign::Scroll};
    const std::size_t hash = hashOf(name);
    const Sign sign = meaning.sign == Sign::None ? kAny[hash % std::size(kAny)] : meaning.sign;
    const bool isLoose = isWare(name, sign);
    // A ware has no tile to carry the colour in its name, so the sign itself takes it.
    const std::optional<SignInk> named = isLoose && !meaning.sort ? colored(name, sign).sort : meaning.sort;
    const int sort = named ? *named : static_cast<int>(hash / 64 % kSignInkCount);
    // Stays 0 for everything but people, so that recipes differ only where the painting does.
    const int face = sign == Sign::Person ? faceOf(name) : 0;
    // One is added because shade 0 of a picture means a view; without it a kPale ware would be
    // painted as one. paint subtracts it again.
    if (isLoose) return {StandIn::Picture, Tone::Amber, sign, 1 + sort, face};
    return {StandIn::Icon, toneOf(name, meaning.tone.value_or(kTiles[hash / 7 % std::size(kTiles)])), sign, sort, face};
}

/// Ranks of heroes, whose names end with their number.
bool isRank(std::string_view name) { return hasWord(name, {"pingjie", "junjie"}); }

Recipe rankRecipe(std::string_view name) {
    constexpr Tone kRanks[] = {Tone::Green, Tone::Blue, Tone::Violet, Tone::Amber, Tone::Red};
    // The first digit from 1 to 5 counts: "pingjie3" takes kRanks[2], violet. A name without one
    // is grey.
    const std::size_t digit = name.find_first_of("12345");
    const Tone tone = digit == std::string_view::npos ? Tone::Grey : kRanks[name[digit] - '1'];
    return {StandIn::Icon, tone, hasWord(name, {"junjie"}) ? Sign::Shield : Sign::None, kGolden};
}

/// A picture whose name tells nothing is a view over the land, at an hour of its own.
Recipe viewRecipe(std::string_view name) {
    constexpr Tone kHours[] = {Tone::Amber, Tone::Green, Tone::Red, Tone::Blue, Tone::Violet};
    return {StandIn::Picture, toneOf(name, kHours[hashOf(name) / 7 % std::size(kHours)]), Sign::Hills, 0};
}

Recipe recipeOf(std::string_view name, StandIn kind) {
    // Comes before the switch, so that a rank looks the same whatever it is used for.
    if (isRank(name)) return rankRecipe(name);
    switch (kind) {
        case StandIn::Button:
            // A tab is painted as a panel even where it serves as a button, since only the panel
            // roles tell the chosen tab from the others.
            if (isTab(name)) return {StandIn::Panel, Tone::Amber, Sign::None, roleOf(name)};
            return {kind, toneOf(name, Tone::Amber), buttonSign(name), 0};
        case StandIn::Bar: return {kind, toneOf(name, Tone::Green), Sign::None, isTrack(name) ? 1 : 0};
        case StandIn::Icon: return iconRecipe(name, meaningOf(name));
        case StandIn::Panel: return {kind, Tone::Amber, Sign::None, roleOf(name)};
        case StandIn::Field: return {kind, Tone::Amber, Sign::None, 0};
        case StandIn::Person:
        case StandIn::Figure: return {kind, Tone::Amber, Sign::Person, 0, faceOf(name)};
        case StandIn::Mark: {
            const Sign sign = markSign(name);
            const bool isRed = sign == Sign::Close || sign == Sign::Dot;
            return {kind, toneOf(name, sign == Sign::Tick ? Tone::Green : isRed ? Tone::Red : Tone::Amber), sign, 0};
        }
        default: break;
    }
    // Pictures and names without a kind end here. One with a meaning is treated like an icon, and
    // so may get a tile though it was asked for as a picture.
    const Meaning meaning = meaningOf(name);
    return meaning.sign == Sign::None ? viewRecipe(name) : iconRecipe(name, meaning);
}

/// Heads come in two sizes, "g044.png" and "g044_middle.png": both show the same person.
std::string withoutSize(std::string_view name) {
    constexpr std::string_view kSize = "_middle.";
    std::string whole(name);
    // Erases one character less than it searched for, to keep the dot: "g044_middle.png" becomes
    // "g044.png". Both names then hash alike and get the same face.
    if (const std::size_t at = whole.find(kSize); at != std::string::npos) whole.erase(at, kSize.size() - 1);
    return whole;
}

// Owns the textures to which look holds plain pointers. They stay valid when a Painted is moved,
// as the textures themselves don't move. The sign is shared because a person's picture also
// belongs to its frame.
struct Painted {
    std::unique_ptr<Texture> shape;
    std::shared_ptr<Texture> sign;
    StandInLook look;
};

/// A head, or the whole person where there is room. Nothing without the art.
std::shared_ptr<Texture> pictureOfPerson(const Recipe& recipe) {
    const bool isWhole = recipe.kind == StandIn::Person || recipe.kind == StandIn::Figure;
    const std::string name = (isWhole ? "hero_body_" : "hero_head_") + std::string(kFaces[recipe.face]) + ".png";
    // The texture is null where there is no art, and paint then falls back to a drawn sign.
    return SpriteFrameCache::getInstance().get(name)->texture;
}

Painted paint(const Recipe& recipe) {
    const Ink tone = inkOf(recipe.tone);
    const Ink light = mix(tone, ink(0xfff0cc), 0.22f), deep = mix(tone, kOutline, 0.28f);
    Painted made;
    std::uint16_t border = 0;
    Ink signInk = kParchment;
    switch (recipe.kind) {
        case StandIn::Panel: {
            const PanelLook& panel = kPanels[recipe.shade];
            // The mark of the chosen is an open rim, so that what it surrounds stays visible.
            made.shape = recipe.shade == kChosen
                             ? paintRim(48, 11, 4, panel.top, panel.bottom)
                             : paintPlate(48, 11, kOutline, panel.rim, 1.5f, panel.top, panel.bottom, panel.shine);
            // The border, here and below, must cover the rounded corner, or the corner would be
            // stretched: radius 11 lies within 14, which leaves 48 - 28 = 20 pixels in the middle
            // to stretch.
            border = 14;
            break;
        }
        case StandIn::Button:
            made.shape = paintPlate(56, 13, kOutline, mix(light, kGold, 0.5f), 1.5f, light, deep, 0.28f);
            border = 17;
            made.look.signSize = 0.5f;
            break;
        case StandIn::Bar:
            made.shape = recipe.shade ? paintPlate(40, 19, kOutline, mix(kGold, kOutline, 0.55f), 1.5f, ink(0x241811),
                                                   ink(0x35261b), 0)
                                      : paintPlate(40, 19, deep, deep, 0, light, mix(tone, deep, 0.6f), 0);
            // Almost half of the 40 pixels, as the ends are nearly half circles; only 2 pixels in
            // the middle stretch.
            border = 19;
            break;
        case StandIn::Icon:
            made.shape = paintPlate(56, 10, kOutline, mix(kGold, tone, 0.3f), 2.5f, mix(tone, kOutline, 0.25f),
                                    mix(tone, kOutline, 0.6f), 0);
            border = 16;
            signInk = kSignInks[recipe.shade];
            made.look.signSize = 0.66f;
            break;
        case StandIn::Field:
            made.shape = paintPlate(40, 9, kOutline, mix(kGold, kOutline, 0.3f), 1.5f, mix(kParchment, kGold, 0.12f),
                                    kParchment, 0);
            border = 12;
            break;
        case StandIn::Mark:
        case StandIn::Person:
        case StandIn::Figure:
            // These kinds get no plate. shape stays null, drawShape draws nothing, and the sign
            // fills the area as far as its proportions allow.
            signInk = recipe.kind == StandIn::Mark ? tone : mix(kGold, kOutline, 0.25f);
            if (recipe.sign == Sign::Dot && recipe.tone == Tone::Red) signInk = ink(0xe03a2c);
            made.look.signSize = 1;
            break;
        default:
            if (recipe.shade > 0) {
                // A ware: undoes the one added in iconRecipe and leaves out the plate, so that the
                // ground behind it shows.
                signInk = kSignInks[recipe.shade - 1];
                made.look.signSize = 0.94f;
                break;
            }
            made.shape = paintPlate(48, 8, kOutline, mix(kGold, kOutline, 0.4f), 1.5f, mix(tone, kParchment, 0.55f),
                                    mix(tone, kParchment, 0.1f), 0);
            border = 11;
            signInk = mix(tone, kOutline, 0.6f);
            made.look.signSize = 0.78f;
            break;
    }
    const bool isWhole = recipe.kind == StandIn::Person || recipe.kind == StandIn::Figure;
    if (recipe.sign == Sign::Person) made.sign = pictureOfPerson(recipe);
    // Only art of a person has set a sign by now. It is drawn larger than a sign would be: on an
    // icon 0.66 becomes 0.86, while the 0.94 of a ware stays.
    if (made.sign) made.look.signSize = std::max(made.look.signSize, 0.86f);
    else if (recipe.sign != Sign::None)
        made.sign = paintSign(recipe.sign, signInk, isWhole ? kFigurePixels : kSignPixels);
    made.look.pointsAside = recipe.sign == Sign::Left || recipe.sign == Sign::Right;
    // The pointers are taken last, when shape and sign no longer change.
    made.look.shape = made.shape.get();
    made.look.insets = {border, border, border, border};
    made.look.sign = made.sign.get();
    return made;
}

}  // namespace

namespace standIns {

// Finds any of the words in a name of mixed case; the words themselves must be lower case and not
// empty. Words of up to three letters have to start where a word of the name starts, unless a star
// leads them; longer ones may start anywhere. Words of up to four letters must not be followed by
// a small letter; longer ones may, so "card" isn't found in "cardinal", but "arrow" is in
// "arrows".
bool hasWord(std::string_view name, std::initializer_list<std::string_view> words) {
    for (std::string_view word : words) {
        const bool anywhere = word.front() == '*' || word.size() > 3;
        if (word.front() == '*') word.remove_prefix(1);
        // Adds instead of subtracting, since name.size() - word.size() would wrap around for a
        // name shorter than the word.
        for (std::size_t at = 0; at + word.size() <= name.size(); ++at) {
            const bool same = std::equal(word.begin(), word.end(), name.begin() + at, [](char a, char b) {
                return a == std::tolower(static_cast<unsigned char>(b));
            });
            // Goes on after a place that fails, since the word may stand properly further on.
            if (!same) continue;
            const std::size_t end = at + word.size();
            const bool ends = end == name.size() || !isSmall(name[end]) || word.size() > 4;
            // A capital after a small letter also starts a word: "tab" is found in "myTabBar", but
            // not in "stable".
            const bool starts = at == 0 || !isLetter(name[at - 1]) || (isCapital(name[at]) && isSmall(name[at - 1]));
            if (ends && (starts || anywhere)) return true;
        }
    }
    return false;
}

StandIn kindOf(std::string_view name) {
    // Asked first, so that "badge_bg" is a mark and not a panel. In the same way tabs, buttons and
    // bars come before "*bg": "progress_bg" is a bar, whose groove isTrack then recognises.
    if (isBadge(name) || isSpinner(name)) return StandIn::Mark;
    if (isRank(name)) return StandIn::Icon;
    if (isTab(name) || hasWord(name, {"*btn", "*bnt", "but", "button", "anniu"})) return StandIn::Button;
    if (hasWord(name, {"*bar", "jindu", "progress", "tiao"})) return StandIn::Bar;
    if (hasWord(name, {"bust", "npc", "woman"})) return StandIn::Person;
    if (hasWord(name, {"body"})) return StandIn::Figure;
    if (hasWord(name, {"*bg", "di", "frame", "kuang", "panel", "board", "background"})) return StandIn::Panel;
    if (hasWord(name, {"arrow", "jiantou", "tick", "gou", "duihao", "wrong", "cuowu", "restriction"}))
        return StandIn::Mark;
    if (hasWord(name, {"icon", "item", "logo", "ui", "tubiao", "xiang"})) return StandIn::Icon;
    return StandIn::Picture;
}

Size sizeOf(std::string_view name, StandIn kind) {
    // Strips and frames that screens show as large as their art.
    static constexpr std::pair<std::string_view, Size> kStrips[] = {{"name_bg.png", {260, 30}},
                                                                    {"kuang_eff.png", {360, 57}},
                                                                    {"carnivaltextbg.png", {88, 22}},
                                                                    {"Recharge_hongdai.png", {88, 22}},
                                                                    {"shengdianBoard_03.png", {60, 22}}};
    // Compares the whole name, with its ending and in its exact case, unlike the word search used
    // elsewhere.
    const auto strip = std::ranges::find(kStrips, name, &std::pair<std::string_view, Size>::first);
    if (strip != std::end(kStrips)) return strip->second;
    // The frame around an icon is as square as the icon.
    if (kind == StandIn::Panel && hasWord(name, {"icon"}) && hasWord(name, {"kuang"})) kind = StandIn::Icon;
    switch (kind) {
        case StandIn::Panel: return {300, 200};
        case StandIn::Button: return {160, 60};
        case StandIn::Bar: return {300, 24};
        case StandIn::Icon: return {80, 80};
        case StandIn::Field: return {300, 60};
        case StandIn::Mark: return {40, 40};
        case StandIn::Person: return {260, 340};
        case StandIn::Figure: return {500, 700};
        default: return {120, 120};
    }
}

const StandInLook& lookOf(std::string_view name, StandIn kind) {
    // Never freed, and a std::map doesn't move its entries when it grows; both are needed because
    // frames keep pointers to the looks.
    static auto& painted = *new std::map<Recipe, Painted>;
    const Recipe recipe = recipeOf(withoutSize(name), kind);
    auto found = painted.find(recipe);
    // Painting happens only for the first name that leads to a recipe; later ones get the same
    // entry.
    if (found == painted.end()) found = painted.emplace(recipe, paint(recipe)).first;
    return found->second.look;
}

const Texture& glow() {
    static const Texture& texture = [&]() -> const Texture& {
        constexpr int kSize = 64;
        std::vector<std::uint8_t> rgba;
        for (int y = 0; y < kSize; ++y) {
            for (int x = 0; x < kSize; ++x) {
                // Distance from the centre in radii, measured at the middle of each pixel; the
                // corners lie beyond 1 and get no light.
                const float away = std::hypot(float(x) + 0.5f - kSize / 2, float(y) + 0.5f - kSize / 2) / (kSize / 2);
                const float light = std::max(0.0f, 1 - away);
                // The colour is the same throughout and only the opacity falls, smoothly at both
                // ends: half way out light is 0.5, and 255 * 0.25 * 2 gives 127.
                rgba.insert(rgba.end(), {255, 222, 150, std::uint8_t(255 * light * light * (3 - 2 * light))});
            }
        }
        return *new Texture(kSize, kSize, std::move(rgba));
    }();
    return texture;
}

const Texture& figure() {
    // Released from its owner, so that the reference stays valid until the program ends.
    static const Texture& texture = *paintSign(Sign::Person, ink(0xb99a6b), kFigurePixels).release();
    return texture;
}

}  // namespace standIns
