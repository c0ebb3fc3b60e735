/*
 * Puts a spinning sprite over the middle of a list and keeps only a weak reference to it. The
 * scene tree owns the sprite, so isShown turns false by itself once the tree lets go of it.
 */
#include "game/utility/LoadingMark.h"

#include <string>

#include "CommonLib/Request.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"

void LoadingMark::show(const Node& list, std::string_view command) {
    constexpr int kOnTop = 1000000;
    constexpr float kSeconds = 0.5F, kTurns = 720, kOften = 0.1F;
    // Clearing first keeps it to one mark, and leaves none when the picture is missing.
    hide();
    const auto spinner = CCLoadSprite::createSprite("loading_1.png");
    if (!spinner) return;
    // The box is in the coordinates of the list's parent, which is why the mark is added there and
    // not to the list. A box at x 100, 400 wide, puts it at 300.
    const Rect area = list.getBoundingBox();
    spinner->setPosition(area.x + area.width / 2, area.y + area.height / 2);
    spinner->runAction(actions::repeatForever(actions::rotateBy(kSeconds, kTurns)));
    // After a refusal nobody else removes the mark: look whether the command is still out.
    if (!command.empty()) {
        // The sprite owns this callback, so it captures a plain pointer; a shared one would keep
        // the sprite alive for good. The command is copied because the view may not outlive the
        // call. It must be requested before the first look, 0.1 seconds on, or the mark goes at
        // once.
        spinner->schedule(
            [spinner = spinner.get(), command = std::string(command)](float) {
                if (!isRequested(command)) spinner->removeFromParent();
            },
            kOften);
    }
    list.getParent()->addChild(spinner, kOnTop);
    spinner_ = spinner;
}

void LoadingMark::hide() {
    if (const auto spinner = spinner_.lock()) spinner->removeFromParent();
    spinner_.reset();
}
