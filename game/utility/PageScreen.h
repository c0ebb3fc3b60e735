// A full screen around a page that is also shown as a part of other screens.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "PageScreen_ui.h"
#include "host/PopupBaseView.h"

class PageScreen : public PopupBaseView {
public:
    struct Frame {
        std::string title;
        ViewType viewType = ViewType::Titled;
        /// What else the host is asked for whenever the screen is entered.
        std::function<void(PopupBaseView&)> entered = {};
    };
    /// `build` makes the page in the size that it gets; nothing when there is none. The screen has the page's name.
    static std::shared_ptr<PageScreen> create(std::string_view name, Frame frame,
                                              const std::function<NodePtr(Size)>& build);

    void onEnter() override;

    std::shared_ptr<PageScreen_ui> ui;

private:
    Frame frame_;
};
