// What can be done about a player whom the search has found.
#include <string>

#include "CommonLib/Screens.h"
#include "SearchPlayerInfoBtnView_lua_ui.h"
#include "game/utility/PanelPopup.h"
#include "host/LuaController.h"
#include "host/MailController.h"

// A small menu for one player. Both actions open the next screen and then close this one, so that
// the player doesn't come back to the menu.
class SearchPlayerInfoBtnView : public PanelPopup {
public:
    static std::shared_ptr<SearchPlayerInfoBtnView> create(const std::string& name, const std::string& uid);

    void onClickViewBtn() {
        LuaController::openPopViewInLua({{"name", "RoleInfoView"}, {"uid", uid_}});
        // Closing comes last, once uid_ has been used: the members live no longer than the view.
        closeSelf();
    }
    void onClickMailBtn() {
        MailController::openMailDialogViewFirst(name_, uid_);
        closeSelf();
    }

    std::shared_ptr<SearchPlayerInfoBtnView_lua_ui> ui;

private:
    // The mail needs both; the role page needs only the uid.
    std::string name_, uid_;
};

namespace {

const ScreenRows screens{
    {"SearchPlayerInfoBtnView", creates<&SearchPlayerInfoBtnView::create>, {"Maren", "700100038"}}};

}  // namespace

// The order is name, then uid, just as SearchCell::onTap() passes them. Both are strings, so a
// swap would still compile.
std::shared_ptr<SearchPlayerInfoBtnView> SearchPlayerInfoBtnView::create(const std::string& name,
                                                                         const std::string& uid) {
    auto view = std::make_shared<SearchPlayerInfoBtnView>();
    if (!SearchPlayerInfoBtnView_lua_ui::create(*view)) return nullptr;
    view->name_ = name;
    view->uid_ = uid;
    // Needs the finished layout, because m_bg comes from it.
    view->watchOutside(view->ui->m_bg);
    return view;
}
