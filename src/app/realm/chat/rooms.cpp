// Chat rooms: players who talk among themselves.

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chat/chatDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/chat/ownLines.h"
#include "app/state/base/recordWrites.h"
#include "app/state/chat/chatroomCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/vipCtrl.h"

namespace {

// Numbers the messages of a new game, because its file doesn't.
const FeatureEntry<RecordsBeginning> toldInShort({"chatRooms", [](Table told) {
                                                    for (const Value& room :
                                                         told["rooms"].table().values()) {
                                                      long long id = 0;
                                                      for (const Value& message :
                                                           room["msgs"].table().values())
                                                        if (++id; !message.table().has("msgid"))
                                                          message.table().set("msgid", id);
                                                    }
                                                  }});

Table userOf(PlayerId uid) {
  auto member = module<realmWorld>().lord(uid);
  if (!member) return {{"uid", uid}};
  PlayerInfo player = member->uinfo();
  const int vipLv = vipBadgeOf(player);
  return {{"uid", uid},
          {"imageId", player.iconID()},
          {"avatar", player.avatar()},
          {"nickName", player.nickName()},
          {"isVip", vipLv ? Value(true) : Value()},
          {"vipLv", vipLv},
          {"alliance", player.allianceAbbr()},
          {"allianceId", member->minfo().aid()}};
}

// The message as a server sends it. The realm's file only contains the writer's id.
Table sentMessage(const ChatRoom& room, const Table& kept) {
  Table message = kept.deepCopy();
  if (!message["from"].isNothing()) message.set("user", userOf(message["from"]));
  message.set("chatroom", Table{{"crid", room.crid()}});
  return message;
}

const Rule page(chatroomCtrl::getChatRoomMsgs,
                [](const Value& crid, int iBegin, int num) -> Answer {
                  const auto room = module<chatroomCtrl>().getChatRoom(crid);
                  if (!room) return refusal(gErrDef::Err_ILLEGAL_PARAMS);
                  const Table all = room->msgs();
                  Table page;
                  int at = all.size() - std::max(iBegin, 1) + 1;
                  for (; at > 0 && page.size() < num; --at)
                    page.push(sentMessage(*room, all[at].table()));
                  return {"MESSAGE_CHAT_SERVER_LOAD_SUCCESS",
                          {{"chatChannel", gChatChannel::CHATROOM},
                           {"key", crid},
                           {"data", page},
                           {"more", at > 0}}};
                });

const Rule say(chatroomCtrl::say, [](const Value& crid, const Table& msgData, int) -> Answer {
  const auto room = module<chatroomCtrl>().getChatRoom(crid);
  if (!room || room->state() == gChatRoomState::KICKED) return refusal(gErrDef::Err_ILLEGAL_PARAMS);
  const Value known = room->msgs()[ownLines::idOf(crid, msgData).integer()];
  const Table message = known.isTable() ? known.table()
                                        : Table{{"msgid", room->msgs().size() + 1},
                                                {"msgType", gChatRoomMsgType::CHAT},
                                                {"t", serviceFunctions::systemTime()},
                                                {"from", module<realmWorld>().own().uinfo().uid()},
                                                {"data", msgData}};
  if (!known.isTable()) {
    room->msgs().push(message);
    ownLines::keep(crid, msgData, message["msgid"]);
  }
  return {"MESSAGE_CHAT_SERVER_NEW_MESSAGE",
          {{"chatChannel", gChatChannel::CHATROOM},
           {"key", crid},
           {"data", Table::list({sentMessage(*room, message)})},
           {"isNeedScroll", true}}};
});

const Rule noteStatus(chatroomCtrl::reqChatRoomReportChatMsgStatus,
                      [](const Value& crid, const Value& msgid, int status) {
                        if (const auto room = module<chatroomCtrl>().getChatRoom(crid))
                          for (const Value& message : room->msgs().values())
                            if (message["msgid"].num() == msgid.num())
                              message.table().set("status", status);
                        return Answer();
                      });

}  // namespace
