// Gives something that the player owns a new name, for gold.
#include <string>

#include "CommonChangeNameView_ui.h"
#include "CommonLib/AskToPay.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "engine/Sprite.h"
#include "game/KingdomMiracle/KingdomMiracleManager.h"
#include "game/utility/NameField.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/DragonController.h"
#include "host/InputFieldMultiLine.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/YesNoDialog.h"

// A timer notices a changed name and sends it to be checked. The answer goes to evaluate(), which
// shows the verdict and sets the OK button. OK asks about the price, costGold() looks at the
// player's gold, and rename() sends the name. The popup closes itself when the notice of the
// changed name arrives.
class CommonChangeNameView : public PanelPopup {
public:
    // The numbers are those that callers pass as "changeType", so they must stay as they are.
    enum class Renamed : int { Dragon = 1, KingdomMiracle = 2 };

    /// `data` has "changeType", "target" (a dragon's id, a miracle's world id) and "targetNowName".
    static std::shared_ptr<CommonChangeNameView> create(const Dictionary& data);

    void onOkBtnClick();
    void onEnter() override;
    void onTouchEnded(float x, float y) override;

    std::shared_ptr<CommonChangeNameView_ui> ui;

private:
    /// Sends the name to be checked whenever it has changed.
    void checkNameFun();
    void onChecked(const Value& reply);
    /// Tells the player whether the name will do, and why not.
    void evaluate();
    void costGold();
    void rename(const std::string& name);
    void onChanged();

    Renamed changeType_ = Renamed::Dragon;
    // Kept as it came: the dragon commands take the value itself, the miracle commands take it as
    // an integer.
    Value target_;
    std::string nowName_;
    // The name last sent to be checked. It starts out empty, so an untouched empty field isn't
    // sent.
    std::string lastName_;
    bool isExist_ = false;
    // Whether a dragon's new name is to be shared. The player turns it on and off in
    // onTouchEnded(), and a miracle has no use for it.
    bool share_ = true;
    InputFieldMultiLine* editBox_ = nullptr;
    /// The name that is on its way: nobody pays for it again.
    std::string paidName_;
};

namespace {

constexpr char kRenameItem[] = "200021";
/// What the dialog says when there is nothing else to say.
constexpr char kUsual[] = "164571";

// Read anew at each use, so that a price that changes while the dialog is open can be noticed.
int price() { return CCCommonUtilsForLua::getGoldBuyItem(kRenameItem); }

const ScreenRows screens{
    {"CommonChangeNameView",
     [](const Args& args) { return args.has(0) ? CommonChangeNameView::create(args.dictionary(0)) : nullptr; },
     {Dictionary{{"changeType", 1}, {"target", "1"}, {"targetNowName", "Ember"}}}},
};

}  // namespace

std::shared_ptr<CommonChangeNameView> CommonChangeNameView::create(const Dictionary& data) {
    auto view = std::make_shared<CommonChangeNameView>();
    if (!CommonChangeNameView_ui::create(*view)) return nullptr;
    view->changeType_ = static_cast<Renamed>(data.integer("changeType"));
    view->target_ = data["target"];
    view->nowName_ = data.text("targetNowName");
    view->watchOutside(view->ui->m_bg, Closes::ReleasedOutside);

    auto& ui = *view->ui;
    ui.m_finishShareNode->setVisible(view->changeType_ == Renamed::Dragon);
    ui.m_nameLabel->setString(getLang("164569"));
    ui.m_goldNum->setString(price());
    // Stays off until evaluate() has found a name that will do.
    ui.m_okBtn->setEnabled(false);
    CCCommonUtilsForLua::setButtonTitle(ui.m_okBtn, "");
    showNameMessage(*ui.m_msgLabel, kUsual);
    view->editBox_ = addNameField(*ui.m_nameNode, "164570", 30);
    return view;
}

void CommonChangeNameView::onEnter() {
    CCSafeNotificationCenter::observe(this, InputFieldMultiLine::kClosed, [this] {
        // Once the input has been closed, a name that was sent without success may be sent again.
        // Without this the button would stay off for it.
        paidName_.clear();
        evaluate();
    });
    CCSafeNotificationCenter::observe(this, MSG_NICKNAME_CHECKED, [this](const Value& reply) { onChecked(reply); });
    CCSafeNotificationCenter::observe(this, MSG_NICKNAME_CHANGED, [this] { onChanged(); });
    scheduleInScene([this](float) { checkNameFun(); }, 1);
}

