/*
 * Turns UTF-8 text into measured lines and, on request, into pixels. read splits it into
 * paragraphs of characters with their font, width and direction, wrap cuts these into spans, and
 * setLine gathers each span into runs ordered from left to right. A TextImage keeps only the
 * measured size and the number of lines, and comes from a cache shared by all callers; rasterize
 * sets the lines once more and draws them into masks for letters and outline. Widths are shares of
 * the font size until the very end, so line breaks do not depend on the scale.
 */
#include "engine/Text.h"

#include <SDL_ttf.h>
#include <fribidi.h>

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "engine/Fonts.h"
#include "engine/Texture.h"

// Needs at < end and moves past what it has read, at least one byte, so that loops over a text
// come to an end. Broken input gives 0xFFFD, and a byte that does not continue the character is
// left to start the next one. The bytes E2 82 AC give 2, then 0x82, then 0x20AC.
char32_t takeCharacter(const char*& at, const char* end) {
    const auto lead = static_cast<unsigned char>(*at++);
    if (lead < 0x80) return lead;
    // Leads from 0x80 to 0xC1 cannot start a character and give 0. Those from 0xF5 on come out as
    // 2 and are turned away by the next line.
    const int more = lead >= 0xF0 && lead < 0xF5 ? 3 : lead >= 0xE0 ? 2 : lead >= 0xC2 ? 1 : 0;
    if (more == 0 || lead >= 0xF5) return 0xFFFD;
    char32_t character = lead & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        if (at == end || (static_cast<unsigned char>(*at) & 0xC0) != 0x80) return 0xFFFD;
        character = character << 6 | (static_cast<unsigned char>(*at++) & 0x3F);
    }
    return character;
}

// The comparison spares the table lookup for common letters, as combining marks start at 0x300.
bool isMark(char32_t c) { return c >= 0x300 && fribidi_get_bidi_type(c) == FRIBIDI_TYPE_NSM; }

