// One ranking of the mobilization: the alliances of the league's group, page by page, or the
// members of the player's own alliance. It is part of the main screen.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/pagedList.h"
#include "app/game/alliance/mobilization/pageNotice.h"

class allianceRankView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& type) override { setCurType(type[0].integer()); }
  void setCurType(int type);  // gMobilizationRankType

 private:
  void requestData();
  void sMsgTaskRankInfoBack(bool hasMore);
  void reload(const Table& ranking, const char* emptyText);
  void setMyAllianceRankInfo(int rank, double score);
  void setMySelfRankInfo(int rank, double score);
  void showBadge(Node& row, int rank);
  bool isOfAlliances() const;

  int curType = 0;
  bool isAnswered_ = false;
  Table rows_;
  Handle<pagedList> lines_;
  Handle<pageNotice> notice_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_alliance"};
  // The player's own row. Its nodes are looked up here, because the list's rows have nodes of the
  // same names.
  Child<Node> own_{this, "Bottom_Node_own"};
};
