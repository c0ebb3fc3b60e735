/*
 * Turns layout XML into a flat Document of elements, attributes, hooks, scopes and timelines, and
 * collects mistakes as messages with file and line instead of stopping at the first. Library maps
 * layout names to paths, and its read() lets a new Reader walk the file depth first; a sub-layout
 * is opened where its tag stands and adds to the same lists. An element's attributes pass through
 * parameter filling, the rule table and readValue before they are stored. Checks that need the
 * whole tree wait for finish(). Texts go through keepText, because the Document holds views that
 * outlive the XML.
 */
#include "engine/LayoutSchema.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <fstream>
#include <pugixml.hpp>
#include <unordered_set>

#include "engine/Colors.h"

namespace layout {
namespace {

// Rows stand in the order of Kind: ruleOf indexes the table by kind, and readElements turns a
// row's position back into one. A new kind needs its row at the same place as its enumerator.
constexpr KindRule kKinds[] = {
    {"panel", "Node", "engine/Node.h"},
    {"layer", "Layer", "engine/Node.h"},
    {"fill", "LayerColor", "engine/Node.h"},
    {"sprite", "Sprite", "engine/Sprite.h"},
    {"frame", "Scale9Sprite", "engine/Sprite.h"},
    {"bar", "ProgressBar", "engine/Sprite.h"},
    {"label", "Label", "engine/Label.h"},
    {"rich", "RichText", "engine/Label.h"},
    {"marquee", "Marquee", "engine/Label.h"},
    {"button", "Button", "engine/Control.h"},
    {"slider", "Slider", "engine/Control.h"},
    {"edit", "EditBox", "engine/Control.h"},
    {"scroll", "ScrollView", "engine/ScrollView.h"},
    {"table", "TableView", "engine/ScrollView.h"},
    {"particle", "Node", "engine/Node.h"},
    {"spine", "Node", "engine/Node.h"},
    {"model", "ModelNode", "engine/Effects.h"},
};

// How an attribute's text is read, and so which fields of Attribute readValue fills: single
// numbers go to x.points, flags, colours, choices and events to bits, places and sizes to x and y.
enum class Type : std::uint8_t {
    Name,
    Names,
    Text,
    Number,
    Whole,
    Flag,
    Point,
    Area,
    Pair,
    Insets,
    Color,
    Choice,
    Events,
    Place
};

// One bit per kind, so that a rule can name several kinds in one word. It holds only while Kind
// has at most 32 values.
constexpr std::uint32_t of(std::initializer_list<Kind> kinds) {
    std::uint32_t bits = 0;
    for (Kind kind : kinds) bits |= 1u << static_cast<int>(kind);
    return bits;
}

// All bits set, so kinds added later are covered too.
constexpr std::uint32_t kAll = ~0u;
constexpr std::uint32_t kTexts = of({Kind::Label, Kind::RichText, Kind::Marquee, Kind::Button});
constexpr std::uint32_t kWritten = kTexts | of({Kind::EditBox});
constexpr std::uint32_t kControls = of({Kind::Button, Kind::Slider, Kind::EditBox});
constexpr std::uint32_t kLists = of({Kind::Scroll, Kind::Table});
constexpr std::uint32_t kButton = of({Kind::Button});
constexpr std::uint32_t kEdit = of({Kind::EditBox});
constexpr std::uint32_t kSlider = of({Kind::Slider});

// One row of the attribute table. The choices are words with spaces between them, and a word's
// position among them is what gets stored, so reordering them changes the stored values.
struct AttributeRule {
    std::string_view name;
    Key key;
    Type type;
    std::uint32_t kinds = kAll;
    std::string_view choices = {};
};

/// These hold no other elements: a fill would colour them, a table makes its cells itself.
constexpr std::uint32_t kLeaves = of({Kind::Fill, Kind::Bar, Kind::Label, Kind::RichText, Kind::Marquee, Kind::Slider,
                                      Kind::EditBox, Kind::Table, Kind::Model});

// A word's position is its bit in the stored mask: down is 1 << 0, up is 1 << 5 and change is 1 <<
// 8.
constexpr std::string_view kEvents = "down dragInside dragOutside dragEnter dragExit up upOutside cancel change";

// A name may have several rows when their kinds differ: loop gives Key::Repeat for a particle and
// Key::Loop for a model. Rows without kinds suit every element.
constexpr AttributeRule kAttributes[] = {
    {"id", Key::Id, Type::Name},
    {"at", Key::At, Type::Point},
    {"size", Key::Size, Type::Area},
    {"anchor", Key::Anchor, Type::Pair},
    {"scale", Key::Scale, Type::Pair},
    {"rotation", Key::Rotation, Type::Number},
    {"z", Key::Z, Type::Whole},
    {"tag", Key::Tag, Type::Whole},
    {"color", Key::Color, Type::Color},
    {"opacity", Key::Opacity, Type::Whole},
    {"visible", Key::Visible, Type::Flag},
    {"clip", Key::Clip, Type::Flag},
    {"group", Key::Group, Type::Text},
    {"document", Key::Document, Type::Flag},
    {"slot", Key::Slot, Type::Flag},
    {"frame", Key::Frame, Type::Text,
     of({Kind::Sprite, Kind::Frame, Kind::Bar, Kind::Button, Kind::Slider, Kind::EditBox})},
    {"flip", Key::FlipX, Type::Flag, of({Kind::Sprite})},
    {"insets", Key::Insets, Type::Insets, of({Kind::Frame})},
    {"text", Key::Text, Type::Text, kTexts},
    {"string", Key::String, Type::Text, kWritten},
    {"font", Key::Font, Type::Number, kWritten},
    {"face", Key::Face, Type::Text, of({Kind::Label})},
    {"align", Key::Align, Type::Choice, of({Kind::Label}), "left center right"},
    {"valign", Key::VAlign, Type::Choice, of({Kind::Label}), "top center bottom"},
    {"shrink", Key::Shrink, Type::Flag, of({Kind::Label})},
    {"outline", Key::Outline, Type::Color, of({Kind::Label})},
    {"pressed", Key::Pressed, Type::Text, kButton},
    {"disabled", Key::Disabled, Type::Text, kButton},
    {"selected", Key::Selected, Type::Text, kButton},
    {"textColor", Key::TextColor, Type::Color, kButton | kEdit},
    {"disabledColor", Key::DisabledColor, Type::Color, kButton},
    {"zoom", Key::Zoom, Type::Flag, kButton},
    {"enabled", Key::Enabled, Type::Flag, kControls},
    {"click", Key::Click, Type::Name, kControls},
    {"change", Key::Change, Type::Name, kSlider | kEdit},
    {"events", Key::Events, Type::Events, kControls, kEvents},
    {"show", Key::Show, Type::Names, kButton},
    {"hide", Key::Hide, Type::Names, kButton},
    {"enable", Key::Enable, Type::Names, kButton},
    {"disable", Key::Disable, Type::Names, kButton},
    {"touchOn", Key::TouchOn, Type::Names, kButton},
    {"touchOff", Key::TouchOff, Type::Names, kButton},
    {"move", Key::Move, Type::Place, kButton},
    {"start", Key::Start, Type::Text, kButton},
    {"min", Key::Min, Type::Number, kSlider},
    {"max", Key::Max, Type::Number, kSlider},
    {"step", Key::Step, Type::Number, kSlider},
    {"value", Key::Value, Type::Number, kSlider | of({Kind::Bar})},
    {"thumb", Key::Thumb, Type::Text, kSlider},
    {"progress", Key::Progress, Type::Text, kSlider},
    {"hint", Key::Hint, Type::Text, kEdit},
    {"hintString", Key::HintString, Type::Text, kEdit},
    {"input", Key::Input, Type::Choice, kEdit, "any number password email"},
    {"limit", Key::Limit, Type::Whole, kEdit},
    {"multiline", Key::MultiLine, Type::Flag, kEdit},
    {"direction", Key::Direction, Type::Choice, kLists, "horizontal vertical both"},
    {"bounce", Key::Bounce, Type::Flag, kLists},
    {"content", Key::Content, Type::Area, of({Kind::Scroll})},
    {"cell", Key::Cell, Type::Text, of({Kind::Table})},
    {"preview", Key::Preview, Type::Whole, of({Kind::Table})},
    {"effect", Key::Effect, Type::Text, of({Kind::Particle})},
    {"loop", Key::Repeat, Type::Flag, of({Kind::Particle})},
    {"loop", Key::Loop, Type::Flag, of({Kind::Model})},
    {"json", Key::Json, Type::Text, of({Kind::Spine})},
    {"atlas", Key::Atlas, Type::Text, of({Kind::Spine})},
    {"animation", Key::Animation, Type::Text, of({Kind::Spine})},
    {"model", Key::Model, Type::Text, of({Kind::Model})},
    {"action", Key::Action, Type::Text, of({Kind::Model})},
};

/// What a binding has besides the members of its layout.
constexpr std::string_view kReserved[] = {"owner", "nodeccb", "mAnimationManager", "create", "initLang", "startGroup"};

// Shifts the kind's bit down to the lowest place and tests it there; the shift binds tighter than
// the &.
bool suits(const AttributeRule& rule, Kind kind) { return rule.kinds >> static_cast<int>(kind) & 1; }

/// The attribute as that kind has it, else as another one does, else nothing.
const AttributeRule* findRule(std::string_view name, Kind kind) {
    // Remembers a row of the right name but for other kinds, so that addElement can tell an
    // attribute that is unknown from one that this element doesn't have.
    const AttributeRule* other = nullptr;
    for (const AttributeRule& rule : kAttributes) {
        if (rule.name != name) continue;
        if (suits(rule, kind)) return &rule;
        other = &rule;
    }
    return other;
}

// Compares ASCII ranges by hand, so the locale has no say and letters beyond ASCII are refused. An
// empty text is no name, and a digit can't come first.
bool isName(std::string_view text) {
    const auto letter = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_'; };
    return !text.empty() && letter(text[0]) &&
           std::all_of(text.begin(), text.end(), [&](char c) { return letter(c) || (c >= '0' && c <= '9'); });
}

// Splits at spaces only, and runs of them give no empty words. The results are views into the
// given text and last no longer than its characters do.
std::vector<std::string_view> words(std::string_view text) {
    std::vector<std::string_view> result;
    while (true) {
        const auto begin = text.find_first_not_of(' ');
        if (begin == text.npos) return result;
        // Behind the last word find gives npos, which min turns into the end of the text.
        const auto end = std::min(text.find(' ', begin), text.size());
        result.push_back(text.substr(begin, end - begin));
        text.remove_prefix(end);
    }
}

// The word's position among the choices, or -1. With "left center right", center gives 1.
int indexOf(std::string_view choices, std::string_view word) {
    const auto all = words(choices);
    const auto found = std::find(all.begin(), all.end(), word);
    return found == all.end() ? -1 : static_cast<int>(found - all.begin());
}

/// Takes a number off the front of `text`.
bool takeNumber(std::string_view& text, float& number) {
    // from_chars takes no leading plus, so it is stepped over here. The check for a minus behind
    // it keeps "+-5" from being read as -5.
    const bool plus = text.starts_with('+');
    const char* begin = text.data() + plus;
    const auto [end, error] = std::from_chars(begin, text.data() + text.size(), number);
    // from_chars also reads inf and nan, which no layout value may be. On failure the text stays
    // as it was, since the prefix is removed only afterwards.
    if (error != std::errc() || !std::isfinite(number) || (plus && *begin == '-')) return false;
    text.remove_prefix(static_cast<std::size_t>(end - text.data()));
    return true;
}

// Unlike takeNumber, it wants the whole text to be the number: "12px" fails because "px" is left
// over.
bool readNumber(std::string_view text, float& number) { return takeNumber(text, number) && text.empty(); }

// A length is a share of the area plus points: "40" gives {0, 40}, "50%" gives {0.5, 0} and
// "50%-10" gives {0.5, -10}. What follows the length stays in the text for the caller.
bool takeLength(std::string_view& text, Length& length) {
    float number = 0;
    if (!takeNumber(text, number)) return false;
    if (!text.starts_with('%')) {
        length = {0, number};
        return true;
    }
    text.remove_prefix(1);
    length = {number / 100, 0};
    // Without a sign behind the percent the length is over, and what comes next is the caller's
    // separator. With a sign a number has to follow.
    return !(text.starts_with('+') || text.starts_with('-')) || takeNumber(text, length.points);
}

// Reads two lengths and nothing behind them. "100%-40x300" with the separator x gives {1, -40} and
// {0, 300}.
bool readLengths(std::string_view text, char separator, Length& x, Length& y) {
    if (!takeLength(text, x) || !text.starts_with(separator)) return false;
    text.remove_prefix(1);
    return takeLength(text, y) && text.empty();
}

// Packs a colour as red, green, blue and opacity from the highest byte down. Named colours are
// tried first and are fully opaque.
bool readColor(std::string_view text, std::uint32_t& color) {
    for (const colors::Named& named : colors::kNamed) {
        if (text != named.name) continue;
        const Color3 found = named.color;
        color = std::uint32_t(found.r) << 24 | std::uint32_t(found.g) << 16 | std::uint32_t(found.b) << 8 | 0xff;
        return true;
    }
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return false;
    // The end is compared below because from_chars stops at the first character that is no hex
    // digit and still reports success.
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), color, 16);
    // Six digits leave the opacity out, so they move up a byte and get full opacity: #ffcc00
    // becomes 0xffcc00ff. Eight digits already hold it.
    if (text.size() == 7) color = color << 8 | 0xff;
    return error == std::errc() && end == text.data() + text.size();
}

