// The boxes into which the player's mails are sorted.
#pragma once

#include <map>

#include "app/state/battles/mailMgr.h"

class MailSet {
 public:
  // Adds a mail. If it reports a battle, it replaces an earlier report of the same battle.
  void addMail(const Mail& mail);
  const List<Mail>& getMails() const { return mails_; }

 private:
  List<Mail> mails_;
};

class playerMail : public PlayerModule {
 public:
  MailSet& getMailSet(int setType) { return sets_[setType]; }  // gMailSetType

 private:
  std::map<int, MailSet> sets_;
};
