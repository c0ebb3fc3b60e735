/*
 * Builds the address that opens the web shop for the current player. webShopVisitor gathers the
 * ids, language, time and landing path, with two MD5 digests over salts from the "web_shop"
 * settings; webShopAddress then writes them as query parameters. The dictionary between the two is
 * the only thing they share, so its keys must match on both sides.
 */
#include "game/utility/WebShop.h"

#include <array>
#include <cmath>
#include <utility>

#include "CommonLib/Format.h"
#include "CommonLib/Tables.h"
#include "CommonLib/Web.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/KeyValueStore.h"

namespace {

/// What the game and the shop have agreed on.
std::string setting(std::string_view field) { return fieldOf("web_shop", field); }

/// The digest's letters in the order that the shop expects: their places, counted from 0.
std::string reordered(const std::string& digest) {
    const auto places = splitString(setting("sig_order"), ";");
    // The order must name as many places as the digest has letters, 32 for MD5 in hex. With
    // "2;0;1", a digest "abc" would become "cab".
    if (places.size() != digest.size()) return digest;
    std::string result;
    for (const std::string& place : places) {
        const int at = Value(place).integer(-1);
        // One place out of range gives up the whole reordering, not just that letter.
        if (at < 0 || static_cast<std::size_t>(at) >= digest.size()) return digest;
        result += digest[at];
    }
    return result;
}

/// As `urlValue`, but an address stays readable.
std::string addressValue(const std::string& text) {
    std::string value;
    for (const char letter : text)
        value += letter == ':' || letter == '/' ? std::string(1, letter) : urlValue({&letter, 1});
    return value;
}

}  // namespace

Dictionary webShopVisitor() {
    const std::string user = KeyValueStore::text("game_uid");
    const std::string account = KeyValueStore::text("account_uuid");
    // Rounded down and written once, so that the token covers exactly the text sent as "time".
    const std::string time = numberText(std::floor(getWorldTime()));
    const std::string sig = reordered(md5Hex(setting("sig_salt") + user + account));
    // The token includes the reordered `sig`, which must therefore be ready first; the order of
    // the joined parts changes the digest.
    const std::string token = md5Hex(setting("token_salt") + user + account + time + sig);
    return {{"uid", user},
            {"uuid", account},
            {"sig", sig},
            {"lang", CCCommonUtilsForLua::getLanguage()},
            {"time", time},
            {"token", token},
            {"path", setting("landing")}};
}

std::string webShopAddress(const Dictionary& visitor) {
    // Parameter name on the left, visitor's key on the right; they differ only in "ref", which
    // carries "path".
    constexpr std::array<std::pair<const char*, const char*>, 7> kParameters{{{"uid", "uid"},
                                                                              {"uuid", "uuid"},
                                                                              {"sig", "sig"},
                                                                              {"lang", "lang"},
                                                                              {"time", "time"},
                                                                              {"token", "token"},
                                                                              {"ref", "path"}}};
    std::string address = setting("address");
    char joint = '?';
    for (const auto& [name, key] : kParameters) {
        if (!visitor.has(key)) return {};
        // The name becomes a std::string first, because a char plus a bare pointer would only move
        // the pointer.
        address += joint + std::string(name) + "=" + addressValue(visitor.text(key));
        joint = '&';
    }
    return address;
}
