/*
 * Draws a tree of talents into a scroll view and lays the coloured ground behind it.
 * showTalentTree makes a Drawing for a single call; its draw empties the container, sizes the
 * scroll area by the lowest row, then adds the lines and the cell of one talent after the other.
 * The shape of the lines comes from the `next` lists of the shown talents, while the TalentTree
 * tells which of them are lit. Nothing is remembered between calls, so a change in the levels
 * shows only after a full redraw.
 */
#include "game/hero/HeroTalentTree.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/hero/HeroTalentCell.h"
#include "game/utility/Particles.h"
#include "game/utility/TalentColors.h"
#include "game/utility/TintedGround.h"
#include "host/CCLoadSprite.h"
#include "host/ParticleController.h"

namespace {

// The grid. A talent's lines start at its middle.
constexpr float kColumn = 80, kRow = 244;
// Offset from the position that draw gives a cell: pointAt uses it inside the cell, addLines adds
// it to the cell's place in the container.
constexpr Vec2 kMiddle{82, 116.5f};

// One for each tab, indexed with the same number as kTalentColors, so both tables must keep the
// same order.
constexpr std::array<const char*, 3> kParticles{"particle/SkillBG_R_", "particle/SkillBG_B_", "particle/SkillBG_G_"};

bool leadsTo(const PlannedTalent& one, const std::string& id) {
    return std::find(one.next.begin(), one.next.end(), id) != one.next.end();
}

// Holds references to the arguments of showTalentTree, so a Drawing must not outlive that call.
class Drawing {
public:
    Drawing(ScrollView& view, const TalentTree& tree, const std::vector<PlannedTalent>& shown,
            const std::string& mastered)
        : view_(view), tree_(tree), shown_(shown), mastered_(mastered) {}

    void draw(const std::string& target) const {
        view_.getContainer()->removeAllChildren();
        int lowest = 0;
        for (const PlannedTalent& talent : shown_) lowest = std::max(lowest, talent.row);
        const Size area = view_.getViewSize();
        // Row r stands at height - 244 * r, so the lowest row ends at 0. Four rows make 976; a
        // tree lower than the view takes the view's height, so that its first row still hangs from
        // the top.
        const float height = std::max(area.height, kRow * static_cast<float>(lowest));
        view_.setScrollSize({area.width, height});
        view_.setContentOffset(view_.minContainerOffset());
        // Earlier ones lie over later ones.
        int depth = static_cast<int>(shown_.size());
        for (const PlannedTalent& talent : shown_) {
            // Columns and rows count from 1: column 3 in row 2 of a container 976 high gives x 160
            // and y 488.
            const Vec2 at{kColumn * static_cast<float>(talent.column - 1),
                          height - kRow * static_cast<float>(talent.row)};
            // The lines come before the cell, so a talent whose cell can't be created still keeps
            // its connections.
            addLines(talent, at);
            const auto cell = HeroTalentCell::create(talent.id, tree_);
            if (!cell) continue;
            cell->setPosition(at);
            view_.getContainer()->addChild(cell, depth--, Value(talent.id).integer());
            // This holds on every redraw while `mastered_` still names the talent before, so the
            // caller has to clear that name to end the bursts.
            const bool isOpened = std::any_of(shown_.begin(), shown_.end(), [&](const PlannedTalent& before) {
                return isCelebrated(before.id) && leadsTo(before, talent.id);
            });
            if (isOpened) cell->burst();
            if (talent.id == target) pointAt(*cell, at);
        }
    }

private:
    /// The talent that was mastered last, while the tree still celebrates it.
    bool isCelebrated(const std::string& skillId) const { return mastered_ == skillId && tree_.isMastered(skillId); }

    void pointAt(HeroTalentCell& cell, Vec2 at) const {
        constexpr int kGuides = 3;
        for (int i = 0; i < kGuides; ++i) {
            const NodePtr guide = ParticleController::createParticle("NewPageGuid_" + std::to_string(i));
            if (!guide) continue;
            guide->setPosition(kMiddle);
            cell.addChild(guide);
        }
        // Puts the lower edge of the cell at half the view's height: a cell at y 1000 in a view
        // 800 high asks for -600. The clamp keeps trees from scrolling past their ends, for which
        // draw must have set the scroll size already.
        const float middle = view_.getViewSize().height / 2 - at.y;
        view_.setContentOffset({0, std::clamp(middle, view_.minContainerOffset().y, view_.maxContainerOffset().y)});
    }

