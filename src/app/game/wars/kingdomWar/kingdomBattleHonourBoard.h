// A ranking of the kingdoms by the conquest wars that they have won.
#pragma once

#include <string_view>

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/constdef/ids.h"

class kingdomBattleHonourBoard : public basePanel {
 public:
  void ctor(const Args& params) override;
  using basePanel::initData;
  void initData(const Table& records);  // [{kid, kname, win, total}]

 private:
  void btnWinCountRuleClick();
  void btnKingNumRuleClick();
  void btnJumpClick();
  void reSort();  // by `sortType`
  void sortByWins();
  void sortByKingdom();
  void showRecords();
  void showOwn();
  void showValues(const Value& record);
  Ref<Node> createRow(const Table& record);
  std::string palaceOf(KingdomId kid) const;

  std::vector<Value> records_;
  std::string_view sortType = "byWin";  // or "byKing"
  int ownKid_ = 0;
  // Taps on the button that sorts by kingdom. After several of them, it shows the state of the
  // payments.
  int taps_ = 0;
  Handle<ctGridScroll> list_;
  Child<Node> my_{this, "Panel_my_info"}, sample_{this, "Panel_item"},
      empty_{this, "Text_no_honour_record"};
};
