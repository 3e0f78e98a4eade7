// The gems of the bag in a grid. A tap on a gem opens its information below its row. The grid's
// origin is its upper left corner.
#pragma once

#include <string_view>
#include <vector>

#include "app/common/panels/baseView.h"
#include "app/game/items/warGem/wargemItemInfo.h"
#include "app/game/items/warGem/wargemItemSingle.h"
#include "engine/widgets/scrollView.h"

class wargemItem : public baseView {
 public:
  // Shows the gems of `gemType`, 0 for all types. In `inlay` mode the grid keeps its size, and
  // `otherData` is the hole {lv, idx} for which the player chooses a gem.
  void initData(int gemType = 0, bool inlay = false, const Table& otherData = {},
                bool notIncludeUniversalGem = false);
  // Sets whether new gems are left unmarked. Must be called before `initData`.
  void setnoShowRpMark(bool hidesMarks) { hidesMarks_ = hidesMarks; }
  // Sets whether the chosen cell shows that one gem is used: "1/12" instead of "12".
  void setSelectMark(bool isOn) { showsFraction_ = isOn; }
  void setSelectHandle(Fn<void()> chosen) { chosen_ = std::move(chosen); }
  // Returns the choice as {isSelect, itemData, isComposite}, or in inlay mode as {isSelect,
  // itemData, lv, idx, isInlay}.
  Table getSelectItem() const;
  // Returns the node that the guide points to. If it is "gemSingle", also chooses the first gem.
  Node* gameGuide_getTarget(std::string_view itemName);
  void onMessageListener() override;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  void fitScreen();
  void fill();
  void placeCells(const std::vector<GemStack>& gems, int capacity);
  void fillShown();
  void keepSelection();
  void tapped(wargemItemSingle& cell);
  void select(int place);
  void deselect();
  void openInfo();
  void closeInfo();
  double rowsHeight() const;
  void setContent(double height, double offset);
  void showFrame(bool isShown);

  Child<ScrollView> list_{this, "ScrollView_list"};
  Child<Node> info_{this, "CCS_wargemItemInfo_info"};
  Handle<wargemItemInfo> details_;  // fills `info_`; created with the first choice
  Child<Node> frame_{this, "Image_chosen"};
  Ref<Node> frameNode_;  // a child of the chosen cell
  std::vector<Handle<wargemItemSingle>> cells_;
  std::vector<GemStack> gems_;
  std::vector<bool> isFilled_;
  int selected_ = -1;  // the chosen cell, from 0; -1 for none
  int selectedGem_ = 0;
  int gemType_ = 0;
  bool isInlay_ = false, leavesOutUniversal_ = false, hidesMarks_ = false, showsFraction_ = false;
  bool isInfoOpen_ = false;
  Table hole_;
  Fn<void()> chosen_;
};
