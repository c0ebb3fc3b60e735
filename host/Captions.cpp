/*
 * Parses files of captions, looks up single ones and puts arguments into texts. The look-up sends
 * one fixed file through read and keeps the result, while fill works on whatever text the caller
 * passes.
 */
#include "host/Captions.h"

#include <map>

#include "engine/Files.h"

std::optional<std::string> captions::find(std::string_view id) {
    // Filled at the first call and kept from then on, so later changes to the file go unnoticed.
    // If an id occurs twice, emplace keeps the first text.
    static const auto all = [] {
        std::map<std::string, std::string, std::less<>> texts;
        read(files::dataPath() + "/layouts/captions.txt",
             [&](std::string name, std::string text) { texts.emplace(std::move(name), std::move(text)); });
        return texts;
    }();
    const auto* found = findIn(all, id);
    return found ? std::optional(*found) : std::nullopt;
}

void captions::read(const std::string& path, const std::function<void(std::string id, std::string text)>& take) {
    // A file that can't be read counts as empty, so take isn't called.
    const std::string content = files::read(path).value_or("");
    for (std::size_t at = 0; at < content.size();) {
        // The last line may lack its line break; the minimum then turns npos into the end of the
        // content.
        const std::size_t end = std::min(content.find('\n', at), content.size());
        const std::string_view line = std::string_view(content).substr(at, end - at);
        at = end + 1;
        const std::size_t equals = line.find('=');
        if (line.empty() || line.front() == '#' || equals == std::string_view::npos) continue;
        std::string text(line.substr(equals + 1));
        for (std::size_t mark = text.find("\\n"); mark != std::string::npos; mark = text.find("\\n", mark)) {
            text.replace(mark, 2, 1, '\n');
        }
        take(std::string(line.substr(0, equals)), std::move(text));
    }
}

std::string captions::fill(const std::string& text, std::span<const Value> arguments) {
    if (arguments.empty()) return text;
    std::string result;
    for (std::size_t at = 0; at < text.size(); ++at) {
        // Exactly one character may stand between the braces. With two arguments "{1}" is
        // replaced, while "{2}" and "{10}" stay as they are.
        const bool placeholder = text[at] == '{' && at + 2 < text.size() && text[at + 2] == '}' &&
                                 text[at + 1] >= '0' && static_cast<std::size_t>(text[at + 1] - '0') < arguments.size();
        if (placeholder) {
            // The argument goes straight to the result and isn't searched again, so a "{0}" inside
            // it survives.
            result += arguments[text[at + 1] - '0'].text();
            at += 2;
        } else {
            result += text[at];
        }
    }
    return result;
}
