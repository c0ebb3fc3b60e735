// `CCLoadSprite`, particles, skeletons, sounds and waiting markers.
#include <string_view>

#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Effects.h"
#include "engine/Files.h"
#include "engine/Fit.h"
#include "engine/Label.h"
#include "engine/Sound.h"
#include "engine/Sprite.h"
#include "host/KeyValueStore.h"
#include "host/Notifications.h"
#include "host/ResourceType.h"
#include "host/SpriteType.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/PopupStack.h"
#include "local/game/Mails.h"

namespace {

/// A marker that turns over a node until somebody takes it away.
class WaitMarker : public LocalObject {
public:
    explicit WaitMarker(const NodePtr& over) : LocalObject("WaitInterface") {
        offer("remove", [this] { remove(); });
        // With no node to stand on, nothing is drawn and `marker_` stays empty, so `remove()`
        // finds nothing to do. `WaitScreen` relies on this and fills `marker_` itself.
        if (!over) return;
        // On a button it stands below the title.
        constexpr float kButton = 120, kBelow = 21;
        // The dots are placed by the height of the node below: one 64 high gets them at 21, one
        // 200 high at its middle, 100.
        const Size size = over->getContentSize();
        auto marker = Label::create("...", 40);
        marker->setPosition(size.width / 2, size.height < kButton ? kBelow : size.height / 2);
        // One turn takes 0.8 seconds, down to 90 and back to 255, and repeats for as long as the
        // label lives.
        marker->runAction(
            actions::repeatForever(actions::sequence({actions::fadeTo(0.4f, 90), actions::fadeTo(0.4f, 255)})));
        marker->setName("waiting_sign");
        over->addChild(marker, 1000);
        // Only a weak hold: the node below owns the label. If that node goes first, the marker
        // goes with it and a later `remove()` is harmless.
        marker_ = marker;
    }

    void remove() {
        if (const NodePtr marker = marker_.lock()) marker->removeFromParent();
    }

protected:
    // What `remove()` takes away: the dots here, the whole cover in `WaitScreen`.
    std::weak_ptr<Node> marker_;
};

/// The same over the whole window, where nothing can be pressed meanwhile.
class WaitScreen : public WaitMarker {
public:
    // The null keeps the base from drawing its own dots. The cover goes into `marker_` instead, so
    // the inherited `remove()` takes down the cover and the dots on it together.
    explicit WaitScreen(Node& window) : WaitMarker(nullptr) {
        constexpr Color4 kShade{0, 0, 0, 60};
        struct Cover : LayerColor {
            using LayerColor::LayerColor;
            // Claims each touch that reaches the cover, so that it doesn't go on to what lies
            // below. It needs `setTouchEnabled` to be asked at all.
            bool onTouchBegan(float, float) override { return true; }
        };
        auto cover = std::make_shared<Cover>(kShade, Director::getInstance().getWinSize());
        cover->setName("host_wait");
        cover->setTouchEnabled(true);
        window.addChild(cover);
        // Made only for what its constructor does: it hangs the dots on the cover. The object
        // itself ends with this constructor, but the label stays, as the cover owns it.
        const WaitMarker sign(cover);
        marker_ = cover;
    }
};

/// An item's name and description on a small ground.
class Description : public Node {
public:
    Description() {
        constexpr Size kSize{320, 130};
        setContentSize(kSize);
        // Placed by its middle unless the maker changes it, as "StoreMallCellTip" does.
        setAnchorPoint(0.5f, 0.5f);
        auto ground = Scale9Sprite::create("dialog_panel.png", kSize);
        ground->setPosition(kSize.width / 2, kSize.height / 2);
        addChild(ground);
        name_ = addText(24, {kSize.width - 24, 36}, 102);
        text_ = addText(19, {kSize.width - 24, 76}, 44);
    }

    void show(const std::string& name, const std::string& text) {
        name_->setString(name);
        text_->setString(text);
    }
    // Colours the description alone; the name keeps its own colour.
    void paint(Color3 color) { text_->setColor(color); }

private:
    // Call it only after `setContentSize`, since the label is centred by the node's width: 320
    // gives x = 160. The returned pointer is a bare one, good for as long as the label remains a
    // child of this node.
    Label* addText(float fontSize, Size area, float y) {
        auto label = Label::create("", fontSize);
        label->setDimensions(area);
        label->setShrinkToFit(true);
        label->setPosition(getContentSize().width / 2, y);
        addChild(label);
        return label.get();
    }

