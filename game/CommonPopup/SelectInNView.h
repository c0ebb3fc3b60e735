// A box of which the player takes some rewards of his choice: lists them, counts the choices and opens the box.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "SelectInNView_ui.h"
#include "game/utility/ItemRow.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardEntry.h"
#include "host/GameController.h"

/// One of the rewards to choose from.
struct BoxChoice {
    std::string id;
    /// Text id.
    std::string name;
    /// Without its ending.
    std::string icon;
    bool open = false;
    bool selected = false;
    /// Open, but what it holds is still on its way.
    bool waiting = false;
    std::vector<RewardEntry> rewards = {};
};

class SelectInNView : public PanelPopup {
public:
    /// Nothing for an item that the player has not got.
    static std::shared_ptr<SelectInNView> create(const ItemId& itemId);

    void onOkButtonClick();
    /// Chooses a reward, or takes the choice back. One too many takes the place of the earliest.
    void updateSelect(const std::string& rewardId);
    /// Shows what a reward holds, or hides it.
    void open(const std::string& rewardId);
    void onEnter() override;

    std::shared_ptr<SelectInNView_ui> ui;

private:
    void readBox(const std::string& boxId);
    void refresh();
    void refreshView();
    void getRewardDetailBack(const std::string& rewardId);
    void useBoxes(int count);
    bool isComplete() const;

    std::string itemId_;
    /// How many boxes the player had when he opened this.
    int held_ = 0;
    int maxSelectNum_ = 0;
    std::vector<BoxChoice> choices_;
    /// Reward ids in the order of choosing.
    std::vector<std::string> selectQueue_;
    WaitInterface waiting_;
};
