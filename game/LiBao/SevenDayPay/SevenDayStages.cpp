// A page of the seven days' offers as a list of packs, below the boxes that buying them opens.
#include <array>
#include <utility>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "Lua_SevenDayPayCell_ui.h"
#include "SevenDayBox_ui.h"
#include "SevenDayStages_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/LiBao/SevenDayPay/SevenDayLook.h"
#include "game/LiBao/SevenDayPay/SevenDayPayController.h"
#include "game/utility/CellRow.h"
#include "game/utility/Particles.h"
#include "host/CommonNodes.h"

namespace {

// One pack in the list. It points to its stage by the shared record and an index, so the stage
// stays alive as long as the cell shows it. The contents are set once for each row, the state
// again every second.
class SevenDayPack : public Layer {
public:
    struct Row {
        SevenDayRecordPtr record;
        std::size_t index = 0;
    };
    void onEnter() override {
        showState();
        // The countdown and the buy button depend on the clock, so they are worked out anew each
        // second while the pack is in the scene.
        scheduleInScene([this](float) { showState(); }, 1);
    }
    void refreshCell(const Row& row) {
        row_ = row;
        setItemInfo();
        showState();
    }
    void onPayClick() {
        // Off at once against a second tap. The next showState sets it again from canBuy, so a
        // payment that didn't begin doesn't leave the button dead.
        ui->m_btnReward->setEnabled(false);
        SevenDayPayController::callPayment(*row_.record, stage());
    }

    std::shared_ptr<Lua_SevenDayPayCell_ui> ui;

private:
    const SevenDayStage& stage() const { return row_.record->stages[row_.index]; }

    void setItemInfo() {
        constexpr float kGold = 90, kGoods = 92;
        ui->m_cellTitleTxt->setString(getLang(stage().name));
        ui->m_sellNode->setVisible(stage().isHot);
        ui->m_sellTxt->setString(getLang("104933"));
        const struct {
            Node *place, *icon;
            Label* count;
        } slots[] = {{ui->m_rwdNode1, ui->m_iconNode1, ui->m_numTxt1},
                     {ui->m_rwdNode2, ui->m_iconNode2, ui->m_numTxt2},
                     {ui->m_rwdNode3, ui->m_iconNode3, ui->m_numTxt3},
                     {ui->m_rwdNode4, ui->m_iconNode4, ui->m_numTxt4}};
        std::size_t next = 0;
        for (const auto& slot : slots) {
            // The slots are filled from the first on. A pack with three contents shows three slots
            // and hides the fourth.
            const bool isFilled = next < stage().contents.size();
            slot.place->setVisible(isFilled);
            if (!isFilled) continue;
            const RewardEntry& content = stage().contents[next++];
            showSevenDayContent(*slot.icon, content, content.type == R_GOLD ? kGold : kGoods, true);
            slot.count->setString(content.count.text());
        }
    }

    void showState() {
        // The cell can enter the scene before it is given a row, and stage() needs a record.
        if (!row_.record) return;
        const SevenDayRecord& record = *row_.record;
        const bool isBought = record.isBought(stage());
        ui->m_btnTxt1->setVisible(!isBought);
        ui->m_lineSpr->setVisible(!isBought);
        if (!isBought) showOldPrice(stage(), *ui->m_btnTxt1, *ui->m_lineSpr);
        ui->m_btnTxt2->setString(isBought ? std::string() : priceOf(stage()));
        CCCommonUtilsForLua::setButtonTitle(ui->m_btnReward, isBought ? getLang("180015") : std::string());
        ui->m_btnReward->setEnabled(record.canBuy(stage()));
        // Only the next pack counts down. Those after it show no time, though their buttons are
        // off as well.
        const bool waits = record.isNext(stage()) && record.wait() > 0;
        ui->m_timeTxt->setString(waits ? waitText(record) : std::string());
        constexpr float kBefore = 10;
        ui->m_timego->setVisible(waits);
        // Placed after the text is set, since its width changes with the time shown. With the text
        // at 100 and 60 wide, the icon stands at 100 - 30 - 10 = 60.
        ui->m_timego->setPositionX(ui->m_timeTxt->getPositionX() - ui->m_timeTxt->getContentSize().width / 2 - kBefore);
    }

    Row row_;
};
/// Two packs side by side.
using SevenDayPayCell = CellRow<SevenDayPack, 2>;

// A stage's box in one of three states: not reached, ready to open, or opened. Reached means that
// the stage's pack is bought. The state is read from the record, so a new record or an opened box
// needs only a refresh.
class SevenDayBox : public Layer {
public:
    static std::shared_ptr<SevenDayBox> create(int page) {
        auto box = std::make_shared<SevenDayBox>();
        if (!SevenDayBox_ui::create(*box)) return nullptr;
        box->page_ = page;
        return box;
    }

