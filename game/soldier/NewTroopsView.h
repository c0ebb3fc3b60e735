// All troops at once: soldiers and traps at home, and the marches under way.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "NewTroopsView_lua_ui.h"
#include "host/PopupBaseView.h"

class ScrollView;

class NewTroopsView : public PopupBaseView {
public:
    static std::shared_ptr<NewTroopsView> create();

    /// Builds the whole list from what the host holds now.
    void refreshView();
    Node* getGuideNode(std::string_view key) override;

    void onEnter() override;
    void onExit() override;
    void onCleanup() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;

    std::shared_ptr<NewTroopsView_lua_ui> ui;

private:
    void onGetMsgMarchData(const Dictionary& detail);
    void onGetMsgMarchTitleTouch(const std::string& uuid);

    void addFormations();
    void addArmy();
    void addTraps();
    void addMarches();
    void addMarchTroops(const Dictionary& march);

    /// Each puts its nodes below what is there already.
    void addRow(const NodePtr& row);
    void addGrid(const std::vector<NodePtr>& cells, int columns);
    /// Gives the first cell, or nothing.
    const Node* addGroups(const std::vector<std::vector<int>>& groups);
    void addSeparator();
    Node* addGuideNode(std::string_view name, Rect area);

    /// What the server last told of each march, by uuid, and whether its troops are shown.
    std::map<std::string, Dictionary> m_marchInfo;
    std::map<std::string, bool> m_bOpen;
    ScrollView* m_scrollView = nullptr;
    /// Holds the rows, which hang down from its origin.
    Node* m_mainNode = nullptr;
    /// What the tutorial points at.
    Node* m_guideNode1 = nullptr;
    Node* m_guideNode2 = nullptr;
    float height_ = 0;
};
