// The web shop inside the game.
#include <memory>
#include <string>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "Lua_IPhoneBuy_ui.h"
#include "engine/Label.h"
#include "game/utility/WebShop.h"
#include "host/CCWebView.h"
#include "host/PopupBaseView.h"

namespace {

// Frames a web page: `create` puts the page on the list area and loads it, while entering and
// leaving the screen just show and hide it, so coming back doesn't load it again.
class IPhoneBuyView : public PopupBaseView {
public:
    /// `param` tells the shop who comes (`webShopVisitor`).
    static std::shared_ptr<IPhoneBuyView> create(const Dictionary& param) {
        const std::string address = webShopAddress(param);
        // Without an address no view is made, and the caller gets null before any layout is built.
        if (address.empty()) return nullptr;
        auto view = std::make_shared<IPhoneBuyView>();
        if (!Lua_IPhoneBuy_ui::create(*view)) return nullptr;
        view->ui->m_titleTxt->setString(getLang("114040"));
        Node* const area = view->ui->m_listQuest;
        // The page takes its size from the area, so the layout has to exist first.
        view->page_ = CCWebView::create({}, area->getContentSize(), area);
        view->page_.loadUrl(address);
        return view;
    }

    void onEnter() override { page_.setVisible(true); }
    void onExit() override { page_.setVisible(false); }

    std::shared_ptr<Lua_IPhoneBuy_ui> ui;

private:
    CCWebView page_;
};

// `create` takes a dictionary as its only argument, so the row holds just one.
const ScreenRows screens{{"IPhoneBuyView",
                          creates<&IPhoneBuyView::create>,
                          {Dictionary{{"uid", "1"},
                                      {"uuid", "2"},
                                      {"sig", "3"},
                                      {"lang", "en"},
                                      {"time", "4"},
                                      {"token", "5"},
                                      {"path", "https://shop.hearthwall.example/wap/qlt/"}}},
                          Shown::Full}};

}  // namespace
