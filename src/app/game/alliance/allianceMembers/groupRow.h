// A group of the list with cards: its head, and below it the room that the cards take.
#pragma once

#include "app/constdef/ids.h"
#include "app/game/alliance/allianceMembers/groupHead.h"

class groupRow : public groupHead {
 public:
  double getSingleH() const { return head_->height() + members_->height(); }
  // The row has got its place in the list.
  virtual void updateScrollSingle() {}
  // Gives up the cards and their room.
  virtual void removeMember() { makeRoom(0); }
  void setState(bool isExpanded) override;

 protected:
  // Shows the records: in their cards while the group is open.
  void fill(int rank, const Table& records, AllianceId aid);
  virtual void createMember() { makeRoom(records_.size()); }

  Table records_;
  Child<Node> members_{this, "Panel_member"};

 private:
  void makeRoom(int cards);
  void renewMembers();
};
