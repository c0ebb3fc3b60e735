// A list that the host shows itself, such as the bag: rows of a picture, two lines and a button.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/ScrollView.h"
#include "local/PopupStack.h"

class LocalHost;

struct HostListRow {
    /// What a session and a player who was led here look for.
    std::string id;
    std::string picture;
    std::string title;
    std::string text;
    /// Empty for a row that only tells.
    std::string button = {};
    std::function<void()> press = {};
    /// Takes the place of `text` where that changes by itself: asked again each second.
    std::function<std::string()> clock = {};
};

/// The size of each row.
constexpr Size kHostListRow{560, 104};
/// The row at the foot of a long list is cut, so that everybody sees that there are more.
constexpr Size kHostListPanel{600, 860};
std::shared_ptr<TableViewCell> hostListCell(const HostListRow& row);

class HostList : public HostScreen {
public:
    using Rows = std::function<std::vector<HostListRow>()>;

    /// Shows it, with a row in view. The rows are asked for again whenever items change or a mail is read.
    static void open(LocalHost& host, const std::string& title, Rows rows, const std::string& focus = {});

    HostList(LocalHost& host, const std::string& title, Rows rows);

    void onEnter() override;
    bool onTouchBegan(float, float) override { return true; }
    /// A tap beside the list closes it.
    void onTap(float x, float y) override;

protected:
    void refresh();

private:
    LocalHost& host_;
    Rows ask_;
    std::vector<HostListRow> rows_;
    NodePtr panel_;
    std::shared_ptr<TableView> list_;
};
