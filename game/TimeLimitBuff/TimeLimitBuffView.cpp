// The buffs that the whole server has now, with the time left of each.
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "TimeLimitBuffCell_ui.h"
#include "TimeLimitBuffView_ui.h"
#include "engine/ScrollView.h"
#include "game/TimeLimitBuff/TimeLimitBuffManager.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/PlayerInfo.h"

namespace {

class TimeLimitBuffView : public PanelPopup {
public:
    /// Nothing while no buff works.
    static std::shared_ptr<TimeLimitBuffView> create();

    std::shared_ptr<TimeLimitBuffView_ui> ui;
};

class TimeLimitBuffCell : public TableViewCell {
public:
    void refreshCell(const Dictionary& buff);
    void onEnter() override {
        update();
        scheduleInScene([this](float) { update(); }, 1);
    }

    std::shared_ptr<TimeLimitBuffCell_ui> ui;

private:
    void update();

    // The buff_effect number of the shown buff, by which update finds the end time.
    int status_ = 0;
};

const ScreenRows screens{{"TimeLimitBuffView", creates<&TimeLimitBuffView::create>}};

// The rows are fixed when the view is made. A buff that ends while it is open keeps its row, and
// one that starts appears only in a new view.
std::shared_ptr<TimeLimitBuffView> TimeLimitBuffView::create() {
    const auto buffs = TimeLimitBuffManager::getBuffData();
    if (buffs.empty()) return nullptr;
    // Loaded before the table is filled, since the cells create their icons by file name.
    for (const char* pack : {"science", "equipment", "goods"}) CCLoadSprite::loadDynamicResourceByName(pack);
    auto view = std::make_shared<TimeLimitBuffView>();
    if (!TimeLimitBuffView_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_touchNode);
    view->ui->setTableViewDataSource<TimeLimitBuffCell>(view->ui->m_listNode, buffs);
    return view;
}

// A cell can be given another buff, so the old icon is removed and each label is set again.
void TimeLimitBuffCell::refreshCell(const Dictionary& buff) {
    constexpr float kIcon = 90;
    status_ = static_cast<int>(tonumber(buff["buff_effect"]));
    ui->m_iconNode->removeAllChildren();
    addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(buff.text("buff_icon") + ".png"), kIcon);
    ui->m_nameLabel->setString(getLang(buff.text("buff_name")));
    // The part before the bar is a text id, the one after it the text's argument: "100|5" becomes
    // getLang("100", "5"). Further parts are ignored.
    const auto text = splitString(buff.text("buff_dec"), "|");
    ui->m_detailLabel->setString(text.empty()       ? std::string()
                                 : text.size() == 1 ? getLang(text[0])
                                                    : getLang(text[0], text[1]));
    // The time of the buff that the row showed before.
    ui->m_timeLabel->setString("");
    // Fills in the time at once instead of leaving it blank until the next tick.
    update();
}

void TimeLimitBuffCell::update() {
    const double left = GlobalData::getEndTimeByStatus(status_) - getWorldTime();
    // Once the end has passed the label is left alone: a running count stops at its last value,
    // and a row just filled stays blank.
    if (left >= 0) ui->m_timeLabel->setString(getLang("105805", format_time(left)));
}

}  // namespace
