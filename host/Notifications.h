// Notifications that the host posts or hears, and those that many features share. A feature's own stand in the feature.
// A comment tells when one is posted, and with which object.
#pragma once

#include "host/Notification.h"

// Shared by many.
/// A purchase failed.
constexpr Notification MSG_PAY_FAILED{"pay_failed"};
/// A purchase came back.
constexpr Notification PAYMENT_COMMAND_RETURN{"pay_return"};
/// Item counts changed.
constexpr Notification MSG_REFREASH_TOOL_DATA{"msg_refreash_tool_data"};
constexpr Notification MSG_TOOL_CHANGE{"msg.tool.change"};
constexpr Notification MSG_REFREASH_DRAGONTOOL_DATA{"msg_refreash_dragontool_data"};
constexpr Notification MSG_TOOL_HOT_GET_RETURN{"MSG_TOOL_HOT_GET_RETURN"};
/// A purchase was confirmed whose reward does not fly in.
constexpr Notification MSG_BUY_CONFIRM_OK_WITHOUT_TWEEN{"buy.confirm.ok.without.tween"};
/// An offer was bought: its list waits for the answer.
constexpr Notification MSG_BUY_CELL{"msg.buy.cell"};
constexpr Notification MSG_REPAY_INFO_INIT{"MSG_REPAY_INFO_INIT"};
/// Items were made from others.
constexpr Notification NOTIFY_ITEM_COMPOSE_END{"notify_item_compose_end"};
/// The time of a city status changed: its type, a whole number.
constexpr Notification MSG_ITME_STATUS_TIME_CHANGE{"MSG_ITME_STATUS_TIME_CHANGE"};
/// The player's resources or gold changed.
constexpr Notification MSG_CITY_RESOURCES_UPDATE{"city_resources_update"};
/// The carousel of pack adverts may scroll again, or must stop.
constexpr Notification GOLDEXCHANGE_ADVERTISING_SCROLL{"goldexchange.advertising.scroll"};
constexpr Notification GOLDEXCHANGE_ADVERTISING_STOP_SCROLL{"goldexchange.advertising.stop.scroll"};
constexpr Notification GOLDEXCHANGE_LIST_CHANGE{"GoldExchange.Change"};
constexpr Notification GOLDEXCHANGE_GROUP_LIST_CHANGE{"GoldExchange.group.Change"};
/// Lists of gift packs must be drawn again.
constexpr Notification GOLDEXCHANGE_SHOW_REFRESH{"goldexchange.show.refresh"};
/// The reward of a monthly card was collected: the card's item id.
constexpr Notification GOLDEXCHANGE_SHOW_COMMAND{"exchange.info"};
/// The answer of a count picker.
constexpr Notification MAG_TOOLNUMSELVIEW_CALLBACK{"msg.toolnumselview.callback"};
/// The tutorial moved on: the step's key.
constexpr Notification GUIDE_INDEX_CHANGE{"guide_index_change"};
/// A badge was chosen for composing: its id.
constexpr Notification BEDGE_COMPOSE_MSG{"bedge.compose.msg"};
constexpr Notification MSG_BEDGE_UPDATE{"msg.bedge.update"};
/// The package of a gift pack is ready: the name of its picture.
constexpr Notification msg_lua_pack_down{"msg_lua_pack_down"};
constexpr Notification MSG_DYNAMIC_DOWNLOAD_FINISH{"msg.dynamic.download.finish"};
/// Trained soldiers were collected.
constexpr Notification MSG_COLLECT_SOLDIER_ADD_POWER{"msg_collect_soldier_add_power"};
constexpr Notification ARMY_NUM_CHANGE{"armyNumChange"};
constexpr Notification MSG_UPDATE_ARMY_DATA{"msg_update_army_data"};
constexpr Notification MSG_QUICK_TROOPS_HARVEST{"msg_quick_troops_harvest"};
constexpr Notification MSG_TROOPS_CHANGE{"msg_troops_change"};
/// Training began and its screen went back: the building's key, ";" and 0.
constexpr Notification MSG_QUICK_TROOPS{"msg_quick_troops"};
constexpr Notification MSG_QUEUE_REMOVE{"msg_queue_remove"};
constexpr Notification MSG_QUEUE_ADD{"msg_queue_add"};
constexpr Notification MSG_QUEUE_TIME_CHANGE{"msg_queue_time_change"};
constexpr Notification MSG_DRAGON_REFRESH_VIEW{"msg_dragon_refresh_view"};
/// A reward definition that was asked for has arrived: its id.
constexpr Notification MSG_GET_REWARD_DETAIL_BACK{"MSG_GET_REWARD_DETAIL_BACK"};
constexpr Notification UICOMPONENT_QUESTNODE_CHANGE{"uicomponent.questnode.change"};
/// What waits on the pages of the welfare center has changed: whether anything does, or how much.
constexpr Notification MSG_UPDATE_WELFARE_ICON_TIP_FAST{"update_welfare_icon_red_tip_fast"};
constexpr Notification MSG_UPDATE_WELFARE_ICON_TIP_DATA_READY{"update_welfare_icon_red_tip_data_ready"};

