// The members of an alliance on cards: the leader on top, below him the officers and each rank as
// groups that open and close. Members can be searched by name. Only the first edition opens it, for
// the own alliance; everywhere else it is allianceNewMemberList.
#pragma once

#include <array>
#include <optional>

#include "app/game/alliance/allianceMembers/groupRow.h"
#include "app/game/alliance/allianceMembers/memberCards.h"
#include "app/game/alliance/allianceMembers/memberListPanel.h"
#include "engine/widgets/textField.h"

class allianceMemberList : public memberListPanel {
 public:
  using Expansion = std::array<bool, gAllianceRank::R6 + 1>;  // by rank

  void ctor(const Args& params) override;
  // {alliance's id, by default the own; fields for `getParam`}
  void initData(const Args& args) override;
  void onExitPanel() override;
  void colse() { closePanel(); }
  // What the list was opened with: `inviteMoveCityPos`, where to invite a member's city.
  static Table getParam();

 protected:
  // ---- what the second edition has otherwise
  virtual void initUI();
  virtual void updateBottomBtn();
  void bindButtons(Node& inviteButton, Node& rankInfo);

 private:
  void askForMembers();
  void wait();
  void refresh(const Table& message) override;
  void onMemberUpdate(const Table& message) override;
  void updateData();
  void updateScrollSize();

  void initScroll();
  void showLeader(const Table& leaders);
  void showGroup(int rank, const Value& members);
  void updateScrollView();

  void btnSearchClickCallBack();
  void showAllMember();

  Child<Node> top_{this, "Top_panel"};
  Child<Node> leaderPlace_{this, "Node_member"};
  Child<Node> flag_{this, "Node_flag"};
  Child<Text> notice_{this, "Text_notice"};
  Child<TextField> searched_{this, "TextField_search"};
  Handle<basePanel> leader_;
  std::array<Handle<groupRow>, gAllianceRank::R6> rows_;  // by rank
  Ref<memberCards> cards_;

  bool loadNew_ = false;                   // those who apply have been asked for
  Table groups_;                           // all members by rank, or those found
  std::optional<Expansion> beforeSearch_;  // until the search ends
  bool isFiltered_ = false;                // the groups hold what was found
};
