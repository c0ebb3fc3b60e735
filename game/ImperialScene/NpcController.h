// The figures of the city: their art, and the rewards that wait in boxes on the streets of the left city.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

#include "CommonLib/Controller.h"
#include "engine/Texture.h"
#include "host/Value.h"

using NpcFrames = std::vector<SpriteFramePtr>;

class NpcController : public Controller<NpcController> {
public:
    /// Has the host prepare the art packs of the figures.
    void initNpcDyResource();
    /// The pictures of a figure that does something in a direction (1 to 4). `firstframerepeatcnt` copies of the first
    /// one at the end make it rest there. A list is made once: later callers get it whatever numbers they pass.
    const NpcFrames& getCachedNpcFrames(std::string_view npctypename, int direction, std::string_view key, int framecnt,
                                        int firstframerepeatcnt = 0);

    /// Asks which rewards wait, once the left city is open.
    void getNpcRwd();
    /// The login data are in.
    void onDataInitEnd() { getNpcRwd(); }
    /// Asks for the reward of a box; false when there is none.
    bool receiveRwd(int rwdIdx);
    void onGetNewRwdData(const Dictionary& reply);
    void onReceiveRwd(const Dictionary& reply);

    /// By their place in the server's list, counted from 1: opening one leaves the others where they are.
    const std::map<int, Dictionary>& rwds() const { return rwds_; }

private:
    std::map<int, Dictionary> rwds_;
    std::map<std::tuple<std::string, int, std::string>, NpcFrames> cachedFrames_;
};

inline NpcController& citizens() { return NpcController::getInstance(); }
