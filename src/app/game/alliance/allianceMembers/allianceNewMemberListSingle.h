// The head of a group in the newer list of members. The members are rows of their own.
#pragma once

#include "app/constdef/ids.h"
#include "app/game/alliance/allianceMembers/groupHead.h"

class allianceNewMemberListSingle : public groupHead {
 public:
  // {rank, members, alliance's id, whether they show}
  void initData(const Args& args) override;
  // For the officers' group, which counts its posts.
  void initOfficerData(int rank, const Table& posts, AllianceId aid, bool isExpanded) {
    initData({rank, posts, aid, isExpanded});
  }

 protected:
  bool hasNewArrow() const override { return true; }
};
