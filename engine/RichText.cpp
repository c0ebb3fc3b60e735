#include <charconv>

#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Text.h"

namespace {

struct Look {
    Color3 color;
    float size = 20;
    std::string link;
};

/// A word, a picture or a line's end, as it came in the text.
struct Piece {
    enum Kind : std::uint8_t { Word, Blank, Picture, Break } kind = Word;
    std::string text;
    Look look;
};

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
            const char c = text_[at_];
            if (c == '[' && readMark()) continue;
            ++at_;
            if (c == '\n') {
                add(Piece::Break, {});
            } else if (c == ' ') {
                add(Piece::Blank, " ");
            } else {
                addLetter(c);
            }
        }
        return std::move(pieces_);
    }

private:
    void add(Piece::Kind kind, std::string text) {
        pieces_.push_back({kind, std::move(text), looks_.back().second});
        joins_ = false;
    }

    void addLetter(char c) {
        if (!joins_) add(Piece::Word, {});
        pieces_.back().text += c;
        joins_ = true;
    }

    bool readMark() {
        const std::size_t end = text_.find(']', at_);
        if (end == std::string_view::npos) return false;
        const std::string_view mark = text_.substr(at_ + 1, end - at_ - 1);
        const std::size_t equals = mark.find('=');
        const std::string_view name = mark.substr(0, equals);
        const std::string_view value = equals == std::string_view::npos ? std::string_view() : mark.substr(equals + 1);
        if (!apply(name, value)) return false;
        at_ = end + 1;
        joins_ = false;
        return true;
    }

    bool apply(std::string_view name, std::string_view value) {
        if (name.starts_with('/')) {
            if (looks_.size() < 2 || looks_.back().first != name.substr(1)) return false;
            looks_.pop_back();
            return true;
        }
        if (value.empty()) return false;
        Look look = looks_.back().second;
        if (name == "img") {
            add(Piece::Picture, std::string(value));
            return true;
        }
        if (name == "color") {
            const std::optional<Color3> color = readColor(value);
            if (!color) return false;
            look.color = *color;
        } else if (name == "size") {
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

    std::string_view text_;
    std::size_t at_ = 0;
    bool joins_ = false;
    std::vector<std::pair<std::string, Look>> looks_;
    std::vector<Piece> pieces_;
};

struct Placed {
    NodePtr node;
    Size size;
    float below = 0;  ///< how far it reaches under the baseline
    const Piece* piece;
};

Placed make(const Piece& piece) {
    if (piece.kind == Piece::Picture) {
        auto sprite = Sprite::create(std::string_view(piece.text));
        // As high as the line, unless it is smaller by itself.
        const Size size = sprite->getContentSize();
        const float scale = std::min(1.0f, piece.look.size * kLineHeight / std::max(size.height, 1.0f));
        sprite->setScale(scale);
        return {sprite, size * scale, piece.look.size * kBaseline, &piece};
    }
    auto label = Label::create(piece.text, piece.look.size);
    label->setColor(piece.look.color);
    return {label, label->getContentSize(), piece.look.size * kBaseline, &piece};
}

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
    removeAllChildren();
    links_.clear();
    const std::vector<Piece> pieces = Reader(text_, fontSize_).read();

    struct Row {
        std::vector<Placed> placed;
        float width = 0, height = 0, below = 0;
    };
    std::vector<Row> rows(1);
    for (const Piece& piece : pieces) {
        if (piece.kind == Piece::Break) {
            rows.back().height = std::max(rows.back().height, piece.look.size * kLineHeight);
            rows.emplace_back();
            continue;
        }
        Placed next = make(piece);
        Row* row = &rows.back();
        if (width_ > 0 && row->width + next.size.width > width_ && piece.kind != Piece::Blank) {
            if (!row->placed.empty()) row = &rows.emplace_back();
            // A word wider than the whole text is broken by its own label.
            if (next.size.width > width_ && piece.kind == Piece::Word) {
                static_cast<Label&>(*next.node).setAlignment(HAlign::Left);
                next.node->setContentSize(width_, 0);
                next.size = next.node->getContentSize();
            }
        }
        if (piece.kind == Piece::Blank && row->placed.empty()) continue;
        row->width += next.size.width;
        row->height = std::max(row->height, next.size.height);
        row->below = std::max(row->below, next.below);
        row->placed.push_back(std::move(next));
    }

    Size size{width_, 0};
    for (const Row& row : rows) {
        size.height += std::max(row.height, row.placed.empty() ? fontSize_ * kLineHeight : 0);
        if (width_ <= 0) size.width = std::max(size.width, row.width);
    }
    setContentSize(size);
    float top = size.height;
    for (const Row& row : rows) {
        top -= std::max(row.height, row.placed.empty() ? fontSize_ * kLineHeight : 0);
        float x = 0;
        for (const Placed& placed : row.placed) {
            placed.node->setAnchorPoint(0, 0);
            placed.node->setPosition(x, top + row.below - placed.below);
            x += placed.size.width;
            if (!placed.piece->look.link.empty()) links_.emplace_back(placed.node.get(), placed.piece->look.link);
            if (placed.piece->kind != Piece::Blank) addChild(placed.node);
        }
    }
    setTouchEnabled(!links_.empty());
}

bool RichText::onTouchBegan(float x, float y) {
    return isShown() && std::any_of(links_.begin(), links_.end(), [&](const auto& link) { return link.first->isPointInside({x, y}); });
}

void RichText::onTouchEnded(float x, float y) {
    for (const auto& [node, key] : links_) {
        if (!node->isPointInside({x, y})) continue;
        const std::string touched = key;
        if (linkTouched) linkTouched(touched);
        return;
    }
}
