// Names that every feature shares: node tags and a few settings. What only the
// host knows the text of is the constant's own name.
#pragma once

// Node tags of the parts of an item icon.
constexpr int GOODS_ICON_TAG = 99;
constexpr int GOODS_BG_TAG = 100;
constexpr int GOODS_NUM_BG_TAG = 101;
constexpr int GOODS_NUM_LBL_TAG = 102;

// Kinds of the list of tools to use or buy.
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

// Others.
/// Stamina that the item shop sells, a few a day.
constexpr int DAILY_STAMINA_ITEM = 200381;
/// Scale of the world-placing screen on tablets, and the height kept free below it.
constexpr float WORLD_DEFAULT_HD_SCALE = 1.4F;
constexpr float DOWN_HEIGHT = 105;
/// Analytics: the monthly card screen was entered.
constexpr char LOG_MONTH_CARD[] = "logMonthCard";
/// Stands for the lord himself beside hero ids.
constexpr char SettingListPlayerId[] = "240020";
