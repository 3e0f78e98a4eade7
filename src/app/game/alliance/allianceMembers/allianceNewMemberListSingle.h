// The head of a group in allianceNewMemberList. The members are rows of their own.
#pragma once

#include "app/constdef/ids.h"
#include "app/game/alliance/allianceMembers/groupHead.h"

class allianceNewMemberListSingle : public groupHead {
 public:
  // {rank, members, alliance's id, whether the members are shown}
  void initData(const Args& args) override;
  // Shows the head of the officers' group, which counts the posts in place of the members.
  void initOfficerData(int rank, const Table& posts, AllianceId aid, bool isExpanded) {
    initData({rank, posts, aid, isExpanded});
  }

 protected:
  bool hasNewArrow() const override { return true; }
};
