// The player's own quests in the mobilization, below the league and the score of their alliance. It
// is part of the main screen.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/game/alliance/mobilization/eventCommonTaskSingle.h"
#include "app/state/base/request.h"
#include "engine/widgets/scrollView.h"

class allianceTaskQuest : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;

 protected:
  // Overridden by the second edition.
  virtual void initCfg();
  virtual void initUI() {}
  virtual Handle<eventCommonTaskSingle> createEventItem(const Table& itemData);
  struct Header {
    int league;
    double percent;  // the progress on the bar
  };
  virtual void leagueShown(const Header& header);
  virtual void priceShown() {}

  double singleHeight = 0, singleOffsetY = 0;  // a row's height, and how far rows are moved down

 private:
  void init();

  // ---- states of the event
  void updateView();
  void showPreparation();
  void showOpen();
  void showMessage(const std::string& text);
  void beginTime();
  void updateTime();
  void createItem();
  void flip(Node& body, int row);

  // ---- the header
  void updateScore();
  void updateFreshNum();
  void updateGold();

  // ---- the refresh
  double refreshPrice() const;
  void btnRefreshQuest();
  void showMailGainItems(const Value& claimed);
  void refreshQuests();
  void showPhase();
  void onRefresh(bool isComplete);

  struct Quest {
    Table record;
    int status;
  };
  std::vector<Quest> quest;
  int status = 0;  // the activity's status when the page was last built
  bool isFinish = false, isComplete = false;
  std::vector<Ref<Node>> cards_;
  TimerId timeHandler = 0;
  Request refresh_;

  Child<ScrollView> list_{this, "Top_Size_ScrollView_events"};
  Child<Node> message_{this, "Node_1"}, join_{this, "Button_1"}, clock_{this, "Spring_icon01_3"},
      more_{this, "imgDown"};
  Child<Text> time_{this, "Text_time"}, tip_{this, "Text_tip"}, price_{this, "Text_23"};
};
