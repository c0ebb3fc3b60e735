// A guide to a feature: a cover, a menu of topics that takes its place for good, and pages that lead further and back.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string_view>

#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "game/utility/PanelPopup.h"
#include "host/CommonNodes.h"

class Button;
class Sprite;
class TableViewCell;
class TableViewCircle;

/// Opens further pages over itself; each leads back to the one below.
class GuidePage : public Node {
public:
    void onReturnBtnClick();

protected:
    /// The layout's root.
    virtual Node& content() = 0;
    void openOver(const std::shared_ptr<GuidePage>& page);

private:
    /// Shows the page below again.
    std::function<void()> callback_;
};

/// What the pages have in common: their layout, and the button that leads back.
template <class Ui>
class GuidePageOf : public GuidePage {
public:
    std::shared_ptr<Ui> ui;

protected:
    Node& content() override { return *ui->nodeccb; }
    void setTitle(std::string_view textId, std::string_view returnText = "149907") {
        ui->m_titleLabel->setString(getLang(textId));
        CCCommonUtilsForLua::setButtonTitle(ui->m_returnBtn, getLang(returnText));
    }
};

/// A text that is too long for its page scrolls in `room`; it can't be pulled below its first line.
void makeScrollable(Label& text, Node& room);
/// The cover's picture for who has no better one.
std::shared_ptr<Sprite> coverOfManual();
/// The three buildings of the banner army.
std::shared_ptr<GuidePage> createBuildingsPage();

class GuideBook : public PanelPopup {
public:
    void onNextBtnClick();

protected:
    struct Content {
        /// A text id.
        std::string_view title;
        std::function<std::shared_ptr<Sprite>()> cover;
        std::function<std::shared_ptr<GuidePage>()> topics;
        /// Of a dark title, which stands on paper.
        std::optional<Color3> ink = {};
    };
    struct Parts {
        Node* panel;
        Node* place;
        Button* next;
        Sprite* arrow;
    };
    void open(const Parts& parts, Content content);

private:
    void fill(TableViewCell& cell, int page) const;
    void cellMoveEvent(TableViewCell* cell, int page);

    Content content_;
    Parts parts_{};
    TableViewCircle* pager_ = nullptr;
    bool isOnTopics_ = false;
};
