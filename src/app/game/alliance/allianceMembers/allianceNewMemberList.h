// The members of an alliance: the leader on a card, and below it one list of the ranks, each of
// which opens and closes. The game opens this list for other alliances and from the market, and in
// the second edition also for the player's own alliance, for which the first edition has
// allianceMemberList.
#pragma once

#include "app/common/widgets/lists/commonLayout.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/facade/players/allianceNewMemberSingle.h"
#include "app/game/alliance/allianceMembers/memberListPanel.h"

class allianceNewMemberList : public memberListPanel {
 public:
  void ctor(const Args& params) override;
  // {alliance's id, further fields for getParam()}; without an id, the player's own alliance.
  void initData(const Args& args) override;
  void onExitPanel() override;

  // The opener's parameters for operations on a member: `inviteMoveCityPos` is the place to which
  // the member is invited to move their city, while the list is open.
  static Table getParam();

 private:
  void refresh(const Table& message) override;
  void onMemberUpdate(const Table& message) override;
  void showNotice();
  void runHorse();
  void showLeader(const Table& groups);

  // Builds the list's entries, and returns by how many their number has decreased.
  int build();
  Table entries(const Table& groups) const;
  void createList();
  Ref<Node> createCell(const Value& entry);
  void fillCell(Node& cell, const Value& entry) const;
  void expand(int rank, bool isExpanded);

  Child<Node> top_{this, "Top_panel"};
  Child<Node> leaderFrame_{this, "Image_leader"};
  Child<Text> notice_{this, "Text_notice"};
  Handle<allianceNewMemberSingle> leader_;
  Weak<Node> flag_;  // shown in place of a leader who isn't known
  Ref<eventTable> entries_ = make<eventTable>();
  Handle<commonLayout> layout_;

  bool expandState_[gAllianceRank::R6 + 1] = {};  // by rank
  double noticeX_ = 0, rankInfoX_ = 0;            // positions in the layout
};
