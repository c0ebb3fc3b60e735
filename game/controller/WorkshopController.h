// The orders to the material workshop: one at a time, and answered also when the workshop's screen has closed.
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
    /// The queue at work, or `QID_MAX`.
    static int workingQueue();
    static bool isVip();
    /// How many materials fit: some places need an active VIP.
    static int room();
    /// In seconds, with the player's bonuses.
    static double makeTime(int material);

    /// An answer is awaited: no other order goes out before it.
    bool isBusy() const { return order_ != Order::None; }
    void make(int material);
    /// `waiting` counts from 0. Nothing happens when another material waits there by now.
    void replace(int material, int waiting, int replaced);
    void cancel(int waiting, int material);
    /// Into a full row: the first that waits gives way.
    void pushIn(int material);
    void speedUp(int qid, int gold);
    /// The answer to a speed-up. False when none was awaited.
    bool endSpeedUp(bool isDone);
    void collect(int qid, int buildingId);
    /// `cell` counts from 0.
    void openCell(int cell);

private:
    enum class Order { None, Plain, SpeedUp, OpenCell };
    void begin(Order order);
    void onChanged();
    void onCellOpened(const Dictionary& answer);
    static bool isWaiting(int waiting, int material);

    std::shared_ptr<Object> observer_;
    Order order_ = Order::None;
    /// What follows once exactly this is under way; 0 for nothing.
    int next_ = 0;
    std::vector<int> expected_;
};
