// What a dragon will be: grown up, in its cave, with what its skills do.
#include <string>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "DragonPreviewView_ui.h"
#include "engine/Control.h"
#include "engine/Effects.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonPortrait.h"
#include "game/NewDragon/DragonSkillNode.h"
#include "game/NewDragon/DragonSkillNote.h"
#include "game/NewDragon/DragonSkills.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/DragonController.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/UIComponent.h"

// Everything on this page is built once in `create`, from a portrait that doesn't change
// afterwards. Only the skill note comes later: a tapped skill node posts its id, and
// `setSkillDesc` answers it.
class DragonPreviewView : public PopupBaseView {
public:
    static std::shared_ptr<DragonPreviewView> create(const Dictionary& params);

    // `create` hides the button for a kind without an "egg_id", so the dialog gets a filled row.
    void onClickGet() { openDialog("ItemGetMethodView", {fieldOf(dragon_.baseId, "egg_id")}); }
    void onCloseBtnClick() { PopupViewController::goBackPopupView(); }

    void onEnter() override;

    std::shared_ptr<DragonPreviewView_ui> ui;

private:
    void initDragonModel();
    void addParticles();
    void refreshView();
    void setSkillDesc(const std::string& skillId);

    // A portrait can't be made without parameters, so an empty one holds the place until `create`
    // puts in the real one.
    DragonPortrait dragon_{Dictionary()};
};

namespace {

// The shared sample has five skills but only two levels: the last three fall back to level 1, and
// five are enough to make the list scroll.
const ScreenRows screens{
    {"DragonPreviewView", creates<&DragonPreviewView::create>, {Dictionary{{"baseId", "700400"}}}, Shown::Full},
    {"DragonPreviewView.shared",
     creates<&DragonPreviewView::create>,
     {Dictionary{{"baseId", "700100"},
                 {"itemId", "700112"},
                 {"fromShare", "1"},
                 {"power", "12,345"},
                 {"owner", "Hearthkeeper"},
                 {"name", "Cinder"},
                 {"skill", "710011|710012|710013|710021|710031"},
                 {"skillLv", "4|5"}}},
     Shown::Full},
};

}  // namespace

std::shared_ptr<DragonPreviewView> DragonPreviewView::create(const Dictionary& params) {
    // The sheets come before the layout, because the frames are looked up by name from there on.
    for (const int sheets : {502, 7, 11}) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    CCLoadSprite::loadDynamicResourceByName("dragonCave");
    auto view = std::make_shared<DragonPreviewView>();
    if (!DragonPreviewView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    // The portrait must be in place before the steps below, which all read it.
    view->dragon_ = DragonPortrait(params);
    view->ui->m_getBtn->setVisible(!fieldOf(view->dragon_.baseId, "egg_id").empty());
    view->initDragonModel();
    view->addParticles();
    view->refreshView();
    return view;
}

void DragonPreviewView::onEnter() {
    UIComponent::hideReturnBtn();
    CCSafeNotificationCenter::observe(this, DRAGON_SKILL_NODE_TOUCHED,
                                      [this](const Value& id) { setSkillDesc(id.text()); });
}

void DragonPreviewView::initDragonModel() {
    // The art is 640 points wide, with room around the figure.
    constexpr float kFigure = 390;
    // The picture in the layout serves until the pack is there.
    if (CCLoadSprite::getSF("dragonCaveBg.png")) ui->m_dragonBg->setFrame("dragonCaveBg.png");
    // A kind whose head isn't among the loaded frames gets the common one.
    const std::string head = fieldOf(dragon_.baseId, "head_icon") + ".png";
    ui->m_headIcon->setFrame(CCLoadSprite::getSF(head) ? head : "dragon_head1.png");
    const auto field = [&](const char* name) { return fieldOf(dragon_.baseId, name); };
    const auto dragon = ModelNode::create(field("model"));
    dragon->setContentSize({kFigure, kFigure});
    dragon->setAnchorPoint(0.5F, 0);
    dragon->playAction("daiji", true);
    dragon->setTexture(DragonController::getDragon3DTexture(field("package_name"), field("texture")));
    dragon->setRotation3D(-10, 200, 0);
    const float middle = ui->m_dragonNode->getContentSize().width / 2;
    // The shadow is added first so that the dragon stands on top of it. Both share one foot point
    // in the middle of the node, and a shadow without a picture is passed over.
    for (const NodePtr& node : {NodePtr(CCLoadSprite::createSprite("dragonShadow.png")), NodePtr(dragon)}) {
        if (!node) continue;
        node->setPosition(middle, 0);
        ui->m_dragonNode->addChild(node);
    }
}

// The leading `::` is needed: inside the class, this method's own name hides the free function
// that takes a node, a prefix and a count.
void DragonPreviewView::addParticles() {
    ::addParticles(*ui->m_lightNode, "DragonCaveL_", 3);
    ::addParticles(*ui->m_fireNode, "DragonCaveF_", 3);
    for (Node* corner : {ui->m_leftFireNode, ui->m_rightFireNode}) addParticle(*corner, "DragonCaveF_3");
}

void DragonPreviewView::refreshView() {
    constexpr Size kBox{150, 140};
    constexpr Vec2 kInBox{15, 5};
    constexpr std::size_t kInView = 4;
    ui->m_powerLabel->setString(dragon_.powerText());
    // A shared dragon reads like "Cinder(Hearthkeeper)", its own name and then who shared it. Its
    // level stands in the row of `itemId`; a kind is shown as it is born, at level 1.
    ui->m_nameLabel->setString(dragon_.isShared ? dragon_.name + "(" + dragon_.owner + ")"
                                                : getLang(fieldOf(dragon_.baseId, "name")));
    ui->m_levelLabel->setString(dragon_.isShared ? fieldOf(dragon_.itemId, "level") : "1");

    // `x` is the left edge of a box. The third skill starts at 2 * 150 + 15 = 315, and five skills
    // make the list 750 wide. A skill without a node still takes its box, so the width always fits
    // the number of skills.
    float x = 0;
    for (const DragonPortrait::Skill& skill : dragon_.skills) {
        if (const NodePtr node = createDragonSkillNode(skill.id)) {
            node->setPosition(x + kInBox.x, kInBox.y);
            ui->m_infoList->getContainer()->addChild(node);
        }
        x += kBox.width;
    }
    ui->m_infoList->setScrollSize({x, kBox.height});
    // Four skills fill the view; from the fifth on the list can be dragged and the hint for more
    // appears.
    ui->m_infoList->setDragEnabled(dragon_.skills.size() > kInView);
    ui->m_moreNode->setVisible(dragon_.skills.size() > kInView);
}

// The id comes from a notification, so one that this dragon doesn't have is ignored. The numbers
// in the text are those of the level in the portrait, not of the skill's first level.
void DragonPreviewView::setSkillDesc(const std::string& skillId) {
    const DragonPortrait::Skill* skill = dragon_.find(skillId);
    if (!skill) return;
    showSkillNote(*ui, getLang(fieldOf(skillId, "name")),
                  getLangWithTable(fieldOf(skillId, "desc_long"), dragonSkills::numbers(skill->id, skill->level)));
}
