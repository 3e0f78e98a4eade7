// The scoreboard of a running battle: both camps, the remaining time, and all fighters.
#pragma once

#include <string_view>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/windowedList.h"

struct FighterPoints : Record {
  RECORD(FighterPoints)
  FIELD(long long, uid)
  FIELD(std::string, nickName)
  FIELD(std::string, abbr)
  FIELD(double, fc)           // power
  FIELD(double, points)       // may have fractions
  FIELD(double, occupyCount)  // buildings taken
  FIELD(double, killFc)       // enemies' power destroyed
  FIELD(int, camp)            // gAllianceWarCampType
  FIELD(Value, iconID)
  FIELD(std::string, avatar)
};

// A fighter's row; a tap unfolds it.
class PyramidBattleFieldIntegralSingle : public View {
 public:
  void initData(const FighterPoints& fighter, int rank);
  void changeMode(std::string_view state);  // "fold" or "unfold"
  void setCallBack(Fn<void()> tapped) { tapped_ = std::move(tapped); }
  static double heightOf(bool isUnfolded);

 protected:
  void ctor(const Args& params) override;

 private:
  Fn<void()> tapped_;
  Child<Node> upper_{this, "Image_upPanel"}, lower_{this, "Image_underPanel"};
};

class pyramidBattleFieldIntegral : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;

 protected:
  // Shows the player's rank and camp in their own row.
  virtual void showMyRank(int rank, int camp);

 private:
  void initTopView();
  void initTimer();
  void req4Info(std::string_view area);  // "all", "north" or "south"
  using basePanel::initData;
  void initData(const Table& message);
  void initView();
  void showMine(const FighterPoints& fighter, int rank);
  std::vector<RowSlot> refreshTable();
  void singleClcik(int index);
  void btnExitClick();

  struct Entry {
    FighterPoints fighter;
    bool isUnfolded = false;
  };
  std::vector<Entry> entries_;
  bool isWatching_ = false;
  Ref<WindowedList> rows_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_integral"};
  Child<Node> template_{this, "Panel_item"};
};

// Shows the medal for a rank, or the rank's number if there is no medal.
void showBattleRank(Node& medal, Text& number, int rank);
