// What has changed since the player last looked. Closed in any way, it counts as read.
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "UpdateAnnounceCell_ui.h"
#include "UpdateAnnounceView_ui.h"
#include "engine/Label.h"
#include "game/updateAnnouncement/UpdateAnnounceManager.h"
#include "game/utility/FitPanel.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/StackedRows.h"
#include "host/AsksBeforeBack.h"

/// A line with its bullet, as high as its text.
class UpdateAnnounceCell : public Layer {
public:
    static std::shared_ptr<UpdateAnnounceCell> create(const std::string& dialog);

    std::shared_ptr<UpdateAnnounceCell_ui> ui;
};

// The back key and a touch outside both lead to onClickOkBtn(), so reporting the ids and closing
// happen in one place.
class UpdateAnnounceView : public PanelPopup, public AsksBeforeBack {
public:
    static std::shared_ptr<UpdateAnnounceView> create(const Dictionary& question);

    void onClickOkBtn();
    bool takesBack() override {
        onClickOkBtn();
        return true;
    }

    std::shared_ptr<UpdateAnnounceView_ui> ui;

private:
    void touchedOutside() override { onClickOkBtn(); }
    void showLines();

    std::string m_announceType;
    /// Ids of what it shows, separated by ";".
    std::string willShowAnnounce;
};

namespace {

const ScreenRows screens{{"UpdateAnnounceView",
                          creates<&UpdateAnnounceView::create>,
                          {Dictionary{{"announceType", UpdateAnnounceType::HeroTower}}}}};

// A type other than these two gets an empty title.
std::string titleOf(const std::string& type) {
    if (type == UpdateAnnounceType::DragonTower) return getLang("164971");
    return type == UpdateAnnounceType::HeroTower ? getLang("164972") : std::string();
}

/// What all lines of an announcement are filled with: a value, or else a text by its id.
std::string lineOf(const std::string& textId, const Dictionary& row) {
    // "para1" goes into the text as it stands and wins when both are set; "para2" is a text id and
    // is looked up first.
    if (!row.text("para1").empty()) return getLang(textId, row.text("para1"));
    return row.text("para2").empty() ? getLang(textId) : getLang(textId, getLang(row.text("para2")));
}

}  // namespace

std::shared_ptr<UpdateAnnounceCell> UpdateAnnounceCell::create(const std::string& dialog) {
    auto cell = std::make_shared<UpdateAnnounceCell>();
    if (!UpdateAnnounceCell_ui::create(*cell)) return nullptr;
    cell->ui->m_tipLabel->setString(dialog);
    const float height = cell->ui->m_tipLabel->getContentSize().height;
    // Measured before the cell is resized, since it needs the layout's own height. In a cell 30
    // high with the bullet at 18 this is 12; with text 60 high the bullet then goes to 48, still
    // level with the first line.
    const float bulletBelowTop = cell->getContentSize().height - cell->ui->m_tipSpr->getPositionY();
    cell->setContentSize(cell->getContentSize().width, height);
    cell->ui->m_tipLabel->setPositionY(height);
    cell->ui->m_tipSpr->setPositionY(height - bulletBelowTop);
    return cell;
}

std::shared_ptr<UpdateAnnounceView> UpdateAnnounceView::create(const Dictionary& question) {
    auto view = std::make_shared<UpdateAnnounceView>();
    if (!UpdateAnnounceView_ui::create(*view)) return nullptr;
    // Must be set before the title and showLines(), which both depend on it.
    view->m_announceType = question.text("announceType");
    view->ui->m_titleTTF->setString(titleOf(view->m_announceType));
    view->showLines();
    view->watchOutside(view->ui->m_touchNode, Closes::ReleasedOutside);
    return view;
}

void UpdateAnnounceView::showLines() {
    constexpr float kGap = 10;
    std::vector<NodePtr> lines;
    for (const auto& [id, row] : UpdateAnnounceManager::getInstance().unread(m_announceType)) {
        // Collected per announcement, not per line: rows "4" and "9" give "4;9", however many
        // lines each has.
        willShowAnnounce += (willShowAnnounce.empty() ? "" : ";") + id;
        // "dialog" is a list of text ids, so "a|b" makes two lines, both filled from the same
        // row's parameters.
        for (const std::string& text : splitString(row.text("dialog"), "|")) {
            // A line whose layout can't be built is left out, and the others still show.
            if (NodePtr line = UpdateAnnounceCell::create(lineOf(text, row))) lines.push_back(std::move(line));
        }
    }
    stackRows(*ui->m_infoList, lines, kGap);
    // The order matters: the rows are stacked first, the panel is then fitted to the list, and
    // only after that are the sizes compared to decide on dragging.
    fitPanel(*ui->m_touchNode->getParent(), *ui->m_infoList);
    // Content that fits into the view stays put.
    ui->m_infoList->setDragEnabled(ui->m_infoList->getScrollSize().height > ui->m_infoList->getViewSize().height);
}

void UpdateAnnounceView::onClickOkBtn() {
    // Sends the ids gathered when the lines were made instead of asking unread() again, so an
    // announcement that became current while the popup was open isn't marked as read unseen.
    UpdateAnnounceManager::ShowAnnounce(m_announceType, willShowAnnounce);
    closeSelf();
}
