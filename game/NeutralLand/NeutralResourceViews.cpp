// A mine of the neutral land: what it yields, and for how long troops have worked there.
#include <cmath>
#include <optional>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "NeutralResourceDetailView_ui.h"
#include "NeutralResourcePopView_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/NeutralLand/NeutralLandManager.h"
#include "game/NeutralLand/NeutralResourcePoint.h"
#include "game/command/WorldRequests.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardLook.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/MarchInfo.h"
#include "host/Notifications.h"
#include "host/ResourceTroopInfo.h"
#include "host/ZKHyperlinkText.h"

namespace {

/// Replaces what a node holds with a text of several sizes and colours.
void showRich(Node& holder, const std::string& text, float anchorY) {
    constexpr float kWidth = 550;
    holder.removeAllChildren();
    const NodePtr label = ZKHyperlinkText::create(text, kWidth, true);
    // The old text is already gone here, so a text that can't be made leaves the holder empty.
    if (!label) return;
    label->setAnchorPoint(0.5F, anchorY);
    holder.addChild(label);
}

}  // namespace

// The part that both dialogs about a mine share. A subclass's create binds its layout and calls
// initView; onEnter then starts the subclass's listen and redraws the description every second
// from its startTime. The answers from the server only change what startTime returns or fill other
// nodes, so they needn't redraw the description themselves.
class NeutralResourceView : public PanelPopup {
public:
    void onEnter() override {
        listen();
        scheduleInScene([this](float) { setTime(); }, 1);
        // Called directly as well, so that the description doesn't wait for the first tick.
        setTime();
    }

protected:
    /// Asks for what the map doesn't know.
    virtual void listen() = 0;
    /// When the troops began, in seconds; 0 for those that haven't. Without any the description stays as it is.
    virtual std::optional<double> startTime() const = 0;
    void describe(double start);

    // Looked up on each call, so the dialog sees the tile as the map knows it now.
    CityInfo cityInfo() const { return WorldController::getCityInfoByIndex(cityIndex); }

    // The layout must be bound before this is called. The loadSize is the markup that opens the
    // line about the player's own load, as the two layouts use different text sizes.
    template <class Ui>
    void initView(const Ui& ui, int index, const std::string& loadSize) {
        // Set first, because cityInfo reads it a few lines below.
        cityIndex = index;
        m_descNode = ui.m_descNode;
        watchOutside(ui.m_touchNode, Closes::ReleasedOutside);
        const auto point = NeutralResourcePoint::at(cityInfo());
        // From here on gatherTime stays at -1, which keeps describe from writing anything.
        if (!point) return;
        gatherTime = point->gatherTime;
        ui.m_titleLabel->setString(getLang("149000", point->level, point->name));
        const Dictionary place = WorldController::getPointByIndex(index).dictionary();
        ui.m_posLabel->setString(getLang("149001", place["x"], place["y"]));
        showGoods(*point, *ui.m_picNode, *ui.m_itemLabel, *ui.m_resLabel, *ui.m_goodsLabel);

        const std::string value = "<c fffbdbff>";
        showRich(*ui.m_loadNode, "<s 20><c 3d0000ff>" + getLang("149004", value + CC_CMDITOA(point->load)), 0.5F);
        showRich(*ui.m_myLoadNode,
                 loadSize + "<c 3d0000ff>" +
                     getLang("149005", value + CC_CMDITOA(neutralLand().m_curLoad),
                             CC_CMDITOA(NeutralLandManager::loadLimit(neutralLand().m_addLoad))),
                 0.5F);
    }

