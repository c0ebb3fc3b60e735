// What every feature asks of the host: `LuaController`, `CCCommonUtilsForLua`, and small objects for lights, help and tables.
#include <algorithm>
#include <array>
#include <cctype>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <ctime>

#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Effects.h"
#include "engine/Files.h"
#include "engine/Fit.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/BuildingType.h"
#include "host/CCLoadSprite.h"
#include "host/KeyValueStore.h"
#include "host/PlayerInfo.h"
#include "host/QueueType.h"
#include "host/SceneId.h"
#include "host/SetAccountView.h"
#include "local/Dialogs.h"
#include "local/GameServer.h"
#include "local/HostScreens.h"
#include "local/Journal.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/PopupStack.h"
#include "local/Resources.h"
#include "local/Tables.h"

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

constexpr int kIconTag = 99;
/// Who draws a ground of his own hides that of the icon, by this tag.
constexpr int kIconGroundTag = 100;

/// For a button of that size.
NodePtr lightOf(Size size) {
    constexpr std::uint8_t kFaint = 60;
    auto light = Scale9Sprite::create("scale9ColorFrame.png", size);
    light->setOpacity(kFaint);
    return light;
}

class CommonServices : public LocalObject {
public:
    explicit CommonServices(LocalHost& host) : LocalObject("CCCommonUtilsForLua"), host_(host) {
        offerDevice();
        offerDatesAndTexts();
        offerHints();
        offerPrices();
        offerItems();
        offerNodes();
    }

private:
    void offerDevice() {
        offer("getPropById", [this](const std::string& row, const std::string& field) {
            return host_.configuration().field(row, field);
        });
        offer("isFunOpenByKey", [this](const Value& key) {
            const Value open[] = {key};
            return answer("isFunOpenByKey", open).boolean();
        });
        offer("isIosAndroidPad", [] { return Director::getInstance().getWinSize().width > 1000; });
        offer("getLanguage", [] { return std::string("en"); });
        offer("isIOS", [] { return false; });
        offer("getLocalTime", [this] { return host_.worldTime() * 1000; });
        order("setHardExitEnabled", [this](bool enabled) { host_.popups().backKeyWorks = enabled; });
        // Arabic, Persian and Hebrew are read from the right.
        offer("isFlip", [this] {
            const std::string language = call("getLanguage", {}).text();
            return language == "ar" || language == "fa" || language == "he";
        });
        offer("isPropOnById", [this](const std::string& id) {
            return !host_.configuration().row(id).empty() && host_.configuration().field(id, "on") != "0";
        });
        offer("isTmpZipFileExist", [](const std::string& name) {
            const auto safe = files::safeName(name);
            return safe && files::exists(files::writablePath() + "/tmpZR_" + *safe + ".zip");
        });
        offer("getEffectValueByNum", [this](const Value& number) {
            const Value numbers[] = {number};
            if (!holdsNow(number)) return 0.0;
            // A stage of the expedition speeds up all training.
            constexpr int kTraining = 66, kInStage = 896;
            const Value stage[] = {kInStage};
            const double more = host_.hasSampleData() && number.integer() == kTraining
                                    ? call("getEffectValueByNum", stage).number()
                                    : 0;
            return more + answer("getEffectValueByNum", numbers).number() + host_.effectOfFeatures(number.integer());
        });
    }
    void offerDatesAndTexts() {
        // The player here lives by universal time.
        for (const auto& [name, format] :
             {std::pair("timeStampToUTCDate", "%Y-%m-%d %H:%M:%S"), std::pair("timeStampToDate", "%Y-%m-%d %H:%M:%S"),
              std::pair("timeStampToDHM", "%Y-%m-%d %H:%M"), std::pair("timeStampToMD", "%m-%d")})
            offer(name, [format](double seconds) {
                const auto time = static_cast<std::time_t>(seconds);
                std::tm date{};
                char text[32] = "";
                if (gmtime_r(&time, &date)) std::strftime(text, sizeof text, format, &date);
                return std::string(text);
            });
        offer("subStrByUtf8", [](const std::string& text, int from, int count) {
            const auto startsLetter = [](char byte) { return (static_cast<unsigned char>(byte) & 0xC0) != 0x80; };
            std::string part;
            int letter = -1;
            for (const char byte : text) {
                if (startsLetter(byte)) ++letter;
                if (letter >= from && letter < from + count) part += byte;
            }
            return part;
        });
        offer("timeLeftToCountDown", &duration);
        offer("timeStampToYMD", [](double seconds) {
            using namespace std::chrono;
            const year_month_day day{
                floor<days>(sys_seconds(std::chrono::seconds(static_cast<std::int64_t>(seconds))))};
            std::array<char, 32> text{};
            std::snprintf(text.data(), text.size(), "%04d-%02u-%02u", int{day.year()}, unsigned{day.month()},
                          unsigned{day.day()});
            return std::string(text.data());
        });
        offer("timeStampToHour", [](double seconds) {
            const int minutes = static_cast<int>(std::fmod(seconds, 86400) / 60);
            std::array<char, 32> text{};
            std::snprintf(text.data(), text.size(), "%02d:%02d", minutes / 60, minutes % 60);
            return std::string(text.data());
        });
    }
    void offerHints() {
        offer("flyHint",
              [this](const std::string&, const std::string& title, const std::string& text) { say(title, text); });
        offer("flyText", [this](const std::string& text) { say("", text); });
        order("flyUiResText", [](const std::string& text, const NodePtr& from, const Array& offset, const Array& color,
                                 int, float font) {
            constexpr float kSeconds = 1.2f, kRise = 60;
            constexpr int kOnTop = 20;
            if (!from) return;
            const auto part = [&](std::size_t i) { return static_cast<std::uint8_t>(color[i].integer()); };
            const auto label = Label::create(text, font);
            label->setColor({part(0), part(1), part(2)});
            label->enableOutline({42, 27, 18, 255}, 2);
            label->setPosition(static_cast<float>(offset[0].number()), static_cast<float>(offset[1].number()));
            label->runAction(
                actions::sequence({actions::spawn({actions::moveBy(kSeconds, {0, kRise}), actions::fadeOut(kSeconds)}),
                                   actions::removeSelf()}));
            from->addChild(label, kOnTop);
        });
        offer("flyHintWithDefault",
              [this](const std::string&, const std::string& title, const std::string& text) { say(title, text); });
    }
    void offerPrices() {
        // A gold piece for each minute, and for each thousand of a resource.
        offer("getGoldByTime", [](double seconds) { return std::ceil(std::max(0.0, seconds) / 60); });
        offer("getMGoldByTime", [](double seconds) { return std::ceil(std::max(0.0, seconds) / 45); });
        offer("getQueueTypeByBuildType", [](int building) {
            return building == FUN_BUILD_NEWARMY        ? int{TYPE_NEWARMY}
                   : building == FUN_BUILD_NEWARMY_CURE ? int{TYPE_NEWARMY_CURE}
                                                        : -1;
        });
        const auto network = [] { return HostRef::named("FBUtiliesInLua"); };
        offer("fbIsLogin", [network] { return network().call<bool>("fbIsLogin"); });
        order("fbLogin", [network] { network().call("fbLogin"); });
        order("fbPublishFeedDialog",
              [network](const std::string& name) { network().call("fbPublishFeedDialog", name); });
        order("facebookPostMethod", [] { return false; });
        offer("getResGlodByType", [](int, double amount) { return std::ceil(std::max(0.0, amount) / 1000); });
        offer("getGoldBuyItem",
              [this](const std::string& id) { return Value(host_.configuration().field(id, "price")).integer(); });
    }
    void offerItems() {
        offer("getCountryIconByName", [](const std::string& country) { return country + ".png"; });
        offer("getNameById", &CommonServices::nameOf);
        offer("getIcon", &CommonServices::iconOf);
        offer("getICon", &CommonServices::iconOf);
        offer("getToolCircleBgByColor", [](int color) { return "icon_circle_bg_" + std::to_string(color) + ".png"; });
        offer("getColorName", [this](int color) { return host_.text("forge_color_" + std::to_string(color)); });
        offer("getToolBgByColor", [](int color) { return "icon_bg_" + std::to_string(color) + ".png"; });
        offer("getToolKuangByColor", [](int color) {
            constexpr std::array kColors{"bai", "lv", "lan", "zi", "cheng", "jin"};
            const auto at = static_cast<std::size_t>(std::clamp(color, 0, static_cast<int>(kColors.size()) - 1));
            return "icon_kuang_" + std::string(kColors[at]) + ".png";
        });
        for (const char* name : {"getResourceIconByType", "getResourceIconByTypeNew"})
            offer(name, [](int type) { return std::string(resourceKind(type) ? resourceKind(type)->icon : ""); });
        offer("getResourceNameByType",
              [this](int type) { return resourceKind(type) ? host_.text(resourceKind(type)->name) : ""; });
        offer("getCurResourceByType", [this](int type) { return resourceAmount(host_, type); });
        offer("isEnoughResourceByType",
              [this](int type, double amount) { return resourceAmount(host_, type) >= amount; });
        offer("createGoodsIcon", &CommonServices::drawIcon);
    }
    void offerNodes() {
        offer("setButtonTitle", [](const std::shared_ptr<Button>& button, const std::string& title) {
            if (!button) return;
            for (int state = 0; state < kControlStates; ++state)
                button->setTitleForState(title, static_cast<ControlState>(state));
        });
        offer("setButtonSprite", [](const std::shared_ptr<Button>& button, const std::string& frame) {
            if (!button) return;
            for (int state = 0; state < kControlStates; ++state)
                button->setFrameForState(frame, static_cast<ControlState>(state));
        });
        offer("setSpriteGray", [](const NodePtr& picture, bool gray) {
            if (auto* sprite = dynamic_cast<Sprite*>(picture.get())) sprite->setGray(gray);
            if (auto* frame = dynamic_cast<Scale9Sprite*>(picture.get())) frame->setGray(gray);
        });
        offer("getRomanSprite", [](int number) { return Sprite::create("Roman_" + std::to_string(number) + ".png"); });
        offer("setSpriteMaxSize", [](const NodePtr& sprite, float limit, bool force) {
            if (!sprite) return;
            const Size size = sprite->getContentSize();
            const float longest = std::max(size.width, size.height);
            if (longest > limit || force) fitInto(*sprite, limit);
        });
        offer("makeBatchBG", [](const NodePtr& node, const Array& area, const Array& anchor) {
            if (!node) return;
            constexpr float kCrestHeight = 0.27f;
            const Size size{static_cast<float>(area[0].number()), static_cast<float>(area[1].number())};
            auto ground = Scale9Sprite::create("page_bg.png", size);
            ground->setAnchorPoint(static_cast<float>(anchor[0].number()), static_cast<float>(anchor[1].number()));
            node->addChild(ground);
            auto crest = Sprite::create("page_crest.png");
            crest->setPosition(size.width / 2, size.height * kCrestHeight);
            ground->addChild(crest);
        });
    }

