// A sample of a list, button actions and groups of effects.
#pragma once

#include "host/PopupBaseView.h"

class SampleSubView_ui;

class SampleSubView : public PopupBaseView {
public:
    static std::shared_ptr<SampleSubView> create();
    /// Only the editor's preview closes it by its button.
    void onCloseClick() {}

    std::shared_ptr<SampleSubView_ui> ui;
};
