/*
 * Stores a reply's "gold" as the player's and then shows it, if the reply has any.
 */
#include "game/utility/TakeGold.h"

#include "game/controller/GlobalDataControoller.h"
#include "host/UIComponent.h"

void takeGold(const Dictionary& reply) {
    if (!reply.has("gold")) return;
    GlobalDataCtr::setPlayerGold(reply.number("gold"));
    UIComponent::updateGold(reply.integer64("gold"));
}
