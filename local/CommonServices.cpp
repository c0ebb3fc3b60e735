// `LuaController` and `CCCommonUtilsForLua`.
#include <algorithm>
#include <cmath>

#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/Json.h"
#include "local/Journal.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Objects.h"
#include "local/Tables.h"
#include "local/server/GameServer.h"

namespace {

/// "2:05:09", with the days in front once there are any.
std::string duration(int seconds) {
    seconds = std::max(0, seconds);
    char text[40];
    const int days = seconds / 86400;
    const int hours = seconds / 3600 % 24, minutes = seconds / 60 % 60;
    if (days > 0) std::snprintf(text, sizeof text, "%dd %02d:%02d:%02d", days, hours, minutes, seconds % 60);
    else std::snprintf(text, sizeof text, "%02d:%02d:%02d", hours, minutes, seconds % 60);
    return text;
}

std::string asFrame(const std::string& picture) {
    return picture.empty() || picture.find('.') != std::string::npos ? picture : picture + ".png";
}

/// Where a resource stands in the host's records, by its number.
struct Resource {
    int type;
    const char* amount;
    const char* name;
    const char* icon;
};
constexpr Resource kResources[] = {
    {0, "lWood", "resource_wood", "item_wood.png"},          {1, "lStone", "resource_stone", "item_stone.png"},
    {2, "lIron", "resource_iron", "item_iron.png"},          {3, "lFood", "resource_food", "item_food.png"},
    {4, "lMoney", "resource_silver", "item_silver.png"},     {5, "gold", "resource_gold", "item_gold.png"},
    {6, "lChip", "resource_chip", "item_chip.png"},          {7, "lDiamond", "resource_diamond", "item_diamond.png"},
    {8, "longJing", "resource_longjing", "item_longjing.png"}, {9, "yinBi", "resource_yinbi", "item_yinbi.png"},
    {20, "dragonFood", "resource_dragon_food", "item_dragon_food.png"},
    {21, "sandstone", "resource_sandstone", "item_sandstone.png"},
    {22, "carbite", "resource_carbite", "item_carbite.png"}, {23, "marble", "resource_marble", "item_marble.png"},
    {24, "granite", "resource_granite", "item_granite.png"}, {25, "limestone", "resource_limestone", "item_limestone.png"},
    {26, "dragonGold", "resource_dragon_gold", "item_dragon_gold.png"},
};

const Resource* resource(int type) {
    const auto found = std::find_if(std::begin(kResources), std::end(kResources), [&](const Resource& r) { return r.type == type; });
    return found == std::end(kResources) ? nullptr : found;
}

constexpr Color4 kQualities[] = {{112, 118, 130, 255}, {96, 148, 84, 255},  {70, 116, 176, 255}, {136, 84, 170, 255},
                                 {206, 126, 52, 255},  {200, 168, 60, 255}, {180, 60, 60, 255}};

class CommonServices : public LocalObject {
public:
    explicit CommonServices(LocalHost& host) : LocalObject("CCCommonUtilsForLua"), host_(host) {
        offer("getPropById", [this](const std::string& row, const std::string& field) {
            return host_.configuration().field(row, field);
        });
        offer("isFunOpenByKey", [this](const Value& key) {
            const Value open[] = {key};
            return answer("isFunOpenByKey", open).boolean();
        });
        offer("isIosAndroidPad", [] { return Director::getInstance().getWinSize().width > 1000; });
        offer("getLanguage", [] { return std::string("en"); });
        // Arabic, Persian and Hebrew are read from the right.
        offer("isFlip", [this] {
            const std::string language = call("getLanguage", {}).text();
            return language == "ar" || language == "fa" || language == "he";
        });

        offer("flyHint", [this](const std::string&, const std::string& title, const std::string& text) { say(title, text); });
        offer("flyText", [this](const std::string& text) { say("", text); });

        offer("getNameById", &CommonServices::nameOf);
        offer("getIcon", &CommonServices::iconOf);
        offer("getICon", &CommonServices::iconOf);
        offer("getToolBgByColor", [](int color) { return "icon_bg_" + std::to_string(color) + ".png"; });
        offer("getResourceIconByType", [](int type) { return std::string(resource(type) ? resource(type)->icon : ""); });
        offer("getResourceNameByType", [this](int type) { return resource(type) ? host_.text(resource(type)->name) : ""; });
        offer("getCurResourceByType", &CommonServices::amountOf);
        offer("isEnoughResourceByType", [this](int type, double amount) { return amountOf(type) >= amount; });
        offer("timeLeftToCountDown", &duration);
        offer("getEffectValueByNum", [this](const Value& number) {
            const Value numbers[] = {number};
            return answer("getEffectValueByNum", numbers).number();
        });

        offer("setButtonTitle", [](const std::shared_ptr<Button>& button, const std::string& title) {
            if (!button) return;
            for (int state = 0; state < kControlStates; ++state) button->setTitleForState(title, static_cast<ControlState>(state));
        });
        offer("setButtonSprite", [](const std::shared_ptr<Button>& button, const std::string& frame) {
            if (!button) return;
            for (int state = 0; state < kControlStates; ++state) button->setFrameForState(frame, static_cast<ControlState>(state));
        });
        offer("setSpriteGray", [](const std::shared_ptr<Sprite>& sprite, bool gray) { if (sprite) sprite->setGray(gray); });
        offer("setSpriteMaxSize", [](const NodePtr& sprite, float limit, bool force) {
            if (!sprite) return;
            const Size size = sprite->getContentSize();
            const float longest = std::max(size.width, size.height);
            if (longest > 0 && (longest > limit || force)) sprite->setScale(limit / longest);
        });
        offer("makeBatchBG", [](const NodePtr& node) {
            if (node) node->addChild(LayerColor::create({30, 33, 45, 255}), -1);
        });
        offer("createGoodsIcon", &CommonServices::drawIcon);
    }

private:
    void say(const std::string& title, const std::string& text) { host_.hint(host_.text(text.empty() ? title : text)); }

