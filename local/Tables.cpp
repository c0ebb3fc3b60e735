/*
 * Reads JSON and caption files from the data folder into dictionaries and answers lookups by
 * group, row id and field. Configuration first notes where each row's text lies in its file and
 * parses that piece when the row is needed; a row's fields are then kept. A group and the index by
 * id share the same Row objects through pointers, and rows hold views into the file texts, so both
 * are kept in deques, whose elements stay in place as more are appended. Texts, in contrast, takes
 * in its whole folder at the first question.
 */
#include "local/Tables.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <sstream>

#include "engine/Files.h"
#include "engine/Log.h"
#include "host/Captions.h"
#include "host/Json.h"
#include "local/LocalObject.h"

namespace fs = std::filesystem;

namespace {

/// The paths of the files with this ending, by their names without it: NAME comes before NAME.feature.
std::map<std::string, std::string> filesIn(const std::string& folder, std::string_view ending) {
    std::map<std::string, std::string> result;
    std::error_code error;
    // A folder that can't be opened gives the end iterator here, and so an empty map instead of an
    // exception.
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, error)) {
        const std::string& path = entry.path().native();
        if (!path.ends_with(ending)) continue;
        const std::size_t name = path.rfind('/') + 1;
        result.emplace(path.substr(name, path.size() - ending.size() - name), path);
    }
    return result;
}

Value parse(const std::string& path, std::string_view text, double now) {
    std::string error;
    const Value value = json::parse(text, &error).value_or(Value());
    if (!value.isDictionary()) logging::warn(path + " holds what is no JSON object: " + error);
    // The walk through the whole value is spared when no text in the source begins with "@".
    return text.find("\"@") == text.npos ? value : withTimes(value, now);
}

/// Where the text ends that begins at `at`: after its second quote.
std::size_t endOfText(std::string_view json, std::size_t at) {
    // A backslash skips the character after it, so an escaped quote doesn't end the text. For
    // "a\"b" beginning at 0, the loop stops at the quote at 5 and the answer is 6.
    for (++at; at < json.size() && json[at] != '"'; ++at) at += json[at] == '\\';
    return at + 1;
}

/// Where the object ends that begins at `at`: after its last brace.
std::size_t endOfObject(std::string_view json, std::size_t at) {
    for (int depth = 0; at < json.size(); ++at) {
        // Texts are jumped over whole, so a brace inside one doesn't count. The 1 is taken off
        // because the loop adds it again.
        if (json[at] == '"') at = endOfText(json, at) - 1;
        else if (json[at] == '{') ++depth;
        else if (json[at] == '}' && --depth == 0) break;
    }
    return at + 1;
}

bool mayHoldTime(const Value& value) {
    return value.isDictionary() || value.isArray() || (value.isText() && value.text().starts_with('@'));
}

/// Fields are texts, whatever the file writes.
Dictionary textFields(Dictionary row) {
    for (const auto& [name, value] : row) {
        // Lists and objects become their JSON as text, so that a row can be compared field by
        // field as text.
        if (!value.isText()) row.set(name, value.isDictionary() || value.isArray() ? json::write(value) : value.text());
    }
    return row;
}

}  // namespace

std::vector<std::string> split(const std::string& text, char delimiter) {
    // An empty part in the middle is kept, but none follows a last delimiter: "a||b" gives "a", ""
    // and "b", while "a|" gives "a" alone.
    std::vector<std::string> parts;
    std::istringstream rest(text);
    for (std::string part; std::getline(rest, part, delimiter);) parts.push_back(part);
    return parts;
}

std::vector<std::pair<std::string, double>> pairsIn(const std::string& list) {
    std::vector<std::pair<std::string, double>> pairs;
    for (const std::string& entry : split(list, '|')) {
        const auto parts = split(entry, ';');
        // An entry without a number is left out: "wood;100|stone" gives just wood with 100.
        if (parts.size() > 1) pairs.emplace_back(parts[0], Value(parts[1]).number());
    }
    return pairs;
}

Value withTimes(const Value& value, double now) {
    // The new entries are set through `fields` or `list`, yet `value` is what is returned below.
    // This counts on those handles sharing their contents with it.
    if (value.isDictionary()) {
        Dictionary fields = value.dictionary();
        for (const auto& [key, entry] : fields) {
            if (mayHoldTime(entry)) fields.set(key, withTimes(entry, now));
        }
    } else if (value.isArray()) {
        Array list = value.array();
        for (std::size_t i = 0; i < list.size(); ++i) {
            if (mayHoldTime(list[i])) list.set(i, withTimes(list[i], now));
        }
    }
    if (!value.isText()) return value;
    const std::string text = value.text();
    const bool milliseconds = text.starts_with("@ms");
    if (!milliseconds && !text.starts_with("@now")) return value;
    double shift = 0;
    const std::string rest = text.substr(milliseconds ? 3 : 4);
    // "@nowhere" begins like a time, but "here" spells no number, so it stays a text.
    if (!rest.empty() && !spellsNumber(rest, shift)) return value;
    // With now at 1000.5, "@now+60" becomes 1060 in seconds and "@ms+60" becomes 1060500 in
    // milliseconds.
    return static_cast<std::int64_t>(std::floor((now + shift) * (milliseconds ? 1000 : 1)));
}

Dictionary readFile(const std::string& path, double now) {
    return parse(path, files::read(path).value_or(""), now).dictionary();
}

Dictionary readFolder(const std::string& folder, double now) {
    Dictionary result;
    for (const auto& [file, path] : filesIn(folder, ".json")) {
        // The name ends at the first dot, so "shop.summer" is merged into what "shop" has already
        // brought; filesIn gives them in that order.
        const std::string_view name = std::string_view(file).substr(0, file.find('.'));
        if (result.has(name)) merge(result.dictionary(name), readFile(path, now));
        else result.set(name, readFile(path, now));
    }
    return result;
}

