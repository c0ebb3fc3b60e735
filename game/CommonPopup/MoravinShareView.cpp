// A part of a celebrity's song to listen to, and to share, a few times a day.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "MoravinShareView_ui.h"
#include "engine/Files.h"
#include "engine/Sound.h"
#include "game/controller/ActivityController.h"
#include "game/controller/ActivityNotifications.h"
#include "game/controller/LuaActivityController.h"
#include "game/utility/PanelPopup.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonSocial.h"
#include "host/DynamicResourceController2.h"
#include "host/GameClock.h"
#include "host/SoundController.h"

namespace {

// The counts and the time of the last listening live in activityValues(), not here, so they
// outlast the popup. The view itself only knows whether it still waits for them.
class MoravinShareView : public PanelPopup {
public:
    /// Nothing until the song has been downloaded.
    static std::shared_ptr<MoravinShareView> create();

    void onEnter() override;
    void onListenClick();
    void onShareClick();

    std::shared_ptr<MoravinShareView_ui> ui;

private:
    void onGetDataInitEnd();
    void refreshListen();

    /// Today's counts are on their way.
    bool isWaiting_ = false;
};

const ScreenRows screens{{"MoravinShareView", creates<&MoravinShareView::create>}};

// Used both to check for the download and to play it, so the two can't disagree about the name.
// The format depends on the platform.
std::string musicFile() {
    return files::writablePath() + "/dresource/activity_music/moravin" +
           (CCCommonUtilsForLua::isIOS() ? ".aac" : ".ogg");
}

std::shared_ptr<MoravinShareView> MoravinShareView::create() {
    // Both the pack with the pictures and the song itself must be there; if either is missing the
    // popup doesn't open.
    if (!DynamicResourceController2::checkDynamicResource("activity_res") || !files::exists(musicFile()))
        return nullptr;
    CCLoadSprite::loadDynamicResourceByName("activity_res");
    auto view = std::make_shared<MoravinShareView>();
    if (!MoravinShareView_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_touchNode);
    // Counts of an earlier day are as useless as none, so both cases ask for new ones. Sharing is
    // locked here, listening by refreshListen(), which reads isWaiting_ when the view enters.
    if (!activityValues().moravindata || !ActivityController::checkIsToday(activityValues().lastmoravinrefreshtime)) {
        view->isWaiting_ = true;
        view->ui->m_shareBtn->setEnabled(false);
        activityValues().startGetMoravinData();
    }
    return view;
}

void MoravinShareView::onEnter() {
    CCSafeNotificationCenter::observe(this, kSongArrived, [this] { onGetDataInitEnd(); });
    refreshListen();
    // The end of the song is found by looking at the clock, so the button has to be checked again
    // every second.
    scheduleInScene([this](float) { refreshListen(); }, 1);
}

void MoravinShareView::onGetDataInitEnd() {
    // If the notification comes without data, both buttons stay locked.
    isWaiting_ = !activityValues().moravindata;
    ui->m_shareBtn->setEnabled(!isWaiting_);
    refreshListen();
}

void MoravinShareView::refreshListen() {
    // Whether the song plays is worked out from the time of the last listening, not asked of the
    // sound. With a last time of 1000 and a span of 30, the button is locked through 1029 and free
    // again at 1030. Closing and reopening the popup doesn't shorten this.
    const bool isPlaying =
        getTimeStamp() < activityValues().lastlistenmoravintime + LuaActivityController::MORAVIN_MUSIC_TIME_SPAN;
    ui->m_ListenBtn->setEnabled(!isWaiting_ && !isPlaying);
}

void MoravinShareView::onListenClick() {
    if (!activityValues().moravindata) return;
    // With 3 of 3 listenings used, the player gets a hint and nothing is played or reported.
    if (activityValues().moravindata->listened_times_today >= activityValues().moravindata->listen_total_times_today)
        return CCCommonUtilsForLua::flyHint(getLang("151245"));
    activityValues().startShitingMoravin();
    refreshListen();
    // Whatever music is running would otherwise sound together with the song.
    SoundController::stopAllMusic();
    sound::play(musicFile());
}

void MoravinShareView::onShareClick() {
    if (!activityValues().moravindata) return;
    if (activityValues().moravindata->shared_times_today >= activityValues().moravindata->share_total_times_today)
        return CCCommonUtilsForLua::flyHint(getLang("151245"));
    // Without a login this click only starts one. Nothing is counted, and the player has to click
    // again to share.
    if (!CCCommonUtilsForLua::fbIsLogin()) return CCCommonUtilsForLua::fbLogin();
    activityValues().startFenxiangMoravin();
    // Raised here at once, so that the limit above already holds for the next click without
    // waiting for new data.
    ++activityValues().moravindata->shared_times_today;
    if (CCCommonUtilsForLua::facebookPostMethod("corvask")) CCCommonUtilsForLua::flyHint(getLang("105552"));
}

}  // namespace
