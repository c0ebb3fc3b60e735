/*
 * Holds typed text, filters what comes in and shows it through a child label. Typing, inserting
 * and erasing each build the whole next text and pass it to `type`, which filters it and calls
 * `changed` only if the text differs. What is seen is worked out anew in `refresh` after a change
 * of text, look or focus. At most one box has the focus, kept in a static pointer that `open`,
 * `close` and the destructor look after.
 */
#include <algorithm>

#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Text.h"

namespace {

EditBox* focusedBox = nullptr;

constexpr float kMargin = 10;
constexpr float kCaretSeconds = 0.5f;
constexpr Color3 kPlaceHolderColor{130, 130, 130};

bool continues(char c) { return (static_cast<unsigned char>(c) & 0xC0) == 0x80; }

/// Length of the well-formed character at `at`, or 0 for a stray byte.
std::size_t characterLength(const std::string& text, std::size_t at) {
    const auto lead = static_cast<unsigned char>(text[at]);
    // C0 and C1 could only begin overlong forms and F5 upwards lies beyond Unicode, so those leads
    // count as stray bytes.
    const std::size_t length = lead < 0x80                   ? 1
                               : lead >= 0xC2 && lead < 0xE0 ? 2
                               : lead >= 0xE0 && lead < 0xF0 ? 3
                               : lead >= 0xF0 && lead < 0xF5 ? 4
                                                             : 0;
    if (length == 0 || at + length > text.size()) return 0;
    for (std::size_t i = 1; i < length; ++i) {
        if (!continues(text[at + i])) return 0;
    }
    return length;
}

/// A picture among letters, or what only shapes one.
bool isEmoji(char32_t c) {
    return (c >= 0x1F000 && c < 0x1FB00) || (c >= 0x2600 && c < 0x27C0) || c == 0x20E3 || c == 0xFE0F ||
           (c >= 0xE0020 && c < 0xE0080);
}

}  // namespace

EditBox::EditBox() {
    auto label = Label::create();
    label_ = label.get();
    addChild(label, 1);
    setClipping(true);
    refresh();
}

EditBox::~EditBox() {
    if (focusedBox == this) focusedBox = nullptr;
}

std::shared_ptr<EditBox> EditBox::create(Size size, std::string_view frameName) {
    auto box = std::make_shared<EditBox>();
    if (!frameName.empty()) box->setFrame(frameName);
    box->setContentSize(size);
    return box;
}

void EditBox::setFrame(std::string_view frameName) { frame_ = SpriteFrameCache::getInstance().get(frameName); }

EditBox* EditBox::focused() { return focusedBox; }

// Takes the text as it is: neither the filter of `accepted` nor the `changed` call applies here.
void EditBox::setText(std::string text) {
    text_ = std::move(text);
    refresh();
}

void EditBox::setPlaceHolder(std::string text) {
    placeHolder_ = std::move(text);
    refresh();
}

void EditBox::setMultiLine(bool multiLine) {
    multiLine_ = multiLine;
    refresh();
}

void EditBox::setFontSize(float size) {
    label_->setFontSize(size);
    refresh();
}

void EditBox::setFontColor(Color3 color) {
    fontColor_ = color;
    refresh();
}

void EditBox::setContentSize(Size size) {
    Control::setContentSize(size);
    refresh();
}

void EditBox::open() {
    if (open_ || !isEnabled()) return;
    // The other box closes first, so its `ended` and `returned` run before this one takes the
    // focus.
    if (focusedBox) focusedBox->close();
    focusedBox = this;
    open_ = true;
    caretShown_ = true;
    caretTimer_ = schedule(
        [this](float) {
            caretShown_ = !caretShown_;
            refresh();
        },
        kCaretSeconds);
    refresh();
    if (began) began();
}

void EditBox::close() {
    if (!open_) return;
    // The handlers may drop the last owner of this box, so it is held until they are done; they
    // already find it closed.
    const auto held = ref(this);
    if (focusedBox == this) focusedBox = nullptr;
    open_ = false;
    unschedule(caretTimer_);
    refresh();
    if (ended) ended();
    if (returned) returned();
}

void EditBox::type(const std::string& text) {
    std::string next = accepted(text);
    if (next == text_) return;
    text_ = std::move(next);
    refresh();
    const auto held = ref(this);
    if (changed) changed();
}

void EditBox::insert(const std::string& text) { type(text_ + text); }

