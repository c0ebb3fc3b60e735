/*
 * Adds a small label to the running scene that counts its frames and rewrites its own text.
 * Nothing is remembered here: whether the counter is shown is read from the scene by the label's
 * name, so a new scene starts without one.
 */
#include "engine/FrameStats.h"

#include <cmath>
#include <string>

#include "engine/Director.h"
#include "engine/Label.h"

namespace {

constexpr char kName[] = "frame_stats";
constexpr int kAboveAll = 10000;

Node* shownIn(const Node* scene) { return scene ? scene->findByName(kName) : nullptr; }

}  // namespace

bool frameStats::areShown() { return shownIn(Director::getInstance().getScene()) != nullptr; }

void frameStats::show(bool isShown) {
    Node* const scene = Director::getInstance().getScene();
    // Keeps a second label from being added, and the line below from calling through null.
    if (!scene || isShown == areShown()) return;
    if (!isShown) return shownIn(scene)->removeFromParent();
    auto label = Label::create("", 18);
    label->setName(kName);
    label->setAnchorPoint(0, 0);
    label->setPosition(8, 8);
    // Written twice a second: a text that changed with every frame would itself be what is measured.
    constexpr float kPause = 0.5f;
    label->schedule(
        [label = label.get(), frames = 0, since = 0.0f](float seconds) mutable {
            ++frames;
            since += seconds;
            if (since < kPause) return;
            // At least 0.5 seconds have passed, so nothing is divided by zero: 31 frames in 0.52
            // seconds give "60 fps".
            label->setString(std::to_string(std::lround(static_cast<float>(frames) / since)) + " fps");
            frames = 0;
            since = 0;
        },
        0);
    scene->addChild(std::move(label), kAboveAll);
}
