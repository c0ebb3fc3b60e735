// A dialog that a tap beside its panel closes.
#pragma once

#include "host/PopupBaseView.h"

class PanelPopup : public PopupBaseView {
public:
    bool onTouchBegan(float, float) override { return panel_ != nullptr; }
    void onTouchEnded(float x, float y) override;
    void onTap(float x, float y) override;

protected:
    enum class Closes {
        OnTapOutside,
        OnReleaseOutside,  ///< a touch ends there, wherever it began
    };
    /// From now on touches count. Buttons and lists on the panel get theirs first.
    void watchOutside(const Node* panel, Closes closes = Closes::OnTapOutside);
    /// Panels that are laid out against the window are drawn larger on a tablet.
    static void enlargeOnTablet(Node* panel, float scale = 2);

private:
    const Node* panel_ = nullptr;
    Closes closes_ = Closes::OnTapOutside;
};
