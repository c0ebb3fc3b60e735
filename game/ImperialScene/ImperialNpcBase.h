// A figure that walks the streets of the city, stops to think now and then, and listens when another one is spoken to.
#pragma once

#include "engine/Node.h"
#include "game/ImperialScene/ImperialPoints.h"
#include "game/ImperialScene/NpcController.h"
#include "game/ImperialScene/TapArea.h"

class Sprite;

enum class NpcState : int { Free = 1, Thinking = 2, Listen = 3, Working = 4 };

/// Loops the pictures of a figure; without any it is hidden.
void playFrames(Sprite& body, const NpcFrames& frames, float secondsPerFrame);
std::shared_ptr<Sprite> createShadow(float scale, float y);

class ImperialNpcBase : public Node {
public:
    /// A walker somewhere on its streets.
    template <class Npc>
    static std::shared_ptr<Npc> create() {
        auto npc = std::make_shared<Npc>();
        npc->init();
        return npc;
    }

    /// Its parts and its place; `create` does it.
    virtual void init();
    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTap(float x, float y) override;
    bool isTap(const Touch& touch) const override { return isTapOnFigure(touch); }

    void setFree() { enterState(NpcState::Free); }
    void setThinking() { enterState(NpcState::Thinking); }
    void setListen() { enterState(NpcState::Listen); }
    /// The mood, once a second.
    virtual void onEnterFrame();

    /// 1 and 2 look to the left, 3 and 4 to the right; 2 and 3 upwards.
    int getCurrentDirection() const;
    static int getDirectionBySpEp(Vec2 startpos, Vec2 endpos);

    /// The street it is on, as numbers of its points.
    StreetLine street() const { return {startPtIdx_, endPtIdx_}; }
    NpcState state() const { return state_; }

protected:
    virtual const PointTable& getPointTable() const { return ImperialPointTable; }
    /// Points per second.
    virtual float getSpeed() const = 0;
    virtual NpcFrames getCurFrames() const = 0;
    virtual float getCurFrameDt() const { return 1.0f / 8; }
    virtual void showTouchPop() = 0;
    /// Every frame.
    virtual void update();
    virtual bool listens() const { return true; }
    /// Chooses the street after the one that it has come to the end of.
    virtual void fixStartEndPtIdx();
    virtual Vec2 getTargetPosition() const;
    /// It has come to its target.
    virtual void onArrived() { loopfun(); }

    void goMoving();
    void loopfun();
    void fixBodyCartoon();
    void enterState(NpcState state);

    int startPtIdx_ = 0;
    int endPtIdx_ = 0;
    NpcState state_ = NpcState::Free;
    Sprite* bg_ = nullptr;
    Node* touchLayer_ = nullptr;

private:
    void moveSelf();

    Sprite* body_ = nullptr;
};
