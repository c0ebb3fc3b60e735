/*
 * Turns text with marks in square brackets into a node tree of labels and sprites. Reader cuts the
 * text into pieces of one look, fillRows spreads them over rows, makeNode gives each part its
 * label or sprite, and build sets the rows under each other as Line nodes. Parts point into the
 * vector of pieces, so that vector must stay in place until the build is done. Each change of
 * text, width or font size builds everything anew, including the list of links that the touch
 * methods search.
 */
#include <charconv>
#include <optional>

#include "engine/Label.h"
#include "engine/Mirror.h"
#include "engine/Sprite.h"
#include "engine/Text.h"

namespace {

struct Look {
    Color3 color;
    float size = 20;
    // Empty where the piece is no link.
    std::string link;
};

/// A text of one look, a picture or a line's end, as it came.
struct Piece {
    enum Kind : std::uint8_t { Words, Picture, Break } kind = Words;
    // The words, or the name of the picture's sprite frame; empty for a break.
    std::string text;
    Look look;
};

// Takes exactly six hex digits, with or without the leading #: "#ff8000" gives 255, 128, 0.
// Parsing stops at the first character that is no hex digit, so comparing the end pointer refuses
// "12345g".
std::optional<Color3> readColor(std::string_view text) {
    if (!text.empty() && text.front() == '#') text.remove_prefix(1);
    unsigned value = 0;
    const auto result = std::from_chars(text.data(), text.data() + text.size(), value, 16);
    if (text.size() != 6 || result.ptr != text.data() + text.size()) return std::nullopt;
    return Color3{std::uint8_t(value >> 16), std::uint8_t(value >> 8), std::uint8_t(value)};
}

/// Reads the marks; one that is not known is ordinary text.
class Reader {
public:
    Reader(std::string_view text, float size) : text_(text) { looks_.push_back({{}, Look{{}, size, {}}}); }

    std::vector<Piece> read() {
        while (at_ < text_.size()) {
            // A refused mark leaves at_ on the bracket, which then goes into the words like any
            // other character.
            if (text_[at_] == '[' && readMark()) continue;
            const char c = text_[at_++];
            if (c == '\n') {
                add(Piece::Break, {});
                continue;
            }
            // Characters gather in one piece until a mark or a line's end interrupts them. The
            // flag is set after add, because add clears it.
            if (!joins_) add(Piece::Words, {});
            pieces_.back().text += c;
            joins_ = true;
        }
        return std::move(pieces_);
    }

private:
    void add(Piece::Kind kind, std::string text) {
        pieces_.push_back({kind, std::move(text), looks_.back().second});
        joins_ = false;
    }

    bool readMark() {
        const std::size_t end = text_.find(']', at_);
        if (end == std::string_view::npos) return false;
        const std::string_view mark = text_.substr(at_ + 1, end - at_ - 1);
        const std::size_t equals = mark.find('=');
        const std::string_view name = mark.substr(0, equals);
        // Only the first equals sign divides, so "link=a=b" has the value "a=b".
        const std::string_view value = equals == std::string_view::npos ? std::string_view() : mark.substr(equals + 1);
        if (!apply(name, value)) return false;
        at_ = end + 1;
        joins_ = false;
        return true;
    }

    bool apply(std::string_view name, std::string_view value) {
        if (name.starts_with('/')) {
            // A closing mark must match the innermost open one; otherwise it stays text. The
            // bottom entry, the look of unmarked text, is never popped.
            if (looks_.size() < 2 || looks_.back().first != name.substr(1)) return false;
            looks_.pop_back();
            return true;
        }
        if (value.empty()) return false;
        Look look = looks_.back().second;
        // A picture takes the look around it, link included, and opens nothing, so it needs no
        // closing mark.
        if (name == "img") {
            add(Piece::Picture, std::string(value));
            return true;
        }
        if (name == "color") {
            const std::optional<Color3> color = readColor(value);
            if (!color) return false;
            look.color = *color;
        } else if (name == "size") {
            // Stays 0 when no number can be read, which the range check then refuses. What follows
            // the digits is ignored: "24pt" gives 24.
            int size = 0;
            std::from_chars(value.data(), value.data() + value.size(), size);
            if (size < 1 || size > 200) return false;
            look.size = float(size);
        } else if (name == "link") {
            look.link = value;
        } else {
            return false;
        }
        looks_.emplace_back(name, look);
        return true;
    }

