// Small questions that all of the chat asks: about the player himself, red packets, the looks of a
// line, names of what is shared; and the menus over players.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/ids.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/chat/chatRecords.h"

namespace chatFunctions {

// ---- the player himself; nothing while he isn't known
Value getSelfId();
Value getSelfImageId();
Value getSelfAvatar();
Value getSelfNickName();
Value getSelfSourceKID();
std::optional<bool> getIsPlayerSelf(PlayerId playerId);
bool getIsSelfKing();
bool getIsSelfLegendKing();
bool getIsSelfHegemon();

// Whether two times are on one day of the device's calendar. A time that is a text counts as 0.
bool getIsSameDay(const Value& time1, const Value& time2);

// ---- red packets
bool getIsRPClaimedAll(const RedPacketInfo& info);
bool getIsRPExpired(const RedPacketInfo& info);
bool getIsRPExpiredByTime(const Value& sendTime);
bool getIsSelfClaimedRP(const RedPacketInfo& info);
bool getIsPlayerRPSender(PlayerId playerId, const RedPacketInfo& info);
bool getIsSelfRPSender(const RedPacketInfo& info);
// Whether the player can take no share any more, so that a tap shows who got what.
bool isNeedShowRedPacketDetail(const RedPacketInfo& info);
void ShowRedPacketTip(const std::string& text);

// ---- looks
int getSelfDefaultBubbleId(int theme);
int getOtherDefaultBubbleId(int theme);
struct ShownBubble {
  int bubbleId;
  std::string missingFile;  // for which the line waits now
};
// The bubble that the theme gives a line. With `checkRes` a dress whose picture isn't there yet
// gives way to the theme's own until it comes.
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

// A complaint to the people who watch over the chat: {complainid, bycomplainid, message, serverid,
// complaintype, nickName, messagetime, reportReason}. `ended` hears whether it has arrived.
void sendComplain(const Table& data, const Fn<void(bool isSent)>& ended = {});

// ---- menus over players (chatPlayerMenus.cpp)

inline constexpr int mapWidth = gMapMaxCoordinate, mapHeight = gMapMaxCoordinate;

// Operations of chatConst::OpId in their order, and what those stand for that are no plain button.
struct PlayerMenu {
  Table menu;         // ids
  Table coordinates;  // {x, y, tkid} that the text names
  Table players;      // {uid, alliance, nickName} of an escort log
};
bool getIsShield(PlayerId uid);
// Nothing where there is no menu. `isSDK` asks for what the native chat offers.
std::optional<PlayerMenu> getMenuDataForData(const ChatRecord& record, bool isSDK = false);
std::optional<PlayerMenu> getMenuDataForAllianceChat(const ChatRecord& record, bool isSDK = false);
PlayerMenu getMenuDataForEscortLog(const ChatRecord& record);
PlayerMenu getMenuDataForSelf(const ChatRecord& record, bool isSDK = false);
Table getMenuDataForSDK(const ChatRecord& record);
// The text of a button; `index` counts those of the same kind from 1.
std::string getMenuName(int id, const PlayerMenu& other = {}, int index = 0);
// The older menu; nothing where there is none.
Value ShowPlayerMenu(const ChatRecord& record);

}  // namespace chatFunctions
