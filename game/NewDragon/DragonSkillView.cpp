// The screen of a dragon's skills: its slots, and below them every skill that there is.
#include <algorithm>
#include <cmath>
#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "DragonSkillCell_ui.h"
#include "DragonSkillView_ui.h"
#include "engine/Label.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/NewDragon/DragonPictures.h"
#include "game/NewDragon/DragonSkillNodeWithUp.h"
#include "game/NewDragon/DragonSkills.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/CommonRows.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/ToolController.h"

namespace {

struct ListedDragonSkill {
    std::string id;  ///< the uuid of the player's, or the row of a kind that he lacks
    int quality = 0;
    bool obtain = false;
    int level = 1;
    int index = -1;
    std::string dragon = {};  ///< whose skills the screen shows
};

class DragonSkillCell : public TableViewCell {
public:
    static std::shared_ptr<DragonSkillCell> create() {
        auto cell = std::make_shared<DragonSkillCell>();
        if (!DragonSkillCell_ui::create(*cell)) return nullptr;
        cell->setTouchEnabled(true);
        return cell;
    }
    void refreshCell(const ListedDragonSkill& row);
    bool onTouchBegan(float x, float y) override { return isTouchInside(ui->m_touchNode, x, y); }
    bool isTap(const Touch& touch) const override { return std::fabs(touch.way().y) < 30; }
    void onTap(float x, float y) override;

    std::shared_ptr<DragonSkillCell_ui> ui;

private:
    void showOwner(const std::string& kind);
    void raise(const DragonSkillObject& skill);
    void showSource();

    ListedDragonSkill row_;
};

void DragonSkillCell::refreshCell(const ListedDragonSkill& row) {
    constexpr float kGround = 80, kIcon = 75;
    row_ = row;
    const DragonSkillObject skill =
        row.obtain ? DragonController::getDragonSkillInfoByUuid(row.id) : DragonSkillObject();
    ui->m_picNode->removeAllChildren();
    const auto icon = addDragonSkillTile(*ui->m_picNode, skill ? skill.getPic() : CCCommonUtilsForLua::getIcon(row.id),
                                         row.quality, kGround, kIcon);
    CCCommonUtilsForLua::setSpriteGray(icon.get(), !skill);
    ui->m_nameLabel->setString((skill ? skill.getName() : CCCommonUtilsForLua::getNameById(row.id)) + " Lv." +
                               std::to_string(row.level));
    const std::vector<std::string> numbers = splitString(fieldOf(row.id, "desc_num"), "|");
    ui->m_desLabel->setString(
        skill ? skill.getDescription()
              : getLangWithTable(fieldOf(row.id, "desc"), Array(Values(numbers.begin(), numbers.end()))));
    showOwner(skill.getOwnerId());
}

void DragonSkillCell::showOwner(const std::string& kind) {
    constexpr float kHead = 50;
    ui->m_ownNode->setVisible(!kind.empty());
    ui->m_dragonHeadNode->removeAllChildren();
    if (kind.empty()) return;
    const std::string head = fieldOf(kind, "head_icon") + ".png";
    const auto picture = CCLoadSprite::createSprite(CCLoadSprite::getSF(head) ? head : "dragon_head1.png");
    if (!picture) return;
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kHead, true);
    ui->m_dragonHeadNode->addChild(picture);
}

void DragonSkillCell::onTap(float x, float y) {
    if (!isTouchInside(ui->m_touchNode, x, y)) return;
    if (!isFunOpenByKey("dragon_skill_levelup")) return CCCommonUtilsForLua::flyHint(getLang("164560"));
    if (const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(row_.id)) raise(skill);
    else showSource();
}

void DragonSkillCell::raise(const DragonSkillObject& skill) {
    if (skill.getLevel() >= skill.getMaxLv()) return CCCommonUtilsForLua::flyHint(getLang("164827"));
    const DragonObject dragon = DragonController::getDragonInfoByUuid(row_.dragon);
    if (skill.getIndex() != -1 && dragon && dragon.getLevel() < dragon.getSkillUnlockLevel(skill.getIndex()))
        return CCCommonUtilsForLua::flyHint(getLang("164832"));
    openDialog("DragonUpgradeSkillView", {row_.id, row_.dragon});
}

