// The popup that every screen is built on. Its frame, its place on the stack and its closing are the host's.
#pragma once

#include <string>
#include <string_view>

#include "engine/Node.h"
#include "host/Value.h"

class PopupBaseView : public Layer {
public:
    /// False when the host can't show a popup now. The view type chooses the host's frame: 0 has its title bar.
    bool init(bool isLua = true, int viewType = 0);
    void setTitleName(const std::string& title);
    /// Marks a screen whose layout follows the rules for tablets.
    void setHDPanelFlag(bool flag);
    void setIsHDPanel(bool flag) { setHDPanelFlag(flag); }
    void changeBGHeight(Node* background);
    /// Points that the window offers beyond the layout's design height.
    float getExtendHeight();
    void closeSelf();
    /// Excluded popups stay when the host clears the others.
    void setExcluded(bool excluded);
    void setModelLayerOpacity(int opacity);
    /// Without its layer the scene behind a full screen stays in view.
    void setModelLayerDisplay(bool display);
    /// Every node under a touch is asked at once.
    void setNeedCheckUpperAllAtOneceListenner(bool check);
    void setCallbackNative(bool native);
    void setCallbackViewName(const std::string& name);
    /// The opening animation has ended.
    bool isAniComplete();

    /// The node that the tutorial points at for a step, or nothing.
    virtual Node* getGuideNode(std::string_view) { return nullptr; }

private:
    template <class... Args>
    Value host(std::string_view operation, const Args&... arguments);
};
