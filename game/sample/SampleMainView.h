// The least that a screen can be: a layout and nothing else.
#pragma once

#include "host/PopupBaseView.h"

class AASample_ui;

class SampleMainView : public PopupBaseView {
public:
    static std::shared_ptr<SampleMainView> create();

    std::shared_ptr<AASample_ui> ui;
};
