// The device's browser, for pages that lead out of the game.
#pragma once

#include <functional>
#include <string>

namespace browser {

void open(const std::string& address);
/// How the device opens a page: a played session has no browser.
void setOpener(std::function<void(const std::string& address)> opener);

}  // namespace browser
