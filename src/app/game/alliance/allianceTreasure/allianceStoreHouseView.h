// The alliance's store house. Members dig treasures, wait until they open, and help each other.
#pragma once

#include <vector>

#include "app/common/dialogs/commonPromptBox.h"
#include "app/common/panels/basePanel.h"
#include "app/common/widgets/timerLabel.h"
#include "app/game/alliance/allianceTreasure/allianceStoreHouseSingle.h"
#include "app/state/base/request.h"
#include "engine/widgets/scrollView.h"

class allianceStoreHouseView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // Opens the tab with that number, if there is one.
  void initData(const Args& tag) override { gotoBtn(tag[0].integer()); }
  // Opens a tab: 1 for the treasures on offer, 2 for the player's own, 3 for other members'
  // treasures that the player can help to open.
  void gotoBtn(int tag);

 protected:
  enum Tab { Offered = 1, Mine = 2, HelpList = 3 };
  void initViewByTag();

  // Overridden by the second edition.
  virtual void updateTabBtns();
  virtual void showLockedOffer();
  virtual std::string autoRefreshText(const std::string& time) const;
  virtual std::string refreshFrame(bool isPaid) const;
  virtual double visibleHeight() const;
  struct Window {
    // How far below and above the view rows still have cells, in heights of the view.
    double below, above;
  };
  virtual Window window() const { return {0.8, 1.2}; }
  virtual void endBuild() {}
  void paintTabs(Color chosen, Color other);

  int tabTag = Offered;

 private:
  void updateClickUi(int tag);
  void onBtnClick(int tag);
  void refreshGreenPoint();
  void showLoadingMark();

  // ---- the tabs
  void showTreasureListView(const Table& message = {});
  void showMyTreasureView();
  void showHelpListView();
  void showContent(const char* content);
  bool showLock(const char* message, const char* empty);
  void showEmpty(const char* text, bool leadsToOffer);
  void showChances();
  void showAutoRefresh(double seconds);
  void showRefreshButton();
  std::vector<TreasureRow> offeredRows(bool isFree);
  std::vector<TreasureRow> myRows();
  std::vector<TreasureRow> helpRows();

  // ---- the list (allianceStoreHouseList.cpp)
  struct Row {
    int style;
    TreasureRow data;
    Point pos;
    Handle<allianceStoreHouseSingle> point;  // the cell that shows the row now
  };
  void layRows(int style, const std::vector<TreasureRow>& rows);
  void placeRows(int count);
  void updateScrollView();
  void refreshScroll();
  void clearSingle();
  Handle<allianceStoreHouseSingle> takeCell();
  void giveBack(Row& row);
  void animateRefresh(const std::vector<TreasureRow>& rows);
  void animationRefreshList();
  void animationRefreshMyList();
  // When a treasure is gone, slides its row out to the right, then rebuilds the tab.
  void slideOut(const List<Treasure>& before, const List<Treasure>& now, Fn<void()> rebuild);

  // ---- questions
  // Closes the question, if it is still open, at the first update after which `isSettled` returns
  // true.
  void closeWhen(const Handle<commonPromptBox>& question, Fn<bool()> isSettled);
  void closeSettled();

  // ---- actions
  using RowAction = void (allianceStoreHouseView::*)(const Treasure&);
  Fn<void(const Treasure&)> byFirstTap(RowAction action);
  void onBtnRefreshClick();
  void onBtnDigClick(const Treasure& treasure);
  void onBtnCallHelpClick(const Treasure& treasure);
  void onBtnHelpOtherClick(const Treasure& treasure);
  void onBtnHelpOtherByGoldClick(const Treasure& treasure);
  void onBtnReceiveClick(const Treasure& treasure);
  bool checkHaveRewardTreasure() const;
  bool checkHaveHelpRewardTreasure() const;

  bool isInit = true, isRunaction = false;
  std::vector<Row> tableSingle;
  std::vector<Handle<allianceStoreHouseSingle>> tableSpare;
  List<Treasure> itemsOldData, itemsMyOldData;  // the treasures for which the tabs were last built
  TimerId nextAutoTimer = 0, autoTimer = 0;
  Weak<basePanel> question_;
  Fn<bool()> isSettled_;

  Child<ScrollView> list_{this, "Size_ScrollView_list"};
  Child<Node> none_{this, "Node_none"}, find_{this, "Button_find"}, lock_{this, "Node_lock"},
      lockMessage_{this, "Text_join1hour"}, lockTime_{this, "Text_time"},
      bar_{this, "Bottom_Node_bar"};
  Child<Button> refresh_{this, "Button_fresh"};
};
