/*
 * Steps through a list of adverts and opens a card for one at a time. `next_` marks the place:
 * create puts it back to the start, and nextPopup moves it on past adverts whose art isn't ready.
 * A card closed by the player calls back here for its successor, until the list runs out and null
 * is returned.
 */
#include "game/activity/UserReward/MonthRewardController.h"

#include "CommonLib/ContentPackage.h"
#include "CommonLib/Openers.h"
#include "CommonLib/commonPlus.h"
#include "engine/Files.h"
#include "host/AdvertArt.h"

namespace {

const ScreenRows screens{
    {"MonthRewardController",
     [](const Args& args) { return MonthRewardController::getInstance().create(args.array(0)); },
     {Array{Dictionary{{"id", "1"},
                       {"pic_name", "pack_winter"},
                       {"name", "advert_packs"},
                       {"slogan", "advert_packs_text"},
                       {"go", "pack"}},
            Dictionary{{"id", "2"},
                       {"pic_name", "pack_march"},
                       {"name", "event_great_hunt"},
                       {"slogan", "event_great_hunt_desc"},
                       {"go", "activity"}}}},
     Shown::Self},
};

}  // namespace

NodePtr MonthRewardController::create(const Array& rows) {
    rows_ = rows;
    next_ = 0;
    return nextPopup();
}

NodePtr MonthRewardController::nextPopup() {
    for (; checkReward(); ++next_) {
        if (!checkRes()) continue;
        // Moves on before the card opens, so the next call starts with the following advert. A
        // skipped one isn't tried again until create starts over.
        const Dictionary advert = rows_[next_++].dictionary();
        return openDialog("MonthRewardCard", {advert});
    }
    return nullptr;
}

/// The names of the art come from the server: one that could lead elsewhere has none.
bool MonthRewardController::checkRes() const {
    const Dictionary advert = getCurData();
    const auto name = files::safeName(advert.text("pic_name"));
    if (!name || !advertArt::isReady(*name, advert.text("md5"))) return false;
    const std::string sheet = contentPackage::root() + "/resources/" + *name + ".plist";
    // The sheet is optional: an advert without one still counts as ready.
    if (files::exists(sheet)) loadLuaResource(sheet);
    return true;
}
