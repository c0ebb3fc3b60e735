/*
 * Writes bytes as hexadecimal digits, either for an MD5 digest or for the escapes in an address;
 * the two differ in the case of the letters.
 */
#include "CommonLib/Web.h"

#include <openssl/evp.h>

#include <array>

namespace {

constexpr std::string_view kLower = "0123456789abcdef", kUpper = "0123456789ABCDEF";

// The upper four bits come first: 47 is 2 times 16 plus 15 and gives "2f" or "2F".
void addHex(std::string& to, unsigned char byte, std::string_view digits) {
    (to += digits[byte / 16]) += digits[byte % 16];
}

// The ranges are spelled out so that the result doesn't depend on the locale.
bool isPlain(unsigned char byte) {
    return (byte >= '0' && byte <= '9') || (byte >= 'A' && byte <= 'Z') || (byte >= 'a' && byte <= 'z') ||
           std::string_view("-._~").find(static_cast<char>(byte)) != std::string_view::npos;
}

}  // namespace

std::string md5Hex(std::string_view text) {
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest{};
    unsigned int size = 0;
    // The buffer has room for the longest digest, and `size` says how much of it MD5 filled. A
    // failure gives an empty text.
    if (EVP_Digest(text.data(), text.size(), digest.data(), &size, EVP_md5(), nullptr) != 1) return {};
    std::string hex;
    for (unsigned int i = 0; i < size; ++i) addHex(hex, digest[i], kLower);
    return hex;
}

std::string urlValue(std::string_view text) {
    std::string encoded;
    for (const char letter : text) {
        // A plain char may be negative, which would give wrong digits for bytes above 127. In
        // UTF-8 "é" is two bytes and becomes "%C3%A9"; a space becomes "%20".
        const auto byte = static_cast<unsigned char>(letter);
        if (isPlain(byte)) encoded += letter;
        else addHex(encoded += '%', byte, kUpper);
    }
    return encoded;
}
