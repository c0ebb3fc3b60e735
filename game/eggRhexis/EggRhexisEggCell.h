// One egg on the board: how it looks, and how it breaks. What a tap does is the screen's matter.
#pragma once

#include <functional>
#include <memory>

#include "engine/Node.h"
#include "host/Value.h"

class EggRhexisEggCell_ui;

class EggRhexisEggCell : public Layer {
public:
    /// `effects` lies over the whole screen.
    static std::shared_ptr<EggRhexisEggCell> create(int column, std::function<void(int position)> tapped,
                                                    Node* effects);

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float, float) override { press(false); }
    void onTouchCancelled(float, float) override { press(false); }
    /// A finger that has moved smashes nothing.
    bool isTap(const Touch& touch) const override { return touch.stayedWithin(0); }
    void onTap(float, float) override { tapped_(m_index); }

    /// Takes the place of whatever it showed.
    void show(int position);
    int position() const { return m_index; }
    /// Its smash is on its way.
    void await();
    void playSmashingClear() { setIconBroken(nullptr); }
    /// Slides to a point of the window.
    void leave(Vec2 to, float seconds);

    std::shared_ptr<EggRhexisEggCell_ui> ui;

private:
    void press(bool isPressed) const;
    void makeHamerAni(const Dictionary& smash);
    void hit(const Dictionary& smash);
    /// Sparks tell how good the prizes are; none without them.
    void setIconBroken(const Dictionary* smash);
    void addSparks(int set, float apart);
    void makeFlyEffect() const;

    std::function<void(int)> tapped_;
    Node* effects_ = nullptr;
    int m_index = -1;
    int column_ = 0;
    /// The egg's own, while the next board is there already.
    int type_ = 0;
    /// What it held, until the hammer has fallen.
    Array held_;
};
