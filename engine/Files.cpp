/*
 * Reads and writes whole files, and keeps texts by key in one of them. `write` fills a fresh file
 * beside the old one and renames it. `StoredValues` loads its file at the first access, answers
 * from memory, and notes the changed keys until `flush` takes a lock, reads the file anew, lays
 * those keys over it and writes the result. A flush that fails keeps the notes for the next one.
 * The writable path must be set before the first access, as it is looked up again at each flush.
 */
#include "engine/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <sstream>
#include <thread>

#include "engine/Log.h"

namespace {

// Worked out at the first call; an empty variable counts as unset, and without a home the path is
// below the working folder.
std::string& writable() {
    static std::string path = [] {
        const char* home = std::getenv("XDG_DATA_HOME");
        if (home && *home) return std::string(home) + "/hearthwall";
        home = std::getenv("HOME");
        return std::string(home && *home ? home : ".") + "/.local/share/hearthwall";
    }();
    return path;
}

std::string& data() {
    static std::string path = "data";
    return path;
}

bool writeAll(int file, std::string_view content) {
    while (!content.empty()) {
        const ssize_t written = ::write(file, content.data(), content.size());
        if (written < 0 && errno == EINTR) continue;
        // Zero counts as failure too, or the loop might never end.
        if (written <= 0) return false;
        content.remove_prefix(static_cast<std::size_t>(written));
    }
    return true;
}

/// What lies in the folder for temporary files needs not outlive a power cut.
bool isTemporary(const std::string& path) {
    std::error_code error;
    const std::filesystem::path folder = std::filesystem::temp_directory_path(error);
    // The slash keeps a neighbour such as `/tmpfiles` from passing for `/tmp`.
    return !error && path.starts_with(folder.native() + "/");
}

}  // namespace

namespace files {

std::optional<std::string> read(const std::string& path) {
    // Without waiting, as the path may lead to something that is no file.
    const int file = ::open(path.c_str(), O_RDONLY | O_NONBLOCK | O_CLOEXEC);
    if (file < 0) return std::nullopt;
    struct stat about {};
    std::string content;
    // A file that is no file of ours may be larger than the memory.
    constexpr off_t kLargest = 256 << 20;
    // Only the size seen here is read: a file that shrinks meanwhile gives nothing, and one that
    // grows is cut there. An empty file gives an empty text, which is not the same as nothing.
    bool isComplete = ::fstat(file, &about) == 0 && S_ISREG(about.st_mode) && about.st_size <= kLargest;
    if (isComplete) content.resize(static_cast<std::size_t>(about.st_size));
    for (std::size_t at = 0; isComplete && at < content.size();) {
        const ssize_t length = ::read(file, content.data() + at, content.size() - at);
        if (length > 0) at += static_cast<std::size_t>(length);
        else isComplete = length < 0 && errno == EINTR;
    }
    ::close(file);
    return isComplete ? std::optional(std::move(content)) : std::nullopt;
}

bool write(const std::string& path, std::string_view content, bool ownerOnly) {
    std::error_code error;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), error);
    // Another client may write the same file at this moment.
    const std::string fresh = path + ".new" + std::to_string(::getpid());
    const int file = ::open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, ownerOnly ? 0600 : 0644);
    // The content must be on the disk before the rename, or a power cut could leave the name
    // leading to an empty file.
    const bool complete = file >= 0 && writeAll(file, content) && (isTemporary(path) || ::fsync(file) == 0);
    if (file >= 0) ::close(file);
    if (complete && std::rename(fresh.c_str(), path.c_str()) == 0) return true;
    logging::line("could not write " + path);
    if (file >= 0) ::unlink(fresh.c_str());
    return false;
}

bool exists(const std::string& path) {
    std::error_code error;
    return std::filesystem::exists(path, error);
}

void remove(const std::string& path) {
    std::error_code error;
    std::filesystem::remove(path, error);
}

std::optional<std::string> findArt(const std::string& name) {
    const std::string path = name.starts_with('/') ? name : dataPath() + "/art/" + name;
    return exists(path) ? std::optional(path) : std::nullopt;
}

const std::string& writablePath() { return writable(); }
void setWritablePath(std::string path) { writable() = std::move(path); }
const std::string& dataPath() { return data(); }
void setDataPath(std::string path) { data() = std::move(path); }

std::optional<std::string> safeName(std::string_view name) {
    constexpr std::size_t kLongest = 200;
    // The leading dot shuts out `.`, `..` and hidden names at once.
    if (name.empty() || name.size() > kLongest || name.front() == '.') return std::nullopt;
    for (const char letter : name) {
        // Where `char` is signed, the bytes of a letter such as é are negative and would count as
        // below a space.
        const auto byte = static_cast<unsigned char>(letter);
        if (letter == '/' || letter == '\\' || letter == ':' || byte < ' ') return std::nullopt;
    }
    return std::string(name);
}

}  // namespace files

StoredValues& StoredValues::shared() {
    static StoredValues store("values", false);
    return store;
}

StoredValues& StoredValues::secrets() {
    static StoredValues store("secrets", true);
    return store;
}

namespace {

// One line a key: both sides escape what would end the line or the key.
std::string escaped(std::string_view text) {
    // `a=b` becomes `a\eb`. The backslash itself is doubled, so that a real backslash before an n
    // doesn't come back as a line break.
    std::string result;
    for (const char letter : text) {
        if (letter == '\\') result += "\\\\";
        else if (letter == '\n') result += "\\n";
        else if (letter == '=') result += "\\e";
        else result += letter;
    }
    return result;
}

std::string unescaped(std::string_view text) {
    std::string result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // A backslash at the very end has nothing to mark and stays.
        if (text[i] != '\\' || i + 1 == text.size()) {
            result += text[i];
            continue;
        }
        const char mark = text[++i];
        result += mark == 'n' ? '\n' : mark == 'e' ? '=' : mark;
    }
    return result;
}

