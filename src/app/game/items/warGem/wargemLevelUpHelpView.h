// The table of what gems of each level are worth.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"

class wargemLevelUpHelpView : public touchBaseView {
 public:
  void initData(const Args& data) override;

 protected:
  static constexpr double kTableWidth = 535, kRoomAround = 180;

  void ctor(const Args& params) override;
  virtual void addScrollView();
  // Builds the table upwards from the node's origin. Returns its height.
  virtual double createLabel(Node& table, const Table& rows);

  // The column of levels is as wide as its widest cell; the others share the rest.
  struct Columns {
    double level = 0, other = 0;
    int count = 0;
    double widthOf(int column) const { return column == 1 ? level : other; }
  };
  static Columns columnsOf(const Table& rows);
  // Squeezes or wraps texts that are too wide for the column. Returns the height as drawn.
  static double fitCell(Text& cell, double columnWidth);
  static int wordCount(const std::string& text);
  // Adds a visible copy of one of the layout's hidden templates.
  Node* addCopy(Node& table, const char* name);

  Child<ScrollView> list_{this, "Top_Size_ScrollView_info"};
  Child<Node> titleNode_{this, "Node_title"};
};