namespace {

// The reverse of takeCharacter: six bits go into each byte after the first, so 0x20AC becomes E2
// 82 AC.
void append(std::string& text, char32_t c) {
    if (c < 0x80) {
        text += char(c);
    } else if (c < 0x800) {
        text += {char(0xC0 | c >> 6), char(0x80 | (c & 0x3F))};
    } else if (c < 0x10000) {
        text += {char(0xE0 | c >> 12), char(0x80 | (c >> 6 & 0x3F)), char(0x80 | (c & 0x3F))};
    } else {
        text += {char(0xF0 | c >> 18), char(0x80 | (c >> 12 & 0x3F)), char(0x80 | (c >> 6 & 0x3F)),
                 char(0x80 | (c & 0x3F))};
    }
}

// The no-break space 0xA0 is left out, so no line ends at it.
bool isBlank(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000; }
// Kept apart from the invisible ones because setLine drops those, while joiners have to reach the
// font, where they change how letters connect.
bool isJoiner(char32_t c) { return c == 0x200C || c == 0x200D; }
/// Steers the direction, the form or the line and is never seen itself.
bool isInvisible(char32_t c) {
    return c < ' ' || c == 0x200B || c == 0x200E || c == 0x200F || (c >= 0x202A && c <= 0x202E) ||
           (c >= 0x2060 && c <= 0x2069) || (c >= 0xFE00 && c <= 0xFE0F) || c == 0xFEFF || c == 0xAD;
}
/// Written without blanks, so that a line may end after nearly every character.
bool isIdeograph(char32_t c) {
    return (c >= 0x2E80 && c < 0xA4D0) || (c >= 0xAC00 && c < 0xD7B0) || (c >= 0xF900 && c < 0xFB00) ||
           (c >= 0xFF00 && c < 0xFFF0) || c >= 0x20000;
}
bool mayNotStartLine(char32_t c) {
    static constexpr std::u32string_view kClosing =
        U"!),.:;?]}¢°’”‰′″℃、。〃々〉》」』】〕〗〞︰﹐，．：；？！）］｝％…—～ー";
    return kClosing.find(c) != std::u32string_view::npos;
}
bool mayNotEndLine(char32_t c) {
    // The Thai vowels at the end are written before the consonant they belong to and must not be
    // parted from it.
    static constexpr std::u32string_view kOpening = U"$([{£¥‘“〈《「『【〔〖（［｛￡￥เแโใไ";
    return kOpening.find(c) != std::u32string_view::npos;
}

struct Character {
    char32_t code;
    float advance;
    std::uint8_t face;
    bool shaped;
    // Even levels read from left to right, odd ones from right to left. It stays 0 unless
    // findDirections has run.
    FriBidiLevel level;
};

/// Letters of one font and direction that are drawn together.
struct Run {
    std::string text;
    std::uint8_t face;
    FriBidiLevel level;
    float width;
};

struct Line {
    std::vector<Run> runs;  ///< from left to right
    float width = 0;        ///< in shares of the font size, as all widths here
};

using Paragraph = std::vector<Character>;

/// Joined letters are measured a word at a time, each letter then counts as an equal part of its word.
void measureWords(Paragraph& text, bool bold) {
    for (std::size_t start = 0; start < text.size();) {
        std::size_t end = start + 1;
        if (text[start].shaped) {
            while (end < text.size() && text[end].shaped && text[end].face == text[start].face) ++end;
            std::string word;
            for (std::size_t i = start; i < end; ++i) append(word, text[i].code);
            // The shape of a joined letter depends on its neighbours, so single advances would not
            // add up to the drawn width. A word of four letters that measures 2.4 gives 0.6 to
            // each.
            const float width = fonts::measure(word, text[start].face, bold, text[start].level % 2 == 1);
            for (std::size_t i = start; i < end; ++i) text[i].advance = width / float(end - start);
        }
        start = end;
    }
}

void findDirections(Paragraph& text) {
    std::vector<FriBidiChar> codes(text.size());
    std::vector<FriBidiCharType> types(text.size());
    std::vector<FriBidiBracketType> brackets(text.size());
    std::vector<FriBidiLevel> levels(text.size());
    const auto length = static_cast<FriBidiStrIndex>(text.size());
    for (std::size_t i = 0; i < text.size(); ++i) codes[i] = text[i].code;
    fribidi_get_bidi_types(codes.data(), length, types.data());
    fribidi_get_bracket_types(codes.data(), length, types.data(), brackets.data());
    // Leaves the direction of the paragraph to its first strong letter. Should the call fail, all
    // levels stay 0 and the text is set from left to right.
    FriBidiParType base = FRIBIDI_PAR_ON;
    if (fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &base, levels.data()) == 0) return;
    for (std::size_t i = 0; i < text.size(); ++i) text[i].level = levels[i];
}

// Gives one paragraph more than there are line feeds, so an empty text still has one, which wrap
// turns into one empty line.
std::vector<Paragraph> read(std::string_view text, bool bold) {
    std::vector<Paragraph> paragraphs(1);
    bool directions = false, shaped = false;
    // Directions come first, since measureWords takes the direction of a word from its level. Both
    // are skipped for paragraphs that have no need of them.
    const auto finish = [&] {
        if (directions) findDirections(paragraphs.back());
        if (shaped) measureWords(paragraphs.back(), bold);
        directions = shaped = false;
    };
    for (const char *at = text.data(), *end = at + text.size(); at < end;) {
        char32_t code = takeCharacter(at, end);
        if (code == '\n') {
            finish();
            paragraphs.emplace_back();
            continue;
        }
        // Left as it is, a tab would count as invisible, being below the blank, and would vanish
        // from the line.
        if (code == '\t') code = ' ';
        const Paragraph& before = paragraphs.back();
        const fonts::Glyph& glyph = fonts::glyph(code, bold);
        Character character{code, glyph.advance, glyph.face, glyph.shaped, 0};
        if (isInvisible(code)) character.advance = 0;
        // These belong to the letter before them, whatever font that is from.
        if (!before.empty() && (isJoiner(code) || isInvisible(code) || isMark(code) || code == ' ')) {
            // A blank takes the font over as well, so that it does not split a run in two.
            character.face = before.back().face;
            // Not handed on to a blank, or measureWords would run across it into the next word.
            if (code != ' ') character.shaped = before.back().shaped;
        }
        // The range is wider than the direction controls in it; other characters there only cost a
        // needless findDirections.
        directions = directions || glyph.rightToLeft || code == 0x200F || (code >= 0x202A && code <= 0x2069);
        shaped = shaped || glyph.shaped;
        paragraphs.back().push_back(character);
    }
    finish();
    return paragraphs;
}

