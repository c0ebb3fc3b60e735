// Asks for the name of a lord whom a scout item shall find.
#include <string>

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Openers.h"
#include "PlayerSearchView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"

// The answer doesn't come back to the dialog that asked. onOkBtnClick sends a PlayerSearchCmd, the
// command posts the reply as kSearched, and the observer set up in onEnter passes it to
// getDataBack.
class PlayerSearchView : public PanelPopup {
public:
    static std::shared_ptr<PlayerSearchView> create(int item);

    void onOkBtnClick();
    void onEnter() override;

    std::shared_ptr<PlayerSearchView_ui> ui;

private:
    void getDataBack(const Dictionary& reply);

    // Goes out with the search and then on to PlayerSearchListView, so that the list knows which
    // item is being used.
    int item_ = 0;
};

namespace {

/// The server has looked for a name: the reply's parameters.
constexpr Notification kSearched{"Player_Search_Result"};

/// Whichever search is on the scene takes the answer.
class PlayerSearchCmd : public LuaCommandBase {
public:
    PlayerSearchCmd(const std::string& userName, int item) : LuaCommandBase("search.player.spy") {
        putParam("userName", userName);
        putParam("item", std::to_string(item));
    }

private:
    // Posted rather than handed to a view: the command holds no pointer to the dialog, which may
    // be gone when the reply arrives.
    void onReply(const Dictionary& reply) override { CCSafeNotificationCenter::postNotification(kSearched, reply); }
};

const ScreenRows screens{{"PlayerSearchView", creates<&PlayerSearchView::create>, {212054}}};

}  // namespace

std::shared_ptr<PlayerSearchView> PlayerSearchView::create(int item) {
    auto view = std::make_shared<PlayerSearchView>();
    if (!PlayerSearchView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->item_ = item;
    view->ui->m_nameLabel->setString(getLang("9440151"));
    view->watchOutside(view->ui->m_bg, Closes::AtPressOutside);
    return view;
}

void PlayerSearchView::onEnter() {
    CCSafeNotificationCenter::observe(this, kSearched, [this](const Value& reply) {
        if (isRunning()) getDataBack(reply.dictionary());
    });
}

void PlayerSearchView::onOkBtnClick() {
    constexpr std::size_t kFewestBytes = 3;
    const std::string name = ui->m_nameEdit->getText();
    // size() counts bytes, not characters. "ab" has 2 and is refused, while a single Chinese
    // character in UTF-8 has 3 and passes.
    if (name.size() < kFewestBytes) {
        CCCommonUtilsForLua::flyText(getLang("105223"));
        return;
    }
    std::make_shared<PlayerSearchCmd>(name, item_)->send();
}

void PlayerSearchView::getDataBack(const Dictionary& reply) {
    // The key decides, not the number of entries: a reply with an empty list still opens the list.
    if (reply.has("userDataList")) openDialog("PlayerSearchListView", {item_, reply.array("userDataList")});
    else CCCommonUtilsForLua::flyHint(getLang("9440163"));
}