// Runs once a second, so fast typing leads to one check a second at most and not to one for each
// letter.
void CommonChangeNameView::checkNameFun() {
    const std::string& name = editBox_->getText();
    // A hint that the field is full, not a refusal: evaluate() turns down just names that are
    // longer than this.
    if (name.size() == kLongestName) showNameMessage(*ui->m_msgLabel, "106058");
    if (name == lastName_) return;
    // The present name needs no check. lastName_ is left alone, so going from a new name to the
    // present one and back doesn't send the new name twice, and isExist_ still holds the answer
    // for it.
    if (name == nowName_) {
        showNameMessage(*ui->m_msgLabel, "164584");
        return;
    }
    // Stored before the answer is there, or the next tick would send the same name again.
    lastName_ = name;
    if (changeType_ == Renamed::Dragon) DragonController::checkDragonNickName(name);
    if (changeType_ == Renamed::KingdomMiracle) KingdomMiracleManager::checkMiracleName(name, target_.integer());
}

void CommonChangeNameView::onChecked(const Value& reply) {
    // An answer of another kind is ignored and the last verdict stands.
    if (!reply.isDictionary()) return;
    constexpr int kTaken = -1;
    isExist_ = reply.dictionary().integer("exist") == kTaken;
    evaluate();
}

// The first reason that fits is shown, so the order matters: a present name that is also too short
// is reported as unchanged. The button is on when there is no reason and the name isn't the one
// already sent.
void CommonChangeNameView::evaluate() {
    const std::string& name = editBox_->getText();
    const char* refusal = name == nowName_              ? "164584"
                          : name.size() < kShortestName ? "105223"
                          : name.size() > kLongestName  ? "113988"
                          : isExist_                    ? "105251"
                                                        : nullptr;
    ui->m_okBtn->setEnabled(!refusal && name != paidName_);
    showNameVerdict(*ui->m_nameOkNode, *ui->m_msgLabel, name, refusal, kUsual);
}

// The price in the question is remembered and compared when the player agrees. If 200 was shown
// and it is 300 by then, nothing is sent: the method calls itself and asks again with 300.
void CommonChangeNameView::onOkBtnClick() {
    if (editBox_->getText().size() < kShortestName) CCCommonUtilsForLua::flyText(getLang("105223"));
    else
        YesNoDialog::show(getLang("105219", price()), tied(this, [this, shown = price()] {
                              // Nobody pays another price than he was shown.
                              if (price() == shown) costGold();
                              else onOkBtnClick();
                          }));
    editBox_->closeIME();
}

// The last check before sending. Without player data or enough gold no name is sent and the popup
// stays open.
void CommonChangeNameView::costGold() {
    if (GlobalData::playerInfo() && hasGold(price())) rename(editBox_->getText());
}

// The name is remembered and the button switched off before the command goes out. A check that is
// answered in the meantime calls evaluate(), and paidName_ keeps that from turning the button on
// again for the same name.
void CommonChangeNameView::rename(const std::string& name) {
    paidName_ = name;
    ui->m_okBtn->setEnabled(false);
    if (changeType_ == Renamed::Dragon) DragonController::dragonChangeNickName(target_, name, share_);
    if (changeType_ == Renamed::KingdomMiracle) KingdomMiracleManager::changeMiraclName(name, target_.integer());
}

// The notice of success is what closes the popup. Sending the name doesn't, so after a failure the
// player still has his text.
void CommonChangeNameView::onChanged() {
    ui->m_okBtn->setEnabled(true);
    CCCommonUtilsForLua::flyHint(getLang("105227"));
    closeSelf();
}

void CommonChangeNameView::onTouchEnded(float x, float y) {
    // The share part is hidden for anything but a dragon, and a touch at its place must not change
    // share_ then.
    if (ui->m_finishShareNode->isVisible() && isTouchInside(ui->m_checkBox, x, y)) {
        share_ = !share_;
        ui->m_checkBox->setVisible(share_);
    }
}
