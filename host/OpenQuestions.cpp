/*
 * Holds one shared token for the present player; replacing it expires the weak pointers handed out
 * before.
 */
#include "host/OpenQuestions.h"

namespace {

std::shared_ptr<const void>& player() {
    static std::shared_ptr<const void> player = std::make_shared<int>();
    return player;
}

}  // namespace

void forgetQuestions() { player() = std::make_shared<int>(); }

std::weak_ptr<const void> presentPlayer() { return player(); }
