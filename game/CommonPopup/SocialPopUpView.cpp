// Where players meet outside of the game: its pages at social networks, for the player's language and channel.
#include <algorithm>
#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "SocialBtnCell_ui.h"
#include "SocialView_ui.h"
#include "engine/Label.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/GameController.h"
#include "host/GameSettings.h"
#include "host/LocalController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"

namespace {

/// A page: its address is the row "community_ID" of the configuration.
struct SocialPage {
    std::string_view id;
    std::string_view icon;
    std::string_view text;
};
constexpr SocialPage kFacebook{"facebook", "icon_facebook.png", "101265"};
constexpr SocialPage kTwitter{"twitter", "icon_Twitter.png", "101266"};
constexpr SocialPage kYouTube{"youtube", "icon_youtube.png", "101267"};
constexpr SocialPage kVk{"vk", "icon_vk_general.png", "101297"};
constexpr SocialPage kFanCafe{"fan_cafe", "fans_ko_icon.png", "한국 유저 팬까페에 가입하세요！"};
constexpr SocialPage kGoogle{"google", "icon_google.png", "101268"};
constexpr SocialPage kForum{"forum", "icon_Ostrel.png", "101269"};

constexpr std::string_view kKorean = "ko", kJapanese = "ja", kRussian = "ru";

// The first four pages go to everybody. Korean adds the fan cafe and ignores the channel; another
// language adds Google and the forum unless the channel is one of kStores. So "ko" gets five
// pages, "en" on "amazon" four, and "en" on a channel outside the list six.
std::vector<SocialPage> pagesFor(const std::string& language) {
    constexpr std::array<std::string_view, 3> kStores = {"tstore", "amazon", "AppStore"};
    std::vector<SocialPage> pages{kFacebook, kTwitter, kYouTube, kVk};
    if (language == kKorean) {
        pages.push_back(kFanCafe);
    } else if (std::ranges::find(kStores, GlobalData::analyticID()) == kStores.end()) {
        pages.push_back(kGoogle);
        pages.push_back(kForum);
    }
    // Two pages have another face for one language.
    for (SocialPage& page : pages) {
        // The loop changes copies in `pages`, so the constants keep their ids and can still be
        // compared with. Russian swaps just the icon of VK. Japanese swaps just the id of Twitter,
        // which leads to another address row, "community_twitter_ja", under the same icon and
        // text.
        if (page.id == kVk.id && language == kRussian) page.icon = "icon_vk_ru.png";
        if (page.id == kTwitter.id && language == kJapanese) page.id = "twitter_ja";
    }
    return pages;
}

/// Chinese stores have a button of their own.
std::string goTitle() {
    // Either condition is enough. The Chinese title is a literal and does not pass through
    // getLang, so it stays the same in every language.
    const bool isChinese = GlobalData::analyticID() == "cn1" || GlobalData::isXiaoMiPlatForm();
    return isChinese ? "赞" : getLang("101270");
}

}  // namespace

class SocialBtnCell : public TableViewCell {
public:
    static std::shared_ptr<SocialBtnCell> create() {
        auto cell = std::make_shared<SocialBtnCell>();
        if (!SocialBtnCell_ui::create(*cell)) return nullptr;
        // The title does not depend on the page, so it is set once here and refreshCell leaves it
        // alone.
        CCCommonUtilsForLua::setButtonTitle(cell->ui->m_goBtn, goTitle());
        return cell;
    }

    void refreshCell(const SocialPage& page) {
        constexpr float kIcon = 60;
        // The click needs the id later, so the page is kept. Copying it copies views, not
        // characters: they point at string literals, which live as long as the program. A page
        // built from temporary strings would leave them dangling.
        page_ = page;
        // The fan cafe is for those who read Korean: its invitation is written out, not looked up by language.
        ui->m_descTxt->setString(page.id == kFanCafe.id ? std::string(page.text) : getLang(page.text));
        // refreshCell may run again on the same cell. Without this the icon of the earlier page
        // would stay under the new one.
        ui->m_icon->removeAllChildren();
        addPicture(*ui->m_icon, CCLoadSprite::createSprite(page.icon), kIcon, false);
    }
    void onGoBtnClick() { GameController::goTurntoUrl(fieldOf("community_" + std::string(page_.id), "address")); }

    std::shared_ptr<SocialBtnCell_ui> ui;

private:
    SocialPage page_;
};

class SocialPopUpView : public PopupBaseView {
public:
    static std::shared_ptr<SocialPopUpView> create();

    void onEnter() override { setTitleName(getLang("101264")); }
    void onExit() override {
        constexpr char kFullScreen[] = "3";
        // Nobody is told of the closing while the game itself quits.
        if (!GameController::isQuitGame()) CCSafeNotificationCenter::postNotification(MSG_POPUP_REMOVE, kFullScreen);
    }

    std::shared_ptr<SocialView_ui> ui;
};

namespace {

const ScreenRows screens{{"SocialPopUpView", creates<&SocialPopUpView::create>, {}, Shown::Self}};

}  // namespace

std::shared_ptr<SocialPopUpView> SocialPopUpView::create() {
    auto view = std::make_shared<SocialPopUpView>();
    // A failed layout ends here, before the popup is added, so nothing is left on the screen.
    if (!SocialView_ui::create(*view)) return nullptr;
    // The pages are chosen once, at opening. A popup that is already open does not follow a later
    // change of language or channel.
    view->ui->setTableViewDataSource<SocialBtnCell>(view->ui->m_infoList,
                                                    pagesFor(LocalController::getLanguageFileName()));
    PopupViewController::addPopupInView(view);
    return view;
}
