// The battles that the player's alliance has fought for the pyramid, the newest first.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/state/contests/pyramidWar/pyramidWarRecords.h"

class pyramidBattleHistoryView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;

 protected:
  // Overridden by the second edition.
  virtual void showTimes(Node& cell, const std::string& date, const std::string& range);
  virtual void showResult(Node& cell, bool isWon);

 private:
  void req4Info();
  using basePanel::initData;
  void initData(const Table& message);
  void initView();
  Ref<Node> createCell(const PyramidBattleLog& battle);

  Table log_;
  Handle<ctGridScroll> list_;
  Child<Node> template_{this, "Image_single"};
  Child<Node> empty_{this, "Text_No_History_Tip"};
};