/// The dragon that is born with it, or the item that brings it.
void DragonSkillCell::showSource() {
    if (const std::string kind = fieldOf(row_.id, "born_dragon"); !kind.empty()) {
        openFull("DragonPreviewView", {Dictionary{{"baseId", kind},
                                                  {"fromShare", "0"},
                                                  {"power", "0"},
                                                  {"itemId", ""},
                                                  {"owner", ""},
                                                  {"name", ""},
                                                  {"skill", ""},
                                                  {"skillLv", ""}}});
        return;
    }
    const std::string item = fieldOf(row_.id, "get_staff");
    if (ToolController::getToolInfoByIdForLua(item).getCNT() > 0) {
        PopupViewController::removeAllPopupView();
        LuaController::openPopViewInLua({{"name", "DragonBagView"}});
    } else {
        openDialog("ItemGetMethodView", {item});
    }
}

class DragonSkillView : public PopupBaseView {
public:
    static std::shared_ptr<DragonSkillView> create(const Dictionary& params) {
        auto view = std::make_shared<DragonSkillView>();
        if (!DragonSkillView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        view->uuid_ = params.text("uuid");
        view->ui->m_titleTxt->setString(getLang("164820"));
        view->refresh();
        return view;
    }
    void onEnter() override {
        CCSafeNotificationCenter::observe(this, DRAGON_SKILL_REFRESH_VIEW, [this] { refresh(); });
    }
    void onTipBtnClick() { LuaController::showFAQ("45249"); }

    std::shared_ptr<DragonSkillView_ui> ui;

private:
    void refresh() {
        showSlots();
        showAll();
    }
    void showSlots();
    void showAll();

    std::string uuid_;
};

void DragonSkillView::showSlots() {
    constexpr std::size_t kInView = 4;
    const DragonObject dragon = DragonController::getDragonInfoByUuid(uuid_);
    if (!dragon) return;
    ui->m_nameTxt->setString(getLang("164852", getLang(dragon.getName())));
    std::vector<std::pair<int, DragonSkillNodeWithUp::Row>> slots;
    const std::vector<std::string> skills = splitString(dragon.getSkill(), "|");
    for (const std::string& uuid : skills) {
        if (const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(uuid))
            slots.push_back({dragon.getSkillUnlockLevel(skill.getIndex()), {uuid, uuid_}});
    }
    std::stable_sort(slots.begin(), slots.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    std::vector<DragonSkillNodeWithUp::Row> rows;
    for (auto& [level, row] : slots) rows.push_back(std::move(row));
    ui->m_moreNode->setVisible(skills.size() > kInView);
    ui->m_skillInfoList->setDragEnabled(skills.size() > kInView);
    ui->setTableViewDataSource<DragonSkillNodeWithUp>(ui->m_skillInfoList, std::move(rows));
}

void DragonSkillView::showAll() {
    std::vector<ListedDragonSkill> rows;
    std::set<std::string> owned;
    for (const auto& [uuid, value] : DragonController::getDragonSkillVector()) {
        const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(uuid);
        if (!skill) continue;
        owned.insert(skill.getItemId());
        rows.push_back({uuid, skill.getQuality(), true, skill.getLevel(), skill.getIndex() == -1 ? -1 : 0, uuid_});
    }
    for (const auto& [id, row] : getGroupByKey("dragon_skill")) {
        if (!owned.contains(id) && CCCommonUtilsForLua::isPropOnById(id))
            rows.push_back({id, dragonSkills::quality(id), false, 1, -1, uuid_});
    }
    std::stable_sort(rows.begin(), rows.end(), [](const auto& a, const auto& b) {
        return std::tuple(!a.obtain, a.index, b.quality, b.level) < std::tuple(!b.obtain, b.index, a.quality, a.level);
    });
    ui->updateTableViewDataSource<DragonSkillCell>(ui->m_infoList, std::move(rows));
}

const ScreenRows screens{
    {"DragonSkillView", creates<&DragonSkillView::create>, {Dictionary{{"uuid", "dragon1"}}}, Shown::Full}};

}  // namespace