// The order of the tests matters. No break comes before a blank, so blanks gather at the end of a
// line, and after a blank a break is allowed even before closing signs. In "a  b" the only place
// is in front of the b.
bool mayBreakBetween(char32_t left, char32_t right) {
    if (isBlank(right)) return false;
    if (isBlank(left) || left == 0x200B) return true;
    if (mayNotEndLine(left) || mayNotStartLine(right) || isMark(right)) return false;
    return left == '-' || isIdeograph(left) || isIdeograph(right);
}

struct Span {
    std::size_t begin, end;
};

// Fills each line as far as it goes; a width of 0 or less never cuts. Blanks may stick out, since
// setLine removes them. With letters and blanks 1 wide and a width of 5, "ab cdef" overflows at e,
// goes back to the break before c and gives the spans 0 to 3 and 3 to 7.
std::vector<Span> wrap(const Paragraph& text, float width) {
    std::vector<Span> lines;
    std::size_t start = 0, lastBreak = 0;
    float filled = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (i > start && mayBreakBetween(text[i - 1].code, text[i].code)) lastBreak = i;
        filled += text[i].advance;
        if (width <= 0 || filled <= width || i == start || isBlank(text[i].code)) continue;

        std::size_t cut = lastBreak;
        float word = 0;
        // Measures the word after the last break, to see whether it would fit into a line of its
        // own. It stops as soon as the width is passed.
        for (std::size_t k = lastBreak; k < text.size() && word <= width; ++k) {
            if (k > lastBreak && (isBlank(text[k].code) || mayBreakBetween(text[k - 1].code, text[k].code))) break;
            word += text[k].advance;
        }
        // A word that no line could hold is cut where the line ends, but not inside of a letter with its marks.
        if (lastBreak <= start || word > width) {
            cut = i;
            // At least one character stays on the line. Without that the loop over i would start
            // again at the same place and never end.
            while (cut > start + 1 &&
                   (isMark(text[cut].code) || isJoiner(text[cut].code) || mayNotEndLine(text[cut - 1].code)))
                --cut;
        }
        lines.push_back({start, cut});
        start = lastBreak = cut;
        filled = 0;
        // The loop adds one, so reading goes on at the cut, and the moved characters are counted
        // again for the new line.
        i = cut - 1;
    }
    // Added even when the paragraph is empty, which gives an empty line its height.
    lines.push_back({start, text.size()});
    return lines;
}

/// Puts the runs of a line, which come in reading order, in the order in which they stand.
void arrange(std::vector<Run>& runs) {
    // From the highest level down to 1, each stretch of runs at that level or above is turned
    // round. Runs A B C D with levels 0 1 2 1 become A D C B. The letters inside a run keep their
    // reading order, and drawRun tells the font the direction.
    FriBidiLevel highest = 0;
    for (const Run& run : runs) highest = std::max(highest, run.level);
    for (FriBidiLevel level = highest; level > 0; --level) {
        for (auto at = runs.begin(); at != runs.end();) {
            const auto end = std::find_if(at, runs.end(), [&](const Run& run) { return run.level < level; });
            std::reverse(at, end);
            at = end == runs.end() ? end : end + 1;
        }
    }
}

