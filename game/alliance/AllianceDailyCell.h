// One treasure in a list of the alliance's treasures.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "AllianceDailyPublishCell_ui.h"
#include "engine/ScrollView.h"
#include "host/HFHeadImgNode.h"

class AllianceDailyTask;

// Values start at 1, so the screen subtracts 1 to index its arrays of three: Help = 3 becomes slot
// 2. A new page needs a slot in those arrays too.
enum class DailyPage : std::uint8_t { Own = 1, Published = 2, Help = 3 };

class AllianceDailyCell : public TableViewCell {
public:
    // viewType is the page that was open when the screen built the rows, which lets one type of
    // cell serve all three lists.
    struct Row {
        std::string itemData;  ///< the treasure's uid
        DailyPage viewType = DailyPage::Own;
    };

    static std::shared_ptr<AllianceDailyCell> create();
    void refreshCell(const Row& row) { refresh(row); }
    void refresh(const Row& row);

    void onPublishClick();
    void onSpeedUpClick();
    void onRewardClick();
    void onHelpClick();
    void onEnter() override;

    static std::string_view getIconPic(std::string_view nameId);

    std::shared_ptr<AllianceDailyPublishCell_ui> ui;

private:
    void hideAll();
    void showPublished();
    void showIcon(const AllianceDailyTask& task);
    void showPublisher(const AllianceDailyTask& task);

    Row row_;
    HFHeadImgNode m_headImgNode;
};
