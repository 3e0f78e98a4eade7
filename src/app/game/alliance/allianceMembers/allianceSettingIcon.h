// A button for an operation on a member: it checks whether the player may do it, asks them, and
// sends the request.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "app/state/others/allianceRecords.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class allianceSettingIcon : public basePanel {
 public:
  void ctor(const Args& params) override;
  // {gAPermission, the member's record, whether the button is one of the layout's left ones}
  void initData(const Args& args) override;
  // Makes this the button that gives the member a post in a famous city.
  void initFamousCityData(PlayerId uid, const std::string& nickName);

  // Whether the player's position allows them to replace a leader who has been away for a long
  // time.
  static bool checkReplaceLeaderCondition();
  // Receives the player's answer to each question that the button asks.
  void makeSure(int result);

 protected:
  virtual void updateTypeUi() {}

  int pID = 0;
  bool uiType = false;
  Child<Text> title_{this, "Text_title"};
  Child<Button> button_{this, "Button_icon"};

 private:
  Value get(Key name) const { return tableSingleData.getProperty(name); }
  void tapped();
  void confirm(const std::string& question);
  void changeRank(int by);
  void expel();
  void replaceLeader();
  void inviteMoveCity();
  void closeSettingView(PlayerId uid);

  int curID = 0;  // the operation at the last tap
  Member tableSingleData;
  bool isFamousCity_ = false;
};
