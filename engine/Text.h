// Text set in lines, measured at once and turned into pixels only when it is drawn.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Label.h"

class Texture;

struct TextStyle {
    float size = 20;
    float width = 0;  ///< wraps the text when it is more than 0
    HAlign align = HAlign::Left;
    bool bold = false;
    std::uint8_t outlineSize = 0;
    Color4 outline;

    bool operator==(const TextStyle&) const = default;
};

class TextImage {
public:
    /// Equal texts in equal styles share one image.
    static std::shared_ptr<const TextImage> get(std::string_view text, const TextStyle& style);

    TextImage(std::string text, const TextStyle& style);

    const std::string text;
    const TextStyle style;
    Size size;  ///< of the lines, in points
    int lines = 1;
    const std::uint64_t id;
};

/// What a text looks like at one scale: white shapes that take any colour when they are drawn.
struct TextPixels {
    std::shared_ptr<Texture> letters;
    std::shared_ptr<Texture> outline;  ///< drawn below the letters; as large as they are
    float scale = 1;                   ///< pixels a point
    int margin = 0;                    ///< pixels that the shapes may reach beyond the text's area on each side
};

/// Takes one character off the front; what is no valid text gives the replacement character.
char32_t takeCharacter(const char*& at, const char* end);
/// Written onto the letter before it: an accent, a vowel sign.
bool isMark(char32_t c);
/// The parts of a text after each of which a line may end; blanks belong to the part before them.
std::vector<std::string_view> breakable(std::string_view text);
/// Whether the text reads from right to left, which its first letter tells.
bool readsFromRight(std::string_view text);

TextPixels rasterize(const TextImage& text, float scale);

/// Distance of the baseline from the lower edge of a line, in shares of the font size.
constexpr float kBaseline = 0.27f;
constexpr float kLineHeight = 1.25f;
