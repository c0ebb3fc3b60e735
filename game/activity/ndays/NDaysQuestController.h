// The targets of a player's first days.
#pragma once

class NDaysQuestController {
public:
    static NDaysQuestController& getInstance();

    void purge() { *this = {}; }
};
