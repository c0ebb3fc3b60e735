// The citizens that walk through the city.
#pragma once

class NpcController {
public:
    static NpcController& getInstance();

    /// Asks the host for the art packs of the citizens' faces.
    void initNpcDyResource();
    void purge() {}
};
