// A friend at Facebook who plays, in the strip above the mine, or a place for one more.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "FBFriendCell_v2_ui.h"
#include "engine/FollowsDrags.h"
#include "engine/ScrollView.h"

struct FBFriendInfo {
    std::string id, name = {};
    /// Where his picture is.
    std::string url = {};
    /// Nobody yet: a tap invites.
    bool add = false;
    /// He asks for help, and the player hasn't helped yet.
    bool help = false;
    /// His city, once the server has named it.
    int server = 0;
    std::string gUid = {};
};

using FBFriend = std::shared_ptr<FBFriendInfo>;

struct FacebookFriendRow {
    FBFriend info;
    std::function<void(const FBFriend&)> tapped;
};

class FacebookFriendCell : public TableViewCell, public FollowsDrags {
public:
    static std::shared_ptr<FacebookFriendCell> create();
    void refreshCell(const FacebookFriendRow& row);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float x, float y) override;
    bool isTap(const Touch& touch) const override;
    void onTap(float x, float y) override;

    std::shared_ptr<FBFriendCell_v2_ui> ui;

private:
    void showHelp() const { ui->m_helpNode->setVisible(row_.info && row_.info->help); }

    FacebookFriendRow row_;
};
