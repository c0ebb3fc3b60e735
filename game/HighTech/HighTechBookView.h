// The books of the advanced research on their shelf, and what is being researched.
#pragma once

#include "HighTechBookView_ui.h"
#include "host/PopupBaseView.h"

class HighTechBookView : public PopupBaseView {
public:
    /// Nothing, and a word to the player, while the art is still being downloaded.
    static std::shared_ptr<HighTechBookView> create();

    void onEnter() override;
    void onClickGoBtn();

    std::shared_ptr<HighTechBookView_ui> ui;

private:
    void refresh();
    void showRunning();

    Rect list_;
};
