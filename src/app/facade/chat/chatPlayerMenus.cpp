// The older menus for players and their messages, and the menus of the native chat.
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/strings/coordinateText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/world/escortDef.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/city/buildLevel.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/player/lordLocalData.h"

namespace {

using namespace chatConst::OpId;

// Whether the native chat's menu can open shares of this type.
bool isNativeShare(int dataType) {
  // Used for both the player's own and other players' messages. A type missing here gets no
  // OpCommonView button in the native chat.
  switch (dataType) {
    case gChatDataType::dataType_fightReport:
    case gChatDataType::dataType_equip_create:
    case gChatDataType::dataType_rally:
    case gChatDataType::dataType_pyramid_share:
    case gChatDataType::dataType_eliminateGame_share:
    case gChatDataType::dataType_groupbuy_good:
    case gChatDataType::dataType_worldcup_puzzle:
    case gChatDataType::dataType_pet:
    case gChatDataType::dataType_hero_share:
    case gChatDataType::dataType_lengendWar:
    case gChatDataType::dataType_hegemonWar:
      return true;
  }
  return false;
}

bool canCopy(const ChatRecord& record) {
  return record.dataType() != gChatDataType::dataType_audio &&
         record.dataType() != gChatDataType::dataType_emotion;
}
bool isLeader() { return module<memberMgr>().getOwnMember().minfo().rank() >= gAllianceRank::R6; }
bool isGrown() { return gGetCastleLv() >= CASTLE_LV10_LIMITED; }

// Adds the places that the message mentions to the menu's data, and one button for all of them.
void addCoordinate(chatFunctions::PlayerMenu& menu, const ChatRecord& record) {
  for (const WrittenCoordinate& place : VornDGetCoordinateFromText(
           record.content(), chatFunctions::mapWidth, chatFunctions::mapHeight))
    menu.coordinates.push(Table{{"tkid", place.tkid}, {"x", place.x}, {"y", place.y}});
  // Two places in a message give two entries in `coordinates` but one OpCoordinate. getMenuName
  // takes an index to tell the places apart.
  if (!menu.coordinates.isEmpty()) menu.menu.push(OpCoordinate);
}

}  // namespace

bool chatFunctions::getIsShield(PlayerId uid) { return module<chatCtrl>().isShielded(uid); }

// Builds the menu for another player's message. Escort news and alliance messages have builders of
// their own and leave before the general rules. The result is empty only if
// getMenuDataForAllianceChat refuses the message; a menu without buttons is still a result.
std::optional<chatFunctions::PlayerMenu> chatFunctions::getMenuDataForData(const ChatRecord& record,
                                                                           bool isSDK) {
  int type = record.chatType();
  if (type == gChatTypeUI::escortKingdom || type == gChatTypeUI::escortAlliance)
    return getMenuDataForEscortLog(record);
  if (type == gChatTypeUI::allianceMsg) return getMenuDataForAllianceChat(record, isSDK);
  PlayerMenu menu;
  auto add = [&](int opId, bool isOffered) {
    if (isOffered) menu.menu.push(opId);
  };
  Value playerId = record.playerId();
  add(OpViewInfo, !isSDK);
  // A sender without an id keeps just the OpViewInfo added above, or nothing in the native chat,
  // as the operations below concern a real player.
  if (playerId.num() == 0) return menu;
  add(OpSendFlower, isGrown() && !isSDK);
  add(OpCopy, canCopy(record));
  // Only plain text that a player wrote can be translated. One button switches between the two
  // states: a translated message offers the original, and an untranslated one the translation.
  if (record.dataType() == gChatDataType::dataType_text &&
      record.textType() == gChatTextType::text_plain && !record.isSysMsg())
    add(record.isShowTranslate().isTrue() ? OpOriginText : OpTranslate, true);
  add(OpViewBattleReport, record.dataType() == gChatDataType::dataType_fightReport && !isSDK);
  // The native chat opens shares through this one operation. A fight report therefore gets
  // OpCommonView there and OpViewBattleReport in the game's own chat.
  add(OpCommonView, isSDK && isNativeShare(record.dataType()));
  add(OpSendEmail, type != gChatTypeUI::mail && !isSDK);
  // One of the two is added in every case, depending on whether the player is blocked now.
  add(getIsShield(playerId) ? OpUnShield : OpShield, true);
  std::string avatar = record.avatarUrl().text();
  add(OpReportHeadImg, !avatar.empty() && !lordLocalData::getIsSystemAvatar2(avatar));
  bool isOfAlliance = record.allianceId().num() != 0;
  bool isInAlliance = module<allianceMgr>().getAlliance().has_value();
  // An alliance id of 0 means that the sender has no alliance. Inviting needs that, an alliance of
  // the player's own and the right to recruit; joining needs the opposite on both sides.
  add(OpInvite, !isOfAlliance && isInAlliance &&
                    module<permissionCtrl>().checkPermission(gAPermission::RECRUIT));
  add(OpJoin, isOfAlliance && !isInAlliance);
  // Left out for the native chat, because getMenuDataForSDK hands over only the operation ids and
  // the places would be lost.
  if (!isSDK) addCoordinate(menu, record);
  add(OpReport, true);
  // Offers only to silence. A player who is already on the shield list gets no button here for
  // lifting it.
  add(OpForbidLord, type == gChatTypeUI::alliance && isLeader() &&
                        !module<allianceMsg>().isLordInShieldList(playerId));
  return menu;
}

