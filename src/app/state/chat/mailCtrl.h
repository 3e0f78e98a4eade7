// The player's mails.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/state/battles/mailMgr.h"

class mailCtrl : public PlayerModule {
 public:
  mailCtrl();

  std::optional<Mail> query(MailId mid) const { return module<mailMgr>().query(mid); }
  List<Mail> getMails(int mailType) const;
  // The newest mail that recommends an alliance.
  std::optional<Mail> getAllianceRecommonedMail() const;

  // ---- requests
  Request viewMail(MailId mid);      // marks it as read
  Request viewVoiceMsg(MailId mid);  // marks its voice message as heard
  // Sends a letter to a player, or to the player's whole alliance, by id.
  // MESSAGE_CHAT_SERVER_NEW_MESSAGE adds it to the conversation, whose key comes from mailLogic.
  Request sendChatMail(const Value& target, const Table& content);
  // Requests the mails of a conversation before `beforeMid`, or the newest ones without it. Like a
  // page of a chat, they come with MESSAGE_CHAT_SERVER_LOAD_SUCCESS, the newest first.
  Request reqChatMails(const std::string& key, MailId beforeMid, int num);
};
