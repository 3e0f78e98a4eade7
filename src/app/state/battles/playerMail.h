// The boxes that the player's mails lie in.
#pragma once

#include <map>

#include "app/state/battles/mailMgr.h"

class MailSet {
 public:
  // A report of the same battle that lies there already gives way.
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
