// The candidates to whom the leader can give a vacant post: those who applied for it, and the other
// members.
#pragma once

#include <array>

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/textField.h"

class allianceOfficerAppoint : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // {gAllianceOfficerType, alliance's id}
  void initData(const Args& args) override;
  void colse() { closePanel(); }

 private:
  enum Group { Members = 1, Applicants };
  struct Candidates {
    Table members;
    bool isExpanded = true;
  };
  void collect();
  void showAllMember();
  void search();
  void build();
  void updateScrollSize();
  Ref<Node> createCell(const Value& entry);
  void fillCell(Node& cell, const Value& entry) const;

  int type = 0;
  Value aid;
  std::array<Candidates, 3> groups_;  // by Group
  bool isSearching_ = false;
  Ref<eventTable> entries_ = make<eventTable>();
  Handle<commonLayout> layout_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_appoint"};
  Child<TextField> searched_{this, "TextField_search"};
  Child<Node> notice_{this, "Text_notice"};
};
