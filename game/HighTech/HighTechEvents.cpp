// Host events and login steps of the advanced research.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/HighTech/HighTechController.h"
#include "game/Login.h"
#include "game/controller/QueueController.h"

namespace {

// Ties the research queue type to the one controller: a shortened or cancelled queue is handed on
// whole, as a dictionary, while a finished one is reduced to the item id, which names the science.
const QueueOwner queueOwner({
    .type = TYPE_HIGHTECH,
    .cut = [](const Dictionary& queue) { sciences().endCDSearch(queue); },
    .finished = [](const QueueInfo& queue) { sciences().endFinishSearch(queue.itemId()); },
    .cancelled = [](const Dictionary& queue) { sciences().endCancelSearch(queue); },
});

const EventRows events{
    {"open_HighTechBookView", opensFull<"HighTechBookView">},
};

const LoginRows steps{
    {LoginStep::HighTech, [](const Dictionary& login) { sciences().initServerData(login); }},
};

}  // namespace
