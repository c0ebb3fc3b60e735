// The kinds of figures that walk through the city.
#pragma once

#include "game/ImperialScene/ImperialNpcBase.h"

/// A way to a place beside a street, and that street.
struct Errand {
    /// From one end of the figure's own street to one end of `line`; empty when it walks there already.
    std::vector<int> route;
    StreetLine line;
    Vec2 endPt;
};

enum class GoRwdStage : int { StageRun = 1, StageOpen = 2 };
struct GoRwdData : Errand {
    int index = 0;  ///< of the reward
    GoRwdStage stage = GoRwdStage::StageRun;
};

enum class HelpBuildStage : int { StageWalk = 1, StageBuild = 2 };
struct HelpBuildData : Errand {
    int buildingId = 0;
    Vec2 buildPos;
    HelpBuildStage stage = HelpBuildStage::StageWalk;
};

/// Can be sent somewhere.
class ErrandNpc : public ImperialNpcBase {
protected:
    void startErrand();
    virtual const Errand& errand() const = 0;
    /// Where it stops at the end of the way.
    virtual Vec2 workPlace() const { return errand().endPt; }
    virtual void startWorking() = 0;

    void fixStartEndPtIdx() override;
    Vec2 getTargetPosition() const override;
    void onArrived() override;

private:
    bool isPastRoute() const { return curRouteIdx_ > static_cast<int>(errand().route.size()); }

    /// Place in the route of the point that it walks to, from 1; one more on the last stretch.
    int curRouteIdx_ = 0;
};

/// Fetches the reward of a box, with the camera on its heels.
class ImperialCitizenNpc : public ErrandNpc {
public:
    void setGoToGetRwd(const GoRwdData& data);
    const GoRwdData& goRwdData() const { return goRwdData_; }

    void onEnter() override;

protected:
    const Errand& errand() const override { return goRwdData_; }
    Vec2 workPlace() const override;
    void startWorking() override { openRwd(); }
    float getSpeed() const override { return isRunningToBox() ? 60 : 30; }
    float getCurFrameDt() const override { return isRunningToBox() ? 1.0f / 16 : 1.0f / 8; }
    NpcFrames getCurFrames() const override;
    void showTouchPop() override;
    void update() override;

private:
    bool isRunningToBox() const { return state_ == NpcState::Working && goRwdData_.stage == GoRwdStage::StageRun; }
    void openRwd();

    GoRwdData goRwdData_;
    bool scene_focus_ = false;
    NodePtr marker_;
};

/// Helps at a building site until the scene sets it free.
class ImperialWorkerNpc : public ErrandNpc {
public:
    void setGotoHelpBuild(const HelpBuildData& data);
    const HelpBuildData& helpBuildData() const { return helpBuildData_; }

    void init() override;

protected:
    const Errand& errand() const override { return helpBuildData_; }
    void startWorking() override;
    float getSpeed() const override { return 30; }
    NpcFrames getCurFrames() const override;
    void showTouchPop() override;

private:
    HelpBuildData helpBuildData_;
};

/// Has no pictures yet: only its shadow walks.
class ImperialHeadNpc : public ImperialNpcBase {
protected:
    float getSpeed() const override { return 30; }
    NpcFrames getCurFrames() const override { return {}; }
    void showTouchPop() override {}
};

/// Hands out the daily reward of the event for players who return.
class RecallNpc : public ImperialNpcBase {
public:
    bool onTouchBegan(float x, float y) override;
    void onTap(float x, float y) override;
    void onEnterFrame() override;
    void init() override;

protected:
    const PointTable& getPointTable() const override { return RighteImperialPointTable; }
    float getSpeed() const override { return 40; }
    NpcFrames getCurFrames() const override;
    void showTouchPop() override;
    void update() override {}
    bool listens() const override { return false; }

private:
    Node* btn_ = nullptr;
};
