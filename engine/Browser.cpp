/*
 * Passes web addresses on to a replaceable opener; without an opener, or with another kind of
 * address, open() does nothing.
 */
#include "engine/Browser.h"

#include <algorithm>
#include <cctype>

namespace {

std::function<void(const std::string&)> opener;

}  // namespace

bool browser::isWebAddress(std::string_view address) {
    std::string start(address.substr(0, 8));
    std::transform(start.begin(), start.end(), start.begin(), [](unsigned char c) { return std::tolower(c); });
    return start.starts_with("http://") || start.starts_with("https://");
}

void browser::open(const std::string& address) {
    if (opener && isWebAddress(address)) opener(address);
}

void browser::setOpener(std::function<void(const std::string&)> newOpener) { opener = std::move(newOpener); }
