// A rally in full: its target and its leader, when it sets out or arrives, who takes part, and what
// the player can do about it.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/game/alliance/warHall/allianceWarCitySingle.h"
#include "app/game/alliance/warHall/allianceWarRallyMember.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class allianceWarRallyView : public basePanel {
 public:
  using basePanel::initData;
  // The entry's id in the war hall, the rally's own march, and the gAWarViewMemberType with which
  // the war hall showed it. The latter two may be missing.
  void initData(const Args& data) override;
  double getLeftTime() const { return leftTime; }
  void onMessageListener() override;
  Tab tabMain() override;

 protected:
  void ctor(const Args& params) override;
  virtual void initCfg();
  // Updates the button for inviting others. In the first edition leaders invite from the war hall.
  virtual void initVisitBtnState();

  const char *redBtnPng, *blueBtnPng;
  Color redColor, greenColor, redColor1, greenColor1, blueColor;
  double scrollScale = 3;   // how far beyond the view rows are kept, in list heights
  double offsetScroll = 0;  // added to the list's height while the bottom bar is shown
  virtual void decorateInfo() {}

  Value indexID;
  int viewType = 0;  // the player's part, a gAWarViewMemberType
  Child<Button> dissolve_{this, "Button_dissolve"};
  Child<Button> visit_{this, "Button_visit"};

 private:
  struct Slot {
    RallySlot record;
    int kind = 0;  // gAWarRallyMemberType
    Handle<allianceWarRallyMember> row;
    bool isOpen = false;
    double height = 120, top = 0;
  };

  void refresh();
  void refreshOrClose();
  void fitAddition();
  void takeSide(const Table& target);
  void initScrollData(const List<MarchQueue>& marches);
  void addSlot(const std::string& key, int kind, const RallySlot& record);
  void updateTroopsNum();
  void updateMember();
  void showInfo(const Table& record);
  void updateScrollView();
  void scrollOnScrollView();
  void openTimeUp();
  void onShowLeaderHandler(Node& mark);

  void updateBottomBtn();
  void btnClickCallBack();
  void goToLeader();
  Tab tabOpenDetail();

  Child<ScrollView> list_{this, "Top_Size_ScrollView_troops"};
  Child<Node> bottom_{this, "Bottom_Node"};
  Child<Node> tip_{this, "Node_tip"};
  Child<Node> addition_{this, "Image_addtion"};
  MarchQueue main_;
  int itAtkType_ = 0;
  bool isCaptain_ = false, isSelfIn_ = false, isAttacker_ = false, ownTeam_ = false;
  Value ownId_;  // the player's march, while its soldiers help at the target
  double massNum_ = 0;
  std::optional<double> maxMassNum_;
  double leftTime = 0;
  Table leaderPos_;
  bool init_ = false;
  std::map<std::string, Slot> store_;
  std::vector<std::string> slots_;  // the keys of the visible places, from the top
  TimerId timer_ = 0;
};
