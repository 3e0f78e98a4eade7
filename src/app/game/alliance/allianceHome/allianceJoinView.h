// The list of alliances, where a player finds one to join. Members can look at the other alliances,
// but not join or found one.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/common/widgets/lists/pagedList.h"
#include "app/state/others/allianceRecords.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

class allianceListSingle;

class allianceJoinView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void onCloseByReturnBtn() override;

 protected:
  // ---- differences of the second edition
  virtual void initCfg() { rowHeight_ = 165; }
  virtual void initUI() {}
  virtual void showPrice(bool isFree);
  virtual void refreshRow(int index, allianceListSingle& row);

  double rowHeight_ = 0;
  Handle<pagedList> rows_;
  Child<Button> create_{this, "Button_create"};

 private:
  void updateCreateBtn();
  void offerFirstJoin();

  // ---- the list
  void updataView();
  void askForPage();
  void addPage(const Table& ids);
  void initSearchData();
  void setEntries(const Table& entries, bool hasMore);
  void search();

  Handle<basePanel> firstJoin_;
  Handle<commonFramTitle> title_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_list"};
  Child<Text> nothingFound_{this, "Text_notice1"};
  Child<TextField> searched_{this, "TextField_search"};
  Child<Node> founding_{this, "Bottom_Node"};
  Child<Text> price_{this, "Text_gold"};

  Table entries_;   // [{data = Alliance}], as used by allianceQuery
  int asked_ = 0;   // number of the last request; answers to earlier ones are ignored
  int search_ = 0;  // number of the last search; results of earlier ones are ignored
};
