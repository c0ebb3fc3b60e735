// A full screen around a page that is also shown as a part of other screens.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "PageScreen_ui.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

class PageScreen : public PopupBaseView {
public:
    /// `build` makes the page in the size that it gets; nothing when there is none. The screen has the page's name.
    static std::shared_ptr<PageScreen> create(std::string_view name, std::string title,
                                              const std::function<NodePtr(Size)>& build,
                                              std::optional<HudMode> bar = {});

    void onEnter() override;

    std::shared_ptr<PageScreen_ui> ui;

private:
    std::string title_;
    std::optional<HudMode> bar_;
};