/// Reads `text` into `value`; answers what was expected instead when it can't be read.
std::string_view readValue(const AttributeRule& rule, std::string_view text, Attribute& value) {
    value.key = rule.key;
    // Kept for every type, not just for texts: the view handed in may point into a string that is
    // gone before the Document is.
    value.text = keepText(text);
    switch (rule.type) {
        case Type::Text: return {};
        case Type::Name: return isName(text) ? "" : "a name of letters, digits and _";
        case Type::Names: {
            // The names stay together in value.text; addSuffix and addElement split them again. An
            // empty list passes.
            const auto names = words(text);
            return std::all_of(names.begin(), names.end(), isName) ? "" : "names with spaces between them";
        }
        case Type::Number: return readNumber(text, value.x.points) ? "" : "a number";
        case Type::Whole:
            // Whole numbers are read as floats too, so 3.0 is taken and 3.5 is not. The limit
            // keeps the value well within what an int can hold.
            return readNumber(text, value.x.points) && value.x.points == std::trunc(value.x.points) &&
                           std::fabs(value.x.points) < 1e9f
                       ? ""
                       : "a whole number";
        case Type::Flag: value.bits = text == "yes"; return text == "yes" || text == "no" ? "" : "yes or no";
        case Type::Point:
            // The same as writing 50%,50%.
            if (text == "center") {
                value.x = value.y = {0.5f, 0};
                return {};
            }
            return readLengths(text, ',', value.x, value.y) ? "" : "center or a point such as 40,50%-10";
        case Type::Area: return readLengths(text, 'x', value.x, value.y) ? "" : "a size such as 100%-40x300";
        case Type::Pair:
            // One number serves both axes: a scale of 2 gives 2 and 2. Two numbers with a comma
            // give one each, and shares of an area are refused because a pair is no length.
            if (readNumber(text, value.x.points)) {
                value.y = value.x;
                return {};
            }
            return readLengths(text, ',', value.x, value.y) && value.x.share == 0 && value.y.share == 0
                       ? ""
                       : "a number, or two with a comma";
        // The four borders use the fields of two lengths: left and top are share and points of x,
        // right and bottom are share and points of y. So share is no share here.
        case Type::Insets: {
            float sides[4];
            int count = 0;
            bool good = true;
            while (good && count < 4) {
                good = takeNumber(text, sides[count++]);
                // The text ends behind the last number. For "4" that is after one round, and the 4
                // then goes to all four sides; "1,2,3,4" takes four rounds.
                if (text.empty()) break;
                good = good && text.starts_with(',');
                if (good) text.remove_prefix(1);
            }
            if (count == 1) sides[1] = sides[2] = sides[3] = sides[0];
            value.x = {sides[0], sides[1]};
            value.y = {sides[2], sides[3]};
            return good && text.empty() && (count == 1 || count == 4) ? "" : "one border, or left,top,right,bottom";
        }
        case Type::Color: return readColor(text, value.bits) ? "" : "a colour such as muted, #ffcc00 or #00000080";
        case Type::Choice: {
            const int index = indexOf(rule.choices, text);
            // An unknown word stores 0 only to keep the cast in range; the caller learns of it
            // from the answer, which lists the words that would do.
            value.bits = static_cast<std::uint32_t>(std::max(index, 0));
            return index >= 0 ? "" : rule.choices;
        }
        case Type::Events:
            for (std::string_view word : words(text)) {
                const int index = indexOf(rule.choices, word);
                if (index < 0) return rule.choices;
                // Each word sets its bit, so order and repeats don't matter: "down up" gives 1 |
                // 32 = 33.
                value.bits |= 1u << index;
            }
            // An empty list would listen to nothing and counts as a mistake.
            return value.bits ? "" : rule.choices;
        case Type::Place: {
            const auto parts = words(text);
            // Only the member's name stays as the text, so that the suffix and the check for
            // missing members treat it like any other name. "m_box 40,20" leaves m_box, with {0,
            // 40} and {0, 20} as the point.
            if (parts.size() == 2) value.text = keepText(parts[0]);
            return parts.size() == 2 && isName(parts[0]) && readLengths(parts[1], ',', value.x, value.y)
                       ? ""
                       : "a member and a point such as m_box 40,20";
        }
    }
    return {};
}

