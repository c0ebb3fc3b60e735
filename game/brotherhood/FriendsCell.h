// A row of the friend list: the title of a section, or one of its players.
#pragma once

#include <memory>
#include <string>

#include "FriendsListCell_v2_ui.h"
#include "engine/ScrollView.h"
#include "host/FriendsController.h"

struct FriendRow {
    /// Empty for a title.
    std::string uid = {};
    FriendRelation section = FRIEND_NONE;
    bool isOpen = false;
    int online = 0;
    int count = 0;

    bool isTitle() const { return uid.empty(); }
    /// As the host knows it: the id of a player, or "1;1;0;3" for a title.
    std::string text() const;
    Size size() const { return {640, isTitle() ? 50.0F : 138.0F}; }
};

class FriendsCell : public TableViewCell {
public:
    void refreshCell(const FriendRow& row) { setData(row); }
    void setData(const FriendRow& row);

    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float, float) override { touched(); }
    void onTouchCancelled(float, float) override { touched(); }
    bool isTap(const Touch& touch) const override { return touch.isWithin(9.99F); }
    void onTap(float x, float y) override;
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
    bool isUnder(float x, float y) const;
    void headTapped() const;
    void touched() const { ui->m_newNode->setVisible(false); }

    FriendRow row_;
};
