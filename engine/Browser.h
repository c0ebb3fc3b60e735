// The device's browser, for pages that lead out of the game.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace browser {

/// Other addresses could open files or run scripts: nothing in the game leads to them.
bool isWebAddress(std::string_view address);
void open(const std::string& address);
/// How the device opens a page: a played session has no browser.
void setOpener(std::function<void(const std::string& address)> opener);

}  // namespace browser