/// What a tablet shows larger with its page, and may have a value of its own there: "610x145|1476x290".
bool isMeasure(Key key) {
    return key == Key::Size || key == Key::At || key == Key::Font || key == Key::Scale || key == Key::Content;
}

/// One file while it is read: what it was given by the layout that holds it.
struct Source {
    std::string name;
    std::string file;
    // Kept beside the parsed XML, because line numbers are counted in it and readSubLayout
    // searches it for the parameters that the layout uses.
    std::string text;
    pugi::xml_document xml;
    // What the holding layout passed in, by parameter name. They are already filled in with that
    // layout's own parameters.
    std::map<std::string, std::string> parameters;
    // Put behind the member names written in this file, so that one layout can stand several times
    // in a document without its ids clashing.
    std::string suffix;
    // This file's index in the Document's scopes; its elements and timelines are filed under it.
    std::int32_t scope = 0;
    // The element that takes the children written inside this layout's tag; while it is -1 they go
    // to the root.
    std::int32_t slot = -1;
    // The layout that holds this one, null for the outermost. It points to a Source further up the
    // call stack, so it is good only while that one is being read.
    const Source* outer = nullptr;
    /// Where its element stands there.
    std::ptrdiff_t place = 0;
};

// An attribute together with the file in which it was written. That file, not the element's,
// decides which parameters and which suffix apply, which matters when a sub-layout's tag overrides
// its root.
struct Given {
    const Source* source;
    pugi::xml_attribute attribute;
};

