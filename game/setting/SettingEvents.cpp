// Host events and login steps of settings, search, consent and announcements.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/setting/ShieldUnLockScreen.h"
#include "game/updateAnnouncement/UpdateAnnounceManager.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"

namespace {

// Drops the event unless both fields are there, since the note is built from the name and the
// reward together. The note comes back as a plain node, so the cast finds out whether it is a
// popup that can be marked. The mark is set before the popup controller gets the note.
void openPromotionNote(const Dictionary& data) {
    if (!data.has("reward") || !data.has("name")) return;
    const NodePtr note = Screens::getInstance().create("ROzodaActivityNoteView", {data["name"], data["reward"]});
    if (const auto popup = std::dynamic_pointer_cast<PopupBaseView>(note)) popup->setExcluded(true);
    PopupViewController::addPopupInView(note);
}

const EventRows events{
    {"open_SelectNetView", opensFull<"SelectNetView">},
    {"open_SearchView", opensFull<"SearchView">},
    {"open_InnerSettingView", opensFull<"InnerSettingView">},
    {"open_ShieldUnLockPage", opensSelf<"ShieldUnLockView">},
    {"open_LanguageChoosePage", opensSelfWithData<"LanguageSettingView">},
    {"open_SocialActivityPage", opensSelf<"SocialPopUpView">},
    {"open_ROzodaActivityNoteView", withData<openPromotionNote>},
    {"open_UpdateAnnounceView", withData<[](const Dictionary& data) {
         // The dialog opens only when the manager answers yes for this event's data, and it then
         // gets the same data as its single argument.
         if (UpdateAnnounceManager::getInstance().haveUnshowAnnounce(data)) openDialog("UpdateAnnounceView", {data});
     }>},
    {"open_jubaoview",
     [](const Value& data, std::string_view) {
         // Only the name and the uid go on, in this order, because the dialog takes its arguments
         // by position.
         const Dictionary player = data.dictionary();
         openDialog("ReportCheatingView", {player.text("name"), player.text("uid")});
     }},
    {"refresh_ShieldUnLockPage", ignoringData<[] {
         // The lock holds the screen for the length of the call, and a closed screen gives an
         // empty pointer, so the event then does nothing.
         if (const auto screen = ShieldUnLockScreen::open.lock()) screen->setDataList();
     }>},
    {"open_PermitView", opensDialog<"PermitView">},
    {"open_QeltGoldInfoView", opensFullWithData<"QeltGoldInfoView">},
};

// Hands the login data to the same manager that the announcement event above asks later.
const LoginRows steps{
    {LoginStep::Announcements, [](const Dictionary& login) { UpdateAnnounceManager::getInstance().initConfig(login); }},
};

}  // namespace