    /// Some effects hold only at certain times and places, which the feature layer knows.
    bool holdsNow(const Value& effect) const {
        const Array conditional = host_.object("GlobalData")->data.array("allFunCorrelationEffNum");
        const int number = effect.integer();
        // A buff of the whole kingdom has its end under its own number.
        const double end = host_.object("GlobalData")->data.dictionary("getEndTimeByStatus").number(effect.text());
        if (end > 0 && end <= host_.worldTime()) return false;
        if (std::none_of(conditional.begin(), conditional.end(),
                         [&](const Value& each) { return each.integer() == number; }))
            return true;
        const Dictionary question{{"num", number}};
        host_.fireEvent("isSpeEffNumConditionOk", question);
        return question.text("ret") == "1";
    }

    void say(const std::string& title, const std::string& text) { host_.hint(host_.text(text.empty() ? title : text)); }

    std::string nameOf(const std::string& id) {
        const std::string name = host_.configuration().field(id, "name");
        if (name.empty()) return id;
        // Some names hold a number, such as "{0} wood".
        return host_.text(name, grouped(host_.configuration().field(id, "para")));
    }

    /// "10000" as "10,000".
    static std::string grouped(std::string number) {
        if (number.find_first_not_of("0123456789") != std::string::npos) return number;
        for (std::size_t at = number.size(); at > 3;) number.insert(at -= 3, ",");
        return number;
    }

