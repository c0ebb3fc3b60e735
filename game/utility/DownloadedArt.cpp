/*
 * Finds the sprite frame of a downloaded picture, loading its sheet first. localizedPicture looks
 * for a variant in the player's language, by a JSON table of name endings or else by the language
 * code in the frame's name, and falls back to downloadedPicture. Names have to pass
 * files::safeName before they become part of a path, and an empty result means that no frame was
 * found.
 */
#include "game/utility/DownloadedArt.h"

#include <algorithm>
#include <cctype>

#include "CommonLib/ContentPackage.h"
#include "CommonLib/commonPlus.h"
#include "engine/Files.h"
#include "host/CCLoadSprite.h"
#include "host/Json.h"
#include "host/LocalController.h"

namespace {

std::string pathOf(const std::string& file) { return contentPackage::root() + "/resources/" + file; }

/// "en" is EN, and the two Chinese are CN and TW.
std::string languageCode() {
    std::string name = LocalController::getLanguageFileName();
    if (name == "zh_CN" || name == "zh_TW") return name.substr(3);
    // The letter is taken as unsigned char because std::toupper is undefined for negative values.
    std::transform(name.begin(), name.end(), name.begin(), [](unsigned char letter) { return std::toupper(letter); });
    return name;
}

/// Loads a sheet and answers the first of the frames that there is.
std::optional<std::string> frameOf(const std::string& sheet, std::initializer_list<std::string> frames) {
    // A missing sheet doesn't end the search, as a frame may be loaded already.
    if (const std::string path = pathOf(sheet + ".plist"); files::exists(path)) loadLuaResource(path);
    for (const std::string& frame : frames) {
        if (CCLoadSprite::getSF(frame)) return frame;
    }
    return {};
}

}  // namespace

std::optional<std::string> downloadedPicture(const std::string& name) {
    if (!files::safeName(name)) return {};
    return frameOf(name, {name + "_view_v4.jpg", name + "_view_v4.png"});
}

std::optional<std::string> localizedPicture(const std::string& name, bool isChecked) {
    if (!files::safeName(name)) return {};
    const std::string code = languageCode(), local = name + "_localize";
    std::optional<std::string> frame;
    // Without the check, or with a file that is missing or malformed, `table` is no dictionary and
    // the frame is sought by its name.
    const auto file = isChecked ? files::read(pathOf(local + ".json")) : std::nullopt;
    const Value table = file ? json::parse(*file).value_or(Value()) : Value();
    if (table.isDictionary()) {
        // What ends the name of the picture in each language.
        const Dictionary endings = table.dictionary();
        // The ending comes from a file, so the joined name is checked again. For "EN" with the
        // ending "_en", the sheet is `name` + "_localize_en". A language that the table lacks goes
        // straight to the picture for all languages.
        const auto own = endings.has(code) ? files::safeName(local + endings.text(code)) : std::nullopt;
        if (own) frame = frameOf(*own, {*own + ".png"});
    } else {
        const std::string view = name + "_" + code + "_view_v4";
        frame = frameOf(local, {view + ".jpg", view + ".png"});
    }
    return frame ? frame : downloadedPicture(name);
}
