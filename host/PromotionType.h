// Steps of a player that the advertising services are told of.
#pragma once

enum TriggerEventPromotionType : int {
    eTriggerEventPromotion_ClickOnGift = 0,
    eTriggerEventPromotion_Share = 1,
    eTriggerEventPromotion_CompletedRegistration = 5
};
/// What the host shares by itself, with its own texts.
enum SocialShareTriggerType : int { eSocialShareTrigger_DragonBattle = 1 };
