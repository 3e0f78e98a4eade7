/*
 * Draws the level-up table into the scroll view. createLabel() stacks the rows from the last to
 * the first, so that y can grow upwards from 0 and the first row ends on top; it then adds the
 * column lines, which need the final height. addScrollView() uses the returned height for the size
 * of the scrolled area.
 */
#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/rules/gameDefines.h"
#include "app/game/items/warGem/wargemLevelUpHelpView.h"
#include "app/state/warGems/wargemResRead.h"

namespace {

constexpr double kWiderList = 20, kTableY = 173;
constexpr double kLevelX = 430, kOtherX = 150, kCellWidth = 200;
constexpr double kFont = 18, kValueFont = 20;
constexpr double kRowPadding = 8, kCellTop = 4;
// The distance of the separating line from the row's top.
constexpr double kSeparator = 31, kLowSeparator = 56;
constexpr double kWide = 150;  // wider texts get a box of their own
constexpr Size kWideBox{190, 50};
constexpr double kWideBoxX = 425;
constexpr double kLineShift = 100;
constexpr int kManyWords = 4;
constexpr Color kText{255, 250, 200}, kValue{255, 255, 255};

}  // namespace

class zym_wargemLevelUpHelpView : public wargemLevelUpHelpView {
 protected:
  void addScrollView() override {
    list_->setSize(list_->width() + kWiderList, list_->height());
    Node* table = list_->add(make<Node>());
    const double height = createLabel(*table, wargemResRead::getWarStoneLevelUpConfig());
    list_->setInnerSize({kTableWidth, height + kRoomAround});
    table->setPosition(0, kTableY);
    list_->jumpToTop();
  }

  double createLabel(Node& table, const Table& rows) override {
    const Columns columns = columnsOf(rows);
    // The x constants hold as they stand if VornDFIsRA() is true; otherwise they are mirrored, so
    // 430 becomes kTableWidth - 430.
    auto mirrored = [](double x) { return VornDFIsRA() ? x : kTableWidth - x; };
    double y = 0;
    for (int r = rows.size(); r >= 1; --r) {
      std::vector<Text*> cells;
      double height = 0;
      bool isLow = false;
      for (int j = 1; j <= columns.count; ++j) {
        const bool isText = rows[r][j][2] == "string" || j == 1;
        Text* cell = table.add(make<Text>(rows[r][j][1].text(), isText ? kFont : kValueFont), 1);
        cell->setTextColor(isText ? kText : kValue);
        cell->setAlign(j == 1 ? Align::Center : Align(VornDFLabelR()));
        cell->setAnchor(0.5, 1);
        cell->setX(mirrored(j == 1 ? kLevelX : kOtherX));
        // Measured before the cell is resized, since both flags describe the text at its natural
        // width.
        const bool isWide = cell->width() > kWide;
        const bool wraps = cell->width() >= columns.widthOf(j) + 40;
        // Outside zh-CN, in a column 120 wide, a text of 170 exceeds both 160 and kWide, so it
        // gets the box and lowers the separator. One of 130 is fitted into the column instead.
        if (isText && wraps && GameLanguageCopy != "zh-CN" &&
            (isWide || wordCount(cell->text()) < kManyWords)) {
          VornDCustomSizeLabel(*cell, kWideBox.width, kWideBox.height);
          cell->setX(kWideBoxX);
          isLow |= isWide;
        } else if (isText) {
          fitCell(*cell, columns.widthOf(j));
        }
        height = std::max(height, cell->height());
        VornDAutoScaleLabel(cell, kCellWidth);
        cells.push_back(cell);
      }
      // y is now the row's top edge. With a cell 50 high, the first row built gets y = 58, its
      // texts hang from 54 and a low separator lies at 2.
      y += height + kRowPadding;
      for (Text* cell : cells) cell->setY(y - kCellTop);
      Node* separator = addCopy(table, "rowMarkSeperator");
      separator->setAnchor(0, 1);
      separator->setPosition(0, y - (isLow ? kLowSeparator : kSeparator));
    }
    for (int i = 1; i < columns.count; ++i) {
      Node* line = addCopy(table, "columnLine");
      // The line is made as wide as the table is high, because it is turned by 90 degrees
      // afterwards.
      line->setSize(y, line->height());
      line->setRotation(90);
      line->setPosition(
          mirrored(kTableWidth - columns.level - (i - 1) * columns.other - kLineShift), y / 2);
    }
    return y;
  }
};

VIEW_OVERLAY(wargemLevelUpHelpView);
