// Treasures that alliance members publish for each other.
#pragma once

#include "host/HostObject.h"

class AllianceDailyController {
public:
    /// The castle level needed to publish one.
    static int conditionPublishLevel() { return host().get<int>("conditionPublishLevel"); }
    static int itemPublishUseCount() { return host().get<int>("itemPublishUseCount"); }
    static int maxPublishItemUseCount() { return host().get<int>("maxPublishItemUseCount"); }

private:
    static HostRef host() { return HostRef::named("AllianceDailyController"); }
};
