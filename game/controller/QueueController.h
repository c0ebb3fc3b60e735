// Queues whose end the feature layer handles itself: each kind has an owner.
#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "host/QueueController.h"
#include "host/YesNoDialog.h"

/// What `askToFinish` shows beside its question.
struct HurryLook {
    std::optional<bool> isBuild = false;
    /// By default what is left of the work.
    std::optional<double> seconds = {};
    /// What the whole work takes and costs.
    std::optional<int> sumTime = {}, sumGold = {};
};

class QueueController : public host::QueueController {
public:
    /// The host's, but no work is ended twice.
    static void startCCDQueue(int qid, int gold);
    static void finishQueue(int qid);
    /// What ends its present work at once.
    static int goldToFinish(int qid);
    /// Asks whether to end its present work at once. `end` runs at the "yes", unless that is over by then or another work
    /// runs.
    static YesNoDialog askToFinish(int qid, std::string_view question, std::function<void()> end,
                                   const HurryLook& look = {});
    /// Asks whether to rent a queue for so many seconds, and does so.
    static void askToRent(int qid, double seconds, bool isNew, const YesNoDialog::QueueOffer& offer);
    /// Before the host is asked to end a queue's work: false, and the player is told, when it has been asked already.
    static bool beginToCut(int qid);

    /// A queue was cut short. `queue` carries its "type" and new state.
    static void endCDQueue(const Dictionary& queue);
    static void endFinishQueue(const Dictionary& queue);
    static void endCancelQueue(const Dictionary& queue);
};

/// What the owner of a kind of queues does at their ends, beside his code: `const QueueOwner owner({TYPE_HIGHTECH, ...});`
struct QueueEnds {
    QueueType type;
    void (*cut)(const Dictionary& queue);
    void (*finished)(const QueueInfo& queue) = nullptr;
    void (*cancelled)(const Dictionary& queue) = nullptr;
};
struct QueueOwner {
    explicit QueueOwner(const QueueEnds& ends);
};