    Label* name_;
    Label* text_;
};

/// What the king gives his people to make up for a lost battle.
class KingRewards : public PopupBaseView {
public:
    KingRewards() {
        constexpr Size kSize{520, 280};
        // On a window wider than 1000 the view measures 1248 by 672 instead of 520 by 280. Only
        // the panel is scaled, so everything on it is laid out in the unscaled 520 by 280.
        const float scale = Director::getInstance().getWinSize().width > 1000 ? 2.4f : 1;
        init();
        setName("KingRewardPopUpView");
        setContentSize(kSize * scale);
        auto panel = Scale9Sprite::create("dialog_panel.png", kSize);
        // Scaling goes out from the anchor, so with the lower left corner as anchor the enlarged
        // panel covers exactly the view's content size.
        panel->setAnchorPoint(0, 0);
        panel->setScale(scale);
        LocalHost& host = LocalHost::getInstance();
        auto text = Label::create(host.text("king_rewards"), 26);
        text->setDimensions({kSize.width - 80, 120});
        text->setPosition(kSize.width / 2, 180);
        panel->addChild(text);
        auto take = Button::create(host.text("king_rewards_take"), 24, "btn_green", {210, 64});
        take->setPosition(kSize.width / 2, 68);
        // The local button hides the method of the same name, hence the `this->` in the handler.
        take->addHandler(
            kTouchUpInside, [this](Node*, int) { this->take(); }, "onTakeClick");
        panel->addChild(take);
        addChild(panel);
    }

private:
    void take() {
        LocalHost& host = LocalHost::getInstance();
        // Set to zero before the notification goes out, so that whoever reads the count on hearing
        // it finds nothing left to take.
        host.object("GlobalData")->data.set("KingCompensateCount", 0);
        // The popup stack may have been the last to hold this view. What follows therefore uses
        // only `host` and the constants, and no member.
        host.popups().remove(ref<Node>(this));
        host.postNotification(MSG_BATTLE_COMPENSATE);
        giveByLetter(host, host.text("king_rewards_got"), {resourceReward(R_GOLD, 100), itemReward("200203", 2)});
    }
};

/// An entry of the main screen that the host draws.
NodePtr entry(std::string_view picture) {
    // The box fixes the size and anchor a caller works with, whatever the picture measures; the
    // picture is fitted in and centred at 40, 40.
    auto box = Node::create();
    box->setContentSize(80, 80);
    box->setAnchorPoint(0.5f, 0.5f);
    auto sprite = Sprite::create(picture);
    fitInto(*sprite, 80);
    sprite->setPosition(40, 40);
    box->addChild(sprite);
    return box;
}

void addTexts(LocalHost& host) {
    auto descriptions = std::make_shared<LocalObject>("CommonItemDescNode");
    // The caller keeps the node and passes it back to the two functions below, so the registered
    // object has no state of its own and many descriptions can be open at once.
    descriptions->offer("create", [](const std::string& name, const std::string& text) {
        auto node = std::make_shared<Description>();
        node->show(name, text);
        return node;
    });
    descriptions->offer("setItemNameAndContent",
                        [](const std::shared_ptr<Description>& node, const std::string& name, const std::string& text) {
                            if (node) node->show(name, text);
                        });
    // Each part should be 0 to 255: the cast keeps only the low eight bits, so 256 would come out
    // as 0.
    descriptions->offer("setContentColor", [](const std::shared_ptr<Description>& node, int red, int green, int blue) {
        if (node)
            node->paint(
                {static_cast<std::uint8_t>(red), static_cast<std::uint8_t>(green), static_cast<std::uint8_t>(blue)});
    });
    host.add(descriptions);

    auto packTips = std::make_shared<LocalObject>("StoreMallCellTip");
    // The description comes first here and the name second, the reverse of "CommonItemDescNode".
    packTips->offer("create", [](const std::string& para, const std::string& name) {
        auto node = std::make_shared<Description>();
        node->show(name, para);
        node->setAnchorPoint(0, 0);
        if (Director::getInstance().getWinSize().width > 1000) node->setScale(2.4f);
        return node;
    });
    host.add(packTips);

    auto rolling = std::make_shared<LocalObject>("RollingText");
    rolling->offer("createForLua", [](const Array& texts, float width, int red, int green, int blue) {
        std::string line;
        // The gap is put before a text only if the line already has something in it. "a" and "b"
        // are joined by one gap, an empty first text adds none, and an empty one in the middle
        // leaves two gaps in a row.
        for (const Value& text : texts) line += (line.empty() ? "" : "      ") + text.text();
        constexpr float kFontSize = 20;
        auto node = Marquee::create(line, kFontSize, {width, kFontSize + 8});
        node->setColor(
            {static_cast<std::uint8_t>(red), static_cast<std::uint8_t>(green), static_cast<std::uint8_t>(blue)});
        return node;
    });
    host.add(rolling);
}

void addPictures(LocalHost& host) {
    // Downloads are there at once.
    auto downloaded = std::make_shared<LocalObject>("ZKDDNodeBase");
    downloaded->offer("createDDNode", [](const std::string&, const Dictionary& look) {
        return Sprite::create(look.text("imageName"));
    });
    downloaded->offer("IsDownOk", [](const std::string&) { return true; });
    host.add(downloaded);

    auto kingRewards = std::make_shared<LocalObject>("KingRewardPopUpView");
    kingRewards->offer("create", [] { return std::make_shared<KingRewards>(); });
    host.add(kingRewards);

    auto packs = std::make_shared<LocalObject>("ActivityBox");
    packs->offer("create", [](int kind) { return entry(kind == 0 ? "icon_gift_packs.png" : "icon_lucky_day.png"); });
    host.add(packs);
    auto events = std::make_shared<LocalObject>("ActivityBox_v2");
    events->offer("create", [] {
        const NodePtr panel = entry("icon_events.png");
        panel->setAnchorPoint(0.5f, 0);
        return panel;
    });
    host.add(events);

    auto heads = std::make_shared<LocalObject>("HFHeadImgNode");
    // Every call gives a new loader. It bears the same name as the object that makes it but isn't
    // added to the host.
    heads->offer("create", [] {
        // Uploaded pictures lie on the game's servers: the built-in one stays.
        auto loader = std::make_shared<LocalObject>("HFHeadImgNode");
        loader->order("initHeadImgUrl2", [] {});
        return loader;
    });
    host.add(heads);
}

void addSprites(LocalHost& host) {
    auto sprites = std::make_shared<LocalObject>("CCLoadSprite");
    // The host has every frame; what has no art here is drawn as a quiet shape.
    sprites->offer("createSprite", [](const std::string& name, int type) {
        // A head asked for by a bare name gets the prefix: "5" becomes "head_icon_5". A name that
        // starts with "head_", or that the frame cache knows, is used as it is.
        const bool isUnnamedHead = type == CCLoadSpriteType_HEAD_ICON && !name.starts_with("head_") &&
                                   !SpriteFrameCache::getInstance().has(name);
        return name.empty() ? nullptr : Sprite::create(isUnnamedHead ? "head_icon_" + name : name);
    });
    sprites->offer("createScale9Sprite",
                   [](const std::string& name) { return name.empty() ? nullptr : Scale9Sprite::create(name); });
    // The name itself stands for the loaded resource; an empty name gives an empty value.
    sprites->offer("loadResource", [](const std::string& name) { return name.empty() ? Value() : Value(name); });
    // Any art has its stand-in; but what a single event or an advert shows is downloaded with it.
    sprites->offer("getSF", [](const std::string& name) {
        const bool isDownloaded = name.ends_with("_head_new.png") || name.ends_with("_ad1_new.png") ||
                                  name.ends_with("_pic.png") || name.starts_with("newMonthCardBg") ||
                                  name.starts_with("quickEquipSetting") || name.find("_view_v4.") != std::string::npos;
        // The condition before the `?` is the whole "or". A name like "x_pic.png" gives an empty
        // value until a sheet with that frame is in the cache, while "x.png" gives its name back
        // at once.
        return name.empty() || (isDownloaded && !SpriteFrameCache::getInstance().has(name)) ? Value() : Value(name);
    });
    // The packs that come with this client lie beside its other art.
    sprites->order("loadDynamicResourceByName", [sprites = sprites.get()](const std::string& pack) {
        const auto name = files::safeName(pack);
        const std::string sheet = files::dataPath() + "/art/" + name.value_or("") + ".json";
        // Frames added here also change what "getSF" and "createSprite" answer, as both ask the
        // same cache. Without a usable name the path built above is never looked at.
        if (name && files::exists(sheet)) SpriteFrameCache::getInstance().addSheet(sheet);
        // The answer comes from the object's data, not from whether a sheet was found. A plain
        // value holds for all packs. In a dictionary the pack's own entry counts, else "*": with
        // "a" as 1 and "*" as 0, "a" gives 1 and "b" gives 0.
        const Value present = sprites->data["loadDynamicResourceByName"];
        if (!present.isDictionary()) return present;
        return present.dictionary()[present.dictionary().has(pack) ? pack : "*"];
    });
    host.add(sprites);
}

void addEffects(LocalHost& host) {
    auto particles = std::make_shared<LocalObject>("ParticleController");
    for (const char* make : {"createParticle", "createParticleForLua"}) {
        particles->offer(make, [](const std::string& name) { return Particle::create(name); });
    }
    // A plain node is enough as a batch: it only has to hold the particles put on it.
    particles->offer("createParticleBatch", [] { return Node::create(); });
    host.add(particles);

    auto skeletons = std::make_shared<LocalObject>("ZKSkeletonAnimation");
    skeletons->offer("create", [](const std::string& data, const std::string& atlas) {
        return SkeletonAnimation::create(data, atlas);
    });
    host.add(skeletons);

    auto sounds = std::make_shared<LocalObject>("SoundController");
    // The function is kept by the object it returns, so it captures a bare pointer. A shared one
    // would make the object hold itself and never be freed.
    sounds->offer("sharedSound", [sounds = sounds.get()] { return ref(sounds); });
    sounds->order("playEffects", [](const std::string& name) {
        // The setting is read at each sound, so a change counts from the next one on. Effects are
        // on until something has been stored.
        if (KeyValueStore::boolean("isEffectOn", true)) sound::play(name);
    });
    // None lasts long enough to be stopped.
    sounds->order("stopAllEffects", [] {});
    host.add(sounds);
}

void addWaitingSigns(LocalHost& host) {
    auto game = std::make_shared<LocalObject>("GameController");
    // The caller gets this marker and must take it away with its "remove". It isn't kept in the
    // slot below, so "removeWaitInterface" leaves it alone.
    game->order("showWaitInterface1", [](const NodePtr& over) { return std::make_shared<WaitMarker>(over); });
    // One slot shared by the functions below, which outlive this call. The outer pointer makes
    // every copy of them see the same marker.
    const auto marker = std::make_shared<std::shared_ptr<WaitMarker>>();
    // The slot is emptied before the marker is removed, so a second call finds nothing and does
    // nothing.
    const auto clear = [marker] {
        if (*marker) std::exchange(*marker, nullptr)->remove();
    };
    game->order("showWaitInterface", [&host, marker, clear](const NodePtr& over) {
        // Keeps at most one marker in the slot. Overwriting the old one wouldn't take its dots or
        // cover off the screen, as a marker leaves only through `remove()`.
        clear();
        if (over) *marker = std::make_shared<WaitMarker>(over);
        else *marker = std::make_shared<WaitScreen>(*host.hintLayer());
    });
    game->order("removeWaitInterface", clear);
    game->offer("IsQuitGame", [] { return false; });
    host.add(game);
}

}  // namespace

static void addDisplay(LocalHost& host) {
    for (const auto add : {addTexts, addPictures, addSprites, addEffects, addWaitingSigns}) add(host);

    // Where the main screen shows the resources: what is won flies there.
    constexpr float kApart = 130;
    // Half a step in, so each node stands in the middle of its column: x is 65, 195, 325 and 455,
    // all 40 below the top edge.
    float place = kApart / 2;
    for (const char* icon : {"m_woodIcon", "m_foodIcon", "m_ironIcon", "m_stoneIcon"}) {
        auto node = Node::create();
        node->setPosition(place, Director::getInstance().getWinSize().height - 40);
        place += kApart;
        // The nodes are added to no parent; the data entry holds them, and they serve only as
        // positions.
        host.object("UIComponent")->data.set(icon, node);
    }
}

// Built during static initialisation, which is how `addDisplay` gets handed over without a call by
// name.
static const LocalPart part(addDisplay);
