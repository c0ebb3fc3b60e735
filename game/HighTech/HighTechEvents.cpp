// Host events and login steps of the advanced research.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/HighTech/HighTechController.h"
#include "game/Login.h"
#include "game/controller/QueueController.h"

namespace {

HighTechController& research() { return HighTechController::getInstance(); }

const QueueOwner queueOwner({
    .type = TYPE_HIGHTECH,
    .cut = [](const Dictionary& queue) { research().endCDSearch(queue); },
    .finished = [](const QueueInfo& queue) { research().endFinishSearch(queue.itemId()); },
    .cancelled = [](const Dictionary& queue) { research().endCancelSearch(queue); },
});

const EventRows events{
    {"open_HighTechBookView", opensFull<"HighTechBookView">},
};

const LoginRows steps{
    {LoginStep::HighTech, [](const Dictionary& login) { research().initServerData(login); }},
};

}  // namespace
