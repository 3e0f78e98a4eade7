// The player's mails.
#pragma once

#include <optional>
#include <string>

#include "app/state/base/playerModule.h"

struct Mail : Record {
  RECORD(Mail)
  struct Property : Record {
    RECORD(Property)
    FIELD(long long, mid)
    FIELD(long long, sender)
    FIELD(double, time)
    FIELD(int, mailType)  // gMailType
    FIELD(Table, data)    // its fields depend on the type
    FIELD(bool, isRead)
  };
  FIELD(Property, property)
  bool isVoiceMsgView() const;  // its voice message was heard
};

class mailCtrl : public PlayerModule {
 public:
  mailCtrl();

  std::optional<Mail> query(const Value& mid) const;
  List<Mail> getMails(int mailType) const;
  // The newest recommendation of an alliance.
  std::optional<Mail> getAllianceRecommonedMail() const;

  // ---- requests
  void viewMail(const Value& mid);      // marks it as read
  void viewVoiceMsg(const Value& mid);  // and its voice message as heard
  // To a player, or to the whole own alliance by its id: MESSAGE_CHAT_SERVER_NEW_MESSAGE brings it
  // into the conversation, whose key is mailLogic's.
  void sendChatMail(const Value& target, const Table& content);
  // The mails of a conversation before that one, the newest first, as the page of a chat:
  // MESSAGE_CHAT_SERVER_LOAD_SUCCESS. Without a mail to begin from, the newest.
  void reqChatMails(const std::string& key, const Value& beforeMid, int num);

 private:
  static std::string conversationOf(const Mail& mail);
  List<Mail> mails_;
};
