// The player's drawings of one level: the chosen one goes into the forge. The level's box of drawings is opened here, too.
#include <array>
#include <map>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "NewEquipSelectMapCell_ui.h"
#include "NewEquipSelectMapView_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/equipment/ForgeNotifications.h"
#include "game/utility/ItemRow.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/CommonText.h"
#include "host/Notifications.h"
#include "host/RewardData.h"
#include "host/ToolController.h"

// Lists the held drawings of a level, four to a row, followed by the level's box and a plus that
// leads to ways of getting more. findCandidates() runs once and remembers which items belong to
// the level; initList() rebuilds the rows from them whenever the player's items change. The cells
// only find out which slot was tapped and pass its entry to onTapEntry(), which selects a drawing,
// opens the box or shows where to get more. The choice leaves the popup as the notification
// kDrawingChosen.
class NewEquipSelectMapView : public PanelPopup {
public:
    static std::shared_ptr<NewEquipSelectMapView> create(int level);

    // None marks a slot that the last row leaves empty.
    enum class Kind { None, Drawing, Box, Plus };
    struct Entry {
        Kind kind = Kind::None;
        // For Box and Plus this is the level's box, and so -1 for a plus at a level without one.
        int itemId = 0;
    };
    static constexpr std::size_t kInRow = 4;
    struct Row {
        std::array<Entry, kInRow> entries{};
        // The popup that handles taps; the row doesn't own it.
        NewEquipSelectMapView* view = nullptr;
    };

    void onTapEntry(const Entry& entry);
    void onSelectClick1();
    void onEnter() override;

    std::shared_ptr<NewEquipSelectMapView_ui> ui;

private:
    void findCandidates(int level);
    void initList();
    void refreshView();
    void onClickBox() const;

    // All drawings of the level that the host knows, held or not. Their number is checked anew by
    // each initList().
    std::vector<int> candidates_;
    /// The level's box; -1 when it has none. It is listed when the host knew it as the popup opened.
    int boxId_ = -1;
    bool isBoxKnown_ = false;
    // The item id of the chosen drawing, 0 for none.
    int selected_ = 0;
};

namespace {

using Entry = NewEquipSelectMapView::Entry;
using Kind = NewEquipSelectMapView::Kind;

// From a drawing's level to the item id of its box.
const std::map<int, int> kBoxes{{1, 213019}, {10, 213020}, {20, 213022}, {25, 213023}, {30, 213024}};

const ScreenRows screens{{"NewEquipSelectMapView", creates<&NewEquipSelectMapView::create>, {1}}};

int held(int itemId) { return ToolController::getToolInfoForLua(itemId).getCNT(); }

class NewEquipSelectMapCell : public TableViewCell {
public:
    void refreshCell(const NewEquipSelectMapView::Row& row) {
        row_ = row;
        for (std::size_t i = 0; i < row.entries.size(); ++i) show(i, row.entries[i]);
    }

    bool onTouchBegan(float x, float y) override {
        // slotAt() returns the number of slots when it hits none, so a touch beside the entries is
        // refused here.
        pressed_ = slotAt(x, y);
        return pressed_ < row_.entries.size();
    }
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override {
        // isTap() accepts everything, so this comparison decides: a finger that is lifted over
        // another slot does nothing. pressed_ is a valid index, as onTouchBegan() lets no other
        // through.
        if (slotAt(x, y) == pressed_) row_.view->onTapEntry(row_.entries[pressed_]);
    }

    std::shared_ptr<NewEquipSelectMapCell_ui> ui;

private:
    void show(std::size_t slot, const Entry& entry) {
        Node* const nodes[] = {ui->m_slot1, ui->m_slot2, ui->m_slot3, ui->m_slot4};
        Node* const icons[] = {ui->m_iconNode1, ui->m_iconNode2, ui->m_iconNode3, ui->m_iconNode4};
        Marquee* const names[] = {ui->m_nameLabel1, ui->m_nameLabel2, ui->m_nameLabel3, ui->m_nameLabel4};
        nodes[slot]->setVisible(entry.kind != Kind::None);
        if (entry.kind == Kind::None) return;
        constexpr float kSize = 70;
        // Cells are reused, and the count label would otherwise pile up on the icon.
        icons[slot]->removeAllChildren();
        if (entry.kind == Kind::Plus) {
            addPicture(*icons[slot], CCLoadSprite::createSprite("n_jia_chuzheng.png"), kSize);
            names[slot]->setString(getLang("164950"));
            return;
        }
        CCCommonUtilsForLua::createGoodsIcon(entry.itemId, icons[slot], {kSize, kSize});
        auto count = Label::create("X" + std::to_string(held(entry.itemId)), 17);
        // Anchored by its lower right corner, so the number grows to the left and stays within the
        // icon.
        count->setAnchorPoint(1, 0);
        count->setPosition(kSize, 0);
        count->enableOutline({42, 27, 18, 255}, 2);
        icons[slot]->addChild(count, 1);
        names[slot]->setString(CCCommonUtilsForLua::getNameById(entry.itemId));
    }

    std::size_t slotAt(float x, float y) const {
        const Node* const areas[] = {ui->m_touchNode1, ui->m_touchNode2, ui->m_touchNode3, ui->m_touchNode4};
        std::size_t slot = 0;
        // Passes over empty slots, whose hidden areas could still contain the point.
        while (slot < row_.entries.size() &&
               (row_.entries[slot].kind == Kind::None || !areas[slot]->isPointInside({x, y})))
            ++slot;
        return slot;
    }

