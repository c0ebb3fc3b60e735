/*
 * Decides whether a downloaded package may be used by comparing a digest of its folder with the
 * one the server announced. The init orders store digests by package name, and a later check
 * hashes the folder anew and compares the two as text. Nothing is cached, so a check reads each
 * file of the package again.
 */
#include "local/ContentPackages.h"

#include <openssl/evp.h>

#include <algorithm>
#include <filesystem>
#include <memory>
#include <vector>

#include "CommonLib/ContentPackage.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"

namespace fs = std::filesystem;

std::optional<std::string> packageDigest(const std::string& folder, bool md5) {
    std::vector<fs::path> paths;
    std::error_code error;
    if (fs::symlink_status(folder, error).type() != fs::file_type::directory) return std::nullopt;
    // The error code overloads don't throw. A failed step ends the loop, and the test behind it
    // turns a half-read folder into no digest.
    for (fs::recursive_directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
        // The link itself is looked at, not its target, so one link at any depth rejects the whole
        // package.
        const fs::file_type type = entry->symlink_status(error).type();
        if (error || type == fs::file_type::symlink) return std::nullopt;
        if (type == fs::file_type::regular) paths.push_back(entry->path());
    }
    if (error || paths.empty()) return std::nullopt;
    // Directory order differs between file systems, and the digest depends on the order.
    std::sort(paths.begin(), paths.end());

    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), &EVP_MD_CTX_free);
    EVP_DigestInit_ex(context.get(), md5 ? EVP_md5() : EVP_sha256(), nullptr);
    for (const fs::path& path : paths) {
        const auto content = files::read(path.string());
        if (!content) return std::nullopt;
        const std::string name = path.lexically_relative(folder).string();
        // A file a.txt of 5 bytes adds "a.txt", 5 and then its bytes. Without the size, bytes
        // could move from one file to the next unnoticed.
        const std::string head = name + '\n' + std::to_string(content->size()) + '\n';
        EVP_DigestUpdate(context.get(), head.data(), head.size());
        EVP_DigestUpdate(context.get(), content->data(), content->size());
    }
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_DigestFinal_ex(context.get(), digest, &size);
    std::string text;
    for (unsigned i = 0; i < size; ++i) {
        constexpr char kDigits[] = "0123456789abcdef";
        // High half first: the byte 0xA7 becomes "a7". The comparison in isReady() is exact, so
        // announced digests must be in lower case too.
        text += kDigits[digest[i] >> 4];
        text += kDigits[digest[i] & 15];
    }
    return text;
}

namespace {

/// What the server announced stands in `announced`, digests by package.
class ContentPackages : public LocalObject {
public:
    explicit ContentPackages() : LocalObject("DynamicResourceController2") {
        data.set("announced", Dictionary());
        offer("checkDynamicResource", [this](const std::string& name) { return isReady(name); });
        for (const char* announce : {"initAvatarResource", "initDragonResource"}) {
            order(announce, [this](const std::string& name, const std::string& digest) {
                data.dictionary("announced").set(name, digest);
            });
        }
    }

private:
    /// Packs of art alone come with this client. One that was downloaded must be what the server announced.
    bool isReady(const std::string& name) {
        const auto safe = files::safeName(name);
        if (!safe) return false;
        const std::string folder = contentPackage::root() + "/" + *safe;
        if (!files::exists(folder)) {
            const Value asked[] = {name};
            return answer("checkDynamicResource", asked).boolean();
        }
        const std::string announced = data.dictionary("announced").text(*safe);
        constexpr std::size_t kMd5Length = 32;
        // The length tells the algorithm: 16 bytes of MD5 make 32 hex digits, SHA-256 makes 64.
        const auto digest = packageDigest(folder, announced.size() == kMd5Length);
        if (digest && *digest == announced) return true;
        logging::warn("the package " + *safe + " is not what the server announced");
        return false;
    }
};

}  // namespace

static void addContentPackages(LocalHost& host) { host.add(std::make_shared<ContentPackages>()); }

static const LocalPart part(addContentPackages);
