// Names that every feature shares: node tags, notifications and a few settings. What only the
// host knows the text of is the constant's own name.
#pragma once

#include "host/enums.h"

// --- Node tags of the parts of an item icon.
constexpr int GOODS_ICON_TAG = 99;
constexpr int GOODS_BG_TAG = 100;
constexpr int GOODS_NUM_BG_TAG = 101;
constexpr int GOODS_NUM_LBL_TAG = 102;

// --- Notifications. A comment tells when one is posted, and with which object.
/// A purchase failed.
constexpr char MSG_PAY_FAILED[] = "pay_failed";
/// A purchase came back.
constexpr char PAYMENT_COMMAND_RETURN[] = "pay_return";
/// Item counts changed.
constexpr char MSG_REFREASH_TOOL_DATA[] = "msg_refreash_tool_data";
constexpr char MSG_TOOL_CHANGE[] = "msg.tool.change";
constexpr char MSG_REFREASH_DRAGONTOOL_DATA[] = "msg_refreash_dragontool_data";
constexpr char MSG_TOOL_HOT_GET_RETURN[] = "MSG_TOOL_HOT_GET_RETURN";
/// A purchase was confirmed whose reward does not fly in.
constexpr char MSG_BUY_CONFIRM_OK_WITHOUT_TWEEN[] = "buy.confirm.ok.without.tween";
/// An offer was bought: its list waits for the answer.
constexpr char MSG_BUY_CELL[] = "msg.buy.cell";
constexpr char MSG_REPAY_INFO_INIT[] = "MSG_REPAY_INFO_INIT";
/// Items were made from others.
constexpr char NOTIFY_ITEM_COMPOSE_END[] = "notify_item_compose_end";
/// The time of a city status changed: its type, a whole number.
constexpr char MSG_ITME_STATUS_TIME_CHANGE[] = "MSG_ITME_STATUS_TIME_CHANGE";
/// The player's resources or gold changed.
constexpr char MSG_CITY_RESOURCES_UPDATE[] = "city_resources_update";
/// The carousel of pack adverts may scroll again, or must stop.
constexpr char GOLDEXCHANGE_ADVERTISING_SCROLL[] = "goldexchange.advertising.scroll";
constexpr char GOLDEXCHANGE_ADVERTISING_STOP_SCROLL[] = "goldexchange.advertising.stop.scroll";
constexpr char GOLDEXCHANGE_LIST_CHANGE[] = "GoldExchange.Change";
constexpr char GOLDEXCHANGE_GROUP_LIST_CHANGE[] = "GoldExchange.group.Change";
/// Lists of gift packs must be drawn again.
constexpr char GOLDEXCHANGE_SHOW_REFRESH[] = "goldexchange.show.refresh";
/// The reward of a monthly card was collected: the card's item id.
constexpr char GOLDEXCHANGE_SHOW_COMMAND[] = "exchange.info";
/// The answer of a count picker.
constexpr char MAG_TOOLNUMSELVIEW_CALLBACK[] = "msg.toolnumselview.callback";
/// The tutorial moved on: the step's key.
constexpr char GUIDE_INDEX_CHANGE[] = "guide_index_change";
/// A badge was chosen for composing: its id.
constexpr char BEDGE_COMPOSE_MSG[] = "bedge.compose.msg";
constexpr char MSG_BEDGE_UPDATE[] = "msg.bedge.update";
/// The package of a gift pack is ready: the name of its picture.
constexpr char msg_lua_pack_down[] = "msg_lua_pack_down";
constexpr char MSG_DYNAMIC_DOWNLOAD_FINISH[] = "msg.dynamic.download.finish";
/// Trained soldiers were collected.
constexpr char MSG_COLLECT_SOLDIER_ADD_POWER[] = "msg_collect_soldier_add_power";
constexpr char ARMY_NUM_CHANGE[] = "armyNumChange";
constexpr char MSG_UPDATE_ARMY_DATA[] = "msg_update_army_data";
constexpr char MSG_QUICK_TROOPS_HARVEST[] = "msg_quick_troops_harvest";
constexpr char MSG_TROOPS_CHANGE[] = "msg_troops_change";
/// Training began and its screen went back: the building's key, ";" and 0.
constexpr char MSG_QUICK_TROOPS[] = "msg_quick_troops";
constexpr char MSG_QUEUE_REMOVE[] = "msg_queue_remove";
constexpr char MSG_QUEUE_ADD[] = "msg_queue_add";
constexpr char MSG_DRAGON_REFRESH_VIEW[] = "msg_dragon_refresh_view";
/// A reward definition that was asked for has arrived: its id.
constexpr char MSG_GET_REWARD_DETAIL_BACK[] = "MSG_GET_REWARD_DETAIL_BACK";
constexpr char UICOMPONENT_QUESTNODE_CHANGE[] = "uicomponent.questnode.change";
/// What waits on the pages of the welfare center has changed: whether anything does, or how much.
constexpr char MSG_UPDATE_WELFARE_ICON_TIP_FAST[] = "update_welfare_icon_red_tip_fast";
constexpr char MSG_UPDATE_WELFARE_ICON_TIP_DATA_READY[] = "update_welfare_icon_red_tip_data_ready";

// --- Kinds of the list of tools to use or buy.
constexpr char USE_TOOL_CITY_MOVE[] = "USE_TOOL_CITY_MOVE";
constexpr char USE_TOOL_MARCH_CANCEL[] = "USE_TOOL_MARCH_CANCEL";
constexpr char USE_TOOL_MARCH_CANCEL_RALLY[] = "USE_TOOL_MARCH_CANCEL_RALLY";
constexpr char USE_TOOL_CHANGE_NAME[] = "USE_TOOL_CHANGE_NAME";
constexpr char USE_TOOL_MATE_BOX[] = "USE_TOOL_MATE_BOX";
constexpr char USE_TOOL_CHANGE_PIC[] = "USE_TOOL_CHANGE_PIC";
constexpr char USE_TOOL_VIP_PIC[] = "USE_TOOL_VIP_PIC";
constexpr char USE_TOOL_VIP_ACTIVITY[] = "USE_TOOL_VIP_ACTIVITY";
constexpr char USE_TOOL_LOTTERY1[] = "USE_TOOL_LOTTERY1";
constexpr char USE_TOOL_LOTTERY2[] = "USE_TOOL_LOTTERY2";
constexpr char USE_TOOL_allianceDaily_addSend[] = "USE_TOOL_allianceDaily_addSend";
constexpr char USE_TOOL_allianceDaily_addRefresh[] = "USE_TOOL_allianceDaily_addRefresh";
constexpr char USE_TOOL_STAMINA[] = "USE_TOOL_STAMINA";
constexpr char USE_TOOL_WISH[] = "use.tool.wish";

// --- Others.
/// Stamina that the item shop sells, a few a day.
constexpr int DAILY_STAMINA_ITEM = 200381;
/// Scale of the world-placing screen on tablets, and the height kept free below it.
constexpr float WORLD_DEFAULT_HD_SCALE = 1.4F;
constexpr float DOWN_HEIGHT = 105;
/// Analytics: the monthly card screen was entered.
constexpr char LOG_MONTH_CARD[] = "logMonthCard";
/// Stands for the lord himself beside hero ids.
constexpr char SettingListPlayerId[] = "240020";
