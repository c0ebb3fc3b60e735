// Code that comes with a downloaded content package: plug-ins in the package's folder.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace contentPackage {

/// The folder with a folder for each package.
std::string root();
/// The folder of a package that the host reports present and verified, and has finished unpacking. Nothing for any
/// other one, and for a name that could lead elsewhere.
std::optional<std::string> folder(std::string_view package);
/// "PACKAGE.PLUGIN" has been loaded.
bool isLoaded(std::string_view module);
/// A function that a plug-in of the package exports (`extern "C"`), or nothing. The plug-in stays loaded.
void* find(std::string_view package, std::string_view plugin, const char* function);
template <class F>
F* function(std::string_view package, std::string_view plugin, const char* name) {
    return reinterpret_cast<F*>(find(package, plugin, name));
}

}  // namespace contentPackage
