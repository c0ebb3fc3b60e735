#include "local/game/PlaceMenu.h"

#include <algorithm>
#include <utility>

#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Fit.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "local/LocalHost.h"

namespace {

constexpr float kButton = 84;
/// Where the buttons stand around the place, by slot.
constexpr Vec2 kAround[] = {{0, 0}, {0, -150}, {-94, -128}, {94, -128}, {-172, -20}, {172, -20}, {0, -262}};

bool isUsed(int slot, int count) {
    if (count == 1) return slot == 1;
    if (count == 2 || count == 4) return slot >= 2 && slot <= count + 1;
    return slot <= count;
}

}  // namespace

PlaceMenu::PlaceMenu() { setName("place_menu"); }

void PlaceMenu::changed() {
    isDirty_ = true;
    if (isRunning()) build();
}

void PlaceMenu::setTitle(std::string_view title) { title_ = title, changed(); }
void PlaceMenu::setTitleColor(Color3 color) { color_ = color, changed(); }
void PlaceMenu::setIcon(std::string_view frame) { icon_ = frame, changed(); }
void PlaceMenu::setDetail(std::string_view detail) { detail_ = detail, changed(); }
void PlaceMenu::setCount(int count) { count_ = std::clamp(count, 0, kSlots), changed(); }

void PlaceMenu::setButton(int slot, std::string_view name) {
    if (slot < 1 || slot > kSlots) return;
    slots_[slot].name = name;
    changed();
}
void PlaceMenu::setPicture(int slot, std::string_view frame) {
    if (slot < 1 || slot > kSlots) return;
    slots_[slot].picture = frame;
    changed();
}
void PlaceMenu::setAction(int slot, std::function<void()> action) {
    if (slot >= 1 && slot <= kSlots) slots_[slot].action = std::move(action);
}

void PlaceMenu::setEntries(const std::vector<Entry>& entries) {
    setCount(static_cast<int>(entries.size()));
    int slot = 0;
    for (const Entry& entry : entries) {
        do ++slot;
        while (slot <= kSlots && !isUsed(slot, count_));
        if (slot <= kSlots)
            slots_[slot] = {LocalHost::getInstance().text(entry.text), entry.picture, entry.action, entry.text};
    }
    changed();
}

void PlaceMenu::build() {
    if (!std::exchange(isDirty_, false)) return;
    removeAllChildren();
    // What lies around it steps back.
    constexpr Vec2 kMiddle{0, -60};
    constexpr float kReach = 1500;
    auto shade = Sprite::create("menu_shade.png");
    shade->setScale(kReach / shade->getContentSize().width);
    shade->setPosition(kMiddle);
    addChild(std::move(shade), -1);
    addTitle();
    for (int slot = 1; slot <= kSlots; ++slot) {
        if (isUsed(slot, count_)) addButton(slot);
    }
}

void PlaceMenu::addTitle() {
    constexpr float kMargin = 16, kAbove = 96, kIcon = 52, kWidest = 400;
    if (title_.empty() && detail_.empty()) return;
    auto title = Label::create(title_, 24);
    title->setColor(color_);
    auto detail = Label::create(detail_, 20);
    for (const auto& label : {title, detail}) {
        if (label->getContentSize().width > kWidest) label->setDimensions({kWidest, 0});
    }
    const float left = kMargin + (icon_.empty() ? 0 : kIcon + kMargin / 2);
    const float textWidth = std::max({title->getContentSize().width, detail->getContentSize().width, 60.0f});
    const float titleHeight = title->getContentSize().height,
                detailHeight = detail_.empty() ? 0 : detail->getContentSize().height + 4;
    const Size size{left + textWidth + kMargin,
                    std::max(titleHeight + detailHeight, icon_.empty() ? 0 : kIcon) + 1.25f * kMargin};
    auto plate = Scale9Sprite::create("place_panel.png", size);
    plate->setAnchorPoint(0.5f, 0);
    plate->setPosition(0, kAbove);
    if (!icon_.empty()) {
        auto icon = Sprite::create(icon_);
        fitInto(*icon, kIcon);
        icon->setPosition(kMargin + kIcon / 2, size.height / 2);
        plate->addChild(std::move(icon));
    }
    const float middle = left + textWidth / 2, top = size.height / 2 + (titleHeight + detailHeight) / 2;
    title->setPosition(middle, top - titleHeight / 2);
    detail->setPosition(middle, top - titleHeight - 4 - (detailHeight - 4) / 2);
    plate->addChild(std::move(title));
    if (!detail_.empty()) plate->addChild(std::move(detail));
    if (star_) addStar(*plate);
    addChild(std::move(plate));
}

void PlaceMenu::addStar(Node& plate) {
    constexpr float kStar = 52;
    auto button = Button::create("", 20, "none", {kStar, kStar});
    button->setBackgroundVisible(false);
    auto icon = Sprite::create(starPicture_);
    fitInto(*icon, kStar);
    icon->setPosition(kStar / 2, kStar / 2);
    button->addChild(std::move(icon));
    button->setName("place_star");
    button->setPosition(plate.getContentSize().width + kStar / 2 + 4, plate.getContentSize().height / 2);
    button->addHandler(kTouchUpInside, [this](Node*, int) {
        if (const auto action = star_) action();
    });
    plate.addChild(std::move(button));
}

void PlaceMenu::addButton(int slot) {
    constexpr float kCaption = 28, kWidest = 116;
    const Slot& look = slots_[slot];
    auto button = Button::create("", 20, "none", {kButton, kButton});
    button->setBackgroundVisible(false);
    button->setName("place_" + (look.id.empty() ? "button" + std::to_string(slot) : look.id));
    button->setPosition(kAround[slot]);
    auto plate = Scale9Sprite::create("slot_bg.png", {kButton, kButton});
    plate->setPosition(kButton / 2, kButton / 2);
    button->addChild(std::move(plate));
    auto icon = Sprite::create(look.picture);
    fitInto(*icon, kButton);
    icon->setPosition(kButton / 2, kButton / 2);
    button->addChild(std::move(icon));
    auto caption = Label::create(look.name, 19);
    caption->setColor(colors::kHeading);
    if (caption->getContentSize().width > kWidest) {
        caption->setDimensions({kWidest, kCaption});
        caption->setShrinkToFit(true);
    }
    auto strip = Scale9Sprite::create("caption_panel.png", {caption->getContentSize().width + 16, kCaption});
    strip->setPosition(kButton / 2, -4);
    caption->setPosition(strip->getContentSize().width / 2, kCaption / 2);
    strip->addChild(std::move(caption));
    button->addChild(std::move(strip));
    // The action may close the menu.
    button->addHandler(kTouchUpInside, [this, slot](Node*, int) {
        if (const auto action = slots_[slot].action) action();
    });
    addChild(std::move(button));
}
