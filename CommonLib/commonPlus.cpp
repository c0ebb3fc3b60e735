/*
 * Loads and releases sprite sheets with their textures, and tells whether a content module can be
 * had. The functions are also registered by name for the host. Releasing goes from the sheet's
 * frames to its texture, with file names built from the sheet's name.
 */
#include "CommonLib/commonPlus.h"

#include "CommonLib/ContentPackage.h"
#include "CommonLib/HostFunctions.h"
#include "CommonLib/Tables.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Texture.h"
#include "host/LuaController.h"

namespace {

void releasePlist(const std::string& file) {
    SpriteFrameCache::getInstance().removeSheet(file);
    logging::line("release plist: " + file);
}

void releaseTexture(const std::string& file) {
    TextureCache& textures = TextureCache::getInstance();
    // A texture that isn't in the cache is passed over, so releasing twice does no harm and the
    // log names only what was there.
    if (!textures.has(file)) return;
    logging::line("release texture " + file);
    textures.remove(file);
}

bool hasModule(const std::string& path, const std::string& name) { return checkModule(path, name); }

const HostFunctionRows functions{
    {"loadLuaResource", answers<&loadLuaResource>},
    {"releaseLuaResource", answers<&releaseLuaResource>},
    {"releaseLuaResourceForAndroid", answers<&releaseLuaResourceForAndroid>},
    {"loadCommonResource", answers<&loadCommonResource>},
    {"checkModule", answers<&hasModule>},
};

}  // namespace

void loadLuaResource(const std::string& sheet) {
    if (!sheet.empty()) SpriteFrameCache::getInstance().addSheet(sheet);
}

// Takes the name without an ending: "ui/shop" releases "ui/shop.plist" and "ui/shop.pvr.ccz". This
// differs from `loadLuaResource`, which passes its text on unchanged.
void releaseLuaResource(const std::string& sheet) {
    if (sheet.empty()) return;
    releasePlist(sheet + ".plist");
    releaseTexture(sheet + ".pvr.ccz");
}

// Colours and transparency are separate textures here, so two are released. "shop" with "1" gives
// "shop1.plist", "shop_alpha_1_alpha.pkm" and "shop_alpha_1.pkm".
void releaseLuaResourceForAndroid(const std::string& sheet, const std::string& res) {
    if (sheet.empty()) return;
    releasePlist(sheet + res + ".plist");
    releaseTexture(sheet + "_alpha_" + res + "_alpha.pkm");
    releaseTexture(sheet + "_alpha_" + res + ".pkm");
}

void loadCommonResource(int index, bool load) { LuaController::doResourceByCommonIndex(index, load); }

bool checkModule(const std::string& path, std::string_view libname) {
    // A package that is already loaded counts, whatever `path` says and without a look at the
    // files.
    if (contentPackage::isLoaded(libname)) return true;
    std::string module;
    // Dots become folders: "game.gift" under "/data" is looked for as "/data/game/gift.so". Each
    // piece brings its own slash, so `path` needs none at its end. Empty pieces are skipped, and a
    // name with no other pieces gives false, or ".so" alone would be added to the path.
    for (const std::string& piece : splitString(libname, ".")) {
        if (!piece.empty()) module += "/" + piece;
    }
    return !module.empty() && files::exists(path + module + ".so");
}