void EditBox::erase() {
    if (text_.empty()) return;
    // Steps back to the lead byte: in "aé" the end goes from 2 to 1, so both bytes of the last
    // letter go.
    std::size_t end = text_.size() - 1;
    while (end > 0 && continues(text_[end])) --end;
    type(text_.substr(0, end));
}

void EditBox::pressReturn() {
    if (multiLine_) insert("\n");
    else close();
}

void EditBox::onTouchEnded(float x, float y) {
    // The hit is worked out before the base handler runs and `isRunning` is asked after it, so a
    // box that left the scene in between does not open.
    const bool tapped = isPointInside({x, y});
    Control::onTouchEnded(x, y);
    if (tapped && isRunning()) open();
}

std::string EditBox::accepted(const std::string& text) const {
    std::string result;
    constexpr int kMarksOfALetter = 3;
    int characters = 0, marks = 0;
    for (std::size_t at = 0, length; at < text.size(); at += length) {
        length = characterLength(text, at);
        if (length == 0) {
            // Only this byte is skipped, so a good character right after it is kept.
            length = 1;
            continue;
        }
        const char c = text[at];
        const bool control = length == 1 && (static_cast<unsigned char>(c) < 0x20 || c == 0x7F);
        if (control && !(c == '\n' && multiLine_)) continue;
        const bool hasDigitsOnly = input_ == Input::Number || input_ == Input::Password;
        if (hasDigitsOnly && !(c >= '0' && c <= '9')) continue;
        if (input_ == Input::Email && c == ' ') continue;
        const char* next = text.data() + at;
        const char32_t code = takeCharacter(next, next + length);
        if (!takesEmoji_ && isEmoji(code)) continue;
        if (!isMark(code)) marks = 0;
        // Up to three marks on a letter are free: with a limit of 1, a letter keeps three marks,
        // and the fourth, which counts as a character, ends the text. A mark at the very start
        // counts too.
        const bool counts = result.empty() || !isMark(code) || ++marks > kMarksOfALetter;
        if (counts && maxLength_ > 0 && characters == maxLength_) break;
        result.append(text, at, length);
        if (counts) ++characters;
    }
    return result;
}

void EditBox::refresh() {
    const bool hint = text_.empty() && !open_;
    std::string shown = hint ? placeHolder_ : text_;
    if (!hint && input_ == Input::Password) {
        // Each character has one byte that is no continuation, so this gives one bullet a
        // character rather than one a byte.
        const auto characters = std::count_if(text_.begin(), text_.end(), [](char c) { return !continues(c); });
        shown.clear();
        for (std::ptrdiff_t i = 0; i < characters; ++i) shown += "\u2022";
    }
    if (open_ && caretShown_) shown += "|";
    // A number in place of a text is what counts now, no hint.
    const bool isNumber = !shown.empty() && shown.find_first_not_of("0123456789,") == std::string::npos;
    label_->setColor(hint && !isNumber ? kPlaceHolderColor : fontColor_);
    label_->setString(std::move(shown));

    const Size size = getContentSize();
    const float width = std::max(size.width - 2 * kMargin, 1.0f);
    // While typing, the end of a long text stays in view.
    if (multiLine_) {
        const float height = std::max(size.height - 2 * kMargin, 1.0f);
        // Measured first with no set height, to learn how tall the whole text is; only then does
        // the label get the height of the box.
        label_->setDimensions({width, 0});
        const bool tail = open_ && label_->getContentSize().height > height;
        label_->setDimensions({width, height});
        label_->setAlignment(HAlign::Left, tail ? VAlign::Bottom : VAlign::Top);
        label_->setAnchorPoint(0, 0);
        label_->setPosition(kMargin, kMargin);
        return;
    }
    label_->setDimensions({});
    const bool tail = open_ && label_->getContentSize().width > width;
    // Hung by its right end, a long line runs out on the left, where the box clips it.
    label_->setAnchorPoint(tail ? 1 : 0, 0.5f);
    label_->setPosition(tail ? size.width - kMargin : kMargin, size.height / 2);
}

void EditBox::draw(Canvas& canvas, const Paint& paint) {
    if (!frame_) return;
    const Rect area{0, 0, getContentSize().width, getContentSize().height};
    // Without art, pale letters stand on a dark ground.
    const bool isPale = fontColor_.r + fontColor_.g + fontColor_.b > 3 * 128;
    if (!isPale || frame_->texture) return drawFrame(canvas, paint, *frame_, area, StandIn::Field);
    drawFrame(canvas, paint, *SpriteFrameCache::getInstance().get("text_bg.png"), area, StandIn::Panel);
}
