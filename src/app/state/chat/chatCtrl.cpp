#include "app/state/chat/chatCtrl.h"

#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/putOff.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/shop/shopltCtrl.h"

PLAYER_MODULE(chatCtrl);
MODULE_OPERATION(chatCtrl, sendKingDomMessage);

namespace {

constexpr int kHorn = 502001;         // item
constexpr int kHornInShop = 1000059;  // sets its price in gold

}  // namespace

chatCtrl::chatCtrl() : state_(realm("chatState")), shielded_(state_["shielded"].table()) {}

// ---- sending

void chatCtrl::send(int chatChannel, const Table& content, int contentType, const Table& more) {
  if (!canChat()) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
  if (chatChannel == gChatChannel::ALLIANCE && !module<allianceMgr>().hasJoinAlliance())
    return refuse(gErrDef::Err_NO_JOIN_ALLIANCE);
  module<chatDataModuleAPI>().say(chatChannel, module<realmWorld>().own().uinfo().uid(),
                                  contentType, content, more);
  answer();
}

Request chatCtrl::sendKingDomMessage(const Table& content, int contentType) {
  return putOff("chatCtrl.sendKingDomMessage", std::tie(content, contentType),
                [this](const Table& content, int contentType) {
                  send(gChatChannel::KINGDOM, content, contentType);
                });
}
Request chatCtrl::sendAllianceMessage(const Table& content, int contentType) {
  return putOff("chatCtrl.sendAllianceMessage", std::tie(content, contentType),
                [this](const Table& content, int contentType) {
                  send(gChatChannel::ALLIANCE, content, contentType);
                });
}
Request chatCtrl::sendAreaMessage(const Table& content, int contentType) {
  return putOff("chatCtrl.sendAreaMessage", std::tie(content, contentType),
                [this](const Table& content, int contentType) {
                  send(gChatChannel::AREA, content, contentType);
                });
}
Request chatCtrl::sendCampMessage(const Table& content, int contentType) {
  return putOff("chatCtrl.sendCampMessage", std::tie(content, contentType),
                [this](const Table& content, int contentType) {
                  send(gChatChannel::CAMP, content, contentType);
                });
}

void chatCtrl::sendNotice(const std::string& text, int chatType, int goods, double price,
                          std::string_view lacking) {
  if (!canChat()) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
  if (!playerGoods::pay(goods, price)) return refuse(lacking);
  send(gChatChannel::KINGDOM, {{"textType", gChatTextType::text_plain}, {"text", text}},
       gChatTypeDef::chat_content_text, {{"chatType", chatType}});
}
Request chatCtrl::sendServiceMessageByProp(const std::string& text) {
  return putOff("chatCtrl.sendServiceMessageByProp", std::tie(text),
                [this](const std::string& text) {
                  sendNotice(text, gChatTypeDef::chat_send_message_prop, kHorn, 1,
                             gErrDef::Err_ITEM_NOT_REACH);
                });
}
Request chatCtrl::sendServiceMessageByGold(const std::string& text) {
  return putOff("chatCtrl.sendServiceMessageByGold", std::tie(text),
                [this](const std::string& text) {
                  sendNotice(text, gChatTypeDef::chat_send_message_gold, gIDDef::GOLD,
                             shopltCtrl::getPrice(kHornInShop), gErrDef::Err_GOLD_NOT_REACH);
                });
}

Request chatCtrl::share(int chatChannel, int shareType, const Table& data) {
  return putOff("chatCtrl.share", std::tie(chatChannel, shareType, data),
                [this](int chatChannel, int shareType, const Table& data) {
                  std::string_view kind;
                  switch (shareType) {
                    case gChatShareType::VOICE_CHAT_ROOM:
                      kind = gChatSysMsgType::share_voice_room;
                      break;
                    case gChatShareType::SHARE_DRESS:
                      kind = gChatSysMsgType::dress_share;
                      break;
                    case gChatShareType::BEAUTIFUL_TOWN_VOTE:
                      kind = gChatSysMsgType::beautiful_town_vote;
                      break;
                    case gChatShareType::WISH_ASK_HELP:
                      kind = gChatSysMsgType::wish_askhelp;
                      break;
                    case gChatShareType::SHARE_RACE_TIME:
                      kind = gChatSysMsgType::race_time;
                      break;
                    case gChatShareType::SHARE_MAP_POS:
                      kind = gChatSysMsgType::map_pos;
                      break;
                    default:
                      return refuse(gErrDef::Err_ILLEGAL_PARAMS);
                  }
                  send(chatChannel,
                       {{"textType", gChatTextType::text_custom},
                        {"chatSysMsgType", kind},
                        {"values", data},
                        {"shareData", data}},
                       gChatTypeDef::chat_content_text);
                });
}

// ---- whom the player doesn't read

Request chatCtrl::shieldUser(const Value& playerId) {
  return putOff("chatCtrl.shieldUser", std::tie(playerId), [this](const Value& playerId) {
    auto lord = module<realmWorld>().lord(playerId);
    if (!lord) return refuse(gErrDef::Err_UID_NOT_LEGAL);
    PlayerInfo player = lord->uinfo();
    shielded_.set(Key(playerId.text()), Table{{"uid", playerId},
                                              {"nickName", player.nickName()},
                                              {"imageId", player.iconID()},
                                              {"abbr", player.allianceAbbr()}});
    answer("MESSAGE_CHAT_SHIELD_USER", {{"data", Table{{"nickName", player.nickName()}}}});
  });
}

Request chatCtrl::unShieldUser(const Value& playerId) {
  return putOff("chatCtrl.unShieldUser", std::tie(playerId), [this](const Value& playerId) {
    Value entry = shielded_[Key(playerId.text())];
    if (entry.isNothing()) return refuse(gErrDef::Err_ILLEGAL_PARAMS);
    shielded_.set(Key(playerId.text()), {});
    answer("MESSAGE_CHAT_UNSHIELD_USER", {{"data", Table{{"nickName", entry["nickName"]}}}});
  });
}

// ----

void chatCtrl::setChatChannel(int code) { state_.set("channel", code); }

Request chatCtrl::reportAllianceChatMsgStatus(const Table& serverMsg, int status) {
  return putOff("chatCtrl.reportAllianceChatMsgStatus", std::tie(serverMsg, status),
                [this](const Table& serverMsg, int status) {
                  ChatServerRecord line = module<chatDataModuleAPI>().find(serverMsg["msgID"]);
                  if (!line.table.isEmpty()) line.status(status);
                  answer();
                });
}

chatCtrl::NewlyChatData chatCtrl::getNewlyChatData() const {
  const auto& server = module<chatDataModuleAPI>();
  NewlyChatData newest;
  if (module<allianceMgr>().hasJoinAlliance())
    newest.alliance = server.getNewest(gChatChannel::ALLIANCE);
  newest.kingdom = server.getNewest(gChatChannel::KINGDOM);
  return newest;
}
