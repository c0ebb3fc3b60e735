// Host events that open the mail popups.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"

namespace {

/// Hands the popup of a mail back to the host, which shows it.
template <Name screen>
void createMail(const Value& data, std::string_view) {
    Dictionary request = data.dictionary();
    if (const NodePtr view = Screens::getInstance().create(screen, {request.text("mailUid")}))
        request.set("view", view);
}

const EventRows events{
    {"open_OccupyMailPopupView", createMail<"OccupyMailPopupView">},
    {"open_ExploreMailPopupView", createMail<"ExploreMailPopupView">},
    {"open_AnnounceMailPopupView", createMail<"AnnounceMailPopupView">},
    {"open_DetectMailPopupView", createMail<"DetectMailPopupView">},
    {"open_Report_NickName", withData<[](const Dictionary& data) {
         openDialog("NicknameView", {data.text("uid"), data["time"], data.text("defname")});
     }>},
};

}  // namespace
