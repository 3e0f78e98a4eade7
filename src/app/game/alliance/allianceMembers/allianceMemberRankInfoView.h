// The permissions of each rank of the alliance, which the leader can change.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/state/base/request.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class allianceMemberRankInfoView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // Asks the player before unsaved changes are lost.
  void close(const Touch& touch) override;
  void onCloseByReturnBtn() override;

 private:
  enum Mode { Viewing, Editing };
  struct Cell {
    int permission = 0, rank = 0;
    bool isEditable = false, isOn = false;
    Node *check = nullptr, *ground = nullptr;
  };
  void build();
  void addRow(const Value& row, double& y);
  void btnClickCallBack();
  void save();
  void stopEditing();
  void showBlack(bool isEditing);
  void touchCell(size_t index);
  void switchCell(Cell& cell, bool isOn);
  void changeDateInsert(const Cell& cell);
  void showTable();
  bool isEditing() const { return change_->tag() == Editing; }
  void leave();

  std::vector<Cell> cells_;
  Table tableChangeData;  // permission -> rank -> whether the rank should have it
  Request saving_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_rank"};
  Child<Button> change_{this, "Button_change"};
  Child<Node> dim_{this, "Panel_bg"};
};
