/*
 * Selects mails from mailMgr by type and sends the player's letters. The constructor also
 * registers a message through which other code can request a conversation's earlier mails.
 */
#include "app/state/chat/mailCtrl.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/chat/mailDef.h"
#include "app/state/base/tellLoss.h"
#include "app/state/chat/messageNumber.h"

PLAYER_MODULE(mailCtrl);

mailCtrl::mailCtrl() {
  VornDAddMessage(this, "MESSAGE_MAIL_UI_REQUEST_HISTORY_MAIL_LIST", [](Table m) {
    // The request is handed back in the message's own table, under `request`.
    m.set("request", reqChatMails(m["key"].text(), m["flag"], m["num"].integer()));
  });
}

List<Mail> mailCtrl::getMails(int mailType) const {
  List<Mail> found;
  for (const Mail& mail : module<mailMgr>().getMails())
    if (mail.property().mailType() == mailType) found.push(mail);
  return found;
}

std::optional<Mail> mailCtrl::getAllianceRecommonedMail() const {
  std::optional<Mail> newest;
  // The comparison is strict, so of several mails with the same time the first one stays.
  for (const Mail& mail : getMails(gMailType::ALLIANCE_INTRODUCE))
    if (!newest || mail.property().time() > newest->property().time()) newest = mail;
  return newest;
}

Request mailCtrl::sendChatMail(const Value& target, const Table& content) {
  return hideLoss(write(target, content, newMessageNumber()));
}
