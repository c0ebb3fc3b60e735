// One egg on the board: how it looks, and how it breaks. Whether a tap asks first is the screen's matter.
#pragma once

#include <functional>
#include <memory>

#include "engine/Node.h"
#include "host/Value.h"

class EggRhexisEggCell_ui;
class Sprite;

class EggRhexisEggCell : public Layer {
public:
    /// `effects` lies over the whole screen.
    static std::shared_ptr<EggRhexisEggCell> create(int column, std::function<void(EggRhexisEggCell&)> tapped,
                                                    Node* effects);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float, float) override { hasMoved_ = true; }
    bool isTap(const Touch&) const override { return !hasMoved_; }
    void onTap(float, float) override {
        if (!m_in_progress) tapped_(*this);
    }

    /// Takes the place of whatever it showed.
    void show(int position);
    /// Has the server smash it: once, until the board is laid out anew.
    void kickEggOperate();
    void playSmashingClear() { setIconBroken(nullptr); }

    std::shared_ptr<EggRhexisEggCell_ui> ui;

private:
    void makeHamerAni(const Dictionary& smash);
    void hit(const Dictionary& smash);
    /// Sparks tell how good the prizes are; none without them.
    void setIconBroken(const Dictionary* smash);
    void addSparks(int set, float apart, float rotation);
    void makeFlyEffect() const;

    std::function<void(EggRhexisEggCell&)> tapped_;
    Node* effects_ = nullptr;
    Sprite* m_icon = nullptr;
    int m_index = -1;
    int column_ = 0;
    /// The egg's own, while the next board is there already.
    int type_ = 0;
    /// Broken, or about to be.
    bool m_is_open = false;
    bool m_in_progress = false;
    /// The finger did, since it came down.
    bool hasMoved_ = false;
};