    std::string iconOf(const std::string& id) {
        const std::string icon = host_.configuration().field(id, "icon");
        return icon.empty() ? "item_" + id + ".png" : asFrame(icon);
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
        const Size room = parent->getContentSize();
        const auto place = [&](const NodePtr& node, int tag) {
            // A row that is filled again shows its new item only.
            parent->removeChildByTag(tag);
            node->setPosition((room.width - area.width) / 2, (room.height - area.height) / 2);
            parent->addChild(node, 0, tag);
        };
        // Of its quality, as below resources and equipment.
        constexpr int kQualities = 6;
        auto ground = Sprite::create("icon_bg_" + std::to_string(std::clamp(color, 0, kQualities - 1)) + ".png");
        ground->setAnchorPoint(0, 0);
        ground->setScaleX(area.width / ground->getContentSize().width);
        ground->setScaleY(area.height / ground->getContentSize().height);
        place(ground, kIconGroundTag);
        auto picture = Sprite::create(iconOf(id));
        fitInto(*picture, std::min(area.width, area.height) * 0.8f);
        place(picture, kIconTag);
        picture->setPosition(room.width / 2, room.height / 2);
    }

    LocalHost& host_;
};

class FeatureDoor : public LocalObject {
public:
    explicit FeatureDoor(LocalHost& host) : LocalObject("LuaController"), host_(host) {
        offerRequestsAndTexts();
        offerScreens();
        offerNodes();
    }

private:
    void offerRequestsAndTexts() {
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
        offer("flyHint", [this](const std::string&, const std::string& title, const std::string& text) {
            host_.hint(host_.text(text.empty() ? title : text));
        });
        offer("getDollarString", [this](const std::string& dollar, const std::string& product) {
            return "$" + (dollar.empty() ? priceOf(product) : dollar);
        });
        // Pictures and control marks are no letters.
        offer("luaCorrectUtfBytesName", [](const std::string& name) {
            return std::none_of(name.begin(), name.end(), [](char letter) {
                const auto byte = static_cast<unsigned char>(letter);
                return byte < 0x20 || byte == 0x7F || byte >= 0xF0;
            });
        });
        offer("encodeUrl", [](const std::string& address) {
            constexpr std::string_view kAllowed = "-._~:/?#[]@!$&'()*+,;=%";
            constexpr std::string_view kDigits = "0123456789ABCDEF";
            std::string encoded;
            for (const char letter : address) {
                const auto byte = static_cast<unsigned char>(letter);
                const bool isPlain = byte < 0x80 && std::isalnum(byte);
                if (isPlain || kAllowed.find(letter) != kAllowed.npos) encoded += letter;
                else (encoded += '%') += {kDigits[byte / 16], kDigits[byte % 16]};
            }
            return encoded;
        });
    }
    void offerScreens() {
        order("openPopViewInLua", [this](const Dictionary& screen) { openScreen(screen); });
        offer("getSaleViewContainer", &FeatureDoor::saleScreen);
        order("showBindGuide", &SetAccountView::show);
        order("removeAllPopup", [this] { host_.popups().removeAll(false); });
        offer("buySeveral", &FeatureDoor::buySeveral);
        order("showFAQ", [this](const Value& page) { showHelp(host_, page.text()); });
        order("gotoWorldTile", [](int index) {
            HostRef::named("SceneController").call("gotoScene", SCENE_ID_WORLD, false, true, index);
        });
    }
    void offerNodes() {
        order("addButtonLight", [](const NodePtr& button) {
            const Size size = button->getContentSize();
            const auto light = lightOf(size);
            light->setPosition(size.width / 2, size.height / 2);
            button->addChild(light);
        });
        offer("createActivityAdCellByActMain", [](const HostRef& event) {
            const auto picture = CCLoadSprite::createSprite(event.get<std::string>("Advertise_pic") + ".png");
            const NodePtr advert = Node::create();
            if (!picture) return advert;
            picture->setAnchorPoint(0, 0);
            advert->addChild(picture);
            return advert;
        });
        offer("addItemIcon", [](const NodePtr& node, const Value& id, const std::shared_ptr<Label>& name) {
            HostRef::named("CCCommonUtilsForLua").call("createGoodsIcon", id, node, Array{80, 80}, Value(), name);
        });
        offer("addSkeletonAnimation", [](const NodePtr& node, const std::string& file, const std::string& atlas,
                                         const std::string& animation, const Value& scale) {
            if (!node) return;
            auto skeleton = SkeletonAnimation::create(file, atlas);
            skeleton->setAnimation(0, animation, true);
            skeleton->setScale(static_cast<float>(scale.number(1)));
            node->addChild(skeleton);
        });
        offer("createParticleForLua", [](const std::string& path) { return Particle::create(path); });
        // There is no city scene beside the main screen.
        offer("getImperialTouchLayer", [] { return Value(); });
    }

