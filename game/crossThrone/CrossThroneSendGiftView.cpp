// One of the king's gifts: who has received it, and for the king a form to name the next one.
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "KingOfAllServerAwardSetCell_ui.h"
#include "KingOfAllServerAwardSetView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/crossThrone/CrossThroneNotifications.h"
#include "game/crossThrone/ThroneDialog.h"
#include "game/crossThrone/ThroneGifts.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PlayerInfo.h"
#include "host/YesNoDialog.h"

class CrossThroneSendGiftCell : public TableViewCell {
public:
    void refreshCell(const ThronePlayer& player) { ui->m_nameLabel->setString(player.displayName()); }

    std::shared_ptr<KingOfAllServerAwardSetCell_ui> ui;
};

// Keeps the id of the gift and looks it up again at each use. A pointer wouldn't do, as
// ThroneGifts::open() clears and refills the list that it would point into.
class CrossThroneSendGiftView : public ThroneDialog {
public:
    static std::shared_ptr<CrossThroneSendGiftView> create(const std::string& rewardId, bool kingIsMine);

    void onOkBtnClick();
    void onEnter() override;

    std::shared_ptr<KingOfAllServerAwardSetView_ui> ui;

private:
    void showPlayers();
    void hideForm();

    std::string rewardId_;
    bool kingIsMine_ = false;
};

namespace {

const ScreenRows screens{{"CrossThroneSendGiftView", creates<&CrossThroneSendGiftView::create>, {"57193001", true}}};

}  // namespace

std::shared_ptr<CrossThroneSendGiftView> CrossThroneSendGiftView::create(const std::string& rewardId, bool kingIsMine) {
    auto view = std::make_shared<CrossThroneSendGiftView>();
    if (!KingOfAllServerAwardSetView_ui::create(*view)) return nullptr;
    view->rewardId_ = rewardId;
    view->kingIsMine_ = kingIsMine;
    auto& ui = *view->ui;
    const ThroneGift* gift = throneGifts().find(rewardId);
    // An id that isn't in the list still opens the popup, with a general title, no description, no
    // receivers and a disabled button.
    ui.m_titleLabel->setString(getLang(gift ? gift->name : "138372"));
    if (gift) ui.m_desLabel1->setString(getLang(gift->des));
    ui.m_nameLabel->setString(getLang("170009"));
    // Must come before standOver(), which takes m_touchNode as the frame: hideForm() makes that
    // node smaller.
    if (!kingIsMine) view->hideForm();
    view->standOver(ui.m_touchNode);
    view->showPlayers();
    return view;
}

/// Everybody but the king only sees who has received gifts.
void CrossThroneSendGiftView::hideForm() {
    const float form = ui->m_middleNode->getContentSize().height;
    const Size panel = ui->m_touchNode->getContentSize();
    ui->m_middleNode->setVisible(false);
    // The frame loses the height of the form. With a form of 200 in a panel of 900, touch area and
    // background become 700 high, and the bottom node is placed at -200.
    ui->m_bottomNode->setPositionY(-form);
    ui->m_touchNode->setContentSize(panel.width, panel.height - form);
    ui->m_bgSprite->setContentSize(Size{panel.width, panel.height - form});
}

void CrossThroneSendGiftView::onEnter() {
    // No first fill is needed here, as create() has already called showPlayers(). From now on the
    // list follows the replies.
    CCSafeNotificationCenter::observe(this, kThroneGifts, [this] { showPlayers(); });
    CCSafeNotificationCenter::observe(this, kThroneGiftGiven, [this](const Value& reply) {
        // The answer to another gift may come late.
        if (reply.dictionary().dictionary("infoDic").text("rewardId", rewardId_) == rewardId_) closeSelf();
        else showPlayers();
    });
}

void CrossThroneSendGiftView::showPlayers() {
    const ThroneGift* gift = throneGifts().find(rewardId_);
    const auto players = gift ? gift->players : std::vector<ThronePlayer>();
    ui->updateTableViewDataSource<CrossThroneSendGiftCell>(ui->m_listNode, players);
    ui->m_nobodyLabel->setVisible(players.empty());
    // Giving needs all three: the player is king, the gift is known and some are left. With a
    // limit of 3 and three receivers left() is 0, and the button is disabled.
    ui->m_okBtn->setEnabled(kingIsMine_ && gift && gift->left() > 0);
}

void CrossThroneSendGiftView::onOkBtnClick() {
    ui->m_serverEdit->close();
    ui->m_nameEdit->close();
    const int server = static_cast<int>(tonumber(ui->m_serverEdit->getText()));
    const std::string name = ui->m_nameEdit->getText();
    const ThroneGift* given = throneGifts().find(rewardId_);
    // With server 0 or an empty name nothing is asked or sent, and the popup stays open for
    // another try.
    if (!given || server == 0 || name.empty()) return;
    // The kind isn't set here and goes out with its default value. All values are copied now, so
    // later typing in the form can't change what the question is about.
    const CrossThroneManager::Gift gift{.battleType = thrones().battleTypeHere(),
                                        .battleServerId = GlobalData::playerInfo().currentServerId(),
                                        .rewardId = static_cast<int>(tonumber(rewardId_)),
                                        .serverId = server,
                                        .name = name};
    // The answer to the gift before may close this popup while the question is open.
    YesNoDialog::show(getLang("138366", server, name, getLang(given->name)),
                      [gift, form = ui] { CrossThroneManager::giveGift2Someone(gift, form->m_okBtn); });
}