    // A view only: the string must outlive the reader.
    std::string_view text_;
    std::size_t at_ = 0;
    bool joins_ = false;
    // The open marks with the look that each one set, innermost last.
    std::vector<std::pair<std::string, Look>> looks_;
    std::vector<Piece> pieces_;
};

struct Part {
    const Piece* piece;
    std::string text;
    NodePtr node = nullptr;
    Size size{};
};

struct Row {
    std::vector<Part> parts;
    float filled = 0;
};

float widthOf(std::string_view text, float fontSize) {
    TextStyle style;
    style.size = fontSize;
    return TextImage::get(text, style)->size.width;
}

// For blanks alone the search gives npos, and adding 1 wraps it to 0: the result is empty.
std::string_view withoutBlanks(std::string_view text) { return text.substr(0, text.find_last_not_of(' ') + 1); }

/// As high as the line, unless it is smaller by itself.
float pictureScale(const Piece& piece) {
    const Size size = SpriteFrameCache::getInstance().get(piece.text)->size;
    return std::min(1.0f, piece.look.size * kLineHeight / std::max(size.height, 1.0f));
}

// A word is tested by its width without trailing blanks but fills the row with them. In a width of
// 100 with 60 filled, a word that needs 40 and is 45 long still fits; the row then stands at 105
// and the next word opens a new one.
std::vector<Row> fillRows(const std::vector<Piece>& pieces, float width) {
    std::vector<Row> rows(1);
    const auto place = [&](const Piece& piece, std::string_view text, float needed, float length) {
        // A width of 0 or less means no wrapping. An empty row accepts a part however wide it is,
        // since a new row would offer no more room.
        if (width > 0 && rows.back().filled + needed > width && !rows.back().parts.empty()) rows.emplace_back();
        Row& row = rows.back();
        // Words of one piece that share a row become one part, and so one label. Pieces are told
        // apart by address.
        if (piece.kind == Piece::Words && !row.parts.empty() && row.parts.back().piece == &piece) {
            row.parts.back().text += text;
        } else if (piece.kind != Piece::Words || needed > 0 || !row.parts.empty()) {
            // Words that need no width don't begin a row; they fall through to the return below.
            row.parts.push_back({&piece, std::string(text)});
        } else {
            return;
        }
        row.filled += length;
    };
    for (const Piece& piece : pieces) {
        if (piece.kind == Piece::Break) {
            rows.emplace_back();
        } else if (piece.kind == Piece::Picture) {
            const float length = SpriteFrameCache::getInstance().get(piece.text)->size.width * pictureScale(piece);
            place(piece, piece.text, length, length);
        } else {
            for (const std::string_view word : breakable(piece.text)) {
                place(piece, word, widthOf(withoutBlanks(word), piece.look.size), widthOf(word, piece.look.size));
            }
        }
    }
    return rows;
}

void makeNode(Part& part, float width) {
    const Piece& piece = *part.piece;
    if (piece.kind == Piece::Picture) {
        auto sprite = Sprite::create(std::string_view(part.text));
        sprite->setScale(pictureScale(piece));
        // The content size doesn't include the sprite's scale, but the row needs the size as
        // shown.
        part.size = sprite->getContentSize() * sprite->getScale();
        part.node = sprite;
        return;
    }
    auto label = Label::create(part.text, piece.look.size);
    label->setColor(piece.look.color);
    // A word wider than the whole text is broken by its own label.
    if (width > 0 && widthOf(withoutBlanks(part.text), piece.look.size) > width + 1) {
        label->setAlignment(HAlign::Left);
        label->setDimensions({width, 0});
    }
    part.size = label->getContentSize();
    part.node = label;
}

/// A line, with its parts in the order in which they are read. On a screen that is mirrored it begins at the right, too.
class Line : public Node {
public:
    Line(Size size, float room, bool fromRight) : room_(room), fromRight_(fromRight) {
        setContentSize(size);
        setAnchorPoint(0.5f, 0);
        place(false);
    }

protected:
    void prepare() override {
        // Asks the parent's transform and not its own, which would include the turn that place
        // makes.
        const bool isMirrored = getParent() && mirror::isTurnedBack(getParent()->nodeToWorld());
        if (isMirrored != (getScaleX() < 0)) place(isMirrored);
    }

private:
    void place(bool isMirrored) {
        const float half = getContentSize().width / 2;
        setPositionX(fromRight_ && !isMirrored ? room_ - half : half);
        setScaleX(isMirrored ? -1 : 1);
    }

