/*
 * Rebuilds the room for a group's cards whenever its records or its open state change.
 */
#include "app/game/alliance/allianceMembers/groupRow.h"

#include "app/game/alliance/allianceMembers/memberCards.h"

void groupRow::fill(int rank, const Table& records, AllianceId aid) {
  records_ = records;
  showGroup(rank, records, aid);
  renewMembers();
}

void groupRow::setState(bool isExpanded) {
  // Without this return, a repeated call would remove and rebuild the cards for nothing.
  if (isExpanded == getState()) return;
  groupHead::setState(isExpanded);
  renewMembers();
}

void groupRow::renewMembers() {
  removeMember();
  if (getState()) createMember();
}

void groupRow::makeRoom(int cards) {
  members_->setSize(members_->width(), memberCards::gridHeight(cards));
  members_->setVisible(cards > 0);
}
