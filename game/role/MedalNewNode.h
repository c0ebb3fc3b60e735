// The medals page of the wall of honour: three medals a row, of the player himself or of another.
#pragma once

#include <memory>
#include <string>

#include "MedalNewNode_ui.h"
#include "engine/Node.h"
#include "host/Notification.h"

/// What the medals of a page share.
struct MedalWall {
    bool isMine = true;
    /// The one that the player has tapped; empty for none.
    std::string selected;

    /// The medal in the frame: the tapped one, else the one that the player displays.
    std::string chosen() const;
};

class MedalNewNode : public Layer {
public:
    enum Type : int { medalType_My = 0, medalType_Other = 1 };

    static std::shared_ptr<MedalNewNode> create(int type, Size size);

    void onEnter() override;
    void onExit() override;
    void onCleanup() override;

    std::shared_ptr<MedalNewNode_ui> ui;

private:
    std::shared_ptr<MedalWall> wall_ = std::make_shared<MedalWall>();
};

/// Another medal was chosen.
constexpr Notification kMedalTouched{"MEDALCELL_TOUCH"};
