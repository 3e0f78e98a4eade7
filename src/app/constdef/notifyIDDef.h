// Changes that the game server pushes to the client without a request.
#pragma once

#include "app/constdef/definition.h"

#define PUSH_NAMES(X)                                              \
  X(SERVER_STATUS, "NOTIFY_SERVER_STATUS")                         \
  X(BACKPACK, "NOTIFY_BACKPACK")                                   \
  X(CHAT, "NOTIFY_CHAT")                                           \
  X(CHAT_STATUS, "NOTIFY_CHAT_STATUS")                             \
  X(CHATROOM, "NOTIFY_CHATROOM")                                   \
  X(WORLD, "NOTIFY_WORLD")                                         \
  X(KW, "NOTIFY_KW")                                               \
  X(AW, "NOTIFY_AW")                                               \
  X(LLW, "NOTIFY_LLW")                                             \
  X(RW, "NOTIFY_RW")                                               \
  X(ALLIANCE, "NOTIFY_ALLIANCE")                                   \
  X(ALLIANCE_RELATION, "NOTIFY_ALLIANCE_RELATION")                 \
  X(MAIL, "NOTIFY_MAIL")                                           \
  X(SETTLE, "NOTIFY_SETTLE")                                       \
  X(BUFF, "NOTIFY_BUFF")                                           \
  X(LORD, "NOTIFY_LORD")                                           \
  X(WATCHTOWER, "NOTIFY_WATCHTOWER")                               \
  X(CITY, "NOTIFY_CITY")                                           \
  X(WALLS, "NOTIFY_WALLS")                                         \
  X(QUEST, "NOTIFY_QUEST")                                         \
  X(TREVIFOUNTAIN, "NOTIFY_TREVIFOUNTAIN")                         \
  X(QUEUE, "NOTIFY_QUEUE")                                         \
  X(ARMY, "NOTIFY_ARMY")                                           \
  X(REWARD, "NOTIFY_REWARD")                                       \
  X(RECHARGE, "NOTIFY_RECHARGE")                                   \
  X(DAILYLOGIN_REWARD, "NOTIFY_DAILYLOGIN_REWARD")                 \
  X(TIME_REWARD, "NOTIFY_TIME_REWARD")                             \
  X(MAP_SYNC, "NOTIFY_MAP_SYNC")                                   \
  X(LOCAL_QUEUE_SYNC, "NOTIFY_LOCAL_QUEUE_SYNC")                   \
  X(GUIDE, "NOTIFY_GUIDE")                                         \
  X(RECHARGE_ACTIVITY, "NOTIFY_RECHARGE_ACTIVITY")                 \
  X(SHOP, "NOTIFY_SHOP")                                           \
  X(EQUIPMENT, "NOTIFY_EQUIPMENT")                                 \
  X(PYRAMID, "NOTIFY_PYRAMID")                                     \
  X(LUCKYGIFT, "NOTIFY_LUCKYGIFT")                                 \
  X(ACCOUNT_EXTINFO, "NOTIFY_ACCOUNT_EXTINFO")                     \
  X(ACHIEVEMENT_INFO, "NOTIFY_ACHIEVEMENT_INFO")                   \
  X(TREASUREMAP, "NOTIFY_TREASUREMAP")                             \
  X(ACTIVITY_SHOW_CHANGE_TIME, "NOTIFY_ACTIVITY_SHOW_CHANGE_TIME") \
  X(RAMADAN_REWARD, "NOTIFY_RAMADAN_REWARD")                       \
  X(REDENVELOPES_SEND_INFO, "NOTIFY_REDENVELOPES_SEND_INFO")       \
  X(RAMADAN_RANK_LIST, "NOTIFY_RAMADAN_RANK_LIST")                 \
  X(BADGE_EXCHANGE, "NOTIFY_BADGE_EXCHANGE")                       \
  X(EVALUATION_OF_STARS, "NOTIFY_EVALUATION_OF_STARS")             \
  X(CONTINUE_RECHARGE, "NOTIFY_CONTINUE_RECHARGE")                 \
  X(DRESS, "NOTIFY_DRESS")                                         \
  X(PROP, "NOTIFY_PROP")                                           \
  X(TIME, "NOTIFY_SERVER_TIME")                                    \
  X(MAPDATA, "NOTIFY_MAP_DATA")                                    \
  X(WEATHER, "NOTIFY_WEATHER_CHANGE")                              \
  X(CUMUACTIVE, "NOTIFY_CUMU_ACTIVE")                              \
  X(KINGDOM_LIST, "KINGDOM_LIST")                                  \
  X(ROME_ACTIVITY, "ROME_ACTIVITY")                                \
  X(LORD_ACTIVITY, "LORD_ACTIVITY")                                \
  X(HERO_TRIAL, "HERO_TRIAL")                                      \
  X(GROUPBUY, "GROUPBUY")                                          \
  X(ACHIEVEMENT_BUFF_INFO, "ACHIEVEMENT_BUFF_INFO")                \
  X(STUFFWORKSHOP_REFINERY, "STUFFWORKSHOP_REFINERY")              \
  X(CONQUESTWAR, "CONQUESTWAR")                                    \
  X(FACEBOOK_TREASURE, "FACEBOOK_TREASURE")

DEFINITIONS(gNotifyID, text, PUSH_NAMES)
#undef PUSH_NAMES
