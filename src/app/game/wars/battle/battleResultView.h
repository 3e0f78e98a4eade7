// How one battle ended: who won, and what became of each side's heroes and troops.
#pragma once

#include <optional>
#include <string>

#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/battles/reportedArmy.h"
#include "engine/text/text.h"

class battleResultView : public touchBaseView {
 public:
  using basePanel::initData;
  void initData(const Args& data) override;  // `data[0]` is {mail}
  // Returns a step of a flow. The step shows the result of {mail}, and outputs "replay" or "quit".
  // The caller shows the panel.
  Value tabShowResult(const Value& mailData, bool isWin);
  void initWithData(const Table& battleInfo, const Value& mail, bool isWin);
  void initWinOrLost(bool isWin);
  std::string getStrongHoldName(const Value& mailData) const;

  void onCloseByReturnBtn() override;
  void onExitPanel() override;

 protected:
  void ctor(const Args& params) override;

 private:
  struct Side {
    Table uinfo;
    List<ReportedTroop> heroInfo, armyInfo;
  };
  static Side split(const ReportedArmy& army);
  void begin(const Value& mailData, bool isWin);
  void nameDefender(const Value& mail);

  Table _updateScrollData() const;
  void _refreshScroll();
  struct Row;
  void refreshCell(Node& cell, const Row& row);
  void refreshTitleCell(Node& cell, const Value& uinfo, const char* side);
  void refreshTitleHeadCell(Node& cell);
  void refreshArmyCell(Node& cell, const ReportedTroop& troop);
  void refreshHeroCell(Node& cell, const List<ReportedTroop>& heroes, bool isAttacker);
  void refreshHero(Node& slot, const ReportedTroop& hero, bool isAttacker);

  Child<Node> ok_{this, "Button_ok"};
  Child<Node> close_{this, "Button_Close"};
  Child<ScrollView> scroll_{this, "ScrollView_content"};
  Ref<eventTable> rows_ = make<eventTable>();
  Side atk_, def_;
  std::optional<FlowEnd> step_;  // set while a flow waits for the answer
};
