#include "local/Bag.h"

#include <algorithm>
#include <string>
#include <vector>

#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/ToolController.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/PopupStack.h"

namespace {

constexpr Size kPanel{600, 820}, kRow{560, 104};
constexpr Color3 kTitle{255, 232, 190}, kText{205, 191, 166};

/// Some items open a screen of a feature; the game server knows what to do with those of these types.
bool isUsedAtOnce(int type) { return type == 3 || type == 4 || type == 42; }

std::shared_ptr<Label> line(const std::string& text, float fontSize, Color3 color, Vec2 at, float width) {
    auto label = Label::create(text, fontSize);
    label->setDimensions({width, fontSize + 12});
    label->setAlignment(HAlign::Left);
    label->setShrinkToFit(true);
    label->setColor(color);
    label->setAnchorPoint(0, 0.5f);
    label->setPosition(at);
    return label;
}

class Bag : public HostScreen {
public:
    explicit Bag(LocalHost& host) : host_(host) {
        setTouchEnabled(true);
        const Size window = Director::getInstance().getWinSize();
        panel_ = Node::create();
        panel_->setContentSize(kPanel);
        panel_->setAnchorPoint(0.5f, 0.5f);
        panel_->setPosition(window.width / 2, window.height / 2);
        if (window.width > 1000) panel_->setScale(2.2f);
        auto ground = Scale9Sprite::create("dialog_panel.png", kPanel);
        ground->setPosition(kPanel.width / 2, kPanel.height / 2);
        panel_->addChild(std::move(ground));
        auto title = Label::create(host_.text("host_bag"), 30);
        title->setColor(kTitle);
        title->setPosition(kPanel.width / 2, kPanel.height - 42);
        panel_->addChild(std::move(title));
        list_ = TableView::create({kRow.width, kPanel.height - 110});
        list_->setName("bag_list");
        list_->setPosition(20, 24);
        list_->setCellSize(kRow);
        list_->source.count = [this] { return static_cast<int>(held_.size()); };
        list_->source.cell = [this](int idx) { return rowOf(held_[static_cast<std::size_t>(idx)]); };
        panel_->addChild(list_);
        addChild(panel_);
        refresh();
        // A feature may have asked for an item to be in view.
        const std::string wanted = host_.object("ToolController")->data.text("bagFocusItemId");
        const auto found = std::find(held_.begin(), held_.end(), wanted);
        if (found != held_.end()) list_->showCell(static_cast<int>(found - held_.begin()));
    }

    void onEnter() override { CCSafeNotificationCenter::observe(this, {MSG_TOOL_CHANGE, MSG_REFREASH_TOOL_DATA}, [this] { refresh(); }); }
    bool onTouchBegan(float, float) override { return true; }
    void onTap(float x, float y) override {
        if (!panel_->isPointInside({x, y})) host_.popups().remove(ref(this));
    }

private:
    void refresh() {
        held_.clear();
        for (const Value& id : ToolController::allTools()) {
            const ToolInfo tool = ToolController::getToolInfoForLua(id.text());
            if (tool && tool.getCNT() > 0) held_.push_back(id.text());
        }
        list_->refreshData();
    }

    std::shared_ptr<TableViewCell> rowOf(const std::string& id) {
        const ToolInfo tool = ToolController::getToolInfoForLua(id);
        auto cell = TableViewCell::create();
        cell->setContentSize(kRow);
        auto ground = Scale9Sprite::create("list_item_bg.png", {kRow.width, kRow.height - 8});
        ground->setPosition(kRow.width / 2, kRow.height / 2);
        cell->addChild(std::move(ground));
        auto icon = Sprite::create(HostRef::named("CCCommonUtilsForLua").call<std::string>("getIcon", id));
        const Size size = icon->getContentSize();
        icon->setScale(76 / std::max({size.width, size.height, 1.0f}));
        icon->setPosition(54, kRow.height / 2);
        cell->addChild(std::move(icon));
        cell->addChild(line(tool.getName() + "  x" + std::to_string(tool.getCNT()), 23, kTitle, {104, 70}, 300));
        cell->addChild(line(host_.text(tool.des()), 17, kText, {104, 34}, 300));
        const std::string opens = host_.object("ToolController")->data.dictionary("bagOpens").text(id);
        if (!opens.empty() || isUsedAtOnce(tool.type())) {
            auto use = Button::create(host_.text("host_use"), 22, "btn_green", {126, 58});
            use->setName("bag_use_" + id);
            use->setPosition(kRow.width - 80, kRow.height / 2);
            use->addHandler(kTouchUpInside, [this, id, opens](Node*, int) { this->use(id, opens); });
            cell->addChild(std::move(use));
        }
        return cell;
    }

    void use(const std::string& id, const std::string& opens) {
        if (opens.empty()) return ToolController::useTool(id);
        LocalHost& host = host_;
        host.popups().remove(ref(this));
        host.fireEvent(opens, Dictionary{{"itemId", id}});
    }

    LocalHost& host_;
    std::vector<std::string> held_;
    NodePtr panel_;
    std::shared_ptr<TableView> list_;
};

}  // namespace

void openBag(LocalHost& host) { host.popups().show(std::make_shared<Bag>(host), false); }