    /// Up to the talents before it, down to those after it, and along between the rows to the columns where these stand.
    void addLines(const PlannedTalent& talent, Vec2 from) const {
        // The foot lies on the border to the next row, where the level pieces run.
        const Vec2 middle{from.x + kMiddle.x, from.y + kMiddle.y}, foot{middle.x, from.y};
        // The first talent has nothing above it. The front and back of shown_ may be read here
        // because draw calls this from its loop over shown_, which therefore isn't empty.
        if (talent.id != shown_.front().id) {
            const bool grows = std::any_of(shown_.begin(), shown_.end(), [&](const PlannedTalent& before) {
                return leadsTo(before, talent.id) && isCelebrated(before.id);
            });
            // This piece is lit as soon as the talent can be learned; those below wait until it is
            // mastered.
            addLine({middle.x, from.y + kRow}, middle, tree_.isLearnable(talent.id), grows);
        }
        if (talent.id == shown_.back().id) return;
        // The span starts at the talent's own column. From column 3 to talents in 2 and 5 it
        // becomes 2 to 5, so one piece runs 80 to the left and another 160 to the right; with a
        // single talent in 4, left stays 3 and is skipped below.
        int left = talent.column, right = talent.column;
        for (const PlannedTalent& next : shown_) {
            if (!leadsTo(talent, next.id)) continue;
            left = std::min(left, next.column);
            right = std::max(right, next.column);
        }
        const bool isLit = tree_.isLearnable(talent.id) && tree_.isMastered(talent.id), grows = isCelebrated(talent.id);
        addLine(middle, foot, isLit, grows);
        if (left != right || left != talent.column) addKnob(foot);
        for (const int column : {left, right}) {
            if (column == talent.column) continue;
            const Vec2 end{foot.x + kColumn * static_cast<float>(column - talent.column), foot.y};
            addLine(foot, end, isLit, grows);
            addKnob(end);
        }
    }

    // An upright line must be given from its upper end, or its length would turn negative; a level
    // one may run either way.
    void addLine(Vec2 from, Vec2 to, bool isLit, bool grows) const {
        constexpr float kGrow = 1, kStart = 0.1f;
        const bool isUpright = from.x == to.x;
        const float length = isUpright ? from.y - to.y : std::abs(to.x - from.x);
        for (const bool isOverlay : {false, true}) {
            const auto line = isOverlay && !isLit ? nullptr
                                                  : CCLoadSprite::createSprite(isOverlay ? "UI_Skill_line_03.png"
                                                                                         : "UI_Skill_line_01.png");
            if (!line) continue;
            // The picture is stretched from its left end and then turned, 90 pointing down and 180
            // to the left. One that is 40 wide needs a scale of 6.1 for a length of 244.
            const float scale = length / line->getContentSize().width;
            line->setAnchorPoint(0, 0.5f);
            line->setPosition(from);
            line->setRotation(isUpright ? 90 : to.x < from.x ? 180 : 0);
            line->setScaleX(scale);
            // Only the lit overlay grows, from a tenth of its length; the plain line beneath has
            // its full length from the start.
            if (isOverlay && grows) {
                line->setScaleX(scale * kStart);
                line->runAction(actions::scaleTo(kGrow, scale, 1));
            }
            view_.getContainer()->addChild(line, isOverlay ? -1 : -2);
        }
    }

    void addKnob(Vec2 at) const {
        const auto knob = CCLoadSprite::createSprite("UI_Skill_line_02.png");
        if (!knob) return;
        knob->setPosition(at);
        view_.getContainer()->addChild(knob);
    }

    ScrollView& view_;
    const TalentTree& tree_;
    const std::vector<PlannedTalent>& shown_;
    const std::string& mastered_;
};

}  // namespace

void showTalentTree(ScrollView& view, const TalentTree& tree, const std::vector<PlannedTalent>& shown,
                    const std::string& mastered, const std::string& target) {
    Drawing(view, tree, shown, mastered).draw(target);
}

// `tab` indexes both tables directly, so it has to be from 0 to 2.
void showTalentGround(Node& ground, Node& particles, std::size_t tab) {
    constexpr int kOfEach = 3;
    showTintedGround(ground, kTalentColors[tab].ground);
    particles.removeAllChildren();
    addParticles(particles, kParticles[tab], kOfEach, 1);
}
