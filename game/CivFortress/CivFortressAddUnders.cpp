/*
 * Draws a fortress on its map tile: the figure, a plate with the owner's name, and either the
 * building works or a plate with the store. addCivFortressUnders() checks the tile and places the
 * node, whose constructor builds the whole picture once. After that only attack notifications
 * change it: each one asks the server for the present state, and the reply updates the store or
 * lets the node fade away. From then on hasQuit keeps later messages out.
 */
#include "game/CivFortress/CivFortressAddUnders.h"

#include "CommonLib/Lang.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/CivFortress/CivFortressController.h"
#include "host/AAreaBuildCCB.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/WorldMapView.h"

namespace {

constexpr Color3 kFull = colors::kRed, kStored = colors::kGreen, kFriend{0, 253, 255}, kStranger{242, 237, 222};
constexpr float kFigureScale = 1.4F;
constexpr float kNameY = -48, kStoreY = 232;

class CivFortressAddUnders : public Node {
public:
    explicit CivFortressAddUnders(const CityInfo& city)
        : fortress_(city.getLuaMap()), relation_(relationTo(fortress_.uid, city.allianceId())) {
        // No check for null is needed: when no picture can be had, an empty node comes back.
        const NodePtr figure = CivFortressController::getCivFortressFigure().first;
        figure->setScale(kFigureScale);
        addChild(figure);
        if (fortress_.isUnderConstruction()) addConstruction();
        else addStore();

        std::string name = getLang("310033", city.playerName());
        // The alliance's short name goes in front and the construction note behind, as in "(ABC)
        // name(note)", where the middle part is the translated text around the player's name.
        if (!city.allianceId().empty()) name = "(" + city.leagueAsn() + ") " + name;
        if (fortress_.isUnderConstruction()) name += "(" + getLang("115305") + ")";
        // The player's own fortress and those of his allies share one colour.
        addPlate(name, kNameY)->setColor(relation_ == CivFortressRelation::Other ? kStranger : kFriend);
    }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, msg_civfortress_beAttack_update,
                                          [this](const Value& index) { updateSelf(index); });
    }

private:
    // The background is added before the label so that the text lies over it; if its picture is
    // missing, the text stands alone. The returned pointer doesn't own the label, which lives as a
    // child of this node.
    Label* addPlate(const std::string& text, float y) {
        constexpr float kFont = 20, kWide = 1.2F, kFlat = 0.8F;
        if (const auto plate = CCLoadSprite::createSprite("frame_02png.png")) {
            plate->setScaleX(kWide);
            plate->setScaleY(kFlat);
            plate->setPosition(0, y);
            addChild(plate);
        }
        const auto label = Label::create(text, kFont);
        label->setPosition(0, y);
        addChild(label);
        return label.get();
    }

    void addConstruction() {
        constexpr int kConstruction = 952;
        constexpr float kFlat = 0.9F, kHeight = 60;
        const NodePtr works = AAreaBuildCCB::create("WordBuild");
        if (!works) return;
        works->setScaleY(kFlat);
        works->setPosition(0, kHeight);
        addChild(works, 1, kConstruction);
    }

    void addStore() {
        constexpr float kIcon = 30;
        const CivFortressLevel* level = fortresses().getCivFortressXmlData(fortress_.level);
        // For a level without a row there is no store plate. m_jieJingLabel then stays null, and
        // showStore() does nothing.
        if (!level) return;
        maxJiejingNum = level->storage_ceiling;
        m_jieJingLabel = addPlate({}, kStoreY);
        // Red tells others that today's plunder has reached the level's limit: with a limit of
        // 500, 500 taken gives red and 499 green. The owner sees green in either case.
        const bool isDrained = relation_ != CivFortressRelation::Own && fortress_.beRobNum >= level->plunder_number;
        m_jieJingLabel->setColor(isDrained ? kFull : kStored);
        if (const auto icon = CCLoadSprite::createSprite("jiejing001.png")) {
            CCCommonUtilsForLua::setSpriteMaxSize(icon.get(), kIcon, true);
            addChild(icon);
            productIcon_ = icon.get();
        }
        // Must follow the label and the icon, since it writes the one and places the other.
        showStore(fortress_.resourceNum);
    }
    /// The product's picture stands left of the amount, however long that is.
    void showStore(int stored) const {
        constexpr float kBeside = 20;
        if (!m_jieJingLabel) return;
        m_jieJingLabel->setString(std::to_string(stored) + "/" + std::to_string(maxJiejingNum));
        // Worked out after the text is set, because the width depends on it: a label 100 wide puts
        // the icon at -50 - 20 = -70.
        if (productIcon_) productIcon_->setPosition(-m_jieJingLabel->getContentSize().width / 2 - kBeside, kStoreY);
    }

    void updateSelf(const Value& index) {
        // Every fortress node hears every attack, so all but the one on the attacked tile drop the
        // message here.
        if (!index || index.integer() != fortress_.pointId || hasQuit) return;
        const auto told = [this](const auto& fortress) { showAttacked(*fortress); };
        // The notification carries only the tile's index, so the present store and defence must be
        // fetched.
        fortresses().getOtherCivFortressInfo(fortress_.uid, tied(this, told));
    }

    void showAttacked(const CivFortress& now) {
        constexpr float kRuin = 5, kFade = 1;
        // Checked again because two attacks in a row can have two requests under way, and the
        // first reply may already have started the fading.
        if (hasQuit) return;
        if (now.status == CivFortress::Standing) showStore(now.resourceNum);
        // An untold def is not equal to 0 either, so such a fortress stays.
        if (now.def != 0) return;
        // A fortress without defence has fallen: its ruin stands for a while, then fades away.
        hasQuit = true;
        stopAllActions();
        // The node is gone after 6 seconds: 5 of standing and 1 of fading.
        runAction(actions::sequence({actions::delay(kRuin), actions::fadeTo(kFade, 0), actions::removeSelf()}));
    }

    // Must stay declared before relation_, whose initialiser reads fortress_.uid; members are
    // initialised in the order of their declaration.
    CivFortress fortress_;
    CivFortressRelation relation_;
    // This and productIcon_ point to children of this node and don't own them. Both stay null
    // while the fortress is under construction.
    Label* m_jieJingLabel = nullptr;
    Node* productIcon_ = nullptr;
    int maxJiejingNum = 0;
    bool hasQuit = false;
};

}  // namespace

Array addCivFortressUnders(int cityIndex) {
    const WorldMapView map = WorldMapView::instance();
    const CityInfo city = WorldController::getCityInfoByIndex(cityIndex);
    const NodePtr layer = map.getCityBatchNode();
    const auto place = city.GetPositionInMap();
    // A tile of another type, or one without fortress data, gives an empty array and adds nothing
    // to the map.
    if (!map || !layer || !place || city.luaType() != WorldCityType::Civilization_castle || city.getLuaMap().empty())
        return {};
    const auto node = std::make_shared<CivFortressAddUnders>(city);
    node->setPosition(*place);
    layer->addChild(node, cityIndex, cityIndex);
    return {NodePtr(node)};
}
