// The guide's page about a kind of soldier: its picture moves, and a skill explains itself while it is held.
#include <algorithm>
#include <array>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "Glory6Introduce4_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/Glory6/Glory6Introduction/IntroducePages.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/CommonText.h"

// create() prepares everything before the page is shown: skills, still picture and the list of
// animation frames. onEnter() then only starts the animation, and the touch methods only read what
// fill() left behind.
class Glory6Introduce4 : public GuidePage {
public:
    static std::shared_ptr<Glory6Introduce4> create(const std::string& armyId);

    void onIntroBtnClick();

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float, float) override { hideSkill(); }
    void onTouchCancelled(float, float) override { hideSkill(); }

    // Used without a check from fill() on, which is why create() gives up when the layout cannot
    // be built.
    std::shared_ptr<Glory6Introduce4_ui> ui;

protected:
    Node& content() override { return *ui->nodeccb; }

private:
    void fill();
    void readSkills();
    void showArt();
    void findFrames();
    void hideSkill();

    struct Skill {
        std::string icon, name, desc;
    };
    struct Slot {
        Node* node;
        Sprite* icon;
        Label* name;
    };
    // The order of the slots is the order of skillInfos_, so one index serves both.
    std::array<Slot, 4> slots() const;

    std::string armyId_;
    // An entry with an empty name stands for a slot without a skill.
    std::array<Skill, 4> skillInfos_;
    // Names of the frames that were really found, in playing order. While it is empty the page
    // keeps its still picture.
    std::vector<std::string> frames_;
    // Only ever counts up; it is brought into range by the remainder when a frame is picked.
    std::size_t frame_ = 0;
};

namespace {

struct ArmyName {
    const char* id;
    const char* frames;
    IntroduceText text;
    float scale;
};
// Each row ties a kind to the prefix of its frame names, its text page and the scale of its
// animated picture. The last row also serves ids that are not listed, so a row added at the end
// would change that fallback, and the index 3 in nameOf() would have to be looked at too.
constexpr ArmyName ARMY_NAME[] = {{"107010", "Knight", page_type_knight_1, 2},
                                  {"107110", "GreffinF", page_type_knight_2, 2},
                                  {"107210", "Zhidanbing", page_type_knight_3, 2},
                                  {"107310", "Chongche", page_type_knight_4, 1}};

// A linear search by the exact id; it answers a row in every case, so callers need no check.
const ArmyName& nameOf(const std::string& armyId) {
    for (const ArmyName& army : ARMY_NAME) {
        if (armyId == army.id) return army;
    }
    return ARMY_NAME[3];
}

}  // namespace

std::shared_ptr<GuidePage> createArmyPage(const std::string& armyId) { return Glory6Introduce4::create(armyId); }

std::shared_ptr<Glory6Introduce4> Glory6Introduce4::create(const std::string& armyId) {
    auto page = std::make_shared<Glory6Introduce4>();
    if (!Glory6Introduce4_ui::create(*page, ViewType::OwnTitle)) return nullptr;
    // Must be set before fill(), since the title, the skills and the names of the pictures are all
    // derived from the id.
    page->armyId_ = armyId;
    page->setTouchEnabled(true);
    for (const int sheets : {11, 510}) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    page->fill();
    return page;
}

// The first two slots must stay the upper ones: onTouchBegan() tells by the index on which side of
// a skill its description goes.
std::array<Glory6Introduce4::Slot, 4> Glory6Introduce4::slots() const {
    return {Slot{ui->m_skill1Node, ui->m_skill1Icon, ui->m_skill1NameLabel},
            Slot{ui->m_skill2Node, ui->m_skill2Icon, ui->m_skill2NameLabel},
            Slot{ui->m_skill3Node, ui->m_skill3Icon, ui->m_skill3NameLabel},
            Slot{ui->m_skill4Node, ui->m_skill4Icon, ui->m_skill4NameLabel}};
}

/// A row with fewer skills leaves the last slots empty.
void Glory6Introduce4::readSkills() {
    // Icons are separated by ";", texts by "|", and within a text ";" parts the name from the
    // description. With icons "a;b" and texts "1;2|3;4" the first skill becomes a.png with name 1
    // and description 2, the second b.png with 3 and 4. Names and descriptions are language keys,
    // looked up when they are shown.
    const auto icons = CCCommonUtilsForLua::splitString(fieldOf(armyId_, "featureicon"), ";");
    const auto texts = CCCommonUtilsForLua::splitString(fieldOf(armyId_, "featuredescription"), "|");
    // The shortest of the three lists sets the limit, so an icon without a text, or a fifth skill,
    // is ignored. A text with fewer than two parts leaves its own slot empty and does not move the
    // later ones up.
    for (std::size_t i = 0; i < std::min({skillInfos_.size(), icons.size(), texts.size()}); ++i) {
        const auto parts = CCCommonUtilsForLua::splitString(texts[i], ";");
        if (parts.size() >= 2) skillInfos_[i] = {icons[i] + ".png", parts[0], parts[1]};
    }
}

