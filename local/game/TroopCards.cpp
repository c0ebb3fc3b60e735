// `ResourceTroopInfo`: the host's cards of a march's dragon, hero and soldiers.
#include "engine/Fit.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/ArmyController.h"
#include "host/CommonConfig.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"

namespace {

// Turns an entry about a dragon, a hero or soldiers into a small picture card. The entry is first
// reduced to finished strings and only then drawn, so the drawing knows nothing of the kinds of
// entries. The host reaches both steps through `create` of the registered object, which holds a
// reference to the host and must not outlive it.
struct Card {
    std::string picture;
    std::string name;
    std::string detail;
};

std::string field(const std::string& id, const char* name) { return CCCommonUtilsForLua::getPropById(id, name); }

Card cardOf(LocalHost& host, const Dictionary& entry) {
    const std::string type = entry.text("type");
    if (type == "soldier") {
        const std::string army = entry.text("armyId");
        return {ArmyController::getArmyIconById(army), ArmyController::getArmyNameById(army),
                "x" + entry.text("count")};
    }
    if (type == "newGeneral") {
        const std::string hero = entry.text("generalId");
        return {field(hero, "icon") + ".png", host.text(field(hero, "name")), "Lv." + entry.text("level", "1")};
    }
    // Whatever is neither of the two kinds above is taken for a dragon. Its level stands in its
    // own row, its picture and name in the row that `base_id` points to.
    const std::string dragon = entry.text("itemId"), base = field(dragon, "base_id");
    return {field(base, "head_icon") + ".png", host.text(field(base, "name")), "Lv." + field(dragon, "level")};
}

/// Anchored at its bottom left corner.
NodePtr drawn(const Card& card) {
    constexpr Size kCard{240, 140};
    constexpr float kPicture = 96, kFont = 19, kTextWidth = 122;
    auto node = Node::create();
    auto plate = Scale9Sprite::create("row_bg.png");
    plate->setContentSize(kCard);
    plate->setAnchorPoint(0, 0);
    node->addChild(plate);
    auto picture = Sprite::create(card.picture);
    fitInto(*picture, kPicture);
    picture->setPosition(58, kCard.height / 2);
    plate->addChild(picture);
    float y = kCard.height / 2 + 18;
    for (const std::string& text : {card.name, card.detail}) {
        auto label = Label::create(text, kFont);
        label->setAnchorPoint(0, 0.5F);
        label->setPosition(112, y);
        // Long text is only ever shrunk: a width of 244 gets the scale 0.5, a width of 80 keeps 1.
        // The inner maximum prevents a division by zero for an empty text.
        label->setScale(std::min(1.0F, kTextWidth / std::max(1.0F, label->getContentSize().width)));
        plate->addChild(label);
        y -= 36;
    }
    return node;
}

}  // namespace

static void addTroopCards(LocalHost& host) {
    auto cards = std::make_shared<LocalObject>("ResourceTroopInfo");
    cards->offer("create", [&host](const Dictionary& entry) { return drawn(cardOf(host, entry)); });
    host.add(cards);
}

static const LocalPart part(addTroopCards);
