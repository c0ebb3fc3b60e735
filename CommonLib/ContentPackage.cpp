/*
 * Finds the folder of a downloaded package, loads a plug-in library from it and looks up the
 * functions it exports. `find` reads the whole library file and gives its bytes to `loadLibrary`,
 * which loads them through a file in memory. Loaded libraries are kept by their content and not
 * closed again, so function pointers from them stay valid.
 */
#include "CommonLib/ContentPackage.h"

#include <dlfcn.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

#include <filesystem>
#include <map>
#include <set>

#include "engine/Files.h"
#include "engine/Log.h"
#include "host/CommonConfig.h"
#include "host/DynamicResourceController2.h"

namespace {

/// Named "PACKAGE.PLUGIN".
std::set<std::string, std::less<>> loadedModules;

/// Loads a library from memory: a file could be changed after it was read.
void* loadLibrary(const std::string& name, std::string_view content) {
    // Sealing has to be allowed at creation, or the seals added below would be refused.
    const int file = ::memfd_create(name.c_str(), MFD_CLOEXEC | MFD_ALLOW_SEALING);
    if (file < 0) return nullptr;
    // One `write` may take fewer bytes than it was given, so the loop goes on with what is left.
    for (std::string_view left = content; !left.empty();) {
        const ssize_t written = ::write(file, left.data(), left.size());
        if (written <= 0) {
            ::close(file);
            return nullptr;
        }
        left.remove_prefix(static_cast<std::size_t>(written));
    }
    ::fcntl(file, F_ADD_SEALS, F_SEAL_WRITE | F_SEAL_SHRINK | F_SEAL_GROW | F_SEAL_SEAL);
    // The path names the memory file by its descriptor. Were that closed after loading, its number
    // could be used again and the next library would come under the same path. `RTLD_NOW` makes
    // missing symbols fail here instead of at a later call.
    void* loaded = ::dlopen(("/proc/self/fd/" + std::to_string(file)).c_str(), RTLD_NOW | RTLD_LOCAL);
    if (loaded) return loaded;  // The file stays open: the loader knows libraries by their path.
    logging::warn("the plug-in " + name + " can't be loaded: " + ::dlerror());
    ::close(file);
    return nullptr;
}

}  // namespace

std::string contentPackage::root() { return files::writablePath() + "/packages"; }

std::optional<std::string> contentPackage::folder(std::string_view package) {
    const auto name = files::safeName(package);
    if (!name || CCCommonUtilsForLua::isTmpZipFileExist(*name)) return std::nullopt;
    const std::string path = root() + "/" + *name;
    std::error_code error;
    // `symlink_status` doesn't follow links, so a link to a folder is no folder here. A path that
    // can't be read ends the same way.
    const bool isFolder = std::filesystem::symlink_status(path, error).type() == std::filesystem::file_type::directory;
    if (!isFolder || !DynamicResourceController2::checkDynamicResource(*name)) return std::nullopt;
    return path;
}

bool contentPackage::isLoaded(std::string_view module) { return loadedModules.contains(module); }

void* contentPackage::find(std::string_view package, std::string_view plugin, const char* function) {
    const auto name = files::safeName(plugin);
    const auto place = name ? folder(package) : std::nullopt;
    if (!place) return nullptr;
    const std::string content = files::read(*place + "/" + *name + ".so").value_or("");
    if (content.empty()) return nullptr;
    // By content: a package may be replaced by a newer one.
    static std::map<std::string, void*> libraries;
    // A reference into the map: a successful load is stored through it, while a failed one leaves
    // null, so the next call tries again.
    void*& loaded = libraries[content];
    if (!loaded) loaded = loadLibrary(*name, content);
    if (!loaded) return nullptr;
    // Noted before the function is looked up, so a module counts as loaded even if it lacks that
    // function.
    loadedModules.insert(std::string(package) + "." + *name);
    return ::dlsym(loaded, function);
}
