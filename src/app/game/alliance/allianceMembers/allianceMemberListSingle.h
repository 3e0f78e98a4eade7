// The members of one rank. The row doesn't own their cards; it only determines their places.
#pragma once

#include "app/game/alliance/allianceMembers/groupRow.h"
#include "app/game/alliance/allianceMembers/memberCards.h"

class allianceMemberListSingle : public groupRow {
 public:
  // {rank, its members, alliance's id, the list's memberCards}
  void initData(const Args& args) override;
  void updateScrollSingle() override;
  void removeMember() override;

 protected:
  // Lets the second edition move the card at `index`, which counts from 0.
  virtual void hang(memberCards::Entry& entry, int index) const {}

 private:
  Weak<memberCards> pool_;
};