// Posted by the host.
/// The city or the world map came in: the scene's id.
constexpr Notification MSG_SCENE_CHANGED{"scene_changed"};
/// The player came back from the world map.
constexpr Notification MSG_WORLD_BACK{"world_back"};
/// The player touched the city.
constexpr Notification SCENE_TOUCHES_BEGAN{"SCENE_TOUCHES_BEGAN"};
/// The host's older list of gift packs arrived.
constexpr Notification MSG_OLD_EXCHANGE_INIT{"msg.oldExchagne.init"};
/// The activities arrived.
constexpr Notification MSG_ACTIVITY_INIT{"msg.activity.init"};
/// Other entries are to be shown on the main screen.
constexpr Notification MSG_INTEGRATEICON_REFRESH{"msg.integrateicon.refresh"};
/// A gift's reward was shown: its type.
constexpr Notification MSG_TOWARD_AFTER_GIFTREWARD{"toward_after_giftReward"};
/// The king's compensation changed.
constexpr Notification MSG_BATTLE_COMPENSATE{"push.battle.compensate"};
/// A piece of equipment was put on, or taken off.
constexpr Notification MSG_EQUIP_PUTON{"equip.puton.msg"};
constexpr Notification MSG_EQUIP_TAKEOFF{"equip.takeoff.msg"};
/// A skin was put on, taken off, or its item used.
constexpr Notification MSG_AVATAR_ACTIVE_WARDROBE_STATUS_BACK{"MSG_AVATAR_ACTIVE_WARDROBE_STATUS_BACK"};
constexpr Notification MSG_AVATAR_STATUS_CANCEL_BACK{"MSG_AVATAR_STATUS_CANCEL_BACK"};
constexpr Notification MSG_AVATAR_ITEM_USE{"MSG_AVATAR_ITEM_USE"};
/// What a building's next step needs may have changed.
constexpr Notification MSG_REFREASH_BUILD_UPGRADE{"msg_refreash_build_upgrade"};
/// A building was built or raised: its id.
constexpr Notification MSG_UPDATE_CREATE_BUILDING{"msg_update_create_building"};
/// A mail's content arrived: its id.
constexpr Notification MSG_MAIL_CONTENT_READ{"mailContentRead"};
/// A boss's data arrived: its type.
constexpr Notification MSG_WORLD_BOSS_TIME_GET{"MSG_WORLD_BOSS_TIME_GET"};
/// Whether a name is free: "exist" is -1 for one that is taken.
constexpr Notification MSG_NICKNAME_CHECKED{"msg_nickname_checked"};
/// A dragon or a miracle has another name.
constexpr Notification MSG_NICKNAME_CHANGED{"msg_nickname_changed"};
/// The details of a tile: the reply's parameters.
constexpr Notification GET_WORLD_DETAIL_CMD_BACK{"GET_WORLD_DETAIL_CMD_BACK"};

// Heard by the host.
/// The map shows what a search has found: the reply's parameters.
constexpr Notification MSG_SHOW_FIND_RESULT{"showFindResoultTip"};
/// The map is drawn again, or one tile of it: its index.
constexpr Notification MSG_MAP_UPDATE{"MSG_MAP_UPDATE"};
constexpr Notification MSG_MAP_UPDATE_SINGLE{"MSG_MAP_UPDATE_SINGLE"};
/// Screens of a kind are closed: the kind.
constexpr Notification MSG_POPUP_REMOVE{"msg_popup_remove"};
/// The city remembers where it stands, or goes back there.
constexpr Notification MSG_MAIN_SCENCE_SAVEPOS{"msg_main_scence_savePos"};
constexpr Notification MSG_MAIN_SCENCE_GOBACK{"msg_main_scence_goback"};
/// The city tries a skin on: its item id.
constexpr Notification MSG_TMP_SKIN_CHANGE{"MSG_TMP_SKIN_CHANGE"};
/// The city shows or ends its fire.
constexpr Notification MSG_SHOW_CITY_FIRE{"msg_show_city_fire"};
/// A firework: "itemId".
constexpr Notification MSG_SHOW_FIREWORK{"showFirework"};
/// The soldiers on the square parade.
constexpr Notification MSG_SQERSOLDIER_ANIMATION{"msg_sqersoldier_animation"};
/// A castle on the map is drawn again: its tile.
constexpr Notification MSG_RECREATE_MAP_CITY{"MSG_RECREATE_MAP_CITY"};
