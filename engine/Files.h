// Files and small stored values.
#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <variant>

namespace files {

std::optional<std::string> read(const std::string& path);
/// Writes beside the old file and then takes its place, so that a crash leaves the one or the other whole.
bool write(const std::string& path, std::string_view content, bool ownerOnly = false);
bool exists(const std::string& path);
/// The file of a name as features give it: a whole path, or one in the client's art folder. Nothing when there is none.
std::optional<std::string> findArt(const std::string& name);
void remove(const std::string& path);
/// Where the game may keep files of its own; ends without a slash.
const std::string& writablePath();
void setWritablePath(std::string path);
/// Root of the data that comes with the client; ends without a slash.
const std::string& dataPath();
void setDataPath(std::string path);
/// A name from outside as one step of a path: nothing when it could lead anywhere else.
std::optional<std::string> safeName(std::string_view name);

}  // namespace files

/// Texts by key, kept in one file. `flush` makes them last. The host's `KeyValueStore` stands on it.
/// Clients that run at once share the file: each writes only the keys that it changed.
class StoredValues {
public:
    /// For what anybody may read, and for login keys, readable by this user alone.
    static StoredValues& shared();
    static StoredValues& secrets();

    StoredValues(std::string file, bool ownerOnly) : file_(std::move(file)), ownerOnly_(ownerOnly) {}

    std::string getString(std::string_view key, std::string fallback = {});
    void setString(std::string_view key, std::string value);
    bool has(std::string_view key);
    void remove(std::string_view key);
    void clear();
    /// False when the file could not be written, or could not be read before: what was stored is then still there.
    bool flush();

private:
    using Values = std::map<std::string, std::string, std::less<>>;

    void load();
    /// Nothing when there is a file that can't be read.
    std::optional<Values> readFile() const;

    std::string file_;
    bool ownerOnly_;
    bool loaded_ = false;
    bool unreadable_ = false;
    std::set<std::string> changed_;
    Values values_;
};
