// The list of marked positions, in a group for each kind: the way to them, and where they are deleted.
#pragma once

#include <vector>

#include "Lua_FavoriteList_ui.h"
#include "game/WorldMapView/FavoriteListController.h"
#include "host/PopupBaseView.h"

class TableViewExt;

class FavoriteListView : public PopupBaseView {
public:
    struct Group {
        /// 1 for positions of kind 0, and so on.
        int index = 0;
        std::vector<std::shared_ptr<FavoriteItem>> dataList;
        bool openState = false;
    };

    static std::shared_ptr<FavoriteListView> create();

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(float, float) override { return true; }

    void onCheckBtnOccor() { setChecking(true); }
    void onCheckOK() { setChecking(false); }
    void onUnSelectClick() { selectAll(true); }
    void onSelectClick() { selectAll(false); }
    void onDelOpration();

    /// The player taps a group's head: it opens and the others close, or it closes.
    void setOpenNum(int index);
    bool isChecking() const { return checkAll_; }

    std::shared_ptr<Lua_FavoriteList_ui> ui;

private:
    void initView();
    void getDataBack();
    void showList();
    void setChecking(bool isChecking);
    void selectAll(bool selected);
    void setSelected(bool selected);
    void onUpdateDelItem();
    std::vector<std::shared_ptr<FavoriteItem>> selectedItems() const;

    std::vector<Group> groups_;
    TableViewExt* list_ = nullptr;
    /// 0 until the groups have been shown.
    int openIndex_ = 0;
    bool checkAll_ = false;
};
