// The player's own remark about a friend.
#include <memory>
#include <string>

#include "CommonLib/Screens.h"
#include "FriendChangeDesView_v2_ui.h"
#include "engine/Control.h"
#include "game/utility/PanelPopup.h"
#include "host/FriendsController.h"

class FriendChangeDesView : public PanelPopup {
public:
    static std::shared_ptr<FriendChangeDesView> create(const std::string& uid);

    void onEnter() override {
        // The field is polled once a second, so the button can lag behind the typing. That is why
        // onOkBtnClick tests the text again.
        scheduleInScene([this](float) { ui->m_okBtn->setEnabled(!ui->m_editBox->getText().empty()); }, 1);
    }
    void onOkBtnClick() {
        const std::string text = ui->m_editBox->getText();
        // An empty text sends nothing but still closes the window, so a remark can't be emptied
        // here.
        if (!text.empty()) FriendsController::startChangeDescription(uid_, text);
        closeSelf();
    }

    std::shared_ptr<FriendChangeDesView_v2_ui> ui;

private:
    std::string uid_;
};

namespace {

const ScreenRows screens{{"FriendChangeDesView", creates<&FriendChangeDesView::create>, {"700100038"}}};

}  // namespace

std::shared_ptr<FriendChangeDesView> FriendChangeDesView::create(const std::string& uid) {
    // Someone who isn't in the friend data can't be given a remark, so no window opens.
    if (!FriendsController::find(uid)) return nullptr;
    auto view = std::make_shared<FriendChangeDesView>();
    if (!FriendChangeDesView_v2_ui::create(*view)) return nullptr;
    view->uid_ = uid;
    view->watchOutside(view->ui->m_panel, Closes::ReleasedOutside);
    // Stays off until the first poll finds a text.
    view->ui->m_okBtn->setEnabled(false);
    return view;
}
