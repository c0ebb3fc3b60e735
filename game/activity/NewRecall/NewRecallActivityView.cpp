// Where a player calls his friends back: he enters their codes, and sees who has returned.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "NewRecallActivityCell_ui.h"
#include "NewRecallActivityView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/activity/NewRecall/NewRecallController.h"
#include "game/activity/NewRecall/NewRecallNotifications.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PopupBaseView.h"
#include "host/YesNoDialog.h"

// The screen draws nothing by itself: onEnter asks for the data, and refresh copies it into the
// widgets whenever a notification says that the controller has something new.
class NewRecallActivityView : public PopupBaseView {
public:
    static std::shared_ptr<NewRecallActivityView> create();

    void onEnter() override;

    void onOkButtonClick();
    void onRewardButtonClick() { YesNoDialog::show(getLang("175444")); }
    void onHelpButtonClick() { YesNoDialog::show(getLang("9401331")); }

    std::shared_ptr<NewRecallActivityView_ui> ui;

private:
    void refresh();
    void tick();

    /// What was told before the screen opened may be old.
    bool isKnown_ = false;
};

class NewRecallActivityCell : public TableViewCell {
public:
    void refreshCell(const NewRecallController::Friend& player);

    std::shared_ptr<NewRecallActivityCell_ui> ui;
};

namespace {

const ScreenRows screens{{"NewRecallActivityView",
                          creates<&NewRecallActivityView::create>,
                          {},
                          Shown::Dialog,
                          "m_okButton: no code was entered, or a refusal holds until it is opened again"}};

}  // namespace

std::shared_ptr<NewRecallActivityView> NewRecallActivityView::create() {
    auto view = std::make_shared<NewRecallActivityView>();
    return NewRecallActivityView_ui::create(*view) ? view : nullptr;
}

void NewRecallActivityView::onEnter() {
    // Both observers stand before the request goes out, so that no reply can arrive unheard.
    CCSafeNotificationCenter::observe(this, kNewRecallInfo, [this] { refresh(); });
    CCSafeNotificationCenter::observe(this, kNewRecallFriend, [this] {
        // The box is emptied here and not on the press, so the typed code stays until the friend
        // has joined the list.
        ui->m_codeBox->setText("");
        refresh();
    });
    newRecall().getDataInfo();
    tick();
    scheduleInScene([this](float) { tick(); }, 1);
}

void NewRecallActivityView::tick() {
    // Once the event is over the text is empty, and the label keeps the last time it showed.
    if (const std::string left = newRecall().getLeftTime(); !left.empty()) ui->m_timeLabel->setString(left);
}

void NewRecallActivityView::refresh() {
    const auto* info = newRecall().getInfo();
    if (!info) return;
    isKnown_ = true;
    const int called = static_cast<int>(info->inviteArr.size());
    // With 3 friends called of 5 the label reads "3/5" and the button is on; at "5/5" it goes off.
    ui->m_okButton->setEnabled(called < info->maxCount);
    ui->m_desLabel->setString(getLang("9401329", std::to_string(called) + "/" + std::to_string(info->maxCount)));
    ui->updateTableViewDataSource<NewRecallActivityCell>(ui->m_listTableView, info->inviteArr);
}

void NewRecallActivityView::onOkButtonClick() {
    const std::string code = ui->m_codeBox->getText();
    // Before the first refresh neither the limit nor the list has been confirmed for this opening,
    // so a press does nothing.
    if (code.empty() || !isKnown_) return;
    newRecall().addActivityCode(code);
    // Stays off until refresh sets it again, so that the same code isn't sent twice while the
    // answer is awaited.
    ui->m_okButton->setEnabled(false);
}

void NewRecallActivityCell::refreshCell(const NewRecallController::Friend& player) {
    constexpr float kHead = 60;
    // A friend in an alliance reads "(ABC) Name", one without an alliance just "Name".
    ui->m_nameLabel->setString(player.allianceName.empty() ? player.name
                                                           : "(" + player.allianceName + ") " + player.name);
    // A cell can be refreshed more than once; without this the pictures would pile up.
    ui->m_iconNode->removeAllChildren();
    addPicture(*ui->m_iconNode, CCLoadSprite::createSprite("g044.png"), kHead, false);
}
