/*
 * Lays out one text, shrinks it where asked, and draws it inside the label's area. Setters that
 * change the look drop the image through changed(); measure() fetches a new one when the size is
 * next needed, and draw() asks for the size first for that reason. On a mirrored screen draw()
 * also turns the alignment of the lines and looks among the siblings for a label that continues
 * this text, so that the two can swap places.
 */
#include "engine/Label.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <optional>

#include "engine/Canvas.h"
#include "engine/ColorVision.h"
#include "engine/Mirror.h"
#include "engine/Text.h"

namespace {

constexpr float kLargestFont = 500;
/// Headings stand out by their weight, too.
constexpr float kBoldFrom = 28;

HAlign opposite(HAlign align) {
    if (align == HAlign::Center) return align;
    return align == HAlign::Left ? HAlign::Right : HAlign::Left;
}

// Only the letters of the name are lowered, so the word must be given in lower case.
bool contains(std::string_view name, std::string_view word) {
    return std::search(name.begin(), name.end(), word.begin(), word.end(),
                       [](char a, char b) { return std::tolower(static_cast<unsigned char>(a)) == b; }) != name.end();
}

// The share of the free room that goes before the text: 80 wide in an area of 200 begins at 0, 60
// or 120.
float shareBefore(HAlign align) { return align == HAlign::Left ? 0 : align == HAlign::Center ? 0.5f : 1; }
float shareBelow(VAlign align) { return align == VAlign::Bottom ? 0 : align == VAlign::Center ? 0.5f : 1; }

float widestWord(const std::string& text, TextStyle style) {
    // Without a width nothing wraps, so each word is measured whole.
    style.width = 0;
    float widest = 0;
    for (std::string_view word : breakable(text)) {
        // Blanks at the end of a line need no room. For a word of blanks alone the search gives
        // npos, and npos + 1 is 0, which leaves it empty.
        word = word.substr(0, word.find_last_not_of(" \n") + 1);
        widest = std::max(widest, TextImage::get(word, style)->size.width);
    }
    return widest;
}

/// Thai has no blanks between its words: its lines end anywhere.
bool isThai(std::string_view text) { return text.find("\xE0\xB8") != text.npos || text.find("\xE0\xB9") != text.npos; }

/// The largest size at which the text stays inside: one line where only one fits, and else no word cut in two.
std::shared_ptr<const TextImage> shrunk(const std::string& text, TextStyle style, Size room) {
    constexpr float kSmallest = 8;
    const float wanted = style.size;
    // Half a unit of slack keeps a tiny excess from costing a whole step in size. A height of 0
    // sets no limit.
    const auto fits = [&](const TextImage& image) {
        return image.size.width <= room.width + 0.5f && (room.height <= 0 || image.size.height <= room.height + 0.5f);
    };
    // One line is chosen when two would not fit even at the smallest size, or when the height is
    // below one and a half lines at the wanted size. A height of 0 ends up here, too.
    const bool oneLine = room.height < 2 * kLineHeight * kSmallest || room.height < 1.5f * kLineHeight * wanted;
    if (oneLine) {
        style.width = 0;
        auto image = TextImage::get(text, style);
        const float lineHeight = image->size.height;
        float share = std::min(1.0f, room.width / std::max(image->size.width, 1.0f));
        if (room.height > 0) share = std::min(share, room.height / lineHeight);
        if (share >= 1) return image;
        style.size = std::max(kSmallest, wanted * share);
        return TextImage::get(text, style);
    }
    auto image = TextImage::get(text, style);
    // A word wider than the room would be cut, so the size first drops until the widest one fits:
    // 150 wide in a room of 100 takes size 30 to 20. A text on one line skips the measuring of its
    // words.
    if (const float word = image->lines > 1 && !isThai(text) ? widestWord(text, style) : 0; word > room.width) {
        style.size = std::max(kSmallest, wanted * room.width / word);
        image = TextImage::get(text, style);
    }
    // Each size wraps the text differently, so the height cannot be had by a ratio and is tried
    // step by step. At the smallest size the loop ends even if the text still runs over.
    while (!fits(*image) && style.size > kSmallest) {
        style.size = std::max(kSmallest, style.size - 1);
        image = TextImage::get(text, style);
    }
    return image;
}

/// "/40" stands beside how many there are. On a screen that is read from the right it stands before them, as "40/".
std::string withSlashLast(const std::string& text) {
    const std::size_t number = text.find_first_not_of(" /");
    const std::size_t slash = text.find('/');
    // Only a number after a leading slash is turned: "10/40" and "/h" stay as they are.
    if (number == text.npos || slash > number || text[number] < '0' || text[number] > '9') return text;
    // The part before the number is put behind it in reverse, so " /40" becomes "40/ ".
    return text.substr(number) + std::string(text.rend() - static_cast<std::ptrdiff_t>(number), text.rend());
}

bool isWrittenFromRight(std::string_view text) {
    // Hebrew and Arabic letters begin with these bytes.
    return std::any_of(text.begin(), text.end(), [](char c) {
        // In UTF-8 the bytes after the first lie between 0x80 and 0xBF, so they are not mistaken
        // for these. The cast matters where char is signed.
        const auto byte = static_cast<unsigned char>(c);
        return byte >= 0xD6 && byte <= 0xDF;
    });
}

/// True when a text goes on in the next label: "19,000" and "/h", "3" and "/40", "+" and "500", a name and ": his title".
bool goesOn(std::string_view text, std::string_view next) {
    constexpr std::string_view kGoesOn = " /:";
    if (text.empty() || next.empty()) return false;
    if (kGoesOn.find(next.front()) == kGoesOn.npos && text != "+") return false;
    return !isWrittenFromRight(text) && !isWrittenFromRight(next);
}

/// Where a label's text begins and ends, seen from its parent.
struct Span {
    Vec2 begin, end;
};

Span spanOf(const Label& label) {
    const Size size = label.getContentSize();
    float width = size.width;
    // With a set width the content size is that of the area, so the text is measured again on one
    // line. The smaller of both is taken, as a wrapped text does not reach beyond its area.
    if (label.getDimensions().width > 0) {
        TextStyle style;
        style.size = label.getFontSize();
        style.bold = style.size >= kBoldFrom;
        width = std::min(width, TextImage::get(label.getString(), style)->size.width);
    }
    const float begin = (size.width - width) * shareBefore(label.getAlignment()), middle = size.height / 2;
    const Transform& place = label.nodeToParent();
    return {place.apply({begin, middle}), place.apply({begin + width, middle})};
}

/// Finds the label that makes one text with this one, and tells how far this one moves on a mirrored screen so that both
/// keep their order.
std::optional<float> stepInPair(const Label& label) {
    constexpr float kSameLine = 4, kApart = 10;
    const Node* parent = label.getParent();
    // The step is worked out in the parent's units but used in the label's own, hence the division
    // by this scale at the end. Zero cannot be divided by, and a negative scale means the label is
    // already flipped.
    const float scale = label.nodeToParent().a;
    if (!parent || scale <= 0) return {};
    for (const NodePtr& child : parent->getChildren()) {
        const auto* other =
            child.get() != &label && child->isVisible() ? dynamic_cast<const Label*>(child.get()) : nullptr;
        if (!other) continue;
        const bool isFirst = goesOn(label.getString(), other->getString());
        if (!isFirst && !goesOn(other->getString(), label.getString())) continue;
        const Span own = spanOf(label), its = spanOf(*other);
        const float apart = isFirst ? its.begin.x - own.end.x : own.begin.x - its.end.x;
        // A gap and an overlap of up to 10 both pass as adjoining.
        if (std::abs(its.begin.y - own.begin.y) > kSameLine || std::abs(apart) > kApart) continue;
        // The pair swaps places within its outer edges. With "3" from 100 to 110 and "/40" from
        // 112 to 140, the first moves by 30 to 130..140 and the second by -12 to 100..128; the gap
        // of 2 stays, and mirroring puts "3" in front again.
        return (isFirst ? its.end.x - own.end.x : its.begin.x - own.begin.x) / scale;
    }
    return {};
}

}  // namespace