    /// `screens` says what each name opens. The host has a card for one that nobody draws.
    void openScreen(const Dictionary& screen) {
        const std::string name = screen.text("name");
        if (name == "ToolNumSelectView" && choose(screen)) return;
        const Dictionary row = data.dictionary("screens").dictionary(name);
        if (row.empty() || !openRow(row, screen)) showHostScreen(host_, name);
    }
    /// A player gets to choose; a played session reads that the picker was opened, and goes on.
    bool choose(const Dictionary& screen) const {
        const Value item = screen["itemId"];
        const std::string from = screen.text("opFrom");
        if (from == "21" || from == "22")
            HostRef::named("KnightTitleController").call("chooseBadges", item, from == "21");
        else if (from == "23" && host_.hasSampleData()) HostRef::named("GeneralManager").call("chooseFlowers", item);
        else if (from != "23" && host_.isAnimated()) HostRef::named("ToolController").call("chooseCount", item);
        else return false;
        return true;
    }
    /// The feature layer draws it: its event, and what each entry of the event's data is called here. Or an operation of
    /// the host shows it, and answers false when there is nothing to show.
    bool openRow(const Dictionary& row, const Dictionary& screen) const {
        if (row.has("call"))
            return HostRef::named(row.text("object", "LuaController")).call(row.text("call"), screen).boolean(true);
        Dictionary given;
        for (const auto& [name, source] : row.dictionary("data")) given.set(name, screen[source.text()]);
        for (const auto& [name, value] : row.dictionary("with")) given.set(name, value);
        host_.fireEvent(row.text("event"), given, row.text("key"));
        return true;
    }

