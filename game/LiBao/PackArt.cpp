#include "game/LiBao/PackArt.h"

#include <algorithm>
#include <cctype>

#include "CommonLib/ContentPackage.h"
#include "CommonLib/commonPlus.h"
#include "engine/Files.h"
#include "engine/Texture.h"
#include "game/controller/LiBaoController.h"
#include "host/LocalController.h"

namespace {

/// "en" is EN, and the two Chinese are CN and TW.
std::string languageCode() {
    std::string name = LocalController::getLanguageFileName();
    if (name == "zh_CN" || name == "zh_TW") return name.substr(3);
    std::transform(name.begin(), name.end(), name.begin(), [](unsigned char letter) { return std::toupper(letter); });
    return name;
}

/// Finds frames in the sheets of a downloaded package, and in the art that comes with the client.
class Art {
public:
    explicit Art(std::string pack) : pack_(std::move(pack)), folder_(contentPackage::folder(pack_)) {}

    /// The first of `frames` (without their ending) that there is, after loading the sheet.
    std::string find(const std::string& sheet, std::string_view frame) const {
        if (folder_) {
            const std::string path = *folder_ + "/resources/" + sheet + ".json";
            if (files::exists(path)) loadLuaResource(path);
        }
        for (const char* ending : {".jpg", ".png"}) {
            std::string name = std::string(frame) + ending;
            if (SpriteFrameCache::getInstance().has(name)) return name;
        }
        return {};
    }

private:
    std::string pack_;
    std::optional<std::string> folder_;
};

}  // namespace

std::string packArt(const GiftPack& pack) {
    const auto name = files::safeName(pack.popup_image);
    if (!name) return kPackPlaceholder;
    const Art art(*name);
    const std::string localized = *name + "_localize";

    // A package may say by itself which of its pictures each language has.
    using ArtSuffix = const char*(const char* language);
    ArtSuffix* const suffixOf = LiBaoController::checkGiftFilesOk(*name, pack.md5, pack.type)
                                    ? contentPackage::function<ArtSuffix>(*name, localized, "artSuffix")
                                    : nullptr;
    std::string frame;
    if (suffixOf) {
        const char* suffix = suffixOf(languageCode().c_str());
        if (const auto own = suffix ? files::safeName(localized + suffix) : std::nullopt) frame = art.find(*own, *own);
    } else {
        frame = art.find(localized, *name + "_" + languageCode() + "_view_v4");
    }
    return frame.empty() ? plainPackArt(pack) : frame;
}

std::string plainPackArt(const GiftPack& pack) {
    const auto name = files::safeName(pack.popup_image);
    const std::string frame = name ? Art(*name).find(*name, *name + "_view_v4") : std::string();
    return frame.empty() ? kPackPlaceholder : frame;
}
