// What the player writes in the public chats, whom they no longer want to read, and which channel
// they chose last. Each line comes back as the server's copy, see chatDataModuleAPI.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class chatCtrl : public PlayerModule {
 public:
  // Whether the player may write in the public chats.
  bool canChat() const;

  // ---- sending: `content` is a text or emoticon {textType, text, chatIndex, packetId}, a voice
  // message {audioLen, audioId, chatIndex} or a share; `contentType` a gChatTypeDef
  Request sendKingDomMessage(const Table& content, int contentType);
  Request sendAllianceMessage(const Table& content, int contentType);
  Request sendAreaMessage(const Table& content, int contentType);
  Request sendCampMessage(const Table& content, int contentType);
  // Sends a notice to the whole kingdom, paid for with the item for it, a horn, or with gold.
  static constexpr Order<void(const std::string& text)> sendServiceMessageByProp{
      "chatCtrl.sendServiceMessageByProp"};
  static constexpr Order<void(const std::string& text)> sendServiceMessageByGold{
      "chatCtrl.sendServiceMessageByGold"};
  // `shareType` is a gChatShareType.
  static constexpr Order<void(int chatChannel, int shareType, const Table& data)> share{
      "chatCtrl.share"};

  // ---- players whose messages the player blocks
  // Answered by MESSAGE_CHAT_SHIELD_USER or MESSAGE_CHAT_UNSHIELD_USER {data = {nickName}}.
  static constexpr Order<void(PlayerId playerId)> shieldUser{"chatCtrl.shieldUser"};
  static constexpr Order<void(PlayerId playerId)> unShieldUser{"chatCtrl.unShieldUser"};
  Table getAllianceShield() const;  // the blocked players, by id as text
  bool isShielded(PlayerId playerId) const;

  // ---- the channel on the main screen, numbered as in gChatChannel2Server; 0 is none
  int getChatChannel() const;
  static constexpr Note<void(int code)> setChatChannel{"chatCtrl.setChatChannel"};

  // `status` is a gMsgStatus.
  static constexpr Note<void(const Value& msgID, int status)> reportAllianceChatMsgStatus{
      "chatCtrl.reportAllianceChatMsgStatus"};
  struct NewlyChatData {
    // Lists of the newest lines; `alliance` is missing for a player without an alliance.
    Value alliance, kingdom;
  };
  NewlyChatData getNewlyChatData() const;

  // For the realm: ids of the lines that the player has sent since the login. The client numbers
  // its lines anew at each login, so the list is then cleared.
  Table ownLines() const { return ownLines_; }
  void forgetOwnLines() { ownLines_ = Table(); }

  // ---- the order with which the functions above send a line
  static constexpr Order<void(int chatChannel, const Table& content, int contentType, int number)>
      say{"chatCtrl.send"};

 private:
  static Request send(int chatChannel, const Table& content, int contentType);

  Table ownLines_;
};
