// `ZKHyperlinkText`: the host's marks, read into the engine's rich text.
#include "engine/Label.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"

namespace {

constexpr float kUsualSize = 20;
constexpr std::size_t kColorDigits = 6;

/// The host's marks hold until the next one; the engine's enclose what they are for.
class Translation {
public:
    // Each round removes at least one character, so the loop ends on any input. A '<' that starts
    // no known mark is put out as plain text and reading goes on right after it: "a<b" yields the
    // runs "a", "<" and "b".
    explicit Translation(std::string_view text) {
        while (!text.empty()) {
            const std::size_t open = text.find('<');
            add(text.substr(0, open));
            if (open == text.npos) break;
            text.remove_prefix(open);
            const std::size_t close = text.find('>');
            if (close == text.npos || !readMark(text.substr(1, close - 1))) {
                add("<");
                text.remove_prefix(1);
            } else {
                text.remove_prefix(close + 1);
            }
        }
    }
    std::string result;

private:
    // Every run is closed again before the next mark is read, so a change of size or colour can't
    // leave a tag open or cross another.
    void add(std::string_view words) {
        if (words.empty()) return;
        result += "[size=" + size_ + "][color=" + color_ + "]";
        result += words;
        result += "[/color][/size]";
    }

    bool readMark(std::string_view mark) {
        if (mark == "n" || mark == "n ") {
            result += '\n';
            return true;
        }
        // The shortest mark with a value is a letter, a space and one character. The size test
        // comes first, so that mark[1] is not read past the end.
        if (mark.size() < 3 || mark[1] != ' ') return false;
        const std::string_view value = mark.substr(2);
        switch (mark[0]) {
            case 's': size_ = value; return true;
            case 'c': color_ = value.substr(0, kColorDigits); return true;
            case 'h': {
                // The words of a link may hold an '@' themselves, so the split is at the last
                // "@http", or else at the last '@': "h a@b@7" shows "a@b" and links to "7". With
                // no '@' the address is "0".
                const std::size_t web = value.rfind("@http");
                const std::size_t at = web == value.npos ? value.rfind('@') : web;
                const std::string address(at == value.npos ? "0" : value.substr(at + 1));
                // One that leads nowhere is plain text.
                if (!address.empty()) result += "[link=" + address + "]";
                // Without an '@' the position is npos, and substr then takes the whole value.
                add(value.substr(0, at));
                if (!address.empty()) result += "[/link]";
                return true;
            }
            default: return false;
        }
    }

    // These hold until the first mark of their kind; the size matches kUsualSize.
    std::string size_ = "20";
    std::string color_ = "ffffff";
};

}  // namespace

static void addHyperlinkText(LocalHost& host) {
    auto texts = std::make_shared<LocalObject>("ZKHyperlinkText");
    texts->offer("create", [](const std::string& text, const Array& size) {
        return RichText::create(Translation(text).result, kUsualSize, static_cast<float>(size[0].number()));
    });
    texts->offer("SetHyperlinkTextClickLuaCallback", [](const std::shared_ptr<RichText>& node, const Value& function) {
        if (node) node->linkTouched = [function](const std::string& link) { function({link}); };
    });
    host.add(texts);
}

static const LocalPart part(addHyperlinkText);
