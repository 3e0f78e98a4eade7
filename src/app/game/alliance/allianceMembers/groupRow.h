// A group in the list of cards: its head, and below it the room for the cards.
#pragma once

#include "app/constdef/ids.h"
#include "app/game/alliance/allianceMembers/groupHead.h"

class groupRow : public groupHead {
 public:
  double getSingleH() const { return head_->height() + members_->height(); }
  // Called when the row has been placed in the list.
  virtual void updateScrollSingle() {}
  // Removes the cards and the room for them.
  virtual void removeMember() { makeRoom(0); }
  void setState(bool isExpanded) override;

 protected:
  // Sets the records, and shows them on cards if the group is open.
  void fill(int rank, const Table& records, AllianceId aid);
  virtual void createMember() { makeRoom(records_.size()); }

  Table records_;
  Child<Node> members_{this, "Panel_member"};

 private:
  void makeRoom(int cards);
  void renewMembers();
};
