// Which picture shows a gift pack: that of its downloaded art in the player's language, or what stands in for it.
#pragma once

#include <string>

#include "game/controller/LiBaoController.h"
#include "game/utility/DownloadedArt.h"

/// Shown until the art is there.
constexpr char kPackPlaceholder[] = "c513_lbv4_morentu.png";

inline std::string packArt(const GiftPack& pack) {
    const bool isChecked = LiBaoController::checkGiftFilesOk(pack.popup_image, pack.md5, pack.type);
    return localizedPicture(pack.popup_image, isChecked).value_or(kPackPlaceholder);
}
