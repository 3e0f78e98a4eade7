// The state of the war between the player's kingdom and its enemy, with buttons that lead to the
// battlefield and to the war's other screens.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/multiTimeLabel.h"
#include "app/common/widgets/timerLabel.h"
#include "app/game/wars/kingdomWar/kingdomBattleTarget.h"
#include "engine/widgets/button.h"

class kingdomBattleReadyView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // Shows the war's current state, which comes from `conquestWarCtrl`.
  void initData(const Args& data) override;

 private:
  void req4init();
  void initView();

  // ---- the states
  struct StateLook;
  static const StateLook* lookOf(int state);
  void showState(const StateLook& look);
  void countDown(const StateLook& look);
  void showKingdoms(bool hasScores);
  void showSide(bool isOwn, const Table& kingdom, bool hasScores);
  void setIntervalPercent(double ownScore, double otherScore);
  void initFinishState();
  void showCapital(const char* side, const Table& record, bool isOwn);
  void initRewards();
  void showReport();
  void initCampFlag();
  void creatCampFlag(const char* place, const std::string& path, double y, const char* first,
                     bool loopFirst, const char* next = nullptr);

  // ---- buttons (kingdomBattleReadyActions.cpp)
  void bindButtons();
  static void showTitleOf(Button& button, const char* key);
  void fitLowScreen();
  void btnGoClick();
  void btnHelpClick();
  void btnPriceClick();
  void btnDeadArmyInfoClick();

  int state_ = 0;
  double leftTime_ = 0;
  int goKid_ = 0;  // the kingdom to which `btnGoClick` takes the player
  Handle<timerLabel> countdown_, prepare_, report_;
  Handle<View> prepareBox_;         // first edition only: `prepare_` in a box
  Handle<multiTimeLabel> waiting_;  // second edition only
  Handle<kingdomBattleTarget> target_;

  Child<Text> time_{this, "Text_time"};
  Child<Node> fight_{this, "Top_Node_fight"}, flag_{this, "Top_Sprite_Flag_Match"},
      interval_{this, "FNoChange_Node_Interal_Bar"};
  Child<Button> go_{this, "Button_go"};
};
