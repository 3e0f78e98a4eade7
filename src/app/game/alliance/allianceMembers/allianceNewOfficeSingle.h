// A vacant officer's post as a row of allianceNewMemberList.
#pragma once

#include "app/game/alliance/allianceMembers/vacantPost.h"
#include "engine/text/text.h"

class allianceNewOfficeSingle : public vacantPost {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& args) override;

 private:
  Child<Text> name_{this, "Text_officerName"};
};
