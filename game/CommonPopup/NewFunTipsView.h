// Introduces something with a picture and a few words.
#pragma once

#include <string>

#include "NewFunTipsView_ui.h"
#include "game/utility/PanelPopup.h"

class NewFunTipsView : public PanelPopup {
public:
    /// The picture is the frame `icon` or, without one, a node that the caller put together.
    static std::shared_ptr<NewFunTipsView> create(const std::string& title, const std::string& icon,
                                                  const std::string& des, const NodePtr& sprNode = nullptr);

    void onOkClick() { closeSelf(); }

    std::shared_ptr<NewFunTipsView_ui> ui;
};
