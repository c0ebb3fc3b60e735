/*
 * Takes a choice of civilization from the card to the server and on to what follows. A screen
 * calls showChoice for the card it shows, which notes how many of the change item the player has;
 * choose relies on that count, asks the player and sends the request. The reply comes back through
 * onChosen, which closes the screen according to the state of the art. The free functions supply
 * the sorted rows and the particles behind a card.
 */
#include "game/civilization/raceSetting/RaceChoice.h"

#include <algorithm>
#include <array>
#include <string>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/civilization/CivilizationController.h"
#include "game/civilization/raceSetting/RaceSettingCmd.h"
#include "game/utility/Particles.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/GuideController.h"
#include "host/ImperialScene.h"
#include "host/MustChoose.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"
#include "host/ZKDDNodeBase.h"

std::vector<Dictionary> civilizationRows() {
    std::vector<Dictionary> rows;
    for (const auto& [id, row] : getGroupByKey("civilization").records()) rows.push_back(row);
    // Stable, so rows of the same type keep the order in which the group gave them.
    std::ranges::stable_sort(rows, {}, [](const Dictionary& row) { return row.integer("type"); });
    return rows;
}

void RaceChoice::onEnter() {
    if (showType_ == ByPlayer) return;
    mustChoose::setHardExitEnabled(false);
    atExit([] { mustChoose::setHardExitEnabled(true); });
}

void RaceChoice::clearGuide() const {
    if (showType_ == ByTutorial && GuideController::isInTutorial()) GuideController::removeGuidView();
}

void RaceChoice::showChoice(int type, Label& line, Node& cost, Button& choose) {
    constexpr float kAbove = 14, kFont = 22;
    const int own = CivilizationController::getCivilizationType();
    const bool isChange = own != 0 && own != type;
    cost.setVisible(isChange);
    line.setPositionY(cost.getPositionY() + (isChange ? kAbove : 0));
    // Read only for a real change, the one case in which choose compares it, so showChoice has to
    // run for a card before choose does.
    if (isChange) held_ = ToolController::getToolInfoForLua(civilizations().m_changeNeedItemId).getCNT();
    else line.setFontSize(kFont);
    choose.setEnabled(own != type);
}

void RaceChoice::choose(const Dictionary& civilization, std::string_view artPack, Button& choose) {
    constexpr int kLessLost = 2284, kFirst = 1;
    const int type = civilization.integer("type", kFirst), own = CivilizationController::getCivilizationType();
    const std::string name = getLang(civilization.text("name"));
    // A first choice costs nothing; only a change to another type needs the item.
    if (own != 0 && own != type && held_ < civilizations().m_changeNeedItemNum) {
        const int item = civilizations().m_changeNeedItemId;
        if (!openDialog("ItemGetMethodView", {item}))
            YesNoDialog::show(getLang("5530030", getLang(fieldOf(item, "name"))));
        return;
    }
    // The packs count from 0: type 3 asks for artPack followed by 2. Type 1 counts as present
    // without being asked for.
    const bool hasArt = type == kFirst || ZKDDNodeBase::IsDownOk(std::string(artPack) + std::to_string(type - 1));
    const std::string lost =
        numberText(civilizations().m_changePercent - CCCommonUtilsForLua::getEffectValueByNum(kLessLost));
    const std::string question =
        own == 0 ? getLang(hasArt ? "5530027" : "5530002", name) : getLang(hasArt ? "5530028" : "5530003", lost, name);
    // The button goes off before sending, so a second tap can't send another request, and comes
    // back here if the sending itself fails. It is held by reference and must still exist when the
    // player answers.
    const auto send = [this, type, &choose] {
        choose.setEnabled(false);
        const auto request = std::make_shared<RaceSettingCmd>(type, tied(this, [this](int art) { onChosen(art); }));
        if (!request->send({.about = "civilization " + std::to_string(type)})) choose.setEnabled(true);
    };
    YesNoDialog::show(question, tied(this, send)).showCancelButton();
}

/// Art that is there already is shown by the host, which sees to the rest.
void RaceChoice::onChosen(int art) {
    if (art == RaceArt::Ready) {
        closeSelf();
        tellCity();
    } else if (art == RaceArt::Loading) {
        // While the art is loading, the screen stays until the player confirms the notice.
        const YesNoDialog notice = YesNoDialog::show(getLang("5530010"), tied(this, [this] {
                                                         tellCity();
                                                         closeSelf();
                                                     }));
        if (enforcesNotice_) mustChoose::setEnforceShow(notice);
    }
}

void RaceChoice::tellCity() const {
    if (showType_ != ByTutorial) return;
    if (const auto city = host::ImperialScene::getInstance()) city.onSetCivilizationFinish();
}

Node* addParticleHolder(Node& area) {
    const NodePtr holder = Node::create();
    holder->setPosition(area.getContentSize().width / 2, area.getContentSize().height / 2);
    area.addChild(holder);
    // The area keeps the holder alive; the bare pointer is good only as long as it stays a child
    // there.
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
    // The places are written for a layout with its origin in a corner, while the holder sits in
    // the middle of its area: {635, 1150} becomes {315, 582}.
    constexpr Vec2 kMiddle{320, 568};
    constexpr float kAnySize = 9999;
    holder.removeAllChildren();
    // The old particles are gone by now, so a type outside 1 to 3 leaves the holder empty.
    if (type < 1 || type > static_cast<int>(kFamilies.size())) return;
    const Family& family = kFamilies[type - 1];
    for (std::size_t i = 0; i < family.places.size(); ++i) {
        const NodePtr particle = addParticle(holder, std::string(family.prefix) + std::to_string(i + 1));
        if (!particle) continue;
        particle->setPosition(family.places[i] - kMiddle);
        particle->setContentSize(kAnySize, kAnySize);
    }
}
