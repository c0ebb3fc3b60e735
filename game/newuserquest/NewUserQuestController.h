// The carnival of a player's first days.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "host/Value.h"

class NewUserQuestController {
public:
    static NewUserQuestController& getInstance();

    void initData(const Dictionary& login);
    void parsePushTask(const Dictionary& push);
    void parseBegin();
    /// Tells the server of a step that the player took, while the carnival is open.
    void Trigger(int event);
    void purge() { *this = {}; }

    bool begin = false;
    int finalScore = 0;
    int finalStatus = 0;
    /// Configured tasks by id, each with what the server last said of it.
    std::map<std::string, Dictionary> questData;

private:
    void sendGetQuestData();

    bool isOldAccount_ = false;
};
