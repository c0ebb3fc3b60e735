/*
 * Makes the rows of reports, for rewards and for troops. Both create methods only work out a
 * picture, a name and an amount and leave the layout to fill, so a change there alters both kinds
 * of row. They hold no state after creation.
 */
#include "game/Mail/ExploreCells.h"

#include "CommonLib/Format.h"
#include "CommonLib/Screens.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/ArmyController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/ResourceType.h"
#include "host/RewardController.h"

namespace {

const ScreenRows screens{
    {"ExploreRewardCell", creates<&ExploreRewardCell::create>, {R_GOODS, 3, "200021"}, Shown::Node},
    {"ExploreLoseCell", creates<&ExploreLoseCell::create>, {"107000", 1200, true}, Shown::Node},
};

constexpr float kWidth = 640, kHeight = 50;

void addLabel(Node& row, const std::string& text, float x, float anchor, std::string_view name) {
    constexpr float kFont = 22;
    auto label = Label::create(text, kFont, "Helvetica");
    label->setAnchorPoint(anchor, 0.5F);
    label->setPosition(x, kHeight / 2);
    label->setColor(colors::kInk);
    label->setName(name);
    row.addChild(label);
}

void fill(Node& row, const std::string& picture, const std::string& name, const std::string& amount) {
    constexpr float kPicture = 40, kPictureAt = 75, kNameAt = 150, kAmountAt = 600;
    // The size must be set here: MailCommonBg::append reads the row's height from it to place the
    // next row.
    row.setContentSize(kWidth, kHeight);
    // A missing picture leaves its place empty, while name and amount still appear.
    if (const auto sprite = CCLoadSprite::createSprite(picture)) {
        CCCommonUtilsForLua::setSpriteMaxSize(sprite.get(), kPicture, true);
        sprite->setPosition(kPictureAt, kHeight / 2);
        row.addChild(sprite);
    }
    addLabel(row, name, kNameAt, 0, "m_nameText");
    addLabel(row, amount, kAmountAt, 1, "m_numText");
}

}  // namespace

// The id falls back to "0", and picture and name are asked for with the same type and id so that
// they match.
std::shared_ptr<ExploreRewardCell> ExploreRewardCell::create(int type, const Value& amount, const Value& itemId) {
    auto row = std::make_shared<ExploreRewardCell>();
    const std::string id = itemId.text("0");
    fill(*row, RewardController::getPicByType(type, id), RewardController::getNameByType(type, id), CC_CMDITOA(amount));
    return row;
}

std::shared_ptr<ExploreLoseCell> ExploreLoseCell::create(const Value& troopId, const Value& count, bool isAbout) {
    constexpr double kFirstTrap = 107900;
    auto row = std::make_shared<ExploreLoseCell>();
    const std::string id = troopId.text();
    // Ids from 107900 upwards name their picture directly, so 107900 gives "ico107900.png"; a
    // lower one such as 107000 gets its icon from ArmyController.
    const std::string picture = tonumber(id) >= kFirstTrap ? "ico" + id + ".png" : ArmyController::getArmyIconById(id);
    fill(*row, picture, CCCommonUtilsForLua::getNameById(id), std::string(isAbout ? "~" : "") + CC_CMDITOA(count));
    return row;
}