Dictionary loginSettings(std::string_view group) {
    // Read once, at the first call, and kept for the rest of the run. The clock is given as 0, so
    // a "@now+60" in these files would read as 60.
    static const Dictionary all = [] {
        Dictionary settings;
        for (const auto& [name, part] : readFolder(files::dataPath() + "/login", 0).records())
            merge(settings, part.dictionary("dataConfig"));
        return settings;
    }();
    return all.dictionary(group);
}

void Texts::load() {
    if (loaded_) return;
    loaded_ = true;
    for (const auto& [name, path] : filesIn(files::dataPath() + "/texts", ".txt")) {
        captions::read(path, [this](std::string id, std::string text) {
            // The first text read for an id stays. If a later file says something else, the id is
            // noted as doubtful and the later text is dropped.
            const auto [known, isNew] = texts_.try_emplace(std::move(id), text);
            if (!isNew && known->second != text) doubtful_.insert(known->first);
        });
    }
}

bool Texts::has(const std::string& id) {
    load();
    return texts_.contains(id);
}

std::string Texts::get(const std::string& id, std::span<const Value> arguments) {
    load();
    const auto* found = findIn(texts_, id);
    if (!found) {
        // What holds a blank is a text already.
        if (!id.empty() && id.find(' ') == id.npos && !captions::find(id)) missing_.insert(id);
        return id;
    }
    return captions::fill(*found, arguments);
}

void Texts::set(std::string id, std::string text) {
    // Loading has to come first. Otherwise a later load would find this text in place and note the
    // id as doubtful wherever the file differs.
    load();
    missing_.erase(id);
    texts_[std::move(id)] = std::move(text);
}

void Configuration::load() {
    if (loaded_) return;
    loaded_ = true;
    for (const auto& [file, path] : filesIn(files::dataPath() + "/config", ".json")) {
        const std::string name = file.substr(0, file.find('.'));
        Group& group = groups_[name];
        const std::string_view text = texts_.emplace_back(files::read(path).value_or(""));
        // Between the rows' ids and texts there are only blanks, colons and commas.
        for (std::size_t at = text.find('"'); at < text.size(); at = text.find('"', at)) {
            const std::size_t end = endOfText(text, at), row = std::min(text.find('{', end), text.size());
            Row& found = rowOf(group, std::string(text.substr(at + 1, end - at - 2)));
            at = endOfObject(text, row);
            found.unread.push_back(text.substr(row, at - row));
        }
    }
}

Configuration::Row& Configuration::rowOf(Group& group, const std::string& id) {
    std::vector<Row*>& known = rows_[id];
    // A group has one row for an id, however many files of the group name it; their pieces gather
    // in that row. Rows of other groups with this id stand beside it in `known`.
    const auto found = std::ranges::find(known, &group, &Row::group);
    if (found != known.end()) return **found;
    Row& row = group.rows.emplace_back(id, &group);
    known.push_back(&row);
    return row;
}

const Dictionary& Configuration::read(Row& row) const {
    // The exchange empties the list, so a piece is parsed and merged once. Pieces go in by the
    // order of their files, NAME before NAME.feature.
    for (const std::string_view text : std::exchange(row.unread, {}))
        merge(row.fields, textFields(parse("The row " + row.id, text, now_).dictionary()));
    return row.fields;
}

void Configuration::set(const Dictionary& groups) {
    load();
    for (const auto& [name, rows] : groups.records()) {
        Group& group = groups_[name];
        for (const auto& [id, fields] : rows.records()) {
            Row& row = rowOf(group, id);
            // The row is read before the new fields go in, so that no piece from a file is merged
            // over them later.
            merge(read(row), textFields(fields));
            group.whole.set(id, row.fields);
        }
    }
}

Value Configuration::group(std::string_view name) {
    load();
    auto* found = findIn(groups_, name);
    if (!found) return {};
    Group& group = *found;
    // Ids are unique within a group, so equal sizes mean that `whole` is complete. If set() has
    // put in one row of three, 1 < 3 and it is built anew from the rows.
    if (group.whole.size() < group.rows.size()) {
        group.whole.clear();
        for (Row& row : group.rows) group.whole.set(row.id, read(row));
    }
    return group.whole;
}

std::vector<std::pair<std::string, Dictionary>> Configuration::rows(std::string_view name) {
    return group(name).dictionary().records();
}

Dictionary Configuration::find(std::string_view name, const Dictionary& fields) {
    for (const auto& [id, row] : rows(name)) {
        const auto isSame = [&row = row](const auto& field) { return row.text(field.first) == field.second.text(); };
        if (std::all_of(fields.begin(), fields.end(), isSame)) return row;
    }
    return {};
}

Dictionary Configuration::row(std::string_view name, std::string_view id) {
    return group(name).dictionary().dictionary(id);
}

std::string Configuration::field(const std::string& id, std::string_view field) {
    load();
    const auto* found = findIn(rows_, id);
    if (!found) return {};
    // Rows stand in the order in which their groups were loaded; the first that has the field
    // answers.
    for (Row* row : *found) {
        if (const Value* value = read(*row).find(field)) return value->text();
    }
    return field == "id" ? id : std::string();
}

Dictionary Configuration::row(const std::string& id) {
    load();
    Dictionary result;
    const auto* found = findIn(rows_, id);
    if (!found) return result;
    // Goes backwards, so that the first group's row is merged last; field() gives that row the
    // first say too.
    for (auto row = found->rbegin(); row != found->rend(); ++row) merge(result, read(**row));
    return result;
}
