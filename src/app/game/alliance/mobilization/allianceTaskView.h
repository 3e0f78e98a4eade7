// The mobilization's board: the player's own task, those that the alliance offers, the alliance's
// score, and what its members did last. Its newer screen for quests is allianceTaskMainView.
#pragma once

#include <vector>

#include "app/common/messages/gameTimerManager.h"
#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/pagedList.h"
#include "app/game/alliance/mobilization/allianceTaskLogItem.h"
#include "app/game/alliance/mobilization/mobilizationTask.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/loadingBar.h"

class allianceTaskView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void init();

 private:
  void updateView();
  void hideCommon();

  // ---- what the board shows, by the status of the activity and of the player
  void showPreparation();
  void showOpen();
  void showNormal();
  void showCurrentAlliance();
  // The text that says why the player can't take part; empty if they can.
  std::string userTip() const;
  void onClick_btn_award();

  void beginTime();
  void updateTime();
  void updateBuyTimes();
  void buyTimes();
  void sMsgAddTimeBack(const Value& error);
  void updateScore();
  void sMsgAddScore(double score);

  // ---- the tasks or the log
  std::vector<TaskEntry> getEventDatas() const;
  void sMsgUpdateEvents();
  void showEvents();
  void hideEvents();
  void slideEvents(double y, Fn<void()> then = {});
  void showLogs();
  void hideLogs();
  void updateOneLog();

  int status = 0;  // gMobilizationActivityStatus
  std::vector<TaskEntry> itemsData;
  TimerId timeHandler = 0;
  Handle<pagedList> tasks_;
  Handle<basePanel> logs_;
  Handle<allianceTaskLogItem> logItem;
  Child<ScrollView> events_{this, "ScrollView_events"};
  Child<Node> counts_{this, "Top_count_info_title"}, badge_{this, "text_level_bg"},
      log_{this, "Top_log_node"}, bottom_{this, "Bottom_Node"}, league_{this, "icon_level"};
  Child<Button> add_{this, "btn_add"}, rank_{this, "btn_rank"}, join_{this, "Top_Button_Join"};
  Child<Text> tip_{this, "Top_Tip"}, remaining_{this, "Top_remainTime"}, time_{this, "text_time"},
      accepts_{this, "text_accept_count"}, score_{this, "text_alliance_score"},
      level_{this, "text_level"}, percent_{this, "text_percent"};
  Child<LoadingBar> bar_{this, "progressbar_percent"};
};
