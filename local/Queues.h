// Works that take time: building, research, training, curing, making. The clock ends them, gold and items hurry them.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "local/Player.h"

class Queues {
public:
    /// Gets the queue's record with what its work was started with. What is added to it, such as a research's new state,
    /// goes to the feature layer with the news that the work has ended.
    using Ending = std::function<void(Dictionary& queue)>;

    explicit Queues(LocalHost& host);
    Queues(const Queues&) = delete;
    Queues& operator=(const Queues&) = delete;

    /// What a finished work of a `QueueType` brings.
    void whenDone(int type, Ending ending) { done_[type] = std::move(ending); }
    /// What it costs in gold to end a work of this type now, when that isn't the price of its time.
    void priceBy(int type, std::function<double(const Dictionary& queue)> price) { prices_[type] = std::move(price); }
    /// The feature layer hears of a work that got shorter, too.
    void whenShortened(int type, Ending news) { shortened_[type] = std::move(news); }

    /// Charges the price and starts a work in a free queue. The answer is a whole reply: "queue" with the player's new
    /// totals, or a refusal with its "errorCode". `work` tells what is made: "itemId", "key" (a building's id), "num".
    Dictionary start(int type, double seconds, const Dictionary& work, const Price& price = {});
    /// False for a queue that is at rest.
    bool shorten(int qid, double seconds);
    bool finish(int qid);
    /// Ends a work for the gold that its time is worth now, or refuses.
    Value finishForGold(int qid);

    /// A queue that is free for a work of that many seconds, or `QID_MAX`.
    int freeQueue(int type, double seconds) const;
    bool isWorking(int qid) const;
    double secondsLeft(int qid) const;
    /// The queue's own record; empty for an unknown one.
    Dictionary record(int qid) const;
    std::vector<Dictionary> all() const;

private:
    void endDue();
    void end(int qid, const char* event);

    LocalHost& host_;
    std::map<int, Ending> done_, shortened_;
    std::map<int, std::function<double(const Dictionary&)>> prices_;
    int started_ = 0;
};
