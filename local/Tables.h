// The host's texts and configuration tables, read from data/ when they are first asked for.
#pragma once

#include <map>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "host/Value.h"

/// Every NAME.json of a folder merged with its NAME.feature.json files, by name. Texts "@now+60" and "@ms+60" become
/// times from `now`. Dotted names, such as those of server commands, are whole: nothing is merged into them.
Dictionary readFolder(const std::string& folder, double now, bool dottedNames = false);
/// A group of the settings that a login brings.
Dictionary loginSettings(std::string_view group);
/// The parts of a list field; none of an empty one.
std::vector<std::string> split(const std::string& text, char delimiter);
/// A copy with the times filled in.
Value withTimes(const Value& value, double now);

class Texts {
public:
    explicit Texts(bool sampleData) : loaded_(!sampleData) {}

    /// An id without a text reads as the id itself.
    std::string get(const std::string& id, std::span<const Value> arguments = {});
    bool has(const std::string& id);
    void set(std::string id, std::string text);
    /// Ids that were asked for and have no text.
    const std::set<std::string>& missing() const { return missing_; }
    /// Ids that two files give different texts.
    const std::set<std::string>& doubtful() const { return doubtful_; }

private:
    void load();

    std::unordered_map<std::string, std::string> texts_;
    std::set<std::string> missing_;
    std::set<std::string> doubtful_;
    bool loaded_;
};

/// Groups of rows of text fields.
class Configuration {
public:
    Configuration(bool sampleData, double now) : loaded_(!sampleData), now_(now) {}

    /// A value of no kind for a group that there is none of.
    Value group(std::string_view name);
    /// A row by its id, in whatever group holds it; the field decides between rows of one id.
    std::string field(const std::string& row, std::string_view field);
    /// Every field that rows of this id have.
    Dictionary row(const std::string& id);
    void set(const Dictionary& groups);

private:
    void load();
    void index();

    Dictionary groups_;
    std::unordered_map<std::string, std::vector<Dictionary>> rows_;
    bool loaded_;
    bool indexed_ = false;
    double now_;
};