Line setLine(const Paragraph& text, Span span) {
    // Only a line that was cut loses its blanks at the end; at the end of a paragraph they stay
    // and count for the width.
    if (span.end < text.size()) {
        while (span.end > span.begin && isBlank(text[span.end - 1].code)) --span.end;
    }
    Line line;
    for (std::size_t i = span.begin; i < span.end; ++i) {
        const Character& character = text[i];
        if (isInvisible(character.code)) continue;
        // A run is drawn by one call with one font and one direction, so a change of either starts
        // a new one.
        if (line.runs.empty() || line.runs.back().face != character.face || line.runs.back().level != character.level) {
            line.runs.push_back({{}, character.face, character.level, 0});
        }
        append(line.runs.back().text, character.code);
        line.runs.back().width += character.advance;
        line.width += character.advance;
    }
    arrange(line.runs);
    return line;
}

std::vector<Line> setLines(std::string_view text, const TextStyle& style) {
    // A text has to fit into the width that was measured for it, whatever the rounding.
    constexpr float kSlack = 0.02f;
    // Turns the width into shares of the font size: 200 at size 20 makes 10. Without a width wrap
    // gets 0 and cuts nothing.
    const float width = style.width > 0 ? style.width / style.size + kSlack : 0;
    std::vector<Line> lines;
    for (const Paragraph& paragraph : read(text, style.bold)) {
        for (const Span& span : wrap(paragraph, width)) lines.push_back(setLine(paragraph, span));
    }
    return lines;
}

/// The width of a text that needs no more than adding up its letters, or a negative number.
float simpleWidth(std::string_view text, bool bold) {
    float width = 0;
    for (const char *at = text.data(), *end = at + text.size(); at < end;) {
        const char32_t code = takeCharacter(at, end);
        // Line feeds are caught here too, being below the blank, so a width that is not negative
        // stands for a single line.
        if (code < ' ' || isInvisible(code) || isJoiner(code)) return -1;
        const fonts::Glyph& glyph = fonts::glyph(code, bold);
        if (glyph.shaped || glyph.rightToLeft) return -1;
        width += glyph.advance;
    }
    return width;
}

std::uint64_t lastId = 0;

/// Keeps the texts of late: when one half is full, the other half is forgotten.
class Cache {
public:
    // A text found in the older half moves to the recent one and so outlives the next change of
    // halves. Images that are dropped live on for as long as somebody else holds them.
    std::shared_ptr<const TextImage> get(std::string_view text, const TextStyle& style) {
        const Key key{text, &style};
        if (const auto found = recent_.find(key); found != recent_.end()) return found->second;
        std::shared_ptr<const TextImage> image;
        if (const auto found = older_.find(key); found != older_.end()) {
            image = found->second;
        } else {
            image = std::make_shared<const TextImage>(std::string(text), style);
        }
        if (recent_.size() >= kHalf) {
            older_ = std::move(recent_);
            // A map that was moved from is valid, but its content is not specified.
            recent_.clear();
        }
        // The key has to point into the image and not at the arguments, which may be gone after
        // the call. The entry holds the image, so its key stays valid as long as the entry does.
        recent_.emplace(Key{image->text, &image->style}, image);
        return image;
    }

private:
    static constexpr std::size_t kHalf = 4096;

    struct Key {
        std::string_view text;
        const TextStyle* style;

        bool operator==(const Key& other) const { return text == other.text && *style == *other.style; }
    };
    struct Hash {
        std::size_t operator()(const Key& key) const {
            // Only part of the style is hashed. Styles that differ elsewhere share a bucket and
            // are told apart by the comparison.
            const std::size_t style = std::hash<float>()(key.style->size) * 31 + std::hash<float>()(key.style->width);
            return std::hash<std::string_view>()(key.text) ^ style * 0x9E3779B97F4A7C15u;
        }
    };
    using Map = std::unordered_map<Key, std::shared_ptr<const TextImage>, Hash>;
    Map recent_, older_;
};

