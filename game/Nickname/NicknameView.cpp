// Gives the other player of a battle a nickname from a list of titles.
#include <optional>
#include <string>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "NicknameView_ui.h"
#include "engine/Label.h"
#include "game/Nickname/NicknameCell.h"
#include "game/Nickname/NicknameCmd.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"

// The cells tell of a choice through NicknameCell::kSelected, and the view keeps the id in m_type.
// Cells filled later ask the view through isSelected, so the mark returns when a row scrolls back
// into sight. OK sends the command with this id and the three values given to create().
class NicknameView : public PopupBaseView {
public:
    /// The player who gets the nickname, the time of the battle's report, and the player's name.
    static std::shared_ptr<NicknameView> create(const std::string& uid, const Value& time, const std::string& name);

    void onOkButtonClick();
    void onCloseButtonClick();
    void onEnter() override;

    std::shared_ptr<NicknameView_ui> ui;

private:
    std::string m_give_uid;
    // The report's time as text: it goes to the server and is also the key under which NicknameCmd
    // remembers the report.
    std::string m_tittle_time;
    std::string m_enemy_name;
    /// The chosen title.
    std::optional<int> m_type;
};

namespace {

const ScreenRows screens{
    {"NicknameView",
     creates<&NicknameView::create>,
     {"700000002", "1798761600000", "Second"},
     Shown::Dialog,
     "m_okButton: nothing is chosen yet"},
};

}  // namespace

std::shared_ptr<NicknameView> NicknameView::create(const std::string& uid, const Value& time, const std::string& name) {
    auto view = std::make_shared<NicknameView>();
    if (!NicknameView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->m_give_uid = uid;
    view->m_tittle_time = time.text();
    view->m_enemy_name = name;
    const auto& ui = *view->ui;

    std::vector<NicknameCell::Row> titles;
    for (const auto& [key, title] : getGroupByKey("bestow_title").records()) {
        // The row holds a plain pointer to the view. The view owns the list through its ui, so a
        // shared pointer here would form a circle and keep the view alive for good; in return,
        // isSelected must not be called once the view is gone.
        titles.push_back({.id = title.integer("id"),
                          .text = title.text("dialog_id"),
                          .isSelected = [self = view.get()](int id) { return self->m_type == id; }});
    }
    view->ui->setTableViewDataSource<NicknameCell>(ui.m_listNode, std::move(titles));
    return view;
}

void NicknameView::onEnter() {
    // A later choice replaces the former one, so there is at most one title to send.
    CCSafeNotificationCenter::observe(this, NicknameCell::kSelected,
                                      [this](const Value& title) { m_type = title.integer(); });
}

void NicknameView::onOkButtonClick() {
    // Before a title is chosen, OK does nothing and the popup stays open. An optional is used so
    // that an id of 0 still counts as a choice.
    if (!m_type) return;
    // The command gets its own copies of the texts, so it can finish after the view has closed.
    std::make_shared<NicknameCmd>(std::to_string(*m_type), m_give_uid, m_tittle_time, m_enemy_name)->send();
    // Closes without waiting for the reply; NicknameCmd itself tells the player when the nickname
    // has been given.
    onCloseButtonClick();
}

void NicknameView::onCloseButtonClick() { PopupViewController::removePopupView(this); }
