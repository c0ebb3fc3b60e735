// Who helped the player at the mine, and when.
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "FBHelpRecordCell_v2_ui.h"
#include "FBHelpRecordView_v2_ui.h"
#include "engine/Label.h"
#include "game/utility/PanelPopup.h"
#include "host/GameClock.h"

namespace {

struct HelpRecord {
    std::string name;
    /// In seconds.
    double time;
};

/// In the largest unit that fits; at least a minute.
std::string timeAgo(double time) {
    // The lower bound also catches a record that is slightly ahead of the clock, whose difference
    // would be negative.
    const int elapsed = std::max(static_cast<int>(getWorldTime() - changeTime(time)), SEC_OF_MIN);
    // Tested from the largest unit down: 7300 seconds are less than a day but more than an hour,
    // and 7300 / 3600 gives 2. The rest is dropped.
    const auto [unit, text] = elapsed >= SEC_OF_DAY    ? std::pair{SEC_OF_DAY, "105592"}
                              : elapsed >= SEC_OF_HOUR ? std::pair{SEC_OF_HOUR, "105591"}
                                                       : std::pair{SEC_OF_MIN, "105590"};
    return std::to_string(elapsed / unit) + getLang(text) + " " + getLang("105593");
}

}  // namespace

class FBHelpRecordCell : public TableViewCell {
public:
    // The age is worked out when the cell is filled and stays as it is until the next filling.
    void refreshCell(const HelpRecord& record) const {
        ui->m_descTxt->setString(getLang("107064", record.name));
        ui->m_timeTxt->setString(timeAgo(record.time));
    }

    std::shared_ptr<FBHelpRecordCell_v2_ui> ui;
};

/// Any release beside its panel closes it, also after the list was scrolled.
class FBHelpRecordView : public PanelPopup {
public:
    // The window comes back with only its title set; the list and the tip wait for the reply,
    // which show handles.
    static std::shared_ptr<FBHelpRecordView> create() {
        auto view = std::make_shared<FBHelpRecordView>();
        if (!FBHelpRecordView_v2_ui::create(*view)) return nullptr;
        view->ui->m_titleLabel->setString(getLang("107065"));
        view->watchOutside(view->ui->m_panelBg, Closes::ReleasedOutside);
        request(view.get(), "mine.help.info", {}, [view = view.get()](const Dictionary& reply) { view->show(reply); });
        return view;
    }

    std::shared_ptr<FBHelpRecordView_v2_ui> ui;

private:
    void show(const Dictionary& reply) {
        std::vector<HelpRecord> records;
        for (const Dictionary& record : reply.array("result").records()) {
            records.push_back({record.text("name"), secondsOf(record["time"])});
        }
        // Has to come before the next line, which moves the records away. Without any, the tip
        // stands in for the empty list.
        ui->m_tipTxt->setVisible(records.empty());
        ui->setTableViewDataSource<FBHelpRecordCell>(ui->m_listNode, std::move(records));
    }
};

namespace {

const ScreenRows screens{{"FBHelpRecordView", creates<&FBHelpRecordView::create>}};

}  // namespace