/// How much of each pixel is covered: what letters are gathered in before they become a texture.
struct Mask {
    int width, height;
    std::vector<std::uint8_t> coverage;

    Mask(int width, int height) : width(width), height(height), coverage(static_cast<std::size_t>(width) * height) {}

    // Places outside are ignored, so callers need not clip. The larger value wins where shapes
    // overlap, which keeps the sum from overflowing a byte.
    void add(int x, int y, std::uint8_t value) {
        if (x < 0 || y < 0 || x >= width || y >= height) return;
        std::uint8_t& pixel = coverage[static_cast<std::size_t>(y) * width + x];
        pixel = std::max(pixel, value);
    }

    std::shared_ptr<Texture> texture() const {
        std::vector<std::uint8_t> rgba(coverage.size() * 4, 255);
        // The colour is white throughout and only the alpha carries the coverage.
        for (std::size_t i = 0; i < coverage.size(); ++i) rgba[i * 4 + 3] = coverage[i];
        return std::make_shared<Texture>(width, height, std::move(rgba));
    }
};

void drawRun(Mask& mask, const Run& run, bool bold, float pixels, float left, float baseline, float align) {
    TTF_Font* font = fonts::open(run.face, bold, pixels, run.level % 2 == 1);
    if (!font) {
        // Without a font a half-covered bar stands in for the run, 0.55 of the font size high and
        // as wide as measured.
        for (int y = int(baseline - pixels * 0.55f); y < int(baseline); ++y) {
            for (int x = int(left); x < int(left + run.width * pixels); ++x) mask.add(x, y, 150);
        }
        return;
    }
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> drawn(
        TTF_RenderUTF8_Blended(font, run.text.c_str(), {255, 255, 255, 255}), SDL_FreeSurface);
    if (!drawn) return;
    // The drawn width can differ from the measured one, and the alignment decides where the
    // difference goes: measured 100, drawn 96 and centred, the run moves 2 to the right.
    const int x0 = static_cast<int>(std::lround(left + (run.width * pixels - float(drawn->w)) * align));
    // The baseline lies one ascent below the top of the drawn surface, so runs of different fonts
    // meet on the same line.
    const int y0 = static_cast<int>(std::lround(baseline)) - TTF_FontAscent(font);
    for (int y = 0; y < drawn->h; ++y) {
        // The pitch counts bytes and may be more than four times the width, so rows are found by
        // it. Blended surfaces carry their alpha in the top byte.
        const auto* row = reinterpret_cast<const Uint32*>(static_cast<const char*>(drawn->pixels) +
                                                          static_cast<std::size_t>(y) * drawn->pitch);
        for (int x = 0; x < drawn->w; ++x) {
            if (const auto value = static_cast<std::uint8_t>(row[x] >> 24)) mask.add(x0 + x, y0 + y, value);
        }
    }
}

/// Spreads the letters by a round brush.
Mask spread(const Mask& letters, float radius) {
    struct Dot {
        int x, y;
        int share;
    };
    std::vector<Dot> brush;
    const int reach = static_cast<int>(std::ceil(radius));
    for (int y = -reach; y <= reach; ++y) {
        for (int x = -reach; x <= reach; ++x) {
            // Full inside, then fading to nothing within one pixel at the rim: for a radius of 2,
            // a distance of 1 gives 256, a distance of 2 gives 128 and one of 2.5 drops out. As no
            // share exceeds 256, the product divided by 256 fits into a byte.
            const float covered = std::clamp(radius + 0.5f - std::hypot(float(x), float(y)), 0.0f, 1.0f);
            if (covered > 0) brush.push_back({x, y, int(covered * 256)});
        }
    }
    Mask wide(letters.width, letters.height);
    for (int y = 0; y < letters.height; ++y) {
        for (int x = 0; x < letters.width; ++x) {
            const int value = letters.coverage[static_cast<std::size_t>(y) * letters.width + x];
            if (value == 0) continue;
            for (const Dot& dot : brush)
                wide.add(x + dot.x, y + dot.y, static_cast<std::uint8_t>(value * dot.share / 256));
        }
    }
    return wide;
}

}  // namespace

