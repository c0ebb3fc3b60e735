// Queues whose end the feature layer handles itself: advanced research and the material workshop.
#pragma once

#include "host/QueueController.h"

class QueueController : public host::QueueController {
public:
    /// A queue was cut short. `queue` carries its "type" and new state.
    static void endCDQueue(const Dictionary& queue);
    static void endFinishQueue(const Dictionary& queue);
    static void endCancelQueue(const Dictionary& queue);
};
