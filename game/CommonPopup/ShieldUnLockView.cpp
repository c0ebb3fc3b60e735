// The players whose messages this one doesn't want to read. Each can be read again.
#include <string>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "ShieldUnLockView_ui.h"
#include "ShieldUnlockCellBG_ui.h"
#include "engine/Label.h"
#include "engine/UnderFinger.h"
#include "game/setting/ShieldUnLockScreen.h"
#include "game/utility/HeadPicture.h"
#include "host/ChatController.h"
#include "host/HFHeadImgNode.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"

// A row remembers whom it shows by uuid_ alone, and unblocking sends just that. It doesn't remove
// itself: the list is rebuilt from the host's data.
class ShieldUnlockCell : public TableViewCell {
public:
    void refreshCell(const ShieldInfo& blocked);
    /// The row goes when the host tells of the change.
    void onUnBlockClick() { ChatController::setdChatUnLockCommand(uuid_); }

    std::shared_ptr<ShieldUnlockCellBG_ui> ui;

private:
    std::string uuid_;
};

// Lists what ChatController holds. If that has not been fetched, create asks for it, and
// setDataList fills the table once it is called through the ShieldUnLockScreen interface.
class ShieldUnLockView : public PopupBaseView, public ShieldUnLockScreen {
public:
    static std::shared_ptr<ShieldUnLockView> create();

    void setDataList() override;
    void onEnter() override;

    std::shared_ptr<ShieldUnLockView_ui> ui;
};

namespace {

const ScreenRows screens{{"ShieldUnLockView", creates<&ShieldUnLockView::create>, {}, Shown::Self}};

}  // namespace

void ShieldUnlockCell::refreshCell(const ShieldInfo& blocked) {
    constexpr float kHead = 81;
    // Kept for the unblock button, which is pressed long after this call has ended.
    uuid_ = blocked.uuid();
    // Without this, a row refreshed for another player would keep the former head beneath the new
    // one.
    ui->m_picContainer->removeAllChildren();
    addHead(ui->m_picContainer, blocked.pic(), kHead);
    HFHeadImgNode::create().load(ui->m_picContainer, blocked.uid(), blocked.picVer(), kHead);
    // With the abbreviation "ABC" a player named Finn reads "(ABC) Finn"; without one, the
    // brackets and the space go too.
    ui->m_nameText->setString((blocked.abbr().empty() ? "" : "(" + blocked.abbr() + ") ") + blocked.name());
    ui->m_power->setString(CC_ITOA(blocked.power()));
}

std::shared_ptr<ShieldUnLockView> ShieldUnLockView::create() {
    auto view = std::make_shared<ShieldUnLockView>();
    if (!ShieldUnLockView_ui::create(*view)) return nullptr;
    // The view puts itself on the popup stack here, which is why its screen row says Shown::Self.
    PopupViewController::addPopupInView(view);
    // Asked for only once: when the list is already held, onEnter shows it without a request.
    if (!ChatController::isChatShieldGetInfo()) ChatController::sendChatLockInfoCommand();
    return view;
}

/// Whatever has changed while it was covered is listed now.
void ShieldUnLockView::onEnter() {
    ShieldUnLockScreen::open = std::static_pointer_cast<ShieldUnLockView>(ref(this));
    setTitleName(getLang("105315"));
    // Until the host has the list the table stays unfilled, so that a missing answer isn't shown
    // as an empty list.
    if (ChatController::isChatShieldGetInfo()) setDataList();
}

void ShieldUnLockView::setDataList() {
    // Built anew from the whole array each time. Its size has to be compared before the table is
    // updated, while the container still counts the old rows: 3 shown and 2 left makes the call
    // below, an equal or longer list doesn't.
    std::vector<ShieldInfo> blocked;
    for (const Value& record : ChatController::getChatShieldArray()) blocked.emplace_back(record);
    // A second tap must not free the player who has moved up.
    if (std::ssize(blocked) < ui->m_container->getCellCount()) underFinger::changedByItself(*ui->m_container);
    ui->updateTableViewDataSource<ShieldUnlockCell>(ui->m_container, std::move(blocked));
}