Label::Label() { setAnchorPoint(0.5f, 0.5f); }

std::shared_ptr<Label> Label::create(std::string text, float fontSize, std::string_view font) {
    auto label = std::make_shared<Label>();
    label->text_ = std::move(text);
    label->fontSize_ = fontSize;
    if (!font.empty()) label->setFontName(font);
    label->changed();
    return label;
}

void Label::changed() {
    image_ = nullptr;
    invalidateSize();
}

void Label::setString(std::string text) {
    if (text == text_) return;
    text_ = std::move(text);
    changed();
}

void Label::setFontSize(float size) {
    if (size == fontSize_) return;
    fontSize_ = size;
    changed();
}

void Label::setFontName(std::string_view name) {
    constexpr Color4 kBorder{43, 27, 16, 255};
    const bool bitmap = name.ends_with(".fnt");
    // Assigned anew each time, so a later name without "bold" takes the weight off again.
    bold_ = bitmap || contains(name, "bold");
    // An outline that was set before is kept and not replaced by the one the name asks for.
    if (bitmap && outlineSize_ == 0 &&
        (contains(name, "border") || contains(name, "outline") || contains(name, "stroke"))) {
        enableOutline(kBorder, 2);
    }
    changed();
}

void Label::setDimensions(Size dimensions) {
    if (dimensions == dimensions_) return;
    dimensions_ = dimensions;
    changed();
}

