// The players whom the alliance can invite, and the announcement that it looks for members.
#pragma once

#include "app/common/basePanel.h"
#include "app/common/widgets/nextPageNotice.h"
#include "app/facade/widgets/memberRow.h"
#include "engine/widgets/textField.h"
#include "engine/widgets/windowedList.h"

class allianceInviteView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void endShow() override;

 protected:
  // ---- what the second edition has otherwise
  struct Cfg {
    const char* rowClass;
    int columns;
    Size cell;
    double left;  // beside the row, within its cell
  };
  virtual Cfg cfg() const { return {"allianceMemberSingle", 2, {320, 230}, 5}; }

 private:
  void ask(const Value& index);
  void addPage(const Table& data);
  void setPlayers(const Table& players);
  void search();

  Ref<Node> makeRow();
  void invite(const Value& player);
  void announce();

  Child<ScrollView> list_{this, "Top_Size_ScrollView_players"};
  Child<Node> empty_{this, "Center_Text_none"};
  Child<TextField> searched_{this, "TextField_search"};
  Child<Node> announce_{this, "Button_notice"};
  Handle<nextPageNotice> more_;
  Ref<WindowedList> rows_;

  Table players_;
  Value nextIndex_;  // of the page to come, nothing at the end
  Value key_;        // what was searched for
};