// The order matters: showArt() needs the skills that readSkills() stores, and findFrames() comes
// last because it replaces the picture and the scale that showArt() gave the soldier.
void Glory6Introduce4::fill() {
    ui->m_titleLabel->setString(CCCommonUtilsForLua::getNameById(armyId_));
    ui->m_introLabel->setString(getLang("149908"));
    CCCommonUtilsForLua::setButtonTitle(ui->m_returnBtn, getLang("149907"));
    readSkills();
    if (CCLoadSprite::loadDynamicResourceByName("glory6")) showArt();
    findFrames();
}

void Glory6Introduce4::showArt() {
    constexpr float kArmy = 0.6F;
    const std::string picture = "ico" + armyId_ + ".png";
    ui->m_armyBg->setFrame(picture);
    ui->m_armyIcon->setFrame(picture);
    ui->m_armyIcon->setScale(kArmy);
    const auto all = slots();
    for (std::size_t i = 0; i < all.size(); ++i) {
        const Skill& skill = skillInfos_[i];
        // A slot without a skill is hidden as a whole, which also keeps onTouchBegan() from
        // answering there.
        all[i].node->setVisible(!skill.name.empty());
        if (skill.name.empty()) continue;
        all[i].icon->setFrame(skill.icon);
        all[i].name->setString(getLang(skill.name));
    }
}

void Glory6Introduce4::findFrames() {
    constexpr int FRAMES = 27;
    if (!CCLoadSprite::loadDynamicResourceByName("glory6_ext1")) return;
    // The limit is included, so up to 28 frames, 0 to 27, are looked for. The search ends at the
    // first gap: if frame 10 is missing, frames 0 to 9 are played even when an 11 exists.
    for (int i = 0; i <= FRAMES; ++i) {
        const std::string frame = std::string(nameOf(armyId_).frames) + "_introduce_" + std::to_string(i) + ".png";
        if (!CCLoadSprite::getSF(frame)) break;
        frames_.push_back(frame);
    }
    // With no frame at all the still picture stays at its scale of 0.6.
    if (frames_.empty()) return;
    ui->m_armyIcon->setFrame(frames_.front());
    // The animated frames have a scale of their own, 2 or 1 by the table, in place of the 0.6 of
    // the still picture.
    ui->m_armyIcon->setScale(nameOf(armyId_).scale);
}

void Glory6Introduce4::onEnter() {
    constexpr float INTERVAL = 0.15F;
    if (frames_.empty()) return;
    // The counter is raised before use because findFrames() already shows frame 0, so the first
    // tick shows frame 1. With 28 frames the 28th tick gives 28 % 28 = 0 and the round starts
    // again, after about 4.2 seconds.
    scheduleInScene([this](float) { ui->m_armyIcon->setFrame(frames_[++frame_ % frames_.size()]); }, INTERVAL);
}

void Glory6Introduce4::onIntroBtnClick() { openOver(createTextPage(nameOf(armyId_).text, intro_type_background)); }

bool Glory6Introduce4::onTouchBegan(float x, float y) {
    constexpr float kHold = 0.2F, kAside = 190, kAbove = 105;
    const auto all = slots();
    for (std::size_t i = 0; i < all.size(); ++i) {
        if (!all[i].node->isShown() || !isTouchInside(all[i].icon, x, y)) continue;
        ui->m_desName->setString(getLang(skillInfos_[i].name));
        ui->m_desLabel->setString(getLang(skillInfos_[i].desc));
        // Below the upper skills, above the lower ones.
        const Vec2 at = all[i].node->getParent()->getPosition();
        const float scale = ui->m_desNode->getScale();
        // The distances shrink and grow with the panel's own scale. At a scale of 0.5 the panel
        // stands 95 to the right, and 52.5 below the first two skills or above the last two.
        ui->m_desNode->setPosition(at.x + kAside * scale, at.y + (i < 2 ? -kAbove : kAbove) * scale);
        performWithDelay(
            this, [this] { ui->m_desNode->setVisible(true); }, kHold);
        return true;
    }
    return false;
}

// Both steps are needed: a touch that ends early must cancel the delayed showing, or the panel
// would appear after the release, and a longer one must hide the panel that is already there.
void Glory6Introduce4::hideSkill() {
    stopAllActions();
    ui->m_desNode->setVisible(false);
}
