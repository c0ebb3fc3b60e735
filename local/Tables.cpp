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

std::vector<fs::path> filesIn(const std::string& folder, std::string_view ending) {
    std::vector<fs::path> result;
    std::error_code error;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, error)) {
        if (entry.path().extension() == ending) result.push_back(entry.path());
    }
    // NAME.json before what features add to it in NAME.feature.json.
    std::sort(result.begin(), result.end(),
              [](const fs::path& one, const fs::path& other) { return one.stem() < other.stem(); });
    return result;
}

std::string nameOf(const fs::path& path) {
    const std::string file = path.filename().string();
    return file.substr(0, file.find('.'));
}

Dictionary readFile(const fs::path& path) {
    const auto text = files::read(path.string());
    std::string error;
    const auto value = text ? json::parse(*text, &error) : std::nullopt;
    if (value && value->isDictionary()) return value->dictionary();
    logging::warn(path.string() + " is not a JSON object: " + error);
    return {};
}

/// Fields are texts, whatever the file writes.
Dictionary textFields(const Dictionary& row) {
    Dictionary result;
    for (const auto& [name, value] : row)
        result.set(name, value.isDictionary() || value.isArray() ? json::write(value) : value.text());
    return result;
}

}  // namespace

std::vector<std::string> split(const std::string& text, char delimiter) {
    std::vector<std::string> parts;
    std::istringstream rest(text);
    for (std::string part; std::getline(rest, part, delimiter);) parts.push_back(part);
    return parts;
}

Value withTimes(const Value& value, double now) {
    if (value.isDictionary()) {
        Dictionary result;
        for (const auto& [key, entry] : value.dictionary()) result.set(key, withTimes(entry, now));
        return result;
    }
    if (value.isArray()) {
        Array result;
        for (const Value& entry : value.array()) result.add(withTimes(entry, now));
        return result;
    }
    if (!value.isText()) return value;
    const std::string text = value.text();
    const bool milliseconds = text.starts_with("@ms");
    if (!milliseconds && !text.starts_with("@now")) return value;
    double shift = 0;
    const std::string rest = text.substr(milliseconds ? 3 : 4);
    if (!rest.empty() && !spellsNumber(rest, shift)) return value;
    return static_cast<std::int64_t>(std::floor((now + shift) * (milliseconds ? 1000 : 1)));
}

Dictionary readFolder(const std::string& folder, double now, bool dottedNames) {
    Dictionary result;
    for (const fs::path& path : filesIn(folder, ".json")) {
        merge(result, {{dottedNames ? path.stem().string() : nameOf(path), withTimes(readFile(path), now)}});
    }
    return result;
}

Dictionary loginSettings(std::string_view group) {
    static const Dictionary all = [] {
        Dictionary settings;
        for (const auto& [name, part] : readFolder(files::dataPath() + "/login", 0))
            merge(settings, part.dictionary().dictionary("dataConfig"));
        return settings;
    }();
    return all.dictionary(group);
}

void Texts::load() {
    if (loaded_) return;
    loaded_ = true;
    for (const fs::path& path : filesIn(files::dataPath() + "/texts", ".txt")) {
        captions::read(path.string(), [this](std::string id, std::string text) {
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
    const auto found = texts_.find(id);
    if (found == texts_.end()) {
        // What holds a blank is a text already.
        if (!id.empty() && id.find(' ') == id.npos && !captions::find(id)) missing_.insert(id);
        return id;
    }
    return captions::fill(found->second, arguments);
}

void Texts::set(std::string id, std::string text) {
    load();
    missing_.erase(id);
    texts_[std::move(id)] = std::move(text);
}

void Configuration::load() {
    if (loaded_) return;
    loaded_ = true;
    set(readFolder(files::dataPath() + "/config", now_));
}

void Configuration::set(const Dictionary& groups) {
    load();
    indexed_ = false;
    for (const auto& [name, rows] : groups) {
        if (!groups_.has(name)) groups_.set(name, Dictionary());
        Dictionary known = groups_.dictionary(name);
        for (const auto& [id, row] : rows.dictionary()) {
            Dictionary fields = known.dictionary(id);
            merge(fields, textFields(row.dictionary()));
            known.set(id, fields);
        }
    }
}

void Configuration::index() {
    load();
    if (indexed_) return;
    indexed_ = true;
    rows_.clear();
    for (const auto& [name, rows] : groups_) {
        for (const auto& [id, row] : rows.dictionary()) rows_[id].push_back(row.dictionary());
    }
}

Value Configuration::group(std::string_view name) {
    load();
    return groups_[name];
}

std::string Configuration::field(const std::string& id, std::string_view field) {
    index();
    const auto found = rows_.find(id);
    if (found == rows_.end()) return {};
    for (const Dictionary& row : found->second) {
        if (row.has(field)) return row.text(field);
    }
    return field == "id" ? id : std::string();
}

Dictionary Configuration::row(const std::string& id) {
    index();
    Dictionary result;
    const auto found = rows_.find(id);
    if (found == rows_.end()) return result;
    for (auto row = found->second.rbegin(); row != found->second.rend(); ++row) merge(result, *row);
    return result;
}
