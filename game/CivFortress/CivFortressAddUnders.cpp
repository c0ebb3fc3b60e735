#include "game/CivFortress/CivFortressAddUnders.h"

#include <algorithm>

#include "CommonLib/Lang.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/CivFortress/CivFortressController.h"
#include "game/utility/TileDiamond.h"
#include "host/AAreaBuildCCB.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/WorldMapView.h"

namespace {

constexpr Color3 kFull = colors::kRed, kStored = colors::kGreen, kFriend{0, 253, 255}, kStranger{242, 237, 222};
constexpr float kFigureScale = 1.4F;
// From the middle of the four tiles that it stands on.
constexpr float kNameY = -48, kStoreY = 232;

class CivFortressAddUnders : public Node {
public:
    explicit CivFortressAddUnders(const CityInfo& city)
        : fortress_(city.getLuaMap()), relation_(relationTo(fortress_.uid, city.allianceId())) {
        const NodePtr ground = Node::create(), figure = CivFortressController::getCivFortressFigure();
        // Its tile is the lowest of the four.
        ground->setPosition(0, kTileHeight / 2);
        addChild(ground);
        const Vec2 place = figure->getPosition();
        figure->setScale(kFigureScale);
        figure->setPosition(place);
        ground->addChild(figure);
        if (fortress_.isUnderConstruction()) addConstruction(*ground);
        else addStore(*ground);

        std::string name = getLang("310033", city.playerName());
        if (!city.allianceId().empty()) name = "(" + city.leagueAsn() + ") " + name;
        if (fortress_.isUnderConstruction()) name += "(" + getLang("115305") + ")";
        addPlate(*ground, name, kNameY)->setColor(relation_ == CivFortressRelation::Other ? kStranger : kFriend);
    }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, msg_civfortress_beAttack_update,
                                          [this](const Value& index) { updateSelf(index); });
    }

private:
    /// A text on a panel, which grows for a long name.
    static Label* addPlate(Node& to, const std::string& text, float y) {
        constexpr float kFont = 20, kWide = 1.2F, kFlat = 0.8F, kMargin = 24;
        const auto label = Label::create(text, kFont);
        if (const auto plate = CCLoadSprite::createScale9Sprite("frame_02png.png")) {
            const Size size = plate->getContentSize();
            plate->setContentSize(
                {std::max(size.width * kWide, label->getContentSize().width + kMargin), size.height * kFlat});
            plate->setPosition(0, y);
            to.addChild(plate);
        }
        label->setPosition(0, y);
        to.addChild(label);
        return label.get();
    }

    void addConstruction(Node& to) {
        constexpr int kConstruction = 952;
        constexpr float kFlat = 0.9F, kHeight = 60;
        const NodePtr works = AAreaBuildCCB::create("WordBuild");
        if (!works) return;
        works->setScaleY(kFlat);
        works->setPosition(0, kHeight);
        to.addChild(works, 1, kConstruction);
    }

    void addStore(Node& to) {
        constexpr float kIcon = 30, kBeside = -58;
        const CivFortressLevel* level = CivFortressController::getInstance().getCivFortressXmlData(fortress_.level);
        if (!level) return;
        maxJiejingNum = level->storage_ceiling;
        m_jieJingLabel = addPlate(to, storeText(fortress_.resourceNum), kStoreY);
        const bool isDrained = relation_ != CivFortressRelation::Own && fortress_.beRobNum >= level->plunder_number;
        m_jieJingLabel->setColor(isDrained ? kFull : kStored);
        const auto icon = CCLoadSprite::createSprite("jiejing001.png");
        if (!icon) return;
        CCCommonUtilsForLua::setSpriteMaxSize(icon.get(), kIcon, true);
        icon->setPosition(kBeside, kStoreY);
        to.addChild(icon);
    }
    std::string storeText(int stored) const { return std::to_string(stored) + "/" + std::to_string(maxJiejingNum); }

    void updateSelf(const Value& index) {
        if (!index || index.integer() != fortress_.pointId || hasQuit) return;
        const auto told = [this](const auto& fortress) { showAttacked(*fortress); };
        CivFortressController::getInstance().getOtherCivFortressInfo(fortress_.uid, tied(this, told));
    }

    void showAttacked(const CivFortress& now) {
        constexpr float kRuin = 5, kFade = 1;
        if (hasQuit) return;
        if (now.status == CivFortress::Standing && m_jieJingLabel)
            m_jieJingLabel->setString(storeText(now.resourceNum));
        if (now.def != 0) return;
        // It has fallen.
        hasQuit = true;
        stopAllActions();
        runAction(actions::sequence({actions::delay(kRuin), actions::fadeTo(kFade, 0), actions::removeSelf()}));
    }

    CivFortress fortress_;
    CivFortressRelation relation_;
    Label* m_jieJingLabel = nullptr;
    int maxJiejingNum = 0;
    bool hasQuit = false;
};

}  // namespace

Array addCivFortressUnders(int cityIndex) {
    const WorldMapView map = WorldMapView::instance();
    const CityInfo city = WorldController::getCityInfoByIndex(cityIndex);
    const NodePtr layer = map.getCityBatchNode();
    const auto place = city.GetPositionInMap();
    if (!map || !layer || !place || city.luaType() != WorldCityType::Civilization_castle || city.getLuaMap().empty())
        return {};
    const auto node = std::make_shared<CivFortressAddUnders>(city);
    node->setPosition(*place);
    layer->addChild(node, cityIndex, cityIndex);
    return {NodePtr(node)};
}
