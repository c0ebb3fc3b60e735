/*
 * Remembers the lines of a session and checks them against patterns, which name just the parts
 * that matter. isLike compares a line with a pattern and calls itself for nested dictionaries and
 * arrays. Three positions steer the checks: checked_ is where the next expect starts, found_ where
 * the next never starts, and begun_ keeps the start's lines out of the messages. expect sets
 * found_ behind its last match, so a never that follows it still sees the lines after that match,
 * until act moves found_ up to checked_.
 */
#include "client/Transcript.h"

#include <algorithm>

#include "host/Json.h"

namespace {

constexpr std::size_t kLongestLine = 300;
constexpr std::size_t kLinesShown = 25;

std::string shortened(const Value& line) {
    std::string text = json::write(line);
    if (text.size() <= kLongestLine) return text;
    // Bytes of the form 10xxxxxx continue a UTF-8 letter. If a letter of two bytes starts at 299,
    // byte 300 continues it, so the cut moves back to 299 and no half letter is left.
    std::size_t end = kLongestLine;
    while (end > 0 && (static_cast<unsigned char>(text[end]) & 0xC0) == 0x80) --end;
    return text.substr(0, end) + "...";
}

bool isLikeDictionary(const Dictionary& line, const Dictionary& wanted) {
    // Only the wanted keys are compared; whatever else the line has is ignored.
    for (const auto& [key, value] : wanted) {
        if (!isLike(line[key], value)) return false;
    }
    return true;
}

/// Arguments that were left out at the end make no difference.
bool isLikeArray(const Array& line, const Array& wanted) {
    // Goes to the end of the longer one, so that an additional argument in the line is noticed
    // unless it is empty.
    for (std::size_t i = 0; i < std::max(line.size(), wanted.size()); ++i) {
        if (!isLike(line[i], wanted[i])) return false;
    }
    return true;
}

/// An empty text at the top stands for any: {"hint": ""} is no hint at all.
bool isUnwanted(const Dictionary& line, const Dictionary& unwanted) {
    return std::ranges::all_of(unwanted, [&](const auto& entry) {
        const auto& [key, value] = entry;
        return value == Value("") ? line.has(key) : isLike(line[key], value);
    });
}

}  // namespace

bool isLike(const Value& line, const Value& wanted) {
    if (wanted.isDictionary()) return line.isDictionary() && isLikeDictionary(line.dictionary(), wanted.dictionary());
    if (wanted.isArray()) return line.isArray() && isLikeArray(line.array(), wanted.array());
    if (line.isDictionary() || line.isArray()) return false;
    // A session can't write a function: it leaves that argument out.
    if (!wanted && line.kind() == Value::Kind::Function) return true;
    if (!wanted || !line) return !wanted && !line;
    if (line.object() || line.kind() == Value::Kind::Function) return json::write(line) == json::write(wanted);
    if (line.text() == wanted.text()) return true;
    double a = 0, b = 0;
    // Different texts such as "1.0" and "1" still match when both spell the same number.
    return spellsNumber(line.text(), a) && spellsNumber(wanted.text(), b) && a == b;
}

void Transcript::print(const Dictionary& line) {
    // As it is now: the feature layer may go on writing into what it handed over.
    lines_.push_back(line.copy());
    if (!out_) return;
    const std::string text = json::write(line) + "\n";
    std::fwrite(text.data(), 1, text.size(), out_);
    std::fflush(out_);
}

void Transcript::error(const std::string& text) {
    ++errors_;
    print({{"error", text}});
}

std::string Transcript::sinceLastCheck() const {
    // Goes backwards and puts each line in front, so the newest are kept but read in the order of
    // printing. A 26th line ends the walk and changes the heading.
    std::string text;
    std::size_t shown = 0;
    for (std::size_t i = lines_.size(); i > std::max(checked_, begun_); --i) {
        // Mistakes before this one were told already.
        if (lines_[i - 1].has("error")) continue;
        if (++shown > kLinesShown) return "printed last since the last check:" + text;
        text = " " + shortened(lines_[i - 1]) + text;
    }
    return shown == 0 ? "nothing was printed" : "printed since the last check:" + text;
}

std::string Transcript::expect(const Array& wanted) {
    std::string wrong;
    // The wanted lines must come in their order, with others allowed between. If B was printed
    // before A and A, B is wanted, A is found, B is not found after it, and the message says so.
    std::size_t at = checked_;
    for (const Value& line : wanted) {
        while (at < lines_.size() && !isLike(lines_[at], line)) ++at;
        // Steps past the match, so one line can't serve two wanted ones. After a miss this leads
        // one beyond the end, which the std::min below corrects.
        if (at++ < lines_.size()) continue;
        bool early = false;
        for (std::size_t i = checked_; i < lines_.size(); ++i) early = early || isLike(lines_[i], line);
        wrong = "no line like " + json::write(line) + (early ? " after the one expected before it; " : "; ") +
                sinceLastCheck();
        break;
    }
    found_ = std::min(at, lines_.size());
    // Moved after the message is made, because sinceLastCheck starts from the old value.
    checked_ = lines_.size();
    return wrong;
}

std::string Transcript::never(const Array& unwanted) {
    std::string wrong;
    for (std::size_t i = found_; i < lines_.size() && wrong.empty(); ++i) {
        for (const Value& line : unwanted) {
            if (isUnwanted(lines_[i], line.dictionary()))
                wrong = "there should be no line like " + json::write(line) + ", but there was " + shortened(lines_[i]);
        }
    }
    found_ = checked_ = lines_.size();
    return wrong;
}
