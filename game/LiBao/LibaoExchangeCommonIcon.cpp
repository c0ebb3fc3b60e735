/*
 * Builds a small layer that shows the art of the first pack in tab 1 and a label with its
 * remaining time. Creation finds the pack, attaches the layout and then lets the JSON file of the
 * pack's art decide which skeleton, picture and particles go onto the art layer. If the files do
 * not pass the check or the JSON file cannot be read, a chest skeleton stands in for them. Once
 * entered, the layer updates its time every second. The JSON must be read before the three drawing
 * steps, as they take both the art's name and the layout from it.
 */
#include "game/LiBao/LibaoExchangeCommonIcon.h"

#include "CommonLib/ContentPackage.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/commonPlus.h"
#include "LiBaoCommonIconNew_ui.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/Skeletons.h"
#include "host/CCLoadSprite.h"
#include "host/CommonDevice.h"
#include "host/Json.h"
#include "host/ParticleController.h"

namespace {

const char* platformFolder() { return CCCommonUtilsForLua::isAndroid() ? "android/" : "ios/"; }

/// What heads the shop.
GiftPackPtr firstPack() {
    constexpr int kFirstTab = 1;
    const auto tabs = packs().getTabShowTypeBySort();
    const auto* first = findIn(tabs, kFirstTab);
    // first points into the local map, so the pack pointer is copied out before the map goes away.
    return first ? first->front() : nullptr;
}

}  // namespace

std::shared_ptr<LibaoExchangeCommonIcon> LibaoExchangeCommonIcon::create() {
    const GiftPackPtr pack = firstPack();
    if (!pack) return nullptr;
    auto icon = std::make_shared<LibaoExchangeCommonIcon>();
    // A failed layout still gives an icon, only an empty one; null from here means that there is
    // no pack.
    if (!LiBaoCommonIconNew_ui::create(*icon)) return icon;
    icon->setAnchorPoint(0.5F, 0.5F);
    icon->setIgnoreAnchorPointForPosition(false);
    icon->showPack(pack);
    return icon;
}

void LibaoExchangeCommonIcon::showPack(const GiftPackPtr& pack) {
    itemData = pack;
    if (initConfigData()) {
        initCommonSkeleton();
        initCommonIcon();
        initParticale();
    } else {
        showChest();
    }
}

bool LibaoExchangeCommonIcon::initConfigData() {
    const auto name = files::safeName(itemData->popup_image);
    // The name becomes part of the paths here and in the later steps, so it has to pass safeName
    // before any of them is built.
    if (!name || !LiBaoController::checkGiftFilesOk(*name, itemData->md5, itemData->type)) return false;
    const auto layout = files::read(contentPackage::root() + "/resources/" + *name + ".json");
    if (!layout) return false;
    name_ = *name;
    // JSON that does not parse leaves an empty dictionary and still counts as success, so the
    // chest is not used and the later steps run on their defaults.
    m_cfg_table = json::parse(*layout).value_or(Value()).dictionary();
    return true;
}

// The art layer keeps the holder alive after the local pointer is gone, so callers may go on
// filling the returned node.
Node& LibaoExchangeCommonIcon::addHolder(int order, float y) {
    const auto holder = Node::create();
    holder->setPosition(ui->m_ani1Layer->getContentSize().width / 2, y);
    ui->m_ani1Layer->addChild(holder, order);
    return *holder;
}

void LibaoExchangeCommonIcon::initCommonSkeleton() {
    const bool hasHolder = m_cfg_table.has("spineOrder");
    // spineHide matters only without spineOrder; a layout that has both still shows its skeleton.
    if (!hasHolder && m_cfg_table.boolean("spineHide")) return;
    const std::string file = contentPackage::root() + "/skeleton/" + platformFolder() + "sk_" + name_ + "_icon";
    const auto skeleton = createSkeleton(file + ".json", file + ".atlas");
    if (!skeleton) return;
    if (hasHolder) {
        addHolder(m_cfg_table.integer("spineOrder")).addChild(skeleton);
        return;
    }
    const auto number = [&](const char* key, double otherwise) {
        return static_cast<float>(m_cfg_table.number(key, otherwise));
    };
    // This scales and moves the layer itself, so a picture or particles added to it later follow
    // along.
    ui->m_ani1Layer->setScale(number("layerScale", 1));
    ui->m_ani1Layer->setPosition(number("layerX", 0), number("layerY", 0));
    ui->m_ani1Layer->addChild(skeleton);
}

