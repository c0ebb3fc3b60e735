// A row of the friend list: the title of a section, or one of its players.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>

#include "FriendsListCell_v2_ui.h"
#include "engine/ScrollView.h"
#include "host/FriendsController.h"

/// What the open list remembers of its players: rows are filled anew at every change.
struct FriendMarks {
    /// Shown as new until somebody touches them.
    std::set<std::string> fresh;
};

struct FriendRow {
    /// Empty for a title.
    std::string uid = {};
    FriendRelation section = FRIEND_NONE;
    bool isOpen = false;
    int count = 0;
    FriendMarks* marks = nullptr;

    bool isTitle() const { return uid.empty(); }
    Size size() const { return {640, isTitle() ? 50.0F : 138.0F}; }
};

class FriendsCell : public TableViewCell {
public:
    static std::shared_ptr<FriendsCell> create(int);
    void refreshCell(const FriendRow& row, int) { setData(row); }
    void setData(const FriendRow& row);

    void onTitleClick() const;
    void onInfoClick();
    void onHeadClick(Node* sender, int event);
    void onClickAcceptBtn();
    void onClickCancelBtn();
    void onClickApplyBtn();

    std::shared_ptr<FriendsListCell_v2_ui> ui;

private:
    void showTitle() const;
    void showPlayer(const FriendInfo& player) const;
    void showNames(const FriendInfo& player) const;
    void showLastMessage() const;
    void showButtons() const;
    void touched();
    void ask(void (*start)(std::string_view uid));

    FriendRow row_;
};
