/*
 * Sends the player's lines to the public chats and answers what the chat screens ask about their
 * state. The functions for the single channels all end in `send`, which numbers the line and
 * issues the order `say`. Whether the player is barred, whom they block and which channel they
 * chose is read from the record `chatState` at each call, while the newest lines come from
 * chatDataModuleAPI.
 */
#include "app/state/chat/chatCtrl.h"

#include "app/constdef/chat/chatDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/base/tellLoss.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/messageNumber.h"

PLAYER_MODULE(chatCtrl);
MODULE_OPERATION(chatCtrl, sendKingDomMessage);

bool chatCtrl::canChat() const { return !records("chatState")["isBarred"].isTrue(); }

// ---- sending. The chat marks a line that gets no answer, so the loss isn't reported as well.

Request chatCtrl::send(int chatChannel, const Table& content, int contentType) {
  // Each call takes a new number, so sending the same content twice makes two separate lines.
  return hideLoss(say(chatChannel, content, contentType, newMessageNumber()));
}

Request chatCtrl::sendKingDomMessage(const Table& content, int contentType) {
  return send(gChatChannel::KINGDOM, content, contentType);
}
Request chatCtrl::sendAllianceMessage(const Table& content, int contentType) {
  return send(gChatChannel::ALLIANCE, content, contentType);
}
Request chatCtrl::sendAreaMessage(const Table& content, int contentType) {
  return send(gChatChannel::AREA, content, contentType);
}
Request chatCtrl::sendCampMessage(const Table& content, int contentType) {
  return send(gChatChannel::CAMP, content, contentType);
}

// ---- players whose messages the player blocks

Table chatCtrl::getAllianceShield() const { return records("chatState")["shielded"].table(); }

bool chatCtrl::isShielded(PlayerId playerId) const {
  // The ids are the keys of the table, in text form, so being present is enough; the entry's value
  // doesn't matter.
  return getAllianceShield().has(Key(playerId.text()));
}

// ---- the channel on the main screen

int chatCtrl::getChatChannel() const { return records("chatState")["channel"].integer(); }

chatCtrl::NewlyChatData chatCtrl::getNewlyChatData() const {
  const auto& server = module<chatDataModuleAPI>();
  NewlyChatData newest;
  // Without an alliance `alliance` stays unset, which differs from an alliance whose list of lines
  // is empty.
  if (module<allianceMgr>().hasJoinAlliance())
    newest.alliance = server.getNewest(gChatChannel::ALLIANCE);
  newest.kingdom = server.getNewest(gChatChannel::KINGDOM);
  return newest;
}
