// The installed fonts: which one has a character, how wide it is, and the opened font for a size.
#pragma once

#include <cstdint>
#include <string>

struct _TTF_Font;

namespace fonts {

/// One character in the font that is used for it.
struct Glyph {
    float advance = 0;  ///< in shares of the font size
    std::uint8_t face = 0;
    bool shaped = false;  ///< its form and width depend on its neighbours, as in Arabic
    bool rightToLeft = false;
};

/// Never fails: a character that no font has is shown as the first font shows such ones.
const Glyph& glyph(char32_t character, bool bold);
/// Width of a text of one face, with its letters joined, in shares of the font size.
float measure(const std::string& text, std::uint8_t face, bool bold, bool rightToLeft);
/// Nothing when no font is installed. Valid until the next call.
_TTF_Font* open(std::uint8_t face, bool bold, float pixels, bool rightToLeft);

}  // namespace fonts
