#include "CommonLib/ContentPackage.h"

#include <dlfcn.h>

#include "engine/Files.h"
#include "engine/Log.h"
#include "host/CCCommonUtilsForLua.h"
#include "host/DynamicResourceController2.h"

std::string contentPackage::root() { return files::writablePath() + "/packages"; }

std::optional<std::string> contentPackage::folder(std::string_view package) {
    const auto name = files::safeName(package);
    if (!name || CCCommonUtilsForLua::isTmpZipFileExist(*name)) return std::nullopt;
    const std::string path = root() + "/" + *name;
    if (!files::exists(path) || !DynamicResourceController2::checkDynamicResource(*name)) return std::nullopt;
    return path;
}

void* contentPackage::find(std::string_view package, std::string_view plugin, const char* function) {
    const auto name = files::safeName(plugin);
    const auto place = name ? folder(package) : std::nullopt;
    if (!place) return nullptr;
    const std::string path = *place + "/" + *name + ".so";
    if (!files::exists(path)) return nullptr;
    void* loaded = dlopen(path.c_str(), RTLD_NOW | RTLD_LOCAL);
    if (!loaded) {
        logging::warn(std::string("a plug-in can't be loaded: ") + dlerror());
        return nullptr;
    }
    return dlsym(loaded, function);
}