    std::string nameOf(const std::string& id) {
        const std::string name = host_.configuration().field(id, "name");
        return name.empty() ? id : host_.text(name);
    }

    std::string iconOf(const std::string& id) {
        const std::string icon = host_.configuration().field(id, "icon");
        return icon.empty() ? "item_" + id + ".png" : asFrame(icon);
    }

    double amountOf(int type) {
        const Resource* known = resource(type);
        if (!known) return 0;
        const auto player = host_.object("GlobalData");
        if (type == 5) return player->data.dictionary("playerInfo").number("gold");
        const Dictionary held = player->data.dictionary("resourceInfo");
        return held.number(known->amount) + held.number(std::string(known->amount) + "_bind");
    }

    void drawIcon(const std::string& id, const NodePtr& parent, const Array& size, const std::shared_ptr<Label>& count,
                  const std::shared_ptr<Label>& name, const std::shared_ptr<Label>& description) {
        Configuration& rows = host_.configuration();
        if (count) {
            const HostRef tool = HostRef::named("ToolController").call<HostRef>("getToolInfoByIdForLua", id);
            count->setString(tool.call<int>("getCNT"));
        }
        if (name) name->setString(nameOf(id));
        if (description) description->setString(host_.text(rows.field(id, "description")));
        if (!parent) return;
        const Size area{static_cast<float>(size[0].number(80)), static_cast<float>(size[1].number(80))};
        int color = 0;
        if (const Value quality = rows.field(id, "color"); quality) color = quality.integer();
        auto ground = LayerColor::create(kQualities[std::clamp(color, 0, 6)], area);
        ground->setPosition(-area.width / 2, -area.height / 2);
        auto picture = Sprite::create(iconOf(id));
        const Size natural = picture->getContentSize();
        const float longest = std::max({natural.width, natural.height, 1.0f});
        picture->setScale(std::min(area.width, area.height) * 0.86f / longest);
        picture->setPosition(area.width / 2, area.height / 2);
        ground->addChild(picture);
        parent->addChild(ground);
    }

    LocalHost& host_;
};

class FeatureDoor : public LocalObject {
public:
    explicit FeatureDoor(LocalHost& host) : LocalObject("LuaController"), host_(host) {
        offer("sendCMD", [this](const std::string& name, const Dictionary& params) {
            Journal::getInstance().command(name, params);
            host_.server().send(name, params);
        });
        for (const char* name : {"getLang", "getLang1", "getLang2", "getLang3", "getLang4", "getLang5"}) {
            add(name, Kind::LookUp, [this](std::span<const Value> arguments) -> Value {
                if (arguments.empty()) return "";
                return host_.texts().get(arguments[0].text(), arguments.subspan(1));
            });
        }
        offer("getSECLang", &duration);
        offer("getWorldTime", [this] { return host_.worldTime(); });
        offer("getTimeStamp", [this] { return host_.worldTime(); });
        offer("flyHint", [this](const std::string&, const std::string& title, const std::string& text) {
            host_.hint(host_.text(text.empty() ? title : text));
        });
        order("openPopViewInLua", [this](const Dictionary& screen) { hostScreen(screen.text("name")); });
        order("openBagView", [this](int) { hostScreen("StoreView"); });
        order("showFAQ", [this](const Value&) { hostScreen("FAQ"); });
        order("gotoWorldTile", [this](const Value&) { hostScreen("WorldMapView"); });
        offer("addItemIcon", [](const std::string&) {});
    }

private:
    /// The host's own screens are not part of the client: a note says which one would be open.
    void hostScreen(const std::string& name) {
        auto note = Label::create("[" + name + "]", 20);
        note->setColor({170, 176, 190});
        note->setPosition(Director::getInstance().getWinSize().width / 2, 40);
        note->runAction(actions::sequence({actions::delay(2), actions::fadeOut(0.5f), actions::removeSelf()}));
        host_.sceneLayer()->getParent()->addChild(note, 100);
    }

    LocalHost& host_;
};

}  // namespace

void addCommonServices(LocalHost& host) {
    host.add(std::make_shared<FeatureDoor>(host));
    host.add(std::make_shared<CommonServices>(host));

    auto tables = std::make_shared<LocalObject>("DBXMLManager");
    tables->offer("getGroupByKey", [&host](const std::string& name) { return host.configuration().group(name); });
    auto database = std::make_shared<LocalObject>("LocalController");
    database->offer("DBXMLManager", [tables] { return tables; });
    host.add(tables);
    host.add(database);
}
