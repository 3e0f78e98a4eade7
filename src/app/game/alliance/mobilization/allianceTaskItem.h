// A task of the mobilization as a card: the player's own, or one that the alliance offers.
#pragma once

#include "app/common/messages/gameTimerManager.h"
#include "app/common/panels/basePanel.h"
#include "app/game/alliance/mobilization/mobilizationTask.h"
#include "engine/effects/progressTimer.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class allianceTaskItem : public basePanel {
 public:
  static constexpr double kWidth = 205, kHeight = 250;

  void ctor(const Args& params) override;
  // Can be called repeatedly, because cards are reused.
  void init(const TaskEntry& entry);

 private:
  void hideCommon();
  void showOwn(const MobilizationTask& mission);
  void showOffer(const MobilizationTask& mission);
  void showDeleted(const MobilizationTask& mission);
  void showScore(double point);
  void showState(const std::string& text, Color color);
  void setGray(bool isGray);
  void updateIcon(int tasktypeid);
  void beginTime();
  void endTime();
  void updateTime();

  void getQuest();
  void onClick_btn();
  void onClick_button_delete();

  TaskEntry itemData;
  TimerId timeHandler = 0;
  Ref<ProgressTimer> ring_;  // how long until a deleted task is replaced
  Child<Button> accept_{this, "btnGet"}, delete_{this, "button_delete"};
  Child<Image> ground_{this, "imgBg"}, icon_{this, "imgIcon"};
  Child<Node> iconGround_{this, "bg_icon"}, tipGround_{this, "text_name_bg"},
      stateGround_{this, "text_self_tip_bg"}, ownGround_{this, "title_name_bg_self"},
      left_{this, "bg_L"}, right_{this, "bg_R"}, waiting_{this, "icon_prepare"};
  Child<Text> title_{this, "textInfo"}, score_{this, "textTarge"}, time_{this, "textTime"},
      tip_{this, "text_tip"}, state_{this, "text_self_tip"};
};
