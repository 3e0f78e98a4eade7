/*
 * Shows a table of gem levels in a scroll view. addScrollView passes the configured rows to
 * createLabel, which takes the column widths from columnsOf, fits each text with fitCell, and
 * stacks the rows upwards from y = 0. The height it returns then places the title and sizes the
 * scroll area, so the table must be built first. Rows and columns are counted from 1, and row 1 is
 * the header.
 */
#include "app/game/items/warGem/wargemLevelUpHelpView.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/gameDefines.h"
#include "app/state/warGems/wargemResRead.h"

VIEW_CLASS(wargemLevelUpHelpView);
VIEW_SAMPLE(wargemLevelUpHelpView, [] { return Args{}; });

namespace {

constexpr double kBackdrop = 204;
constexpr double kWiderList = 20;
constexpr double kLevelFont = 20, kOtherFont = 18, kLevelPadding = 15;
constexpr double kEdge = 530, kCellPadding = 10, kRowPadding = 8, kCellTop = 4, kStripeTop = 2;
// A text that exceeds its column's width by up to this much is squeezed. Wider texts wrap.
constexpr double kSqueezed = 40;
constexpr int kManyWords = 4;
constexpr Color kHeader{230, 180, 110}, kRow{190, 170, 140};

}  // namespace

void wargemLevelUpHelpView::ctor(const Args&) {
  setBackGround(kBackdrop);
  isHidePrePanel = false;
  showTitle(*this, i18n("soul_stone_title_10"));
  for (const char* name : {"rowMarkSeperator", "rowMarkCurLvl", "columnLine"})
    node().at(name).setVisible(false);
}

void wargemLevelUpHelpView::initData(const Args&) { addScrollView(); }

Node* wargemLevelUpHelpView::addCopy(Node& table, const char* name) {
  Node* copy = table.add(node().at(name).clone());
  copy->setVisible(true);
  return copy;
}

void wargemLevelUpHelpView::addScrollView() {
  list_->setSize(list_->width() + kWiderList, list_->height());
  Node* table = list_->add(make<Node>());
  // This reference keeps the title alive between leaving its old parent and joining the table.
  Ref<Node> title(&*titleNode_);
  const double height = createLabel(*table, wargemResRead::getWarStoneLevelUpConfig());
  title->removeFromParent();
  table->addChild(title);
  title->setAnchor(0, 0);
  title->setPosition(0, height);
  table->setVisible(height > 0);
  list_->setInnerSize({kTableWidth, height + kRoomAround});
  // A table shorter than the list is moved up to its top: with a list of 600 and a table of 200, y
  // is 600 - 180 - 200 = 220. A table higher than 420 stays at 0 and scrolls.
  table->setY(std::max(0.0, list_->height() - kRoomAround - height));
  list_->jumpToTop();
}

wargemLevelUpHelpView::Columns wargemLevelUpHelpView::columnsOf(const Table& rows) {
  // The header row sets the number of columns for all rows. Level texts are measured at the
  // header's font size, the larger of the two.
  Columns columns{.count = rows[1].table().size()};
  for (const Value& row : rows.values())
    columns.level =
        std::max(columns.level, measureText(row[1][1].text(), {.size = kLevelFont}).width);
  if (columns.level > 0) columns.level += kLevelPadding;
  // With four columns and a level column of 85, the others get (535 - 85) / 3 = 150 each. The
  // lower limit of 1 avoids a division by zero for a single column.
  columns.other = (kTableWidth - columns.level) / std::max(1, columns.count - 1);
  return columns;
}

int wargemLevelUpHelpView::wordCount(const std::string& text) {
  int words = 0;
  for (std::size_t i = 0; i < text.size(); ++i)
    if (text[i] != ' ' && (i == 0 || text[i - 1] == ' ')) ++words;
  return words;
}

// For a column of 100 the room is 90. A text of 80 stays as it is, one of 120 is scaled to 0.75,
// and one of 140 or more wraps.
double wargemLevelUpHelpView::fitCell(Text& cell, double columnWidth) {
  const double room = columnWidth - kCellPadding;
  if (cell.width() <= room) return cell.height();
  if (cell.width() < columnWidth + kSqueezed) {
    cell.setScaleX(room / cell.width());
    return cell.height();
  }
  // Chinese is written without spaces between words, so wordCount can't judge it and the language
  // is checked instead.
  if (GameLanguageCopy == "zh-CN" || wordCount(cell.text()) >= kManyWords)
    return VornDGetAutoHeightLabel(cell, room);
  VornDMultiLineFit(cell, room);
  return cell.height();
}

// Positions are computed from right to left, with the levels at the right edge, and mirrored for
// other languages.
double wargemLevelUpHelpView::createLabel(Node& table, const Table& rows) {
  const bool isRA = VornDFIsRA();
  const Columns columns = columnsOf(rows);
  // Mirrors a position and its anchor together: x = 530 is a right edge at 530, or else a left
  // edge at 535 - 530 = 5.
  auto place = [isRA](Node& part, double x, double y) {
    part.setAnchor(isRA ? 1 : 0, 1);
    part.setPosition(isRA ? x : kTableWidth - x, y);
  };
  double y = 0;
  // The last row comes first, because y grows upwards and the header has to end up on top.
  for (int r = rows.size(); r >= 1; --r) {
    std::vector<Text*> cells;
    double height = 0;
    for (int j = 1; j <= columns.count; ++j) {
      Text* cell = table.add(make<Text>(rows[r][j][1].text(), r == 1 ? kLevelFont : kOtherFont), 1);
      cell->setTextColor(r == 1 ? kHeader : kRow);
      cell->setAlign(j == 1 ? Align::Center : Align(VornDFLabelR()));
      const bool isText = rows[r][j][2] == "string" || j == 1;
      // Such a cell becomes as high as the tallest one before it. Column 1 always counts as text,
      // so a height is known by then.
      if (!isText) cell->setTextArea({columns.widthOf(j) - kCellPadding, height});
      height = std::max(height, isText ? fitCell(*cell, columns.widthOf(j)) : cell->height());
      cells.push_back(cell);
    }
    y += height + kRowPadding;
    // Cells are placed in a second pass, since their common top edge depends on the tallest cell
    // of the row.
    for (int j = 1; j <= columns.count; ++j)
      place(*cells[std::size_t(j - 1)],
            j == 1 ? kEdge : kEdge - columns.level - (j - 2) * columns.other, y - kCellTop);
    // Even rows get a stripe. The texts were added at level 1 and so stay in front of it.
    if (r % 2 != 0) continue;
    Node* stripe = addCopy(table, "rowMarkSeperator");
    stripe->setAnchor(0, 1);
    stripe->setPosition(0, y + kStripeTop);
    stripe->setSize(kTableWidth, height + kRowPadding);
  }
  // The lines span the whole table, so they wait for the final y. With the widths 85 and 150, four
  // columns give lines at 450, 300 and 150 before mirroring.
  for (int i = 1; i < columns.count; ++i) {
    Node* line = addCopy(table, "columnLine");
    line->setSize(line->width(), y);
    place(*line, kTableWidth - columns.level - (i - 1) * columns.other, y);
  }
  return y;
}
