#include "engine/Browser.h"

namespace {

std::function<void(const std::string&)> opener;

}  // namespace

void browser::open(const std::string& address) {
    if (opener) opener(address);
}

void browser::setOpener(std::function<void(const std::string&)> newOpener) { opener = std::move(newOpener); }
