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
    /// `build` makes the page in the size that it gets; nothing when there is none. The screen has the page's name.
    static std::shared_ptr<PageScreen> create(std::string_view name, std::string title,
                                              const std::function<NodePtr(Size)>& build, int viewType = 0);

    void onEnter() override;

    std::shared_ptr<PageScreen_ui> ui;

private:
    std::string title_;
    int viewType_ = 0;
};
