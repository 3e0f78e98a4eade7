// Helpers for the whole chat: data about the player, red packets, the look of messages, names of
// shared things, and the menus for players.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/ids.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/chat/chatRecords.h"

namespace chatFunctions {

// ---- the player who is logged in; nothing before the login
Value getSelfId();
Value getSelfImageId();
Value getSelfAvatar();
Value getSelfNickName();
Value getSelfSourceKID();
std::optional<bool> getIsPlayerSelf(PlayerId playerId);
bool getIsSelfKing();
bool getIsSelfLegendKing();
bool getIsSelfHegemon();

// Whether two times are on the same day in the device's calendar. A time given as text counts as 0.
bool getIsSameDay(const Value& time1, const Value& time2);

// ---- red packets
bool getIsRPClaimedAll(const RedPacketInfo& info);
bool getIsRPExpired(const RedPacketInfo& info);
bool getIsRPExpiredByTime(const Value& sendTime);
bool getIsSelfClaimedRP(const RedPacketInfo& info);
bool getIsPlayerRPSender(PlayerId playerId, const RedPacketInfo& info);
bool getIsSelfRPSender(const RedPacketInfo& info);
// Whether a tap shows who got what, because the player can't claim a share any more.
bool isNeedShowRedPacketDetail(const RedPacketInfo& info);
void ShowRedPacketTip(const std::string& text);

// ---- looks
int getSelfDefaultBubbleId(int theme);
int getOtherDefaultBubbleId(int theme);
struct ShownBubble {
  int bubbleId;
  std::string missingFile;  // the bubble's picture, if it hasn't been downloaded yet
};
// The bubble in which a message is shown in that theme. With `checkRes`, this is the theme's
// default bubble until the picture of the sender's bubble has been downloaded.
ShownBubble getShowBubbleId(const ChatRecord& data, bool checkRes = false,
                            int theme = gCurrentChatTheme);
int getShowAvatarFrameId(const ChatRecord& data, bool checkRes = false);
int getShowHeadWearId(const ChatRecord& data, bool checkRes = false);

// ---- names
std::string getNpcName(const Value& npcId);
std::string getNpcHead(const Value& npcId);
// The kinds of troops in a list, as "[Archers/Riders]".
std::string parseArmyListDes(const Table& armyList);
// The name of what was shared from the map: {mapType, objId, level, playerName, leagueName,
// subMapType, …}.
std::string parseMapObjName(const Table& content);

// ---- channels
struct AreaChannel {
  bool isOpen = false;
  bool showCamp = false;
};
AreaChannel isAreaChannelOpen();

// Sends a complaint to the moderators of the chat: {complainid, bycomplainid, message, serverid,
// complaintype, nickName, messagetime, reportReason}. Calls `ended` with whether it has arrived.
void sendComplain(const Table& data, const Fn<void(bool isSent)>& ended = {});

// ---- menus for players and their messages (chatPlayerMenus.cpp)

inline constexpr int mapWidth = gMapMaxCoordinate, mapHeight = gMapMaxCoordinate;

// The operations of a menu, as chatConst::OpId in the order of the buttons, and the places and
// players that some of the buttons name.
struct PlayerMenu {
  Table menu;         // ids
  Table coordinates;  // {x, y, tkid} of each place in the text
  Table players;      // those whom an escort log names: {uid, alliance, nickName}
};
bool getIsShield(PlayerId uid);
// The menu of a message; nothing if it has none. With `isSDK`, the menu has the operations that the
// native chat offers.
std::optional<PlayerMenu> getMenuDataForData(const ChatRecord& record, bool isSDK = false);
std::optional<PlayerMenu> getMenuDataForAllianceChat(const ChatRecord& record, bool isSDK = false);
PlayerMenu getMenuDataForEscortLog(const ChatRecord& record);
PlayerMenu getMenuDataForSelf(const ChatRecord& record, bool isSDK = false);
Table getMenuDataForSDK(const ChatRecord& record);
// The text of a button; `index` counts the buttons of the same kind from 1.
std::string getMenuName(int id, const PlayerMenu& other = {}, int index = 0);
// Shows the older menu and returns its panel; nothing if there is no menu.
Value ShowPlayerMenu(const ChatRecord& record);

}  // namespace chatFunctions