/// Other clients wait a moment for its end; one that was stopped in the middle must not stop them, too. Where nothing can
/// be locked, writing fails by itself or goes on alone.
class FileLock {
public:
    explicit FileLock(const std::string& path) {
        std::error_code error;
        std::filesystem::create_directories(std::filesystem::path(path).parent_path(), error);
        // Closing the file releases the lock, as does the end of the process; `O_CLOEXEC` keeps
        // programs started meanwhile from holding on to it.
        file_ = ::open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
        constexpr int kTries = 20;
        constexpr auto kPause = std::chrono::milliseconds(10);
        // Up to 21 tries with 20 pauses of 10 ms, about 0.2 s in all. `isTaken_` stays true only
        // if the last try still found another holder; an interrupted try is repeated, and any
        // other error goes on without a lock.
        for (int i = 0; file_ >= 0 && ::flock(file_, LOCK_EX | LOCK_NB) != 0; ++i) {
            isTaken_ = errno == EWOULDBLOCK;
            if ((!isTaken_ && errno != EINTR) || i == kTries) return;
            std::this_thread::sleep_for(kPause);
        }
        isTaken_ = false;
    }
    ~FileLock() {
        if (file_ >= 0) ::close(file_);
    }
    FileLock(const FileLock&) = delete;
    FileLock& operator=(const FileLock&) = delete;
    /// Another client still holds it.
    bool isTaken() const { return isTaken_; }

private:
    int file_;
    bool isTaken_ = false;
};

/// What clients left behind that were ended while they wrote. Only the holder of the lock writes.
void removeUnfinished(const std::string& path) {
    const std::filesystem::path whole(path);
    // Matches whatever process number follows, but not the lock file, which ends in `.lock`.
    const std::string unfinished = whole.filename().string() + ".new";
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(whole.parent_path(), error)) {
        if (entry.path().filename().string().starts_with(unfinished)) files::remove(entry.path().string());
    }
}

std::string pathOf(const std::string& file) {
    return file.find('/') == std::string::npos ? files::writablePath() + "/" + file : file;
}

}  // namespace

std::optional<StoredValues::Values> StoredValues::readFile() const {
    const std::string path = pathOf(file_);
    const std::optional<std::string> content = files::read(path);
    Values values;
    if (!content) {
        std::error_code error;
        // No file yet is an empty store, while one that can't be read must not pass for empty, or
        // the next flush would write over it.
        if (std::filesystem::status(path, error).type() == std::filesystem::file_type::not_found) return values;
        logging::warn("could not read " + path + ": nothing will be stored there");
        return std::nullopt;
    }
    std::istringstream lines(*content);
    for (std::string line; std::getline(lines, line);) {
        // The first sign is the border, as `escaped` leaves none inside a key.
        const std::size_t split = line.find('=');
        if (split == std::string::npos) continue;
        values[unescaped(std::string_view(line).substr(0, split))] =
            unescaped(std::string_view(line).substr(split + 1));
    }
    return values;
}

void StoredValues::load() {
    if (loaded_) return;
    loaded_ = true;
    std::optional<Values> stored = readFile();
    // Stays for good: `flush` then refuses, while values can still be set and read in memory.
    unreadable_ = !stored;
    if (stored) values_ = std::move(*stored);
}

std::string StoredValues::getString(std::string_view key, std::string fallback) {
    load();
    const auto found = values_.find(key);
    return found == values_.end() ? fallback : found->second;
}

void StoredValues::setString(std::string_view key, std::string value) {
    load();
    values_[std::string(key)] = std::move(value);
    changed_.emplace(key);
}

bool StoredValues::has(std::string_view key) {
    load();
    return values_.find(key) != values_.end();
}

void StoredValues::remove(std::string_view key) {
    load();
    const auto found = values_.find(key);
    if (found == values_.end()) return;
    values_.erase(found);
    changed_.emplace(key);
}

void StoredValues::clear() {
    load();
    // Notes only the keys known here, so one that another client added since the load outlives the
    // next flush.
    for (const auto& [key, value] : values_) changed_.insert(key);
    values_.clear();
}

bool StoredValues::flush() {
    if (changed_.empty()) return true;
    if (unreadable_) return false;
    const std::string path = pathOf(file_);
    // The lock has a file of its own, because each write puts a new file in the place of the
    // stored one, and a lock on the old one would hold nobody back.
    const FileLock lock(path + ".lock");
    // The changes stay, and are written the next time.
    if (lock.isTaken()) return false;
    removeUnfinished(path);
    // Read again under the lock, so that no other client writes in between. Say the file had a=1
    // and b=1, this client set a=2 and another stored b=3: the result is a=2 and b=3.
    std::optional<Values> stored = readFile();
    if (!stored) return false;
    for (const std::string& key : changed_) {
        // A changed key that is no longer in `values_` was removed.
        if (const auto mine = values_.find(key); mine != values_.end()) (*stored)[key] = mine->second;
        else stored->erase(key);
    }
    std::string content;
    for (const auto& [key, value] : *stored) content += escaped(key) + "=" + escaped(value) + "\n";
    if (!files::write(path, content, ownerOnly_)) return false;
    // From here on the values of the other clients are seen here, too.
    values_ = std::move(*stored);
    changed_.clear();
    return true;
}