    void show(const SevenDayRecordPtr& record, const SevenDayStage& stage) {
        record_ = record;
        stageId_ = stage.id;
        isReached_ = record->isBought(stage);
        ui->m_stageTxt->setString(getLang("9000028", stage.number));
        refresh();
    }
    /// Opens the box, or tells what is in it.
    void onStageBtnClick() {
        // Only a box that is reached and still closed is asked for from the server; in the other
        // states a tap shows the contents.
        if (!isReached_ || isOpened()) {
            SevenDayPayController::loodReward(stageId_);
            return;
        }
        ui->m_stageParNode->removeAllChildren();
        addParticles(*ui->m_stageParNode, "LimitChest_", 5);
        // The id is captured by value because the box may stand for another stage when the answer
        // comes, and the one that was tapped must be marked.
        SevenDayPayController::RwdCommand(page_, stageId_, tied(this, [this, id = stageId_] {
                                              // In the record that is shown by then.
                                              record_->opened.insert(id);
                                              refresh();
                                          }));
    }

    std::shared_ptr<SevenDayBox_ui> ui;

private:
    // Before the first show there is no record, and isReached_ is false then, so the record isn't
    // touched.
    bool isOpened() const { return isReached_ && record_->opened.contains(stageId_); }
    void refresh() {
        ui->m_stageOpenNode->setVisible(isOpened());
        ui->m_stageCloseNode->setVisible(!isOpened());
        // Cleared first, because refresh runs for each new record and the particles would pile up.
        // This also removes the opening effect.
        ui->m_stageParNode->removeAllChildren();
        if (isReached_ && !isOpened()) addParticles(*ui->m_stageParNode, "LimitChestUI_", 3);
    }

    int page_ = 1;
    SevenDayRecordPtr record_;
    std::string stageId_;
    bool isReached_ = false;
};

// The list look of a page. build must succeed before show is called, since show fills the boxes
// and lists made there.
class SevenDayStages : public SevenDayLook {
public:
    bool build(int page, Size size) {
        static constexpr std::string_view kNames[] = {"m_stageNode1", "m_stageNode2", "m_stageNode3"};
        setContentSize(size);
        if (!CCBReaderLoad<SevenDayStages_ui>(*this, 0, size)) return false;
        addChild(ui->nodeccb);
        for (std::size_t i = 0; i < boxes_.size(); ++i) {
            const auto box = SevenDayBox::create(page);
            if (!box) return false;
            box->setName(kNames[i]);
            // The box node owns the box; this array keeps plain pointers, good for as long as that
            // node holds its children.
            boxes_[i] = box.get();
            ui->m_boxNode->addChild(box);
        }
        // These particles belong to the last of the three places, whichever stage stands there.
        // They hang on a node of their own, which the box's refresh doesn't clear.
        addParticles(*boxes_.back()->ui->m_stageParBgNode, "LimitChestbg_", 2);
        return true;
    }

    void hideRows() override { ui->m_listNode1->setVisible(false); }
    void show(const SevenDayRecordPtr& record) override {
        double gold = 0, percent = 0;
        std::vector<SevenDayPack::Row> packs;
        for (std::size_t i = 0; i < record->stages.size(); ++i) {
            gold += record->stages[i].gold;
            percent += record->stages[i].percent;
            packs.push_back({record, i});
        }
        ui->m_goldLabel->setString(CC_ITOA(gold));
        ui->m_percentTxt2->setString(CC_ITOA(percent) + "%");
        ui->m_listNode1->setVisible(true);
        showBoxes(record);
        const auto rows = SevenDayPayCell::split(packs);
        // The first record sets up the table and later ones update it. The exchange returns the
        // old flag and leaves it true.
        if (std::exchange(isListed_, true)) ui->updateTableViewDataSource<SevenDayPayCell>(ui->m_listNode1, rows);
        else ui->setTableViewDataSource<SevenDayPayCell>(ui->m_listNode1, rows);
    }

    std::shared_ptr<SevenDayStages_ui> ui;

private:
    /// Each stage's box stands where the stage ends on a bar of seven.
    void showBoxes(const SevenDayRecordPtr& record) {
        constexpr double kWhole = 100, kPlaces = 7;
        // At least 1, so that a page without stages doesn't divide by zero. With 3 of 6 packs
        // bought the bar stands at 50, and it never passes 100.
        const double stages = std::max<double>(1, static_cast<double>(record->stages.size()));
        ui->m_midProgress->setPercentage(static_cast<float>(std::min(1.0, record->bought / stages) * kWhole));
        std::size_t next = 0;
        for (const SevenDayStage& stage : record->stages) {
            // Stages without a box are passed over without using up a place, so the boxes fill in
            // the order of the stages.
            if (next >= boxes_.size() || !record->boxes.contains(stage.id)) continue;
            SevenDayBox& box = *boxes_[next++];
            box.setVisible(true);
            // Stage 3 on a node 700 wide stands at 300.
            box.setPositionX(static_cast<float>(stage.number / kPlaces) * ui->m_boxNode->getContentSize().width);
            box.show(record, stage);
        }
        // Places left from a record with more boxes are hidden, as they would still show their old
        // stage.
        for (; next < boxes_.size(); ++next) boxes_[next]->setVisible(false);
    }

    std::array<SevenDayBox*, 3> boxes_{};
    bool isListed_ = false;
};

}  // namespace

std::shared_ptr<SevenDayLook> createSevenDayStages(int page, Size size) {
    auto look = std::make_shared<SevenDayStages>();
    return look->build(page, size) ? look : nullptr;
}
