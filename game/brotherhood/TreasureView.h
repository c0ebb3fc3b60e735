// The old mine with its treasure: friends at Facebook help the player to dig, and he helps them.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "BaozangView_v2_ui.h"
#include "engine/FollowsDrags.h"
#include "game/brotherhood/FacebookFriendCell.h"
#include "host/Notification.h"
#include "host/PopupBaseView.h"

class TreasureView : public PopupBaseView, public FollowsDrags {
public:
    /// Opened from the VIP page (1), it leads back there.
    static std::shared_ptr<TreasureView> create(int panelType);

    void onEnter() override;
    void onExit() override;
    void onCleanup() override;

    bool onTouchBegan(float, float) override { return !isExplained_; }
    void onTouchEnded(float x, float y) override;
    void onExpHelpClick() const;
    void onFBInfoBtnClick() const;
    void onfriendInfoClick() const { onFBInfoBtnClick(); }
    void onRecordClick() const;
    void onHelpClick();
    void onCallHelpClick();
    void onLoginClick();
    /// The explanation of some mine lies over its screen.
    static bool getTipFlag() { return isExplained_; }

    std::shared_ptr<BaozangView_v2_ui> ui;

private:
    enum class State {
        LoggedOut,
        Checking,  ///< whose login it is
        Working,
    };

    // The mine.
    void onBoxClick();
    void onLvClick() const;
    void setState(State state);
    void showHelp(bool isShown);
    void checkBaoZang();
    void showProgress(int done, int needed, const std::string& text);
    void showLevel();
    void showBox(bool isOpen);
    void rewardShow();
    void shakeTips();
    static bool isReady();
    static int shownLevel();

    // The opened box (TreasureOpening.cpp).
    void digMineSuccess(const Dictionary& reply);
    void playRewardAni();
    void playParAni();
    void openRewardView();
    void showCD();
    int multiple() const { return m_rewardDic.dictionary("gold").integer("multiple"); }

    // The friends (TreasureFriends.cpp).
    /// Also while another screen covers this one: an invitation does.
    void hear(Notification name, std::function<void(const Value&)> handler);
    void observeFriends();
    void checkFriendsData();
    void takeFriends(const Array& friends);
    void updateServerData(const Dictionary& reply);
    void refreshHelpData();
    void showFriends();
    void faceHelpChange(const std::string& id);
    void cellTapped(const FBFriend& tapped);
    void helpFriend(FBFriendInfo& asking);
    FBFriend findFriend(std::string_view id) const;
    void getInviteFriends(const Value& friends);
    void openInviteFriends();
    void showTipHandle() const;

    // The account (TreasureLogin.cpp).
    void initLogin();
    void observeLogin();
    void delayCheck();
    void delayUseData();
    void bindSuccess();
    void confirmAccount();
    void refuseAccount();

    static inline bool isExplained_ = false;

    /// Not before somebody has logged in, nor while the box springs open.
    bool checksMine_ = false;
    int m_panelType = 0;
    /// The box takes no tap until the mine has been checked so often.
    int m_timeCount = 0;
    /// What the box held, until it has been shown.
    Dictionary m_rewardDic;

    /// As they came, and as the strip shows them.
    std::vector<FBFriend> m_friendDatas;
    std::vector<FacebookFriendRow> m_data;
    /// For the invitation: those who play, and those who could.
    Array m_installDatas, m_inviteDatas;
    bool m_haveClick = false;
    /// The store may hold friends that aren't known yet.
    bool looksForFriends_ = true;

    /// The bound account when the screen opened.
    std::string m_fbUid;
    /// A login has to be that account's; without one it binds its own.
    bool m_reLoginFb = false;
    bool m_requestFb = false;
};
