/*
 * Runs the binding popup for one kind, number or address. While nothing is bound, the get button
 * sends the receiver with an empty code and the OK button sends it with the typed one, both
 * through AssociateCmd. A timer ticks each second and keeps the get button closed until the
 * manager's pause for that receiver is over. If something is bound already, the popup shows it
 * masked with its controls disabled.
 */
#include "game/association/AssociationView.h"

#include <cmath>
#include <utility>

#include "AssociationView_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/association/BindingInput.h"
#include "game/command/AssociateCmd.h"
#include "game/utility/PanelPopup.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/PopupViewController.h"

namespace {

class AssociationView : public PanelPopup {
public:
    /// `closed` runs whenever the screen leaves.
    static std::shared_ptr<AssociationView> create(int kind, std::function<void()> closed) {
        auto view = std::make_shared<AssociationView>();
        // The kind comes as a plain number, and whatever isn't Email falls back to Phone.
        view->kind_ = kind == static_cast<int>(BoundTo::Email) ? BoundTo::Email : BoundTo::Phone;
        if (!AssociationView_ui::create(*view)) return nullptr;
        view->closed_ = std::move(closed);
        view->watchOutside(view->ui->m_bg, Closes::ReleasedOutside);
        view->showTexts();
        view->showReward();
        if (const std::string bound = AssociationManager::bound(view->kind_); !bound.empty()) view->showBindInfo(bound);
        return view;
    }

    void onEnter() override {
        scheduleInScene([this](float) { showCodeCd(); }, 1);
        // The timer first fires after a second, so the state is shown once right away.
        showCodeCd();
        // Captures a copy of the function and not the view, so it doesn't depend on the view's
        // members when it runs.
        atExit([closed = closed_] {
            if (closed) closed();
        });
    }

    void onGetBtnClick() {
        const std::string receiver = ui->m_valueBox->getText();
        if (!isRight(receiver)) return;
        // The pause outlives the popup in the manager. If the screen is opened again too early,
        // nothing is sent and the rest of the wait is shown instead.
        if (!associations().isCodeOutdata(receiver)) return countDown(receiver);
        AssociateCmd::sendFrom(ui->m_getBtn, kind_, receiver, "",
                               tied(this, [this, receiver] { countDown(receiver); }));
    }

    void onOkBtnClick() {
        const std::string code = ui->m_codeBox->getText();
        // Tested before the receiver, so with both fields wrong the player gets the hint about the
        // code.
        if (code.empty()) return CCCommonUtilsForLua::flyHint(getLang("114060"));
        const std::string receiver = ui->m_valueBox->getText();
        if (!isRight(receiver)) return;
        AssociateCmd::sendFrom(ui->m_okBtn, kind_, receiver, code, tied(this, [this] { closeSelf(); }));
    }

    std::shared_ptr<AssociationView_ui> ui;

private:
    bool isPhone() const { return kind_ == BoundTo::Phone; }

    void showTexts() {
        ui->m_nameLabel->setString(getLang(isPhone() ? "114040" : "114041"));
        ui->m_info1Label->setString(getLang(isPhone() ? "114043" : "114050"));
        ui->m_valueBox->setPlaceHolder(getLang(isPhone() ? "114055" : "114057"));
    }

    void showReward() {
        if (!associations().isRewardShow()) return hideReward();
        const std::string worth = associations().getRewardCost(kind_);
        const std::string phones = associations().getPhoneBindLimit(), mails = associations().getMailBindLimit();
        ui->m_rewardLabel->setString(getLang(isPhone() ? "114091" : "114092", worth));
        ui->m_reward1Label->setString(isPhone() ? getLang("114088") + "\n\n" + getLang("114089", phones)
                                                : getLang("114066") + "\n\n" + getLang("114067", mails, mails));
    }

    /// What stands below moves up, and the panel is shorter.
    void hideReward() {
        // The panel loses 204 in height, so one of 800 becomes 596. The bottom part rises by the
        // same 204 to close the gap, the content by 70.
        constexpr float kHeight = 204, kTopPart = 70;
        for (Node* node : {static_cast<Node*>(ui->m_rewardLabel), static_cast<Node*>(ui->m_reward1Label),
                           ui->m_middleNode1, ui->m_middleNode2})
            node->setVisible(false);
        const Size size = ui->m_bg->getContentSize();
        ui->m_bg->setContentSize({size.width, size.height - kHeight});
        ui->m_bottomNode->setPosition(ui->m_bottomNode->getPosition() + Vec2{0, kHeight});
        ui->m_contentNode->setPosition(ui->m_contentNode->getPosition() + Vec2{0, kTopPart});
    }

    void showBindInfo(const std::string& bound) {
        ui->m_valueBox->setPlaceHolder(bindingInput::masked(bound));
        // With both buttons disabled no command can leave for a bound account, so the value stays
        // as it is.
        for (Control* control : {static_cast<Control*>(ui->m_valueBox), static_cast<Control*>(ui->m_codeBox),
                                 static_cast<Control*>(ui->m_okBtn), static_cast<Control*>(ui->m_getBtn)})
            control->setEnabled(false);
    }

    bool isRight(const std::string& receiver) const {
        const bool isRight = isPhone() ? bindingInput::isRightNumber(receiver) : bindingInput::isRightEmail(receiver);
        if (!isRight) CCCommonUtilsForLua::flyHint(getLang(isPhone() ? "114072" : "114073"));
        return isRight;
    }

    /// No other code can be sent to the receiver until the wait is over, whatever is typed meanwhile.
    void countDown(const std::string& receiver) {
        // The receiver is remembered apart from the input box, so typing another one doesn't end
        // the wait. The title with the seconds follows at the next tick.
        countedFor_ = receiver;
        ui->m_getBtn->setEnabled(false);
    }
    void showCodeCd() {
        // Nothing to wait for leaves the button as it is; this also keeps it disabled when
        // showBindInfo has closed it.
        if (countedFor_.empty()) return;
        const auto next = associations().getAssociationMap(countedFor_);
        // With the next code due at 161 and the clock at 130.7, 161 - 130 = 31 seconds are shown.
        // A receiver without an entry counts from 0, so the button opens at once.
        const double left = next.value_or(0) - std::floor(getTimeStamp());
        ui->m_getBtn->setEnabled(left <= 0);
        ui->m_getBtn->setTitle(left > 0 ? getLang("114048", left) : getLang("114045"));
        // Ends the countdown, so later ticks return early until another code is asked for.
        if (left <= 0) countedFor_.clear();
    }

    BoundTo kind_ = BoundTo::Phone;
    /// Where the last code went, while the next one has to wait.
    std::string countedFor_;
    std::function<void()> closed_;
};

const ScreenRows screens{{"AssociationView", creates<&AssociationView::create>, {1}}};

}  // namespace

// Builds the view directly instead of opening the screen by its name, which lets it hand over the
// function that runs on leaving.
void openAssociationView(BoundTo kind, std::function<void()> closed) {
    constexpr bool kAnimated = false, kLaidOut = false;
    PopupViewController::addPopupView(AssociationView::create(static_cast<int>(kind), std::move(closed)), kAnimated,
                                      kLaidOut);
}