// Reads one document and is then done: ids_ and references_ collect over the layout and its
// sub-layouts, so that names are checked across all of them.
class Reader {
public:
    Reader(const Library& library, Document& out) : library_(library), out_(out) {}

    void readAll(std::string_view name) {
        Source source;
        if (!open(source, name)) return;
        source.scope = 0;
        readRoot(source, -1, {});
        // References may name members that stand further down or in another sub-layout, so they
        // can only be checked once everything has been read.
        finish();
    }

private:
    void fail(const Source& source, std::ptrdiff_t offset, const std::string& what) {
        // Only notes the mistake. The callers decide whether to skip the attribute, the element or
        // the file, so one run can show many mistakes.
        out_.errors.push_back(source.file + ":" + std::to_string(lineOf(source, offset)) + ": error: " + what);
    }

    bool open(Source& source, std::string_view name) {
        source.name = name;
        // The name has to be in the library, as the result of find isn't checked here.
        // Library::read and readSubLayout both look before they call.
        source.file = library_.files().find(name)->second;
        std::ifstream stream(source.file, std::ios::binary);
        source.text.assign(std::istreambuf_iterator<char>(stream), {});
        const auto result =
            source.xml.load_buffer(source.text.data(), source.text.size(), pugi::parse_default, pugi::encoding_utf8);
        // Reading through buffer iterators doesn't change the stream's state, so a bad stream here
        // means that the file didn't open. The parser would then merely complain about an empty
        // text.
        if (!stream || !result) {
            fail(source, result.offset, stream ? result.description() : "the file can't be read");
            return false;
        }
        if (source.xml.document_element().name() != std::string_view("layout")) {
            fail(source, 0, "a layout file holds one <layout> element");
            return false;
        }
        return true;
    }

    /// The value with its `{name}` and `{name=default}` filled in; nothing when one has neither value nor default.
    /// `isGiven` tells whether the layout around this one has a part in it.
    std::optional<std::string> fill(const Source& source, std::string_view text, bool* isGiven = nullptr) {
        // With 40 given for w, "{w=10},{h=20}" becomes "40,20": a given value wins over the
        // default.
        std::string result;
        while (true) {
            const auto open = text.find('{');
            const auto close = open == text.npos ? text.npos : text.find('}', open);
            // A brace that is never closed is plain text, and so is all that follows it.
            if (close == text.npos) return result.append(text);
            const std::string_view inner = text.substr(open + 1, close - open - 1);
            const std::string_view name = inner.substr(0, inner.find('='));
            result.append(text.substr(0, open));
            if (!isName(name)) {
                // Braces around something that is no name stay in the text as they are.
                result.append(text.substr(open, close - open + 1));
            } else if (const auto given = source.parameters.find(std::string(name)); given != source.parameters.end()) {
                // Goes straight to the result and isn't searched again, so braces inside a given
                // value are not filled in.
                result.append(given->second);
                if (isGiven) *isGiven = true;
            } else if (name.size() < inner.size()) {
                // Steps over the name and its =. An empty default, as in {w=}, counts as a default
                // and gives an empty text.
                result.append(inner.substr(name.size() + 1));
            } else {
                return std::nullopt;
            }
            text.remove_prefix(close + 1);
        }
    }