    int cityIndex = 0;

private:
    // Shows the picture, the name and the amount of the goods. A mine of kind Other leaves all of
    // it as the layout has it.
    static void showGoods(const NeutralResourcePoint& point, Node& picture, Label& name, Label& amount, Label& count) {
        constexpr float kSize = 100;
        if (point.kind == NeutralResourcePoint::Kind::Other) return;
        const bool isItem = point.kind == NeutralResourcePoint::Kind::Item;
        if (isItem) itemLook({R_GOODS, point.goods}).draw(picture, {.picture = kSize, .ground = kSize});
        else addPicture(picture, CCLoadSprite::createSprite(point.icon()), kSize);
        name.setString(isItem ? CCCommonUtilsForLua::getNameById(point.goods)
                              : CCCommonUtilsForLua::getResourceNameByType(point.goods));
        // Both labels are filled, and the kind decides which one is seen: 5 of an item show as
        // "X5" in count, 5 of a resource as "5" in amount.
        amount.setString(CC_ITOA(point.num));
        amount.setVisible(!isItem);
        count.setString("X" + CC_ITOA(point.num));
        count.setVisible(isItem);
    }

    void setTime() {
        if (const auto start = startTime()) describe(*start);
    }

    // Set by initView, so describe may only run after it.
    Node* m_descNode = nullptr;
    /// In seconds; below 0 for a mine that tells nothing of itself.
    double gatherTime = -1;
};

// Writes the time that gathering takes and, once troops have begun, how long they have been at it.
// With a start of 1000 and a clock at 1600 the last line tells 600 seconds; with a start of 0 that
// line is left out. The text hangs from its top edge, so the added line doesn't move the ones
// above it.
void NeutralResourceView::describe(double start) {
    if (gatherTime < 0) return;
    const std::string time = " <c 1b7e04ff>";
    std::string text = "<s 22><c ac0000ff>" + getLang("149006") + "<n><c 3d0000ff>" +
                       getLang("149002", time + format_time(gatherTime) + "<c 3d0000ff>");
    if (start > 0) text += "<n>" + getLang("149003", time + format_time(getTimeStamp() - start));
    showRich(*m_descNode, text, 1);
}

/// The player's own march works there.
class NeutralResourceDetailView : public NeutralResourceView {
public:
    // The layout is bound before initView, which takes its nodes from ui, and a layout that fails
    // gives nullptr.
    static std::shared_ptr<NeutralResourceDetailView> create(int cityIndex) {
        auto view = std::make_shared<NeutralResourceDetailView>();
        if (!NeutralResourceDetailView_ui::create(*view)) return nullptr;
        for (const char* pack : {"newHero", "dragonCave"}) CCLoadSprite::loadDynamicResourceByName(pack);
        view->initView(*view->ui, cityIndex, "<s 22>");
        return view;
    }

    std::shared_ptr<NeutralResourceDetailView_ui> ui;

private:
    // Empty when no march of the player's is at the mine. It is asked for anew each time, as the
    // march can leave while the dialog is open.
    std::string march() const { return WorldController::isSelfMarchAtCityIndex(cityIndex); }
    std::optional<double> startTime() const override {
        const MarchInfo info = MarchInfo::getWorldMarchInfoByUuid(march());
        // The march tells its start in milliseconds, while describe counts in seconds: 5000
        // becomes 5. Without a march there is no start, and the last description stays.
        return info ? std::optional(info.digStartTime() / 1000) : std::nullopt;
    }
    void listen() override {
        // Observed before the request goes out, so the answer can't come unheard.
        CCSafeNotificationCenter::observe(this, GET_MARCH_DETAIL_UPDATE_COMMAND, [this](const Value& reply) {
            if (reply.isDictionary()) refreshTroopsInfo(reply.dictionary());
        });
        if (const std::string uuid = march(); !uuid.empty())
            std::make_shared<WorldMarchDetailUpdateCommand>(uuid)->send();
    }
    void refreshTroopsInfo(const Dictionary& reply);
};

