// The members of one rank. Their cards aren't the row's own: it only tells where they stand.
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
  // What the second edition has otherwise; `index` counts from 0.
  virtual void hang(memberCards::Entry& entry, int index) const {}

 private:
  Weak<memberCards> pool_;
};
