// A dialog that a tap beside its panel closes.
#pragma once

#include "host/PopupBaseView.h"

class PanelPopup : public PopupBaseView {
public:
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;

protected:
    enum class Closes {
        OnTapOutside,      ///< the touch begins and ends beside the panel
        OnReleaseOutside,  ///< it ends there, wherever it began
    };
    /// From now on touches count. Buttons and lists on the panel get theirs first.
    void watchOutside(const Node* panel, Closes closes = Closes::OnTapOutside);
    /// Panels that are laid out against the window are drawn larger on a tablet.
    static void enlargeOnTablet(Node* panel, float scale = 2);

private:
    const Node* panel_ = nullptr;
    Closes closes_ = Closes::OnTapOutside;
    bool beganOutside_ = false;
};
