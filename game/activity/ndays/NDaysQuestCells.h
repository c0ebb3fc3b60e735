// The parts of the screen with the targets of several days.
#pragma once

#include <memory>

#include "NDaysQuestBuqianCell_ui.h"
#include "NDaysQuestCell_ui.h"
#include "NDaysQuestRwdCell_ui.h"
#include "game/utility/RewardEntry.h"

/// A day; a tap tells `kNDaysChosen`.
class NDaysQuestCell : public Node {
public:
    static std::shared_ptr<NDaysQuestCell> create(int day, bool isChosen);

    bool onTouchBegan(float x, float y) override;
    void onTap(float x, float y) override;

    std::shared_ptr<NDaysQuestCell_ui> ui;

private:
    void refresh(bool isChosen);

    int day_ = 0;
};

/// An item that the pool holds, or that a day brings; it pulses when a card has changed it.
class NDaysQuestRwdCell : public Node {
public:
    static std::shared_ptr<NDaysQuestRwdCell> createNormal(const RewardEntry& reward);
    static std::shared_ptr<NDaysQuestRwdCell> createWithMulti(const RewardEntry& reward, int multi);

    void onEnter() override;

    std::shared_ptr<NDaysQuestRwdCell_ui> ui;

private:
    void showAni();

    bool isNormal_ = true;
};

/// A day that was missed, with the button that makes it up.
class NDaysQuestBuqianCell : public Node {
public:
    static std::shared_ptr<NDaysQuestBuqianCell> create(int day);

    void onClickBtn() const;

    std::shared_ptr<NDaysQuestBuqianCell_ui> ui;

private:
    int day_ = 0;
};

/// Uses the card that the day needs, and switches the button off until it is drawn anew; or tells where to get one.
void useNDaysCard(int day, const char* card, Control& button);