    /// In dollars, as the store has it.
    std::string priceOf(const std::string& product) const {
        for (const Dictionary& pack : host_.object("LiBaoController")->data.array("packs").records()) {
            if (pack.text("product_id") == product) return pack.text("dollar");
        }
        return {};
    }
    /// As many as the player chooses; he is offered what he lacks.
    void buySeveral(const Dictionary& screen) {
        const std::string item = screen.text("itemId");
        constexpr int kMost = 100;
        const double price = Value(host_.configuration().field(item, "price")).number();
        const int affordable = price > 0 ? static_cast<int>(host_.player().gold() / price) : 0;
        if (affordable < 1) return host_.dialogs().showNotEnoughGold();
        host_.dialogs().askCount(item, host_.text("host_buy_several", static_cast<int>(price), screen.integer("value")),
                                 std::min(kMost, affordable),
                                 [item](int count) { HostRef::named("ToolController").call("buyTool", item, count); });
    }

    /// A place over the window for a sale that the feature layer draws. It closes when nothing was put there.
    NodePtr saleScreen() {
        if (const NodePtr open = sale_.lock(); open && open->getParent()) return open;
        /// Some sales have no button to close them: a tap beside one does.
        struct Place : HostScreen {
            bool onTouchBegan(float, float) override { return true; }
            void onTap(float, float) override { closeSelf(); }
        };
        auto screen = std::make_shared<Place>();
        screen->setContentSize(Director::getInstance().getWinSize());
        host_.popups().show(screen, false);
        sale_ = screen;
        host_.answerLater([this] {
            const NodePtr open = sale_.lock();
            if (open && open->getChildren().empty()) host_.popups().remove(open);
        });
        return screen;
    }

    LocalHost& host_;
    std::weak_ptr<Node> sale_;
};

}  // namespace

static void addCommonServices(LocalHost& host) {
    host.add(std::make_shared<FeatureDoor>(host));
    host.add(std::make_shared<CommonServices>(host));

    auto paid = std::make_shared<LocalObject>("GoldExchangeItem");
    paid->offer("create1", [](const Dictionary& fields) { return fields; });
    host.add(paid);
    auto lights = std::make_shared<LocalObject>("ButtonLightEffect");
    lights->offer("create", [](const Array& size, const Array&) {
        return lightOf({static_cast<float>(size[0].number()), static_cast<float>(size[1].number())});
    });
    host.add(lights);

    auto help = std::make_shared<LocalObject>("FaqHelper");
    // Single pages and topics are numbered apart: one number can mean two things.
    help->order("showSingleFAQ", [&host](const Value& page) {
        const std::string single = "single_" + page.text();
        showHelp(host, host.texts().has("host_help_" + single) ? single : page.text());
    });
    help->order("showLoading", [&host](const std::string& step) { showHelp(host, step); });
    host.add(help);

    auto tables = std::make_shared<LocalObject>("DBXMLManager");
    tables->offer("getGroupByKey", [&host](const std::string& name) { return host.configuration().group(name); });
    tables->offer("getObjectByKey", [&host](const std::string& id) { return host.configuration().row(id); });
    auto database = std::make_shared<LocalObject>("LocalController");
    database->order("initLanguage", [&host] {
        host.setDevice({{"language", KeyValueStore::text("preferred-language")}});
    });
    database->offer("getLanguageFileName",
                    [] { return HostRef::named("CCCommonUtilsForLua").call<std::string>("getLanguage"); });
    database->offer("DBXMLManager", [tables] { return tables; });
    host.add(tables);
    host.add(database);
}

static const LocalPart part(addCommonServices);
