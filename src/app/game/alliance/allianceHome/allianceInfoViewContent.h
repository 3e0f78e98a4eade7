// The public data of an alliance, and what the player can do: join, look at its members, write to
// its leader, or put it on the black or white list of their own alliance.
#pragma once

#include "app/common/nodes/labels/labelFit.h"
#include "app/common/panels/basePanel.h"
#include "app/facade/players/translateToggle.h"
#include "app/game/alliance/allianceHome/allianceHead.h"
#include "engine/widgets/button.h"

class allianceInfoViewContent : public basePanelEx {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void onExitPanel() override;
  void initData(const Args& allianceAndKid) override;

 private:
  // ---- facts about the alliance
  void initPublicView();
  void placeLeaderButton();
  void showRequirements();

  // ---- what the player can do
  bool isOwn() const;
  bool isOfOwnKingdom() const;
  void initApplyBtn();
  void updateApplyBtn();
  void updateBWBtn();
  void btnApplyClickCallBack();
  void leaderClicked();
  void btnAddClickCallBack(int listType, Node& button);

  Alliance alliance_;
  Value kid_;         // the alliance's kingdom; nothing for the player's own
  int joinKind_ = 0;  // gAJoinBtnType that the button shows
  std::string declaration_;
  Table translation_;
  bool isRelation_ = false;  // the leader's button leads to the relations between alliances

  AllianceHead head_{this};
  Child<Node> conditions_{this, "Node_condition"};
  Child<Node> joining_{this, "Node_join"};
  Child<Button> join_{this, "Button_join"};
  Child<Button> members_{this, "Button_member"};
  Child<Button> message_{this, "Button_message"};
  Child<Button> leader_{this, "Button_leader"};
  Child<Button> black_{this, "Button_black"};
  Child<Button> white_{this, "Button_white"};
  Handle<autoFitLabel> notice_;
  Handle<translateToggle> translate_;
};
