// What both screens of the group-buy do alike: the clock, the packs on sale, and who has bought.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/Control.h"
#include "engine/Node.h"
#include "game/activity/57133/activityController_57113.h"

class Label;
class TableViewExt;

/// A child of the screen that it serves. It closes that screen when the event is over.
class GroupBuyDesk : public Node {
public:
    struct Slot {
        Node* node;
        Label *caption, *price;
        Button* button;
    };
    struct Members {
        Label *time, *latest;
        /// One of the two shows: what there is to buy, or who has bought.
        Node *detail, *purchases;
        Node* list;
        std::vector<Slot> slots;
    };
    template <class Ui>
    static Members membersOf(const Ui& ui, Node* detail) {
        return {ui.m_timeLbl,
                ui.m_noteLbl,
                detail,
                ui.m_noteBaseListView,
                ui.m_noteListView,
                {{ui.m_buyNode1, ui.m_shares1, ui.m_price1, ui.m_buyGold1},
                 {ui.m_buyNode2, ui.m_shares2, ui.m_price2, ui.m_buyGold2}}};
    }

    static std::shared_ptr<GroupBuyDesk> create(Members members);

    void onEnter() override;
    /// The screen shows the rest of what the server has told.
    std::function<void(const GroupBuyInfo&)> told;

    /// How things stand is known, and no newer answer is awaited.
    bool hasInit() const { return hasInit_; }
    void setContentShow(bool isDetail);
    void onClickBuyBtn(std::size_t slot);

private:
    void ask();
    void getDataBack();
    void showPurchases();
    void showSlots();
    void update();
    void showTime() const;
    bool isWithinLimit(const SharePack& pack) const;

    Members members_;
    TableViewExt* list_ = nullptr;
    std::optional<GroupBuyInfo> activityInfo;
    bool hasInit_ = false;
    bool isPaying_ = false;
};