void NeutralResourceDetailView::refreshTroopsInfo(const Dictionary& reply) {
    constexpr float kRow = 150, kFirst = 25, kSecond = 275;
    // Another march may have been asked for just before.
    const std::string uuid = march();
    // An answer that names no march is taken as one about this march, since the default is its own
    // uuid.
    if (reply.dictionary("infoDic").text("uuid", uuid) != uuid) return;
    std::vector<Dictionary> entries;
    const auto add = [&](const Value& entry, const char* type) {
        if (!entry.isDictionary()) return;
        // The entry is copied before its type is written into it, so the reply itself stays
        // unchanged.
        entries.push_back(entry.dictionary().copy());
        entries.back().set("type", type);
    };
    // The order of these calls is the order of the cards: the dragon, the general, then the
    // soldiers.
    add(reply["petDragon"], "dragon");
    add(reply["newGeneral"], "newGeneral");
    for (const Value& soldiers : reply.array("soldiers")) add(soldiers, "soldier");

    ui->m_listNode->removeAllChildren();
    const Size area = ui->m_listNode->getContentSize();
    // Two cards share a row, and an odd last one still needs a row: 5 entries make 3 rows, 450
    // high. The cast comes before the division, as whole numbers would give only 2.
    const float height = std::ceil(static_cast<float>(entries.size()) / 2) * kRow;
    const auto list = ScrollView::create(area);
    list->setDirection(Direction::Vertical);
    list->setScrollSize({area.width, height});
    for (std::size_t i = 0; i < entries.size(); ++i) {
        const NodePtr card = ResourceTroopInfo::create(entries[i]);
        if (!card) continue;
        // Heights count from the bottom of the content. With 5 entries the first card stands at
        // 25, 300, the fourth at 275, 150 and the fifth at 25, 0. A card that can't be made leaves
        // its place empty.
        card->setPosition(i % 2 == 0 ? kFirst : kSecond, height - static_cast<float>(i / 2 + 1) * kRow);
        list->getContainer()->addChild(card);
    }
    // Brings the top row into view. For an area 300 high and content of 450 the offset is -150.
    list->setContentOffset({0, area.height - height});
    ui->m_listNode->addChild(list);
}

/// Anybody else's mine, or a free one.
class NeutralResourcePopView : public NeutralResourceView {
public:
    static std::shared_ptr<NeutralResourcePopView> create(int cityIndex) {
        auto view = std::make_shared<NeutralResourcePopView>();
        if (!NeutralResourcePopView_ui::create(*view)) return nullptr;
        view->initView(*view->ui, cityIndex, "<s 20>");
        // Until the server answers startTime has nothing to tell and setTime draws nothing, so the
        // time that gathering takes is written here once.
        view->describe(0);
        return view;
    }

    std::shared_ptr<NeutralResourcePopView_ui> ui;

private:
    std::optional<double> startTime() const override { return m_occupyBeginTime; }
    void listen() override {
        CCSafeNotificationCenter::observe(this, GET_WORLD_DETAIL_CMD_BACK, [this](const Value& reply) {
            const Dictionary detail = reply.dictionary();
            // An answer about another tile, or one without a begin, leaves the description as it
            // is.
            if (detail.dictionary("infoDic").integer("point", cityIndex) != cityIndex || !detail.has("occupybegintime"))
                return;
            // The next tick of setTime picks this up and adds the line about the time spent.
            m_occupyBeginTime = secondsOf(detail["occupybegintime"]);
        });
        if (const CityInfo tile = cityInfo())
            std::make_shared<WorldDetailCommand>(cityIndex, tile.tileServerId())->send();
    }

    /// In seconds, once the server has told it.
    std::optional<double> m_occupyBeginTime;
};

namespace {

constexpr int kSampleMine = 4855;
const ScreenRows screens{
    {"NeutralResourceDetailView", creates<&NeutralResourceDetailView::create>, {kSampleMine}, Shown::Dialog},
    {"NeutralResourcePopView", creates<&NeutralResourcePopView::create>, {kSampleMine}, Shown::Dialog},
};

}  // namespace
