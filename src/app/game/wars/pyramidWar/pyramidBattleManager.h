// The teams with which the alliance fights for the pyramid: one for each match time, and one for
// the post-season. Officers choose the members; everybody can see them.
#pragma once

#include <optional>

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/state/base/request.h"
#include "app/state/contests/pyramidWar/pyramidWarRecords.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class pyramidBattleManager : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;

  // Whether the player may see the teams now. Shows a tip if not, unless `notPopTip` is set.
  static bool checkRight(bool notPopTip = false);

  // Shows the team of a tab: 1 to 3, or 4 for the post-season. The first one by default.
  void initDefaultSelectedBtn(const Value& tab);

  // ---- for the rows
  std::optional<int> getCurSelectedBattleFiledNo() const;  // the match time of the tab
  int getInWarPeople() const { return inWarPeople_; }      // members in the team
  Table getOutMembers() const { return outMembers_; }      // the ids of these members
  // Shows a loading mark until a change of the team is answered. If the change fails, requests the
  // teams again, as others may have changed them.
  void follow(const Request& change);
  void requestAppointments();

 protected:
  // ---- differences between the editions
  struct Look {
    double nameWidth, stateWidth, powerWidth, wishWidth, leastScale;
    const char *count, *countRest;  // colours
  };
  virtual Look look() const;
  virtual void initUi() { clock_->setVisible(false); }
  virtual void markTab(Button& button) const;
  virtual void showSeparators(int count);
  // Shows the match time with its icon, or a text about the post-season without the icon.
  virtual void showFieldTime(const std::string& key, const Table& data, bool hasIcon);
  virtual void showPostSeasonDay(const std::string& text);
  void centreFieldTime();

  Child<Node> timeLine_{this, "Node_Field_Time"};
  Child<Text> time_{this, "Text_Field_Time"};
  Child<Node> clock_{this, "Spring_icon01_3"};

 private:
  void initTableTitle(const char* header, bool isPostSeason);
  void select(int tab);
  void initView(bool isChangePage = false);
  Ref<Node> createRow(const PyramidAppointment& member);
  bool ifHideMemberByState(const PyramidAppointment& member) const;
  int getSortRank(const PyramidAppointment& member) const;
  void initBattleInWarPeople();
  void updateButtonStateByTag();
  bool ifNotSignedUp(int tab) const;
  void initBattleFieldTime();
  void initMyBattleIcon();
  void showHeader();
  void onOneKeyManager(const Value& updatedData);
  void appointed(const Table& message);
  void updateAttributesButton();
  void showAttributes();
  Button& tabButton(int tab) const;

  Table members_;  // PyramidAppointment, by the server's keys
  int selected_ = 1;
  int inWarPeople_ = 0;
  Table outMembers_;
  Handle<ctGridScroll> list_;
  bool isShown_ = false;
  bool isTurning_ = false;
  bool isOpen_ = true;
  Child<ScrollView> scroll_{this, "Top_Size_ScrollView_manager"};
  Child<Node> oneKey_{this, "Bottom_Node_OneKey_Manager"};
  Child<Button> attributes_{this, "Button_Team_Attr"};
};
