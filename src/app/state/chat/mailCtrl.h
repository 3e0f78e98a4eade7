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
  // The newest recommendation of an alliance.
  std::optional<Mail> getAllianceRecommonedMail() const;

  // ---- requests
  Request viewMail(MailId mid);      // marks it as read
  Request viewVoiceMsg(MailId mid);  // marks its voice message as heard
  // To a player, or to the whole own alliance by its id: MESSAGE_CHAT_SERVER_NEW_MESSAGE brings it
  // into the conversation, whose key is mailLogic's.
  Request sendChatMail(const Value& target, const Table& content);
  // The mails of a conversation before that one, the newest first, as the page of a chat:
  // MESSAGE_CHAT_SERVER_LOAD_SUCCESS. Without a mail to begin from, the newest.
  Request reqChatMails(const std::string& key, MailId beforeMid, int num);
};
