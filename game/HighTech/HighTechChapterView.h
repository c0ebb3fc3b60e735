// A book of the advanced research, a chapter a page: its researches on a grid, and the lines between them.
#pragma once

#include <string>
#include <vector>

#include "HighTechChapterView_ui.h"
#include "engine/FollowsDrags.h"
#include "host/PopupBaseView.h"

/// Swipes that scroll the list a little turn the page all the same.
class HighTechChapterView : public PopupBaseView, public FollowsDrags {
public:
    /// Nothing for a book that has no chapter to show.
    static std::shared_ptr<HighTechChapterView> create(const std::string& bookId);
    /// Turns to a chapter, or to the first page when the book doesn't show it.
    void setViewByChapterId(const std::string& chapterId);

    void onEnter() override;
    bool touchBegan(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;

    std::shared_ptr<HighTechChapterView_ui> ui;

private:
    void refreshData();
    void refreshAll();
    void changePage(bool isForward);
    void turnTo(int page);
    void refreshPageView();
    void refreshPageNode();
    void refreshScrollView();
    void refreshTitle();
    void drawLine(Node& lines, const std::string& from, const std::string& to) const;

    std::string bookId_;
    /// The chapters, a page each.
    std::vector<std::string> data_;
    std::vector<std::string> scienceIds_;
    int curPage_ = 1;
    int prePage_ = 1;
    double touchedAt_ = 0;
};
