/*
 * Keeps mails in the order they come; a new one replaces those with its `recordKey`.
 */
#include "app/state/battles/playerMail.h"

PLAYER_MODULE(playerMail);

void MailSet::addMail(const Mail& mail) {
  const Value key = mail.property().data()["recordKey"];
  // Runs backwards because a removal shifts the later indices. A mail without a key replaces none.
  for (int i = mails_.size(); i > 0 && !key.isNothing(); --i)
    if (mails_[i].property().data()["recordKey"] == key) mails_.table.remove(i);
  mails_.push(mail);
}
