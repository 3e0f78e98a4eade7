// The alliances that have a relation with the player's alliance, in groups of which one is open.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class allianceRelationView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;

 private:
  static constexpr int kInvitations = 4;  // the group after those of gAllianceRelationType

  void refresh();
  void collect();
  void build();
  void updateIgnoreAll();
  void showHead(int groupKey);
  void showAlliance(const Table& reply);
  Ref<Node> createCell(const Value& entry);

  int replies_ = 0;  // how many answers have arrived; the list waits for two
  int expanded_ = kInvitations;
  Table records_;  // lists by group
  Ref<eventTable> entries_ = make<eventTable>();
  Handle<commonLayout> layout_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_alliance"};
  Child<Node> bar_{this, "Bottom_Node_ignore"};
  Child<Button> ignoreAll_{this, "Button_ignoreAll"};
};
