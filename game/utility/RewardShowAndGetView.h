// Shows what a reward holds and lets the player take it. Whoever opens it decides what its buttons say and do.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "RewardShowAndGetView_ui.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardEntry.h"

class RewardShowAndGetView : public PanelPopup {
public:
    static std::shared_ptr<RewardShowAndGetView> create(const std::vector<RewardEntry>& rewards,
                                                        const std::string& title);

    /// Called by the claim button, which then closes the popup.
    void setCalllBack(std::function<void()> callBack) { callBack_ = std::move(callBack); }
    void setButtonTitle(const std::string& title);
    /// The second button leaves the popup open. It is hidden at first.
    void setButton1Visible(bool visible);
    void setButton1Title(const std::string& title);
    void setButton1CallBack(std::function<void()> callBack) { btn1CallBack_ = std::move(callBack); }
    void setMsgLabel1(const std::string& text) { ui->m_msgLabel1->setString(text); }
    void setMsgLabel2(const std::string& text) { ui->m_msgLabel2->setString(text); }

    void onOkClick();
    void onClickBtn1();

    std::shared_ptr<RewardShowAndGetView_ui> ui;

private:
    std::function<void()> callBack_;
    std::function<void()> btn1CallBack_;
};
