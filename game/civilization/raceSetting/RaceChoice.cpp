#include "game/civilization/raceSetting/RaceChoice.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Label.h"
#include "game/civilization/CivilizationController.h"
#include "game/civilization/raceSetting/RaceSettingCmd.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/GuideController.h"
#include "host/ImperialScene.h"
#include "host/MustChoose.h"
#include "host/ParticleController.h"
#include "host/PopupBaseView.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"
#include "host/ZKDDNodeBase.h"

std::vector<Dictionary> civilizationRows() {
    std::vector<Dictionary> rows;
    for (const auto& [id, row] : getGroupByKey("civilization")) rows.push_back(row.dictionary());
    std::ranges::stable_sort(rows, {}, [](const Dictionary& row) { return row.integer("type"); });
    return rows;
}

bool costsItem(int type, RaceCost& cost) {
    const auto& civilization = CivilizationController::getInstance();
    const int current = CivilizationController::getCivilizationType();
    cost = {ToolController::getToolInfoForLua(civilization.m_changeNeedItemId).getCNT(),
            civilization.m_changeNeedItemNum};
    return current != 0 && current != type;
}

void placeSelectLabel(Label& label, Node& cost, bool showsCost) {
    constexpr float kAbove = 14, kFont = 22;
    cost.setVisible(showsCost);
    label.setPositionY(cost.getPositionY() + (showsCost ? kAbove : 0));
    if (!showsCost) label.setFontSize(kFont);
}

void chooseRace(const Dictionary& civilization, std::string_view artPack) {
    constexpr int kLessLost = 2284, kFirst = 1;
    const int type = civilization.integer("type", kFirst);
    const std::string name = getLang(civilization.text("name"));
    const auto& rules = CivilizationController::getInstance();
    // Counted now: the player may just have bought what was missing.
    if (RaceCost cost; costsItem(type, cost) && cost.held < cost.needed) {
        const int item = rules.m_changeNeedItemId;
        if (!openDialog("ItemGetMethodView", {item}))
            YesNoDialog::show(getLang("5530030", getLang(CCCommonUtilsForLua::getPropById(item, "name"))));
        return;
    }
    const bool hasArt = type == kFirst || ZKDDNodeBase::IsDownOk(std::string(artPack) + std::to_string(type - 1));
    const std::string lost = numberText(rules.m_changePercent - CCCommonUtilsForLua::getEffectValueByNum(kLessLost));
    const std::string question = CivilizationController::getCivilizationType() == 0
                                     ? getLang(hasArt ? "5530027" : "5530002", name)
                                     : getLang(hasArt ? "5530028" : "5530003", lost, name);
    YesNoDialog::show(question, [type] {
        std::make_shared<RaceSettingCmd>(type)->send("civilization");
    }).showCancelButton();
}

void onRaceChosen(PopupBaseView& screen, int showType, const Value& reply, bool enforced) {
    const int art = reply.dictionary().integer("art");
    const auto done = [showType, life = screen.weak_from_this(), isDone = std::make_shared<bool>()] {
        if (std::exchange(*isDone, true)) return;
        if (const auto open = life.lock()) std::static_pointer_cast<PopupBaseView>(open)->closeSelf();
        if (showType != ByTutorial) return;
        if (const auto city = host::ImperialScene::getInstance()) city.onSetCivilizationFinish();
    };
    if (art == RaceArt::Loading) {
        // The choice is made: its notice stands above it.
        if (showType != ByPlayer) mustChoose::setHoldsPlayer(screen, false);
        // However the player leaves the notice, he is not to stay in a choice that is made.
        const YesNoDialog notice = YesNoDialog::show(getLang("5530010"), done, {.closed = done});
        if (enforced) mustChoose::setEnforceShow(notice);
    } else if (art == RaceArt::Ready || showType != ByPlayer) {
        done();
    }
}

void holdPlayer(PopupBaseView& screen, int showType) {
    if (showType != ByPlayer) mustChoose::setHoldsPlayer(screen);
}

void lockExit(PopupBaseView& screen, int showType) {
    if (showType == ByPlayer) return;
    mustChoose::setHardExitEnabled(false);
    screen.atExit([] { mustChoose::setHardExitEnabled(true); });
}

void clearGuide(int showType) {
    if (showType == ByTutorial && GuideController::isInTutorial()) GuideController::removeGuidView();
}

Node* addParticleHolder(Node& area) {
    const NodePtr holder = Node::create();
    holder->setPosition(area.getContentSize().width / 2, area.getContentSize().height / 2);
    area.addChild(holder);
    return holder.get();
}

void showRaceParticles(Node& holder, int type) {
    struct Family {
        std::string_view prefix;
        std::vector<Vec2> places;
    };
    static const std::array<Family, 3> kFamilies{{
        {"zhongshiji", {{300, 0}, {320, -250}, {330, 50}, {210, 35}}},
        {"weijing", {{635, 1150}, {334, 115}, {692, 1147}, {637, 128}}},
        {"riben", {{320, 586}, {320, 594}, {791, 880}}},
    }};
    constexpr Vec2 kMiddle{320, 568};
    constexpr float kAnySize = 9999;
    holder.removeAllChildren();
    if (type < 1 || type > static_cast<int>(kFamilies.size())) return;
    const Family& family = kFamilies[static_cast<std::size_t>(type - 1)];
    for (std::size_t i = 0; i < family.places.size(); ++i) {
        const NodePtr particle = ParticleController::createParticle(std::string(family.prefix) + std::to_string(i + 1));
        if (!particle) continue;
        particle->setPosition(family.places[i] - kMiddle);
        particle->setContentSize(kAnySize, kAnySize);
        holder.addChild(particle);
    }
}