void LibaoExchangeCommonIcon::initCommonIcon() {
    if (!m_cfg_table.has("iconOrder")) return;
    Node& holder = addHolder(m_cfg_table.integer("iconOrder"));
    const std::string sheet = contentPackage::root() + "/LiBaoIcon/" + name_ + "_new_icon.plist";
    if (!files::exists(sheet)) return;
    // The sheet has to be loaded before the sprite below can be found by its frame name.
    loadLuaResource(sheet);
    const auto picture = CCLoadSprite::createSprite(name_ + "_new_icon.png");
    if (!picture) return;
    picture->setAnchorPoint(0.5F, 0);
    holder.addChild(picture);
}

void LibaoExchangeCommonIcon::initParticale() {
    constexpr int kOverTheArt = 2;
    const float height = ui->m_ani1Layer->getContentSize().height;
    const auto placeOf = [](const Dictionary& group) {
        return Vec2{static_cast<float>(group.number("parPosX")), static_cast<float>(group.number("parPosY"))};
    };
    // parPos counts in halves of the layer's height: at a height of 200, 1 gives 100 and 2 gives
    // 200.
    const auto halfHeights = [&](const Dictionary& from, double otherwise) {
        return height * static_cast<float>(from.number("parPos", otherwise)) / 2;
    };
    const int order = m_cfg_table.integer("particleOrder");
    if (m_cfg_table.has("particleList")) {
        Node& holder = addHolder(order);
        for (const Dictionary& group : m_cfg_table.array("particleList").records()) {
            const Vec2 at = placeOf(group);
            addParticles(holder, group, {at.x, at.y + halfHeights(group, 0)}, 1, 0);
        }
        return;
    }
    const Dictionary group = m_cfg_table.dictionary("particle");
    if (m_cfg_table.has("particleOrder")) {
        // A single group in a holder takes parPos from the outer dictionary, with the middle of
        // the layer as default; in a list each group has its own.
        addParticles(addHolder(order, halfHeights(m_cfg_table, 1)), group, {}, 1, 0);
    } else {
        addParticles(*ui->m_ani1Layer, group, placeOf(group), static_cast<float>(group.number("parScale", 1)),
                     kOverTheArt);
    }
}

void LibaoExchangeCommonIcon::addParticles(Node& to, const Dictionary& group, Vec2 at, float scale, int order) {
    for (const Value& entry : group.array("parName")) {
        const auto name = files::safeName(entry.text());
        const NodePtr particle =
            name ? ParticleController::createParticleForLua(contentPackage::root() + "/particles/" + *name) : nullptr;
        if (!particle) continue;
        particle->setPosition(at);
        particle->setScale(scale);
        to.addChild(particle, order);
    }
}

/// For a pack without art of its own.
void LibaoExchangeCommonIcon::showChest() {
    constexpr float kScale = 0.7F;
    const auto chest = createSkeleton("Spine/Imperial/Carnival_Chest.json", "Imperial/Imperial_32.atlas");
    if (!chest) return;
    chest->setPosition(-10, 10);
    chest->setScale(kScale);
    addChild(chest);
}

void LibaoExchangeCommonIcon::onEnter() {
    // Without a layout showPack() was never called, so itemData is null too and update() must not
    // run.
    if (!ui) return;
    scheduleInScene([this](float) { update(); }, 1);
    update();
}

void LibaoExchangeCommonIcon::update() {
    constexpr float kWide = 1.2F;
    const bool isAlwaysOnSale = itemData->m_stamp == "lbv4_kong";
    ui->m_timeLabel->setVisible(!isAlwaysOnSale);
    ui->m_saleText->setVisible(isAlwaysOnSale);
    if (isAlwaysOnSale) return;
    const double left = itemData->secondsLeft(getWorldTime());
    ui->m_timeSpriteBg->setScaleX(left > SEC_OF_DAY ? kWide : 1);
    ui->m_timeLabel->setString(format_time(left));
}
