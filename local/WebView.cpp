// `CCWebView`: the host's browser inside the game. No page is loaded here: it shows the address, and a tap closes it. The
// device's own browser isn't opened either, but the player is told of it.
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Node.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Tables.h"

namespace {

class Browser : public Layer {
public:
    bool onTouchBegan(float, float) override { return isVisible(); }
    void onTap(float, float) override { setVisible(false); }
};

class WebView : public LocalObject {
public:
    explicit WebView(LocalHost& host) : LocalObject("CCWebView"), page_(std::make_shared<Browser>()) {
        constexpr Color4 kPaper{245, 242, 234, 255};
        constexpr Color3 kInk{52, 48, 60};
        constexpr float kMargin = 40;
        const Size window = Director::getInstance().getWinSize();
        const float scale = window.width > 1000 ? 2.4f : 1;
        const auto line = [&](const std::string& text, float y, float font) {
            auto label = Label::create(text, font * scale);
            label->setColor(kInk);
            label->setDimensions({window.width - 2 * kMargin, 0});
            label->setPosition(window.width / 2, y);
            page_->addChild(label);
            return label.get();
        };
        page_->setName("host_web_page");
        page_->setContentSize(window);
        page_->setTouchEnabled(true);
        page_->addChild(LayerColor::create(kPaper, window));
        address_ = line("", window.height / 2, 24);
        line(host.text("host_screen_close"), window.height / 4, 20);
        host.sceneLayer()->getParent()->addChild(page_, 90);
        order("loadUrl", [this](const std::string& address) { address_->setString(address); });
        order("setVisible", [page = page_.get()](bool isVisible) { page->setVisible(isVisible); });
    }
    ~WebView() override { page_->removeFromParent(); }

private:
    std::shared_ptr<Browser> page_;
    Label* address_;
};

}  // namespace

static void addWebView(LocalHost& host) {
    const auto views = std::make_shared<LocalObject>("CCWebView");
    views->offer("create",
                 [&host](float, float, float, float, const NodePtr&) { return std::make_shared<WebView>(host); });
    host.add(views);
    host.object("GameController")->order("goTurntoUrl", [&host](const std::string& address) {
        host.hint(host.texts().get("host_browser", Values{address}));
    });
}

static const LocalPart part(addWebView);
