// The host's texts and configuration tables, read from data/ when they are first asked for.
#pragma once

#include <deque>
#include <map>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "host/Value.h"

/// A file of JSON. Texts "@now+60" and "@ms+60" become times from `now`.
Dictionary readFile(const std::string& path, double now);
/// Every NAME.json of a folder merged with its NAME.feature.json files, by name.
Dictionary readFolder(const std::string& folder, double now);
/// A group of the settings that a login brings.
Dictionary loginSettings(std::string_view group);
/// The parts of a list field; none of an empty one.
std::vector<std::string> split(const std::string& text, char delimiter);
/// Names with their numbers: "name;number|name;number".
std::vector<std::pair<std::string, double>> pairsIn(const std::string& list);
/// A value of JSON with the times in it filled in.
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

/// Groups of rows of text fields. A row is read from its file when somebody asks for it.
class Configuration {
public:
    Configuration(bool sampleData, double now) : loaded_(!sampleData), now_(now) {}

    /// A value of no kind for a group that there is none of.
    Value group(std::string_view name);
    /// Its rows with their ids, the first of them that has these fields, or the one of this id; empty when it has none.
    std::vector<std::pair<std::string, Dictionary>> rows(std::string_view group);
    Dictionary find(std::string_view group, const Dictionary& fields);
    Dictionary row(std::string_view group, std::string_view id);
    /// A row by its id, in whatever group holds it; the field decides between rows of one id.
    std::string field(const std::string& row, std::string_view field);
    /// Every field that rows of this id have.
    Dictionary row(const std::string& id);
    void set(const Dictionary& groups);

private:
    struct Group;
    /// What a group says of an id.
    struct Row {
        std::string id;
        const Group* group;
        std::vector<std::string_view> unread = {};
        Dictionary fields = {};
    };
    struct Group {
        std::deque<Row> rows;
        /// All rows, once somebody has asked for the group.
        Dictionary whole;
    };

    void load();
    Row& rowOf(Group& group, const std::string& id);
    const Dictionary& read(Row& row) const;

    std::deque<std::string> texts_;
    std::map<std::string, Group, std::less<>> groups_;
    std::unordered_map<std::string, std::vector<Row*>> rows_;
    bool loaded_;
    double now_;
};
