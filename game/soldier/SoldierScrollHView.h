// The band of pages at the top of the soldier details, a kind of soldier each. A swipe moves it by one page.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "SoldierScrollHCell1_lua_ui.h"
#include "engine/ScrollView.h"

class SoldierScrollHCell : public TableViewCell {
public:
    static std::shared_ptr<SoldierScrollHCell> create(const std::string& armyId, int buildingId);
    /// A kind that the host does not know leaves the page as it is.
    void setData(const std::string& armyId, int buildingId);

    std::shared_ptr<SoldierScrollHCell1_lua_ui> ui;
};

class SoldierScrollHView : public Layer {
public:
    /// The page counts from 1.
    static std::shared_ptr<SoldierScrollHView> create(const std::vector<std::string>& ids, int buildingId, int index,
                                                      bool bscroll);

    void onEnter() override { setTouchEnabled(true); }
    void onExit() override { setTouchEnabled(false); }
    void onCleanup() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    /// Its own band of pages takes the swipe over.
    void onTouchCancelled(float x, float y) override { onTouchEnded(x, y); }

private:
    void addTable();
    void freshYebiaoNodefun();
    void showPage(bool animated);
    void NextAni();

    std::vector<std::string> m_idData;
    int m_buildingid = 0;
    int m_index = 1;
    bool m_bscroll = true;
    Node* m_infolist = nullptr;
    TableView* m_tableview = nullptr;
    Node* m_yebiaoNode = nullptr;
    std::optional<float> touchBegin_;
    /// The latest change of page: two swipes in a row tell of the second twice.
    int toldPage_ = 1;
    bool toldToRight_ = false;
};