std::optional<chatFunctions::PlayerMenu> chatFunctions::getMenuDataForAllianceChat(
    const ChatRecord& record, bool) {
  double own = double(module<allianceMgr>().getOwnAid());
  // Refuses the message if the player has no alliance or the message was addressed to another one.
  // ShowPlayerMenu then opens nothing, and getMenuDataForSDK returns an empty table.
  if (own == 0 || own != record.targetAllianceId().num()) return {};
  const allianceMsg& board = module<allianceMsg>();
  PlayerMenu menu{Table::list({OpTranslate, OpViewInfo, OpCopy, OpSendEmail})};
  auto add = [&](int opId) { menu.menu.push(opId); };
  if (isGrown()) add(OpSendFlower);
  if (isLeader()) {
    Value aid = record.allianceId();
    // True for an author who has an alliance and isn't marked as a member. If a leader taps such a
    // message and nothing is silenced, this block adds OpShieldThisAlliance, OpShieldThisLord and
    // OpViewAlliance. With alliance id 0 it adds OpShieldThisLord and OpInvite.
    bool isOfOther = aid.num() != 0 && !record.member().isTrue();
    if (isOfOther)
      add(board.isAllianceInShieldList(aid) ? OpUnShieldThisAlliance : OpShieldThisAlliance);
    add(board.isLordInShieldList(record.playerId()) ? OpUnShieldThisLord : OpShieldThisLord);
    if (isOfOther) add(OpViewAlliance);
    if (aid.num() == 0) add(OpInvite);
  }
  addCoordinate(menu, record);
  add(OpReport);
  return menu;
}

// Offers the players named in a piece of escort news instead of a sender. Kinds of news not listed
// in the switch give a menu without buttons.
chatFunctions::PlayerMenu chatFunctions::getMenuDataForEscortLog(const ChatRecord& record) {
  PlayerMenu menu;
  Value data = record.serverMsg()["data"];
  auto add = [&](const Value& player) {
    // A player missing from the news gets no button. Otherwise both lists grow together, so that
    // each OpViewPlayer has its own entry in `players` and getMenuName can show the right name.
    if (!player.isTable()) return;
    menu.menu.push(OpViewPlayer);
    menu.players.push(Table{{"uid", player["uid"]},
                            {"alliance", player["alliance"]},
                            {"nickName", player["nickName"]}});
  };
  switch (data["intelType"].integer()) {
    case gEscortIntelType::ESCORT_ROB:
      // A robbery names two sides, so it adds the target first and then falls through to add
      // `opPlayer`. With both present, the menu has two buttons; the other two kinds have one at
      // most.
      add(data["targetPlayers"][1]);
      [[fallthrough]];
    case gEscortIntelType::ESCORT_WITH_MAX_LEVEL_CART:
    case gEscortIntelType::OPEN_ALLIANCE_GAIN_PLUS:
      add(data["opPlayer"]);
  }
  return menu;
}

