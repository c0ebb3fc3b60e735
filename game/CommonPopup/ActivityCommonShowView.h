// The page of every event that has no page of its own.
#pragma once

#include <optional>

#include "game/CommonPopup/RecallShare.h"
#include "game/utility/ActivityDetailBase.h"
#include "game/utility/ActivityShowCell.h"

class ActivityCommonShowView_ui;
class ScrollColumn;

class ActivityCommonShowView : public ActivityDetailBase, public ActivityShowCellViewDelegate {
public:
    using ActivityDetailBase::ActivityDetailBase;
    /// Nothing when the event doesn't run.
    static std::shared_ptr<ActivityDetailBase> create(const std::string& id);

    void onEnter() override;
    void onClickBtn();
    void callHelp() override;

    float cellWidth(const ActivityShowCellView& strip) const override;
    int cellCount(const ActivityShowCellView& strip) const override;
    NodePtr createCellAtIdx(const ActivityShowCellView& strip, int idx) const override;

    std::shared_ptr<ActivityCommonShowView_ui> ui;

private:
    void initBottom(const ActivityEventObj& event);
    // Needs rewards_ and jigsaws_ filled, since it builds the strips that count them.
    void initScrollView(const ActivityEventObj& event);
    void addStrip(ScrollColumn& body, const char* title, bool isJigsaw);
    void addWays(ScrollColumn& body);

    /// The items of the strips.
    std::vector<std::string> rewards_;
    // From the table field "gear1"; their strip appears only for events whose "exchange" is
    // kJigsaw.
    std::vector<std::string> jigsaws_;
    // Not owned: the strip lives in the scroll column. Null without a jigsaw strip, so that a
    // strip then shows the rewards.
    const ActivityShowCellView* m_pintuEnter = nullptr;
    // Empty unless initBottom found a recall; onEnter and onClickBtn test it before use.
    std::optional<RecallShare> recall_;
};