void Label::setAlignment(HAlign horizontal) { setAlignment(horizontal, vAlign_); }

void Label::setAlignment(HAlign horizontal, VAlign vertical) {
    hAlign_ = horizontal;
    vAlign_ = vertical;
    changed();
}

void Label::setShrinkToFit(bool shrink) {
    shrink_ = shrink;
    changed();
}

void Label::enableOutline(Color4 color, int size) {
    if (color == outline_ && size == outlineSize_) return;
    outline_ = color;
    outlineSize_ = std::clamp(size, 0, 8);
    changed();
}

Size Label::measure() const {
    TextStyle style;
    // The test is written so that a NaN size, too, ends up as 1.
    style.size = fontSize_ > 1 ? std::min(fontSize_, kLargestFont) : 1;
    style.width = std::max(dimensions_.width, 0.0f);
    style.align = hAlign_;
    style.bold = bold_ || fontSize_ >= kBoldFrom;
    style.outlineSize = static_cast<std::uint8_t>(outlineSize_);
    style.outline = outline_;
    // Without a width there is nothing to shrink to, even when a height is set. The image is kept
    // for draw(), which is why it is mutable.
    image_ = shrink_ && dimensions_.width > 0 ? shrunk(text_, style, dimensions_) : TextImage::get(text_, style);
    return {dimensions_.width > 0 ? dimensions_.width : image_->size.width,
            dimensions_.height > 0 ? dimensions_.height : image_->size.height};
}

void Label::draw(Canvas& canvas, const Paint& paint) {
    // Must come before the test of image_, since this call can run measure(), which fills it.
    const Size size = getContentSize();
    if (!image_ || text_.empty()) return;
    // On a screen that is read from the right, the lines of a text begin there, too.
    const bool isTurnedBack = mirror::isTurnedBack(paint.transform);
    const std::optional<float> step = isTurnedBack ? stepInPair(*this) : std::nullopt;
    // With a partner the text keeps its form, because the step already puts the two in order;
    // alone, "/40" is shown as "40/".
    if (isTurnedBack && (text_.starts_with('/') || text_.starts_with(" /")))
        image_ = TextImage::get(step ? text_ : withSlashLast(text_), image_->style);
    const HAlign lines = isTurnedBack ? opposite(hAlign_) : hAlign_;
    // One line has nothing to align. The turned image replaces the old one, so the next frames
    // pass this test without a new lookup.
    if (image_->lines > 1 && image_->style.align != lines) {
        TextStyle style = image_->style;
        style.align = lines;
        // Takes the text of the image and not text_, as it may have become "40/" above.
        image_ = TextImage::get(image_->text, style);
    }
    const Size text = image_->size;
    // The block is placed by the label's own alignment, since the transform already mirrors the
    // area; only the lines inside needed turning.
    canvas.text(paint.transform,
                {(size.width - text.width) * shareBefore(hAlign_) + step.value_or(0),
                 (size.height - text.height) * shareBelow(vAlign_), text.width, text.height},
                *image_, colorVision::shown(paint.color));
}
