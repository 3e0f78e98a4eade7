// Where officers sign the alliance up for match times of the pyramid war.
#pragma once

#include <utility>
#include <vector>

#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/timerLabel.h"
#include "app/state/contests/pyramidWar/pyramidWarRecords.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/checkBox.h"
#include "engine/widgets/scrollView.h"

// One match time.
class PyramidBattleSignUpSingle : public View {
 public:
  struct Look {
    double rowHeight;
    std::string (*range)(int slot);
    Color closed, full, busy, free;  // text colours for how full a slot is
    const char *teams, *teamsRest;   // colours: the number of teams, the text around it
  };
  void initData(const PyramidMatchTime& slot, const Table& signedData, const Look& look);
  // How many alliances have signed up, and how many there is room for.
  void setAllianceCount(int count, int capacity);
  void setCallBack(Fn<bool(const PyramidMatchTime& slot)> mayBeTicked) {
    mayBeTicked_ = std::move(mayBeTicked);
  }
  void setCheckBoxStateChangeCallBack(Fn<void()> callBack) { changed_ = std::move(callBack); }

  int number() const { return slot_.number(); }
  bool isMeSelect = false;  // ticked

 protected:
  void ctor(const Args& params) override;

 private:
  void itemClick();
  void showTick();

  PyramidMatchTime slot_;
  const Look* look_ = nullptr;
  bool ifHasSingUp = false;  // the player's alliance holds the slot
  int joinLord = 0;
  bool ifJoinLordReachMax = false;
  Fn<bool(const PyramidMatchTime&)> mayBeTicked_;
  Fn<void()> changed_;
  Child<Image> ground_{this, "Image_copy"};
  Child<Text> load_{this, "Text_allianceCount"};
  Child<CheckBox> check_{this, "CheckBox_Selected"};
  Child<Node> mark_{this, "Img_signed_tip"};
};

class pyramidBattleSignUp : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void endShow() override;

  // Whether the player may sign the alliance up now; a tip tells why not.
  static bool checkRight();

 protected:
  virtual void initCfg();
  virtual void initUi();
  virtual const PyramidBattleSignUpSingle::Look& look() const;

 private:
  void initTimeRange();
  void req4Info();
  using touchBaseView::initData;
  void initData(const Table& message);
  void initView();
  void initTeamNumTip();
  void checkInTime();
  bool checkSignable(const PyramidMatchTime& slot) const;
  int tickedCount() const;
  void updateButton();
  void signUpBack(const Table& message);
  void signUpErrBack();
  void btnSignUpClick();
  void refuse(const char* key);

  bool jointNumBack = false;   // the number of alliances in each slot is known
  std::pair<int, int> shown_;  // the season's state and its round
  int maxAlliance = 0;
  Table allianceCountInfo;
  Table signedData;  // the slots that the alliance holds
  std::vector<Handle<PyramidBattleSignUpSingle>> singleTbl;

  Child<ScrollView> list_{this, "Top_Size_ScrollView_signUp"};
  Child<Node> template_{this, "Panel_item"};
  Child<Button> signUp_{this, "Button_signUp"};
  Child<Text> teams_{this, "Text_Team_Num_Tip"};
  Child<Text> time_{this, "Text_time"};
};