// The player's own messages need no operations against a sender. What remains is copying, plus the
// mentioned places in the game's own chat or the shared content in the native one.
chatFunctions::PlayerMenu chatFunctions::getMenuDataForSelf(const ChatRecord& record, bool isSDK) {
  PlayerMenu menu;
  if (canCopy(record)) menu.menu.push(OpCopy);
  if (!isSDK) {
    addCoordinate(menu, record);
  } else if (isNativeShare(record.dataType())) {
    menu.menu.push(OpCommonView);
  }
  return menu;
}

Table chatFunctions::getMenuDataForSDK(const ChatRecord& record) {
  if (getIsPlayerSelf(record.playerId()) == true) return getMenuDataForSelf(record, true).menu;
  // An absent menu becomes an empty table, so the caller always receives a list.
  auto menu = getMenuDataForData(record, true);
  return menu ? menu->menu : Table();
}

std::string chatFunctions::getMenuName(int id, const PlayerMenu& other, int index) {
  const chatConst::OpCfg* operation = chatConst::OpConfig(id);
  if (!operation) return {};
  // For ordinary operations `des` is a text key to translate. Custom ones build their label from
  // the menu's data below, and fall back to `des` itself if there is no entry at this index.
  if (!operation->isCustom) return i18n(operation->des);
  if (Value player = other.players[index]; id == OpViewPlayer && player.isTable())
    return mailFunctions::getWrappedName(player["alliance"], player["nickName"]);
  if (Value place = other.coordinates[index]; id == OpCoordinate && place.isTable())
    return i18n("common_text_465", {{"x", place["x"]}, {"y", place["y"]}});
  return std::string(operation->des);
}

Value chatFunctions::ShowPlayerMenu(const ChatRecord& record) {
  int type = record.chatType();
  bool isEscort = type == gChatTypeUI::escortKingdom || type == gChatTypeUI::escortAlliance;
  // Escort news is excluded, so that the player's own news also goes to getMenuDataForEscortLog
  // through getMenuDataForData.
  bool isSelf = !isEscort && getIsPlayerSelf(record.playerId()) == true;
  auto menu = isSelf ? getMenuDataForSelf(record) : getMenuDataForData(record);
  if (!menu) return {};
  std::string title = isEscort
                          ? i18n("common_text_705")
                          : mailFunctions::getWrappedName(record.alliance(), record.nickName());
  // The record's address in memory serves as an id, so that each message can be reported only once.
  std::string chatId = std::to_string(reinterpret_cast<std::uintptr_t>(record.table.identity()));
  // Escort news concerns several players, so the panel receives their list instead of the details
  // of one sender and message.
  Table data = isEscort ? Table{{"players", menu->players}}
                        : Table{{"playerId", record.playerId()},
                                {"nickName", record.nickName()},
                                {"allianceAbbr", record.alliance()},
                                {"allianceId", record.allianceId()},
                                {"content", record.content()},
                                {"coordinates", menu->coordinates},
                                {"data", record},
                                {"chatId", chatId},
                                {"customData", record.customData()},
                                {"avatarUrl", record.avatarUrl()},
                                {"kid", record.kid()}};
  auto panel = VornDShowPlayerOperatePanel(title, menu->menu, data, {});
  return panel ? Value(panel.get()) : Value();
}
