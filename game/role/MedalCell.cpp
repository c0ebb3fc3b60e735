#include "game/role/MedalCell.h"

#include "CommonLib/Lang.h"
#include "engine/Effects.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/role/MedalNewNode.h"
#include "game/role/Stars.h"
#include "game/utility/DeviceSize.h"
#include "game/utility/Particles.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"

namespace {

struct Glow {
    Color4 start, end;
};
/// Of the two effects behind a medal, by its colour: red, blue, purple.
constexpr Glow kGlows[][2] = {{{{255, 100, 0, 100}, {0, 0, 0, 0}}, {{200, 50, 0, 100}, {5, 0, 10, 0}}},
                              {{{0, 150, 255, 100}, {0, 0, 5, 0}}, {{0, 150, 255, 100}, {0, 0, 5, 0}}},
                              {{{100, 50, 255, 100}, {0, 0, 0, 0}}, {{55, 35, 255, 100}, {0, 0, 10, 0}}}};

}  // namespace

void MedalCell::onEnter() {
    CCSafeNotificationCenter::observe(this, kMedalTouched, [this] { showFrame(); });
}

void MedalCell::refreshCell(const Row& row) {
    constexpr float kPicture = 110;
    constexpr char kUsual[] = "medal_1.png";
    row_ = row;
    medal_ = row.wall->isMine ? AchievementController::myMedal(row.id) : AchievementController::otherMedal(row.id);
    showFrame();
    showStars();
    addParticle();
    ui->m_medalIcon->removeAllChildren();
    ui->m_nameTTF->setString(!medal_ ? std::string() : medal_.hasGet() ? medal_.name() : getLang("137406"));
    if (!medal_) return;
    const std::string picture = medal_.icon_main();
    const auto icon = CCLoadSprite::createSprite(CCLoadSprite::getSF(picture) ? picture : kUsual);
    if (icon) icon->setGray(!medal_.hasGet());
    addPicture(*ui->m_medalIcon, icon, kPicture);
}

void MedalCell::showFrame() { ui->m_rectSp->setVisible(medal_ && row_.id == row_.wall->chosen()); }

void MedalCell::showStars() {
    const int level = medal_.level();
    const bool isSpecial = medal_ && level > kStars;
    ui->m_speStarNode->setVisible(isSpecial);
    ui->m_starNode->setVisible(medal_ && !isSpecial);
    ui->m_speStarTTF->setString("X" + std::to_string(level));
    fillStars(*ui->m_starNode, medal_.hasGet() ? level : 0);
}

void MedalCell::addParticle() {
    const float scale = sized(1.3f, 2.6f);
    ui->m_particleNode->removeAllChildren();
    // The glow is that of the player's own medal, also beside another player's.
    const MedalInfo own = medal_ ? AchievementController::myMedal(std::to_string(medal_.medalId())) : MedalInfo();
    if (!medal_.hasGet() || !own) return;
    const int color = own.icon_color();
    const auto& glow = kGlows[color == 1 || color == 2 ? color : 0];
    for (int k = 0; k < 2; ++k) {
        const NodePtr effect = ::addParticle(*ui->m_particleNode, "Achievement_" + std::to_string(k + 1));
        if (!effect) continue;
        if (const auto particle = std::dynamic_pointer_cast<Particle>(effect))
            particle->setColors(glow[k].start, glow[k].end);
        effect->setScale(scale);
    }
}

bool MedalCell::onTouchBegan(float x, float y) {
    return ui->m_touchNode->isShown() && ui->m_touchNode->isPointInside({x, y});
}

void MedalCell::onTap(float, float) {
    const bool isEarned = medal_.hasGet();
    if (!isEarned || !row_.wall->isMine) {
        CCCommonUtilsForLua::flyHint(getLang("137408", getLang(fieldOf(medal_.achievement(), "type"))));
        return;
    }
    CCCommonUtilsForLua::flyHint(getLang("137407", medal_.name()));
    row_.wall->selected = row_.id;
    CCSafeNotificationCenter::postNotification(kMedalTouched);
}