    std::int32_t addElement(Kind kind, std::int32_t parent, Source& source, pugi::xml_node node,
                            const std::vector<Given>& given) {
        // The element is added only at the end, but nothing else adds one in between, so this is
        // its index. A parent therefore stands before its children.
        const auto index = static_cast<std::int32_t>(out_.elements.size());
        std::vector<Attribute> attributes;
        std::string_view id;
        Given idGiven{};
        for (const Given& one : given) {
            const std::string_view name = one.attribute.name();
            std::ptrdiff_t offset = offsetOf(*one.source, one.attribute, node);
            const AttributeRule* rule = findRule(name, kind);
            if (!rule) {
                fail(*one.source, offset, "unknown attribute " + std::string(name));
                continue;
            }
            if (!suits(*rule, kind)) {
                fail(*one.source, offset,
                     "<" + std::string(ruleOf(kind).element) + "> has no attribute " + std::string(name));
                continue;
            }
            bool isGiven = false;
            auto text = fill(*one.source, one.attribute.value(), &isGiven);
            // A parameter with neither value nor default drops the whole attribute, as if it had
            // not been written. That is how a layout offers an optional attribute, and it is no
            // mistake.
            if (!text) continue;
            // A wrong value is the mistake of who gives it.
            const Source& giver = isGiven ? *one.source->outer : *one.source;
            // Parameters come only from readSubLayout, which sets outer and place first, so both
            // are there when isGiven is true. The message then points at the sub-layout's tag.
            if (isGiven) offset = one.source->place;
            std::optional<Attribute> onTablet;
            // For size="610x145|1476x290" the tablet's value is read from behind the bar and the
            // text is cut to 610x145. For attributes that are no measure the bar is part of the
            // value.
            if (const auto bar = text->find('|'); bar != std::string::npos && isMeasure(rule->key)) {
                onTablet.emplace().onTablet = true;
                if (const auto expected = readValue(*rule, std::string_view(*text).substr(bar + 1), *onTablet);
                    !expected.empty())
                    fail(giver, offset, std::string(name) + "=\"" + *text + "\" has no such value for tablets");
                text->erase(bar);
            }
            Attribute value;
            const std::string_view expected = readValue(*rule, *text, value);
            if (!expected.empty()) {
                fail(giver, offset, std::string(name) + "=\"" + *text + "\" is not " + std::string(expected));
                continue;
            }
            // Has to come before the references and the id are noted, or a member m_ok under the
            // suffix _2 would be declared as m_ok_2 but looked up as m_ok.
            if (!one.source->suffix.empty()) addSuffix(*rule, one.source->suffix, value);
            if (rule->type == Type::Names || rule->type == Type::Place) {
                for (std::string_view member : words(value.text)) {
                    // Only noted here, with file and line, and checked in finish().
                    references_.push_back({giver.file, lineOf(giver, offset), member});
                }
            }
            // Looks only whether the cell's layout exists; it isn't opened here.
            if (rule->key == Key::Cell && !library_.files().contains(value.text)) {
                fail(giver, offset, "there is no layout " + *text);
            }
            if (rule->key == Key::Id) {
                // Kept aside so that only the last id counts: one on the sub-layout's tag comes
                // after the root's own and replaces it, and just that one is claimed below.
                id = value.text;
                idGiven = one;
                continue;
            }
            if (rule->key == Key::Slot) {
                // Tells readSubLayout where the outer children belong. It isn't stored with the
                // element, and with several slots the last one counts.
                if (value.bits) source.slot = index;
                continue;
            }
            // A later attribute replaces an earlier one of the same key, which is how overrides
            // work. The earlier tablet value goes with it, so an override without a bar holds for
            // tablets too.
            std::erase_if(attributes, [&](const Attribute& other) { return other.key == value.key; });
            attributes.push_back(value);
            if (onTablet) attributes.push_back(*onTablet);
        }
        if (!id.empty()) claim(id, *idGiven.source, offsetOf(*idGiven.source, idGiven.attribute, node));
        addDefaults(kind, attributes);
        // Has to be stable: a tablet value was pushed right behind the ordinary one with the same
        // key and must stay behind it.
        std::stable_sort(attributes.begin(), attributes.end(),
                         [](const Attribute& a, const Attribute& b) { return a.key < b.key; });

        Element element;
        element.kind = kind;
        element.parent = parent;
        element.scope = source.scope;
        element.id = id;
        // The attributes of all elements share one list; an element owns the count entries from
        // first on. They lie together because children are read only after this element is
        // finished.
        element.first = static_cast<std::uint32_t>(out_.attributes.size());
        for (const Attribute& attribute : attributes) {
            if (attribute.key == Key::Document) element.document = attribute.bits;
            else if (attribute.key > Key::Id) out_.hooks.push_back({index, attribute});
            else out_.attributes.push_back(attribute);
        }
        element.count = static_cast<std::uint32_t>(out_.attributes.size()) - element.first;
        out_.elements.push_back(element);
        return index;
    }

    // Adds only what is absent, so it runs after the given attributes are read and before they are
    // sorted.
    static void addDefaults(Kind kind, std::vector<Attribute>& attributes) {
        const auto has = [&](Key key) {
            return std::any_of(attributes.begin(), attributes.end(), [&](const Attribute& a) { return a.key == key; });
        };
        constexpr std::uint32_t fills = of({Kind::Panel, Kind::Layer, Kind::Fill, Kind::Scroll, Kind::Table});
        if (fills >> static_cast<int>(kind) & 1 && !has(Key::Size)) {
            // A share of 1 and no points on both axes, the same as size="100%x100%".
            attributes.push_back({Key::Size, 0, {}, {1, 0}, {1, 0}});
        }
        // Unless told otherwise, the content is as large as the area given for it, the same as
        // 100%x100%.
        if (kind == Kind::Scroll && !has(Key::Content)) attributes.push_back({Key::Content, 0, {}, {1, 0}, {1, 0}});
        // A text that is aligned but has no area of its own starts, or ends, at its place.
        if (kind == Kind::Label && has(Key::Align) && !has(Key::Anchor) && !has(Key::Size)) {
            const auto align = std::find_if(attributes.begin(), attributes.end(),
                                            [](const Attribute& a) { return a.key == Key::Align; });
            // Align is stored as 0, 1 or 2, so half of it is the horizontal anchor: 0 for left,
            // 0.5 for center and 1 for right. Like every pair, the numbers go into the points.
            attributes.push_back({Key::Anchor, 0, {}, {0, static_cast<float>(align->bits) / 2}, {0, 0.5f}});
        }
    }