    NewEquipSelectMapView::Row row_;
    std::size_t pressed_ = 0;
};

}  // namespace

std::shared_ptr<NewEquipSelectMapView> NewEquipSelectMapView::create(int level) {
    auto view = std::make_shared<NewEquipSelectMapView>();
    if (!NewEquipSelectMapView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->watchOutside(view->ui->m_touchNode);
    CCLoadSprite::loadDynamicResourceByType(CCLoadSpriteType_GOODS);
    // Has to come before initList(), which reads the candidates and the box found here.
    view->findCandidates(level);
    view->initList();
    return view;
}

void NewEquipSelectMapView::findCandidates(int level) {
    constexpr int kDrawing = 54;
    // A level that isn't in the table leaves boxId_ at -1.
    if (const auto* box = findIn(kBoxes, level)) boxId_ = *box;
    for (const auto& [id, record] : ToolController::toolInfos()) {
        const ToolInfo tool(record);
        const int item = Value(id).integer();
        // A drawing names its level in its first parameter.
        if (tool.type() == kDrawing && tonumber(tool.para1()) == level) candidates_.push_back(item);
        if (item == boxId_) isBoxKnown_ = true;
    }
}

void NewEquipSelectMapView::onEnter() {
    // Opening a box, for instance, changes what is held, and the list has to follow.
    CCSafeNotificationCenter::observe(this, {MSG_REFREASH_TOOL_DATA}, [this] { initList(); });
}

void NewEquipSelectMapView::initList() {
    // The chosen drawing may be gone after a change, so the selection doesn't outlive a rebuild.
    selected_ = 0;
    std::vector<Entry> entries;
    for (const int id : candidates_) {
        if (held(id) > 0) entries.push_back({Kind::Drawing, id});
    }
    if (isBoxKnown_ && held(boxId_) > 0) entries.push_back({Kind::Box, boxId_});
    // Added whatever is held, so there is at least one row.
    entries.push_back({Kind::Plus, boxId_});

    // Rounds up: five entries make (5 + 3) / 4 = 2 rows. The fifth, at index 4, goes to row 1,
    // slot 0, and the three slots after it remain None.
    std::vector<Row> rows((entries.size() + kInRow - 1) / kInRow, Row{.view = this});
    for (std::size_t i = 0; i < entries.size(); ++i) rows[i / kInRow].entries[i % kInRow] = entries[i];
    ui->setTableViewDataSource<NewEquipSelectMapCell>(ui->m_pTableView4, rows);
    refreshView();
}

void NewEquipSelectMapView::refreshView() {
    ui->m_noItemLabel->setVisible(selected_ == 0);
    ui->m_selectNode->setVisible(selected_ != 0);
    if (selected_ == 0) return;
    constexpr float kSize = 70;
    CCCommonUtilsForLua::createGoodsIcon(selected_, ui->m_iconNode, {kSize, kSize});
    ui->m_nameLabel->setString(CCCommonUtilsForLua::getNameById(selected_));
    const auto effects = CCCommonUtilsForLua::splitString(fieldOf(selected_, "para3"), "|");
    Label* const lines[] = {ui->m_effect1Label, ui->m_effect2Label};
    // Goes over the labels and not the effects: a third effect is left out, and a missing one
    // clears the text of the previous drawing.
    for (std::size_t i = 0; i < std::size(lines); ++i)
        lines[i]->setString(i < effects.size() ? getLang(effects[i]) : "");
}

void NewEquipSelectMapView::onTapEntry(const Entry& entry) {
    if (entry.kind == Kind::Box) {
        onClickBox();
    } else if (entry.kind == Kind::Plus) {
        openDialog("ItemGetMethodView", {entry.itemId});
    } else {
        selected_ = entry.itemId;
        refreshView();
    }
}

void NewEquipSelectMapView::onClickBox() const {
    // The first piece is the id of the reward, the second decides the title and how the list is
    // shown.
    const auto reward = CCCommonUtilsForLua::splitString(fieldOf(boxId_, "reward_info"), "|");
    if (reward.front().empty()) return;
    const int showType = static_cast<int>(tonumber(pieceAt(reward, 1)));
    // Asks for the contents only if they aren't cached yet. The dialog opens right away and
    // doesn't wait for the answer.
    if (GlobalData::getCachedRewardData(reward.front()).empty()) GlobalData::checkAndRequestRewardData(reward.front());
    // Copies the box's id instead of capturing the popup, so the button still works if the popup
    // has closed by then.
    const auto use = [box = boxId_] {
        // Looked up again at the click, since the box may have been used up while the dialog was
        // open.
        if (!ToolController::getToolInfoForLua(box)) return;
        // A single box needs no question about the number.
        if (held(box) == 1) ToolController::useTool(box, 1);
        else openHostCountPicker(box);
    };
    openDialog("RewardListShowView", {Dictionary{{"rewardId", reward.front()},
                                                 {"reward", reward.front()},
                                                 {"btnName", getLang("102137")},
                                                 {"titleName", getLang(showType == 0 ? "9200220" : "9200221")},
                                                 {"showtype", showType},
                                                 {"callBack", callback(std::function<void()>(use))}}});
}

void NewEquipSelectMapView::onSelectClick1() {
    // Sent before closing, while the popup and its selection are sure to be there.
    CCSafeNotificationCenter::postNotification(kDrawingChosen, selected_);
    closeSelf();
}
