// A friend at Facebook who plays, in the strip above the mine, or a place for one more.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "FBFriendCell_v2_ui.h"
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

    /// Help has to lead somewhere.
    bool asksForHelp() const { return help && !gUid.empty(); }
};

struct FacebookFriendRow {
    FBFriendInfo info;
    std::function<void(const FBFriendInfo&)> tapped;
};

class FacebookFriendCell : public TableViewCell {
public:
    static std::shared_ptr<FacebookFriendCell> create(int);
    void refreshCell(const FacebookFriendRow& row, int);
    void onGoBtnClick() const;

    std::shared_ptr<FBFriendCell_v2_ui> ui;

private:
    FacebookFriendRow row_;
};