    // Reads an opened file as a panel below the parent, or as the document's root when the parent
    // is -1. Attributes about the layout as a whole are taken out here; the rest belong to the
    // panel.
    void readRoot(Source& source, std::int32_t parent, std::vector<Given> overrides) {
        const pugi::xml_node root = source.xml.document_element();
        std::vector<Given> given;
        Scope scope;
        for (const pugi::xml_attribute attribute : root.attributes()) {
            const std::string_view name = attribute.name();
            const std::string_view value = attribute.value();
            const std::ptrdiff_t offset = offsetOf(source, attribute, root);
            if (name == "sheets") {
                for (std::string_view word : words(value)) {
                    int sheet = 0;
                    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), sheet);
                    if (error != std::errc() || end != word.data() + word.size()) {
                        fail(source, offset, "sheets=\"" + std::string(value) + "\" is not a list of numbers");
                        break;
                    }
                    // The sheets of all sub-layouts end up in one list, each number once and in
                    // the order in which it was first met.
                    if (std::find(out_.sheets.begin(), out_.sheets.end(), sheet) == out_.sheets.end()) {
                        out_.sheets.push_back(sheet);
                    }
                }
            } else if (name == "tablet") {
                // yes stands for the usual scale, no for 0, and a number for itself.
                float scale = value == "yes" ? kTabletScale : 0;
                if (value != "yes" && value != "no" && !readNumber(value, scale))
                    fail(source, offset, "tablet is yes, no or a scale");
                // Only the outermost layout decides this. A sub-layout's value is still checked,
                // but it isn't used.
                if (parent < 0) out_.tablet = scale;
            } else if (name == "controller") {
                scope.controller = keepText(value);
            } else {
                given.push_back({&source, attribute});
            }
        }
        // Overrides go last because addElement lets the later attribute win.
        given.insert(given.end(), overrides.begin(), overrides.end());
        scope.root = static_cast<std::int32_t>(out_.elements.size());
        // Has to land at the index that source.scope already names: readSubLayout took the size of
        // the list for it, and nothing may add a scope in between.
        out_.scopes.push_back(scope);
        const std::int32_t index = addElement(Kind::Panel, parent, source, root, given);
        readChildren(source, root, index);
        // Comes after the children, because readAnimation looks its members up at once. Elements
        // that the outer layout puts into the slot are read later still, so this layout's
        // timelines can't animate them.
        for (const pugi::xml_node child : root.children("timeline")) readTimeline(source, child);
    }

    void readChildren(Source& source, pugi::xml_node node, std::int32_t parent) {
        constexpr int kDeepest = 100;
        // Keeps the recursion from running out of stack. The depth counts on through sub-layouts,
        // since they are read on the same stack.
        if (depth_ == kDeepest) {
            fail(source, node.offset_debug(), "elements are nested too deeply");
            return;
        }
        ++depth_;
        readElements(source, node, parent);
        --depth_;
    }

    void readElements(Source& source, pugi::xml_node node, std::int32_t parent) {
        for (const pugi::xml_node child : node.children()) {
            // The parser's default settings leave out comments and text that is only white space,
            // so what is no element here is real text.
            if (child.type() != pugi::node_element) {
                fail(source, child.offset_debug(), "text between elements");
                continue;
            }
            const std::string_view name = child.name();
            // Timelines directly below the root are left for readRoot. Deeper down the name gets
            // no special treatment and is looked up like any other element.
            if (name == "timeline" && node == source.xml.document_element()) continue;
            const auto kind = std::find_if(std::begin(kKinds), std::end(kKinds),
                                           [&](const KindRule& rule) { return rule.element == name; });
            if (kind == std::end(kKinds)) {
                // Any other name is taken for a layout's. The built-in elements are looked up
                // first, so a layout named like one of them can't be used as a tag.
                readSubLayout(source, child, parent);
                continue;
            }
            if (kLeaves >> static_cast<int>(kind - std::begin(kKinds)) & 1 && child.first_child()) {
                fail(source, child.offset_debug(), "<" + std::string(name) + "> holds no other elements");
            }
            std::vector<Given> given;
            for (const pugi::xml_attribute attribute : child.attributes()) given.push_back({&source, attribute});
            const std::int32_t index =
                addElement(static_cast<Kind>(kind - std::begin(kKinds)), parent, source, child, given);
            readChildren(source, child, index);
        }
    }

    void readSubLayout(Source& source, pugi::xml_node node, std::int32_t parent) {
        const std::string name = node.name();
        if (!library_.files().contains(name)) {
            fail(source, node.offset_debug(), "there is no element and no layout " + name);
            return;
        }
        // Goes up through the layouts that are still open, which also finds a loop over several
        // files, such as a holding b and b holding a. The same layout twice side by side is fine.
        for (const Source* outer = &source; outer; outer = outer->outer) {
            if (outer->name == name) {
                fail(source, node.offset_debug(), "the layout " + name + " holds itself");
                return;
            }
        }
        // Lives in this call. The attributes collected in readRoot point to it, so they may not be
        // kept after this call returns.
        Source inner;
        inner.outer = &source;
        inner.place = node.offset_debug();
        if (!open(inner, name)) return;
        inner.scope = static_cast<std::int32_t>(out_.scopes.size());
        inner.suffix = source.suffix;
        std::vector<Given> overrides;
        for (const pugi::xml_attribute attribute : node.attributes()) {
            const std::string key = attribute.name();
            if (key == "suffix") {
                // The inner suffix goes before the outer one: with suffix="_1" inside a layout
                // that has _a, the member m_x becomes m_x_1_a.
                inner.suffix = attribute.value() + source.suffix;
            } else if (inner.text.find("{" + key + "}") != std::string::npos ||
                       inner.text.find("{" + key + "=") != std::string::npos) {
                // Filled in with the outer parameters, which passes a value down several levels.
                // If the outer one has no value, nothing is passed and the inner default holds.
                if (auto value = fill(source, attribute.value())) inner.parameters[key] = std::move(*value);
            } else {
                overrides.push_back({&source, attribute});
            }
        }
        // Taken before readRoot adds any elements, so it is the index that the inner root is about
        // to get.
        const auto root = static_cast<std::int32_t>(out_.elements.size());
        readRoot(inner, parent, overrides);
        // The children inside the tag were written in the outer file, so they are read with its
        // parameters, suffix and scope; only their parent lies in the inner layout.
        readChildren(source, node, inner.slot >= 0 ? inner.slot : root);
    }

    void readTimeline(const Source& source, pugi::xml_node node) {
        Timeline timeline;
        // Below zero means not given, since a given length has to be 0 or more.
        float seconds = -1;
        for (const pugi::xml_attribute attribute : node.attributes()) {
            const std::string_view name = attribute.name();
            const std::string_view value = attribute.value();
            const bool flag = value == "yes";
            // Holds for the attributes that are yes or no; name and seconds replace it with their
            // own check.
            bool good = flag || value == "no";
            if (name == "name") good = !(timeline.name = keepText(value)).empty();
            else if (name == "seconds") good = readNumber(value, seconds) && seconds >= 0;
            else if (name == "auto") timeline.autoPlay = flag;
            else if (name == "loop") timeline.loop = flag;
            else good = false;
            if (!good) fail(source, node.offset_debug(), "timeline: wrong " + std::string(name));
        }
        for (const pugi::xml_node child : node.children()) {
            const std::string_view name = child.name();
            if (name == "animate") readAnimation(source, child, timeline);
            else if (name == "call") readCall(source, child, timeline);
            else fail(source, child.offset_debug(), "a timeline holds <animate> and <call>");
        }
        for (const Track& track : timeline.tracks) {
            // Every track has at least one frame, as readAnimation drops empty ones, and its
            // frames are in order of time, so the last one is the latest.
            timeline.seconds = std::max(timeline.seconds, track.frames.back().time);
        }
        for (const Call& call : timeline.calls) timeline.seconds = std::max(timeline.seconds, call.time);
        // A given length wins even when it is shorter than the contents. Without one, frames up to
        // 0.5 and a call at 0.8 give 0.8.
        if (seconds >= 0) timeline.seconds = seconds;
        out_.scopes[static_cast<std::size_t>(source.scope)].timelines.push_back(std::move(timeline));
    }

    void readAnimation(const Source& source, pugi::xml_node node, Timeline& timeline) {
        // The suffix is added here because the member is read straight from the XML and never
        // passes through addSuffix. Timelines don't fill in {name} either: their values count as
        // written.
        const std::string member = node.attribute("member").value() + source.suffix;
        const std::int32_t element = out_.find(member);
        if (element < 0) {
            fail(source, node.offset_debug(), "there is no member " + member + " to animate");
            return;
        }
        const bool eased = node.attribute("ease").value() == std::string_view("yes");
        for (const pugi::xml_attribute attribute : node.attributes()) {
            const std::string_view name = attribute.name();
            if (name == "member" || name == "ease") continue;
            constexpr Key animated[] = {Key::At, Key::Scale, Key::Rotation, Key::Opacity, Key::Color, Key::Visible};
            // Looked up as a panel has them, whatever the element is: the animated attributes suit
            // every kind, so the result is the same.
            const AttributeRule* rule = findRule(name, Kind::Panel);
            if (!rule || std::find(std::begin(animated), std::end(animated), rule->key) == std::end(animated)) {
                fail(source, node.offset_debug(), "can't animate " + std::string(name));
                continue;
            }
            Track track{element, rule->key, eased, {}};
            // "0:40,20 0.5:80,20" gives two frames, at 0 and at 0.5 seconds, each with a value
            // read by the attribute's own rule. Spaces part the frames, so a value can't hold one.
            for (std::string_view word : words(attribute.value())) {
                Track::Frame frame;
                const bool good = takeNumber(word, frame.time) && word.starts_with(':') && frame.time >= 0 &&
                                  (track.frames.empty() || track.frames.back().time <= frame.time) &&
                                  readValue(*rule, word.substr(1), frame.value).empty();
                if (!good) {
                    fail(source, node.offset_debug(),
                         std::string(name) + "=\"" + attribute.value() + "\" is not a list of time:value");
                    // The frames before the wrong one are kept.
                    break;
                }
                track.frames.push_back(frame);
            }
            // A track without frames would break readTimeline, which asks each track for its last
            // frame.
            if (!track.frames.empty()) timeline.tracks.push_back(std::move(track));
        }
    }

    void readCall(const Source& source, pugi::xml_node node, Timeline& timeline) {
        Call call;
        const std::string_view function = node.attribute("function").value();
        // A missing attribute reads as an empty text, which is neither a name nor a number, so
        // absent and wrong values are both caught here.
        if (!isName(function) || !readNumber(node.attribute("at").value(), call.time) || call.time < 0) {
            fail(source, node.offset_debug(), "a call needs a function and the time at which it comes");
            return;
        }
        call.function = keepText(function);
        call.document = node.attribute("document").value() == std::string_view("yes");
        timeline.calls.push_back(call);
    }

    static std::ptrdiff_t offsetOf(const Source& source, pugi::xml_attribute attribute, pugi::xml_node node) {
        // Attributes know no place of their own: look for the name behind the element's.
        const std::ptrdiff_t start = std::max<std::ptrdiff_t>(node.offset_debug(), 0);
        // Wants a space before the name and = right behind it. If it isn't written like that, the
        // element's own place is used. Only the line in the messages depends on this.
        const auto found = source.text.find(" " + std::string(attribute.name()) + "=", static_cast<std::size_t>(start));
        return found == std::string::npos ? start : static_cast<std::ptrdiff_t>(found);
    }

    static long lineOf(const Source& source, std::ptrdiff_t offset) {
        const auto end = std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(source.text));
        return 1 + std::count(source.text.begin(), source.text.begin() + end, '\n');
    }

    static void addSuffix(const AttributeRule& rule, const std::string& suffix, Attribute& value) {
        // Names of functions stay as they are: click and change share Type::Name with the id,
        // which is why the id is picked out by its key.
        const bool names = rule.type == Type::Names || rule.type == Type::Place || rule.key == Key::Id;
        if (!names) return;
        std::string result;
        for (std::string_view word : words(value.text)) {
            if (!result.empty()) result += ' ';
            // With the suffix _2, "m_a m_b" becomes "m_a_2 m_b_2".
            result.append(word).append(suffix);
        }
        value.text = keepText(result);
    }

    // Ids are unique across the document, sub-layouts included. A second one is reported with the
    // place of the first, which stays on record.
    void claim(std::string_view id, const Source& source, std::ptrdiff_t offset) {
        if (std::find(std::begin(kReserved), std::end(kReserved), id) != std::end(kReserved)) {
            fail(source, offset, "the name " + std::string(id) + " belongs to the binding itself");
        }
        const std::string place = source.file + ":" + std::to_string(lineOf(source, offset));
        const auto [first, fresh] = ids_.emplace(id, place);
        if (!fresh) fail(source, offset, "the member " + std::string(id) + " stands twice, first at " + first->second);
    }

    void finish() {
        for (const Reference& reference : references_) {
            if (out_.find(reference.member) >= 0) continue;
            out_.errors.push_back(reference.file + ":" + std::to_string(reference.line) +
                                  ": error: there is no member " + std::string(reference.member));
        }
        for (std::size_t i = 0; i < out_.elements.size(); ++i) {
            const Element& element = out_.elements[i];
            // Elements without an id, or marked as the document's, don't become members of the
            // binding.
            if (!element.id.empty() && !element.document) out_.members.push_back(static_cast<std::int32_t>(i));
        }
        // Adds each function once and keeps the order in which they are met, since the signature
        // below depends on that order.
        const auto addFunction = [&](std::string_view name) {
            if (std::find(out_.functions.begin(), out_.functions.end(), name) == out_.functions.end()) {
                out_.functions.push_back(name);
            }
        };
        for (const Hook& hook : out_.hooks) {
            // Only these hooks name a function to call. Those of elements marked as the document's
            // are left out, like the document's timeline calls below.
            const bool calls = hook.attribute.key == Key::Click || hook.attribute.key == Key::Change;
            if (calls && !out_.elements[static_cast<std::size_t>(hook.element)].document)
                addFunction(hook.attribute.text);
        }
        for (const Scope& scope : out_.scopes) {
            for (const Timeline& timeline : scope.timelines) {
                for (const Call& call : timeline.calls) {
                    if (!call.document) addFunction(call.function);
                }
            }
        }
        // The signature covers the members' ids and node classes and the functions, all in order.
        // Moving or restyling an element leaves it alone; renaming, adding or reordering members
        // changes it.
        std::uint32_t hash = 2166136261u;
        const auto mix = [&](std::string_view text) {
            for (char c : text) hash = (hash ^ static_cast<std::uint8_t>(c)) * 16777619u;
            // Ends each text with a byte that can't occur in these ASCII names, so that "ab" then
            // "c" doesn't mix like "a" then "bc".
            hash = (hash ^ 0xff) * 16777619u;
        };
        for (std::int32_t member : out_.members) {
            const Element& element = out_.elements[static_cast<std::size_t>(member)];
            mix(element.id);
            mix(ruleOf(element.kind).nodeClass);
        }
        for (std::string_view function : out_.functions) mix(function);
        out_.signature = hash;
    }

    // Holds copies of the file and line, because the Source of a sub-layout is gone by the time
    // finish() reports. The member is a view of a kept text.
    struct Reference {
        std::string file;
        long line;
        std::string_view member;
    };

    // Both are only referred to and have to outlive the Reader.
    const Library& library_;
    Document& out_;
    int depth_ = 0;
    // Each id with the file and line where it first stood. The keys are views of kept texts.
    std::map<std::string_view, std::string> ids_;
    std::vector<Reference> references_;
};

}  // namespace

