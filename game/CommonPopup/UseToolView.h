// Lists the items that serve one purpose, to use them or to buy them and use them at once.
#pragma once

#include <string>
#include <vector>

#include "UseToolView_lua_ui.h"
#include "host/PopupBaseView.h"

struct ToolUseInfo;

class UseToolView : public PopupBaseView {
public:
    /// `type` is one of the USE_TOOL names; `dict` is what the opener knows of the use; `title` is a text id.
    static std::shared_ptr<UseToolView> create(const std::string& type, const Dictionary& dict = {},
                                               const std::string& title = {});

    void onEnter() override;
    void onExit() override;

    std::shared_ptr<UseToolView_lua_ui> ui;

private:
    std::vector<int> tools() const;
    bool serves(int itemId) const;
    /// The line above the list; empty when there is nothing to tell.
    std::string header() const;
    void showHeader();
    void updateInfo(bool stays);
    void refreshData();

    const ToolUseInfo* use_ = nullptr;
    Dictionary dict_;
    float listHeight_ = 0;
    int timer_ = 0;
};
