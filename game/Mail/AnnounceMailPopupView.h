// An announcement: its rewards, its text with links, and a button that updates the game or claims the rewards.
#pragma once

#include "AnnounceMailPopupView_ui.h"
#include "game/Mail/MailPopup.h"

class AnnounceMailPopupView : public MailPopup {
public:
    static std::shared_ptr<AnnounceMailPopupView> create(const std::string& mailUid);

    bool initView(const std::string& mailUid);
    void refreshView() override;
    void refreshContent();
    void onUpdateBtnClick();
    void onDeleteClick() override;
    void onLinkClicked(const std::string& address);

    std::shared_ptr<AnnounceMailPopupView_ui> ui;

private:
    /// What the button does.
    enum class Action : std::uint8_t { None, Update, Claim };

    void addRewards(const MailInfo& mail);
    void showButton(const MailInfo& mail, bool isNewer);
    void showText(const MailInfo& mail);

    Action m_versionNum = Action::None;
    NodePtr text_;
    /// The layout's label, once the text has replaced it: the next text takes the same place.
    NodePtr place_;
};
