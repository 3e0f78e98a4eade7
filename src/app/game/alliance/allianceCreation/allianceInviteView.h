// Lists the players whom the alliance can invite, and announces that the alliance is looking for
// members.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/pagedList.h"
#include "app/constdef/ids.h"
#include "app/facade/players/memberRow.h"
#include "engine/widgets/textField.h"

class allianceInviteView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void endShow() override;

 protected:
  // ---- differences of the second edition
  struct Cfg {
    const char* rowClass;
    pagedList::Form form;
  };
  virtual Cfg initCfg() const {
    return {"allianceMemberSingle", {.row = {320, 230}, .columns = 2, .left = 5, .head = 10}};
  }

 private:
  void ask(int page);
  void addPage(const Table& data);
  void setPlayers(const Table& players);
  void search();

  Ref<Node> makeRow();
  void invite(const Value& player);
  void remove(PlayerId uid);
  void announce();

  Child<ScrollView> list_{this, "Top_Size_ScrollView_players"};
  Child<Node> empty_{this, "Center_Text_none"};
  Child<TextField> searched_{this, "TextField_search"};
  Child<Node> announce_{this, "Button_notice"};
  Handle<pagedList> rows_;

  Table players_;
  Value nextIndex_;  // the index of the next page; nothing after the last page
  std::string key_;  // the search text
  int asked_ = 0;    // number of the last request; answers to earlier ones are ignored
};
