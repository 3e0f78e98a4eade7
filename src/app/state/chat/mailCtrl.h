// The player's mails.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/battles/mailMgr.h"

class mailCtrl : public PlayerModule {
 public:
  mailCtrl();

  std::optional<Mail> query(MailId mid) const { return module<mailMgr>().query(mid); }
  List<Mail> getMails(int mailType) const;
  // The newest mail that recommends an alliance.
  std::optional<Mail> getAllianceRecommonedMail() const;

  // ---- requests
  // Marks the mail as read.
  static constexpr Note<void(MailId mid)> viewMail{"mailCtrl.viewMail"};
  // Marks the mail's voice message as heard.
  static constexpr Note<void(MailId mid)> viewVoiceMsg{"mailCtrl.viewVoiceMsg"};
  // Sends a letter to `target`, the id of another player or of the player's own alliance.
  // MESSAGE_CHAT_SERVER_NEW_MESSAGE adds it to the conversation, whose key comes from mailLogic.
  Request sendChatMail(const Value& target, const Table& content);
  // Requests the mails of a conversation before `beforeMid`, or the newest ones without it. Like a
  // page of a chat, they come with MESSAGE_CHAT_SERVER_LOAD_SUCCESS, the newest first.
  static constexpr Question<void(const std::string& key, MailId beforeMid, int num)> reqChatMails{
      "mailCtrl.reqChatMails"};

  // ---- the order that `sendChatMail` sends
  static constexpr Order<void(const Value& target, const Table& content, int number)> write{
      "mailCtrl.sendChatMail"};
};
