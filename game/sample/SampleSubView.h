// A sample of a list, button actions and groups of effects.
#pragma once

#include "host/PopupBaseView.h"

class SampleSubView_ui;

class SampleSubView : public PopupBaseView {
public:
    static std::shared_ptr<SampleSubView> create();
    void onCloseClick() { closeSelf(); }

    std::shared_ptr<SampleSubView_ui> ui;
};
