// The boxes into which the player's mails are sorted.
#pragma once

#include <map>

#include "app/state/battles/mailMgr.h"

class MailSet {
 public:
  // Replaces a report of the same battle that is already there.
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