const KindRule& ruleOf(Kind kind) { return kKinds[static_cast<int>(kind)]; }

// The first hook of that element and key, or null. The pointer leads into the Document's own list
// and holds only as long as that list stays unchanged.
const Attribute* Document::hook(std::int32_t element, Key key) const {
    for (const Hook& one : hooks) {
        if (one.element == element && one.attribute.key == key) return &one.attribute;
    }
    return nullptr;
}

std::int32_t Document::find(std::string_view id) const {
    for (std::size_t i = 0; i < elements.size(); ++i) {
        // Elements without an id have an empty one, so an empty name would match the first of
        // them; it finds nothing instead.
        if (!id.empty() && elements[i].id == id) return static_cast<std::int32_t>(i);
    }
    return -1;
}

Library::Library(std::filesystem::path folder) {
    // The slash at the end belongs to the prefix: without it a folder such as shared2/ would count
    // as shared too.
    const std::string shared = (folder / "shared/").generic_string();
    const auto isShared = [&](const std::string& path) { return path.starts_with(shared); };
    // Takes the place of exceptions: a folder that is missing or can't be read just ends the
    // search, and the layouts found until then are used.
    std::error_code error;
    std::vector<std::string> paths;
    for (std::filesystem::recursive_directory_iterator at(folder, error), end; !error && at != end;
         at.increment(error)) {
        if (at->path().native().ends_with(".xml")) paths.push_back(at->path().native());
    }
    // Folders list their files in no fixed order. Sorting makes it certain which of two equal
    // names comes first, and so which one is used and which is reported.
    std::sort(paths.begin(), paths.end());
    for (const std::string& path : paths) {
        const std::size_t start = path.rfind('/') + 1;
        // The file's name without folder and ending: data/layouts/shared/box.xml becomes box.
        // Subfolders don't tell layouts apart.
        const std::string name = path.substr(start, path.rfind('.') - start);
        // When the name is taken, it is a mistake only if both files lie in shared/ or both lie
        // outside; the first path then stays.
        const auto [first, fresh] = files_.emplace(name, path);
        // The layout beside its screen wins over the one in shared/.
        if (!fresh && isShared(first->second) == isShared(path))
            errors_.push_back(path + ":1: error: another layout has this name: " + first->second);
        else if (!fresh && isShared(first->second)) first->second = path;
        if (!isName(name)) errors_.push_back(path + ":1: error: a layout's name has letters, digits and _ only");
    }
}

// Parses the file anew on each call. A failure shows in the Document's errors, and an unknown name
// gives a Document with nothing else in it.
Document Library::read(std::string_view name) const {
    Document document;
    const auto found = files_.find(name);
    if (found == files_.end()) {
        document.errors.push_back("there is no layout " + std::string(name));
        return document;
    }
    document.name = keepText(name);
    document.file = found->second;
    Reader(*this, document).readAll(name);
    return document;
}

// Gives a view that stays good until the program ends: nothing is ever removed, and the set
// doesn't move its strings when it grows. Equal texts share one copy. The set has no lock, so
// calls may not overlap on several threads.
std::string_view keepText(std::string_view text) {
    static std::unordered_set<std::string> texts;
    return *texts.emplace(text).first;
}

}  // namespace layout
