// Lists the stones that fit an equipment group, to put one into its forging or to take it back.
#include <algorithm>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "game/controller/EquipmentController.h"
#include "game/equipment/ForgeNotifications.h"
#include "game/equipment/ForgePicker.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/ToolController.h"

// Offers the stones that fit a group's level and puts m_needNum of one kind into its forging, or
// takes back the kind that is in it. Entries carry only an item id: icon, button and press each
// work out the free count afresh, so nothing stored can fall behind the controller. A touch
// selects by way of kStoneTouched, which the view itself observes once it has entered.
class StoneSelectView : public ForgePicker {
public:
    /// `needNum` stones go into one forging. Nothing for an unknown group.
    static std::shared_ptr<StoneSelectView> create(int groupId, float posy, int needNum) {
        const EquipGroupInfo group = EquipmentController::getBaseEquipmentInfoByGroupId(groupId);
        auto view = std::make_shared<StoneSelectView>();
        view->groupId_ = groupId;
        // With a need of 0 the test in press would pass even with no stone free, so at least one
        // is asked for.
        view->m_needNum = std::max(1, needNum);
        std::vector<Entry> stones;
        for (const int stone : ToolController::getFitStoneDataByEquipLevel(group.getLevel())) stones.push_back({stone});
        return group && view->open(stones, posy) ? view : nullptr;
    }

    Icon iconOf(const Entry& stone) const override {
        if (!ToolController::getToolInfoForLua(stone.itemId)) return {.isThere = false};
        // More may be placed than is still held: 2 held and 3 placed give -1, which is shown as 0.
        return {.count = CC_CMDITOA(std::max(0, unplaced(stone)))};
    }

    Detail detailOf(const Entry& stone) const override {
        Detail detail{.name = getLang(fieldOf(stone.itemId, "name")),
                      .more = getLang("190215", fieldOf(stone.itemId, "para4"))};
        // The texts follow the same order of cases as press, so the button says what a press will
        // do. With a need of 3 and 2 free it shows 164950, and press opens ItemGetMethodView.
        if (ToolController::getToolInfoForLua(stone.itemId))
            detail.button = getLang(isPutOn(stone) ? "190241" : unplaced(stone) >= m_needNum ? "111525" : "164950");
        return detail;
    }

    void press(const Entry& stone) override {
        if (!ToolController::getToolInfoForLua(stone.itemId)) return;
        // Read before anything is placed, so kStonePutOn carries the count from before: with 5
        // free and a need of 2 it posts 5.
        const int free = unplaced(stone);
        // Comes before the count, so a stone that is already in is taken out even when enough
        // others are free.
        if (isPutOn(stone)) {
            equipment().takeOffStone(groupId_);
            CCSafeNotificationCenter::postNotification(kStoneTakenOff);
        } else if (free >= m_needNum) {
            equipment().putOnStone(stone.itemId, groupId_, m_needNum);
            CCSafeNotificationCenter::postNotification(kStonePutOn, free);
        } else {
            // Returns without closing, which leaves the list open beneath the dialog.
            openDialog("ItemGetMethodView", {stone.itemId});
            return;
        }
        closeSelf();
    }

    void touched(const Entry& stone) override {
        CCSafeNotificationCenter::postNotification(kStoneTouched, stone.itemId);
    }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, kStoneTouched,
                                          [this](const Value& stone) { select({stone.integer()}); });
    }

private:
    bool isPutOn(const Entry& stone) const { return equipment().getPutOnStoneByEquipGroupId(groupId_) == stone.itemId; }
    // Held less placed, where the placed count is asked by item alone and not for this group: 10
    // held and 4 placed leave 6.
    static int unplaced(const Entry& stone) {
        return ToolController::getToolInfoForLua(stone.itemId).getCNT() -
               equipment().getPutOnStoneCntById(stone.itemId);
    }

    int groupId_ = 0;
    int m_needNum = 1;
};

namespace {

const ScreenRows screens{{"StoneSelectView",
                          creates<&StoneSelectView::create>,
                          {100104, 400, 1},
                          Shown::Dialog,
                          "next player: the suit's page empties the forge"}};

}  // namespace