std::shared_ptr<const TextImage> TextImage::get(std::string_view text, const TextStyle& style) {
    // Never destroyed, so that texts can still be asked for while other static objects are torn
    // down.
    static Cache& cache = *new Cache;
    return cache.get(text, style);
}

TextImage::TextImage(std::string written, const TextStyle& style)
    : text(std::move(written)), style(style), id(++lastId) {
    float width = simpleWidth(text, style.bold);
    // The full setting of lines is needed only when the letters cannot simply be added up or do
    // not fit into the width.
    if (width < 0 || (style.width > 0 && width * style.size > style.width)) {
        const std::vector<Line> set = setLines(text, style);
        lines = static_cast<int>(set.size());
        width = 0;
        for (const Line& line : set) width = std::max(width, line.width);
    }
    size = {width * style.size, kLineHeight * style.size * float(lines)};
}

// The parts follow each other without gaps and look into the given text, which has to outlive
// them. "ab cd" gives "ab " and "cd"; an empty text gives none.
std::vector<std::string_view> breakable(std::string_view text) {
    std::vector<std::string_view> parts;
    const char *start = text.data(), *end = start + text.size();
    char32_t before = 0;
    for (const char* at = start; at < end;) {
        const char* here = at;
        const char32_t code = takeCharacter(at, end);
        if (here > start && mayBreakBetween(before, code)) {
            parts.emplace_back(start, here);
            start = here;
        }
        before = code;
    }
    if (start < end) parts.emplace_back(start, end);
    return parts;
}

// The first letter decides; digits and signs before it are passed over, and a text without letters
// gives false.
bool readsFromRight(std::string_view text) {
    for (const char *at = text.data(), *end = at + text.size(); at < end;) {
        const FriBidiCharType type = fribidi_get_bidi_type(takeCharacter(at, end));
        if (FRIBIDI_IS_LETTER(type)) return FRIBIDI_IS_RTL(type);
    }
    return false;
}

TextPixels rasterize(const TextImage& image, float scale) {
    // The largest texture that graphics cards commonly take.
    constexpr float kLargest = 8192;
    const TextStyle& style = image.style;
    // An image 10000 wide is drawn at no more than 0.8192. The lower bound of 1 avoids a division
    // by zero for an empty text; result.scale tells which scale was really used.
    scale =
        std::min({scale, kLargest / std::max(image.size.width, 1.0f), kLargest / std::max(image.size.height, 1.0f)});
    const float pixels = style.size * scale;
    const float outline = float(style.outlineSize) * scale;
    const float align = style.align == HAlign::Left ? 0 : style.align == HAlign::Right ? 1 : 0.5f;

    TextPixels result;
    result.scale = scale;
    // Some scripts rise above or hang below the line.
    result.margin = static_cast<int>(std::ceil(pixels * 0.3f + outline)) + 1;
    const float width = image.size.width * scale, height = image.size.height * scale;
    Mask letters(static_cast<int>(std::ceil(width)) + 2 * result.margin,
                 static_cast<int>(std::ceil(height)) + 2 * result.margin);
    // The lower edge of the current line; the baseline lies kBaseline * pixels above it.
    float bottom = kLineHeight * pixels;
    for (const Line& line : setLines(image.text, style)) {
        // Each line is aligned within the widest one, not within style.width.
        float x = float(result.margin) + (width - line.width * pixels) * align;
        for (const Run& run : line.runs) {
            drawRun(letters, run, style.bold, pixels, x, float(result.margin) + bottom - kBaseline * pixels, align);
            x += run.width * pixels;
        }
        bottom += kLineHeight * pixels;
    }
    result.letters = letters.texture();
    if (outline > 0) result.outline = spread(letters, outline).texture();
    return result;
}
