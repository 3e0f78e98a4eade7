// The officers: a card for each post that is held, and one for each that is vacant.
#pragma once

#include "app/game/alliance/allianceMembers/groupRow.h"

class alliacneOfficerListSingle : public groupRow {
 public:
  // {rank, posts, alliance's id, unused, whether the "posts" are members found by a search}
  void initData(const Args& args) override;
  void removeMember() override;

 protected:
  void createMember() override;

  // ---- differences of the second edition
  std::string badge() const override { return "common_alliance_r00.png"; }
  virtual int cellZ(int place) const { return 1; }

 private:
  // Returns null for a member who holds no post.
  Ref<Node> makeCell(const Value& record) const;

  bool isSearch_ = false;
};
