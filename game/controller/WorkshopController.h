// The orders to the material workshop, and what its answers change also when the workshop's screen has closed.
#pragma once

#include <memory>
#include <vector>

#include "CommonLib/Controller.h"
#include "engine/Object.h"
#include "host/Value.h"

class WorkshopController : public Controller<WorkshopController> {
public:
    /// Hears each answer before the screen that shows it.
    WorkshopController();

    /// What is under way: the present material first, then those that wait.
    static std::vector<int> materials();
    static bool isVip();
    /// How many materials fit: some places need an active VIP.
    static int room();
    /// In seconds, with the player's bonuses.
    static double makeTime(int material);

    /// These name a place in the row, counted from 0. Nothing follows a cancellation before its answer: the row moves up.
    static void replace(int material, int waiting);
    static void cancel(int waiting);
    /// Into a full row: the first that waits gives way.
    void pushIn(int material);
    /// The host may never have made room for it.
    void forgetPushed() { next_ = 0; }
    static void speedUp(int qid, int gold);
    /// `cell` counts from 0.
    static void openCell(int cell);
    /// What the last place that was offered costs: only with one is the payment taken over that an answer tells.
    void showCost(int cost) { cost_ = cost; }

private:
    void onChanged();
    void onCellOpened(const Dictionary& answer);

    std::shared_ptr<Object> observer_;
    /// What is made once the first that waited has given way; 0 for nothing.
    int next_ = 0;
    int cost_ = 0;
};

inline WorkshopController& workshop() { return WorkshopController::getInstance(); }
