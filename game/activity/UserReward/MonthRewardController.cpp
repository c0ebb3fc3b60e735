#include "game/activity/UserReward/MonthRewardController.h"

#include "CommonLib/ContentPackage.h"
#include "CommonLib/Openers.h"
#include "CommonLib/commonPlus.h"
#include "engine/Files.h"
#include "host/LiBaoController.h"

namespace {

/// The names of the art come from the server: one that could lead elsewhere has none.
bool loadArt(const Dictionary& advert) {
    constexpr char kAdvertArt[] = "3";
    const auto name = files::safeName(advert.text("pic_name"));
    if (!name || !host::LiBaoController::checkGiftFilesOk(*name, advert.text("md5"), kAdvertArt)) return false;
    loadLuaResource(contentPackage::root() + "/resources/" + *name + ".plist");
    return true;
}

}  // namespace

void MonthRewardController::create(const Array& rows) {
    rows_ = rows;
    next_ = 0;
    nextPopup();
}

void MonthRewardController::nextPopup() {
    while (next_ < rows_.size()) {
        const Dictionary advert = rows_[next_++].dictionary();
        if (loadArt(advert) && openDialog("MonthRewardCard", {advert})) return;
    }
}