    float room_;
    bool fromRight_;
};

}  // namespace

RichText::RichText() { setAnchorPoint(0.5f, 0.5f); }

std::shared_ptr<RichText> RichText::create(std::string text, float fontSize, float width) {
    auto rich = std::make_shared<RichText>();
    rich->text_ = std::move(text);
    rich->fontSize_ = fontSize;
    rich->width_ = width;
    rich->build();
    return rich;
}

void RichText::setString(std::string text) {
    if (text == text_) return;
    text_ = std::move(text);
    build();
}

void RichText::setWidth(float width) {
    width_ = width;
    build();
}

void RichText::setFontSize(float size) {
    fontSize_ = size;
    build();
}

void RichText::build() {
    // The links hold plain pointers to nodes of the old tree, so both go together.
    removeAllChildren();
    links_.clear();
    const std::vector<Piece> pieces = Reader(text_, fontSize_).read();
    std::vector<Row> rows = fillRows(pieces, width_);

    Size size{width_, 0};
    std::vector<Size> lines;
    for (Row& row : rows) {
        // A row without parts, as two breaks in a row leave, is as high as a line of the basic
        // font size.
        float length = 0, height = row.parts.empty() ? fontSize_ * kLineHeight : 0;
        for (Part& part : row.parts) {
            makeNode(part, width_);
            length += part.size.width;
            height = std::max(height, part.size.height);
        }
        size.height += height;
        lines.push_back({length, height});
        // Without a given width the text is as wide as its longest row.
        if (width_ <= 0) size.width = std::max(size.width, length);
    }
    setContentSize(size);

    std::string words;
    for (const Piece& piece : pieces) {
        if (piece.kind == Piece::Words) words += piece.text;
    }
    // One direction holds for the whole text, judged by all its words together.
    const bool fromRight = readsFromRight(words);
    float bottom = size.height;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        bottom -= lines[i].height;
        const auto line = std::make_shared<Line>(lines[i], size.width, fromRight);
        line->setPositionY(bottom);
        float baseline = 0;
        // The largest look in the row sets the baseline, and smaller ones are raised to it: beside
        // size 40, a part of size 20 is lifted by 20 * kBaseline.
        for (const Part& part : rows[i].parts) baseline = std::max(baseline, part.piece->look.size * kBaseline);
        float x = fromRight ? lines[i].width : 0;
        for (const Part& part : rows[i].parts) {
            // Nodes are anchored at their left, so x moves before placing here and after placing
            // when reading from the left. Widths of 30 and 50 read from the right land at 50 and
            // 0.
            if (fromRight) x -= part.size.width;
            part.node->setAnchorPoint(0, 0);
            part.node->setPosition(x, baseline - part.piece->look.size * kBaseline);
            if (!fromRight) x += part.size.width;
            // A link that runs over several rows gets an entry for each part, all with the same
            // key.
            if (!part.piece->look.link.empty()) links_.emplace_back(part.node.get(), part.piece->look.link);
            line->addChild(part.node);
        }
        addChild(line);
    }
    setTouchEnabled(!links_.empty());
}

bool RichText::onTouchBegan(float x, float y) {
    return isShown() && std::any_of(links_.begin(), links_.end(), [&](const auto& link) {
               return link.first->isPointInside({x, y});
           });
}

void RichText::onTap(float x, float y) {
    for (const auto& [node, key] : links_) {
        // Tested again at the place of the tap, which does nothing when it lies on no link.
        if (!node->isPointInside({x, y})) continue;
        // A copy, because the handler may set a new text and so clear links_. For the same reason
        // the loop must not go on after the call.
        const std::string touched = key;
        if (linkTouched) linkTouched(touched);
        return;
    }
}
