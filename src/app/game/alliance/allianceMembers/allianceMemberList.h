// The members of an alliance on cards: the leader on top, and below them the officers and each
// rank, as groups that open and close. Members can be searched by name. The game opens this list
// only in the first edition, for the player's own alliance; everywhere else it opens
// allianceNewMemberList.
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
  // {alliance's id, by default the player's own; fields for `getParam`}
  void initData(const Args& args) override;
  void onExitPanel() override;
  void colse() { closePanel(); }
  // The parameters with which the list was opened: `inviteMoveCityPos` is the place to which a
  // member can be invited to move their city.
  static Table getParam();

 protected:
  // ---- differences of the second edition
  virtual void initUI();
  virtual void updateBottomBtn();
  void bindButtons(Node& inviteButton, Node& rankInfo);

 private:
  void askForMembers();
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

  bool loadNew_ = false;                   // the list of applicants has been requested
  Table groups_;                           // all members by rank, or the search results
  std::optional<Expansion> beforeSearch_;  // which groups were open before the search
  bool isFiltered_ = false;                // `groups_` holds search results
};
