// Steps of a player that the advertising services are told of.
#pragma once

enum TriggerEventPromotionType : int { eTriggerEventPromotion_ClickOnGift = 0 };
