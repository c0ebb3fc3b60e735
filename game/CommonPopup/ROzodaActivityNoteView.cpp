// A mobile carrier's gift. The note tells its customers of one of the game's adventures, too.
#include <algorithm>
#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Random.h"
#include "ROzodaActivityNoteView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/PopupBaseView.h"
#include "host/RewardController.h"

namespace {

/// What the note tells of.
struct Advertisement {
    // Title and text are language ids, the pictures are names of frames, and `pack` is the dynamic
    // resource that create() loads before it looks for those frames.
    const char *title, *text;
    const char *picture, *titlePicture;
    const char* pack;
};
constexpr Advertisement kExilesTower{"145001", "151218", "@57105_ad1_new.png", "@57105_ad1_head_new.png",
                                     "activity_ad_2"};
constexpr Advertisement kCityDragon{"151219", "151220", "@57100_ad1_new.png", "@57100_ad1_head_new.png",
                                    "activity_ad_2"};
// Has no picture for its title: the empty name makes showIfThere() leave the one of the layout.
constexpr Advertisement kDragonCampaign{"151223", "151224", "57009_ad1.png", "", "activity_ad"};
constexpr Advertisement kCastleSkin{"151221", "151222", "@castlskin_ad1_new.png", "@castlskin_ad1_head_new.png",
                                    "activity_ad_2"};

/// Codes are a group, a country, a package and a device: "1RU12_AND". Each group has two adventures, by chance.
const Advertisement& advertisementFor(std::string_view code) {
    const auto isOneOf = [](std::string_view part, std::initializer_list<std::string_view> known) {
        return std::ranges::find(known, part) != known.end();
    };
    // "1TR19_IOS" has nine characters and splits into "1", "TR", "19" and "_IOS", all of them
    // known. The length has to be tested first, since substr() throws when it starts beyond the
    // end of a shorter code.
    const bool isKnown = code.size() == 9 && isOneOf(code.substr(1, 2), {"RU", "TR"}) &&
                         isOneOf(code.substr(3, 2), {"12", "19", "25"}) && isOneOf(code.substr(5), {"_AND", "_IOS"});
    // Drawn anew at each call, so the same code can show another adventure the next time.
    if (isKnown && code.front() == '1') return randomBelow(2) == 0 ? kExilesTower : kCityDragon;
    if (isKnown && code.front() == '2') return randomBelow(2) == 0 ? kDragonCampaign : kCastleSkin;
    // Codes that don't fit the pattern, and groups other than 1 and 2, get this one without a
    // draw.
    return kCastleSkin;
}

/// The downloaded pack may not be there yet: then the layout's own picture stays.
void showIfThere(Sprite& sprite, std::string_view picture) {
    if (!picture.empty() && CCLoadSprite::getSF(picture)) sprite.setFrame(picture);
}

/// Whoever has closed the note meanwhile gets his rewards all the same.
class ROzodaRewardCmd : public LuaCommandBase {
public:
    // `claimed` hears whether the answer held any rewards, not which ones.
    ROzodaRewardCmd(const std::string& code, std::function<void(bool hasRewards)> claimed)
        : LuaCommandBase("exchange.promotion.reward"), claimed_(std::move(claimed)) {
        putParam("telkomselpromotion", code);
    }

private:
    void onReply(const Dictionary& reply) override {
        // The note may close itself in this call. What follows needs only the reply, so the
        // rewards are taken in whether or not the note is still there.
        claimed_(reply.has("reward"));
        if (reply.has("reward")) RewardController::retReward(reply.array("reward"));
    }

    std::function<void(bool)> claimed_;
};

}  // namespace

class ROzodaActivityNoteView : public PopupBaseView {
public:
    static std::shared_ptr<ROzodaActivityNoteView> create(const std::string& codeId, const Array& rewards);

    void onClickGetReward();

    std::shared_ptr<ROzodaActivityNoteView_ui> ui;

private:
    // Sent back to the host when the player claims the gift.
    std::string m_codeId;
    // What ROzodaRewardView will show: the rewards given at opening, not those of the answer.
    Array m_rewards;
};

namespace {

const ScreenRows screens{
    {"ROzodaActivityNoteView",
     creates<&ROzodaActivityNoteView::create>,
     {"1TR19_IOS", Array{Dictionary{{"type", 7}, {"value", Dictionary{{"id", "200201"}, {"num", 5}}}}}},
     Shown::Full,
     "next player: what it tells of is drawn by chance"}};

}  // namespace

std::shared_ptr<ROzodaActivityNoteView> ROzodaActivityNoteView::create(const std::string& codeId,
                                                                       const Array& rewards) {
    auto view = std::make_shared<ROzodaActivityNoteView>();
    // Chosen once and kept, because a second call could draw another adventure and mix its texts
    // with the wrong pictures.
    const Advertisement& shown = advertisementFor(codeId);
    // Has to come before showIfThere(), which finds only frames that are already loaded.
    CCLoadSprite::loadDynamicResourceByName(shown.pack);
    if (!ROzodaActivityNoteView_ui::create(*view)) return nullptr;
    view->m_codeId = codeId;
    view->m_rewards = rewards;
    view->ui->m_ActivityTitle->setString(getLang(shown.title));
    view->ui->m_ActivityDesc->setString(getLang(shown.text));
    showIfThere(*view->ui->m_activityBg, shown.picture);
    showIfThere(*view->ui->m_TitleBg, shown.titlePicture);
    return view;
}

void ROzodaActivityNoteView::onClickGetReward() {
    // The callback is tied to this view, as it uses its members. Taking in the rewards is left to
    // the command, which doesn't need the view.
    std::make_shared<ROzodaRewardCmd>(m_codeId, tied(this,
                                                     [this](bool hasRewards) {
                                                         // An answer without rewards opens nothing and only
                                                         // closes the note.
                                                         if (hasRewards) openFull("ROzodaRewardView", {m_rewards});
                                                         closeSelf();
                                                     }))
        ->send();
}
