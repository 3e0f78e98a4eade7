/*
 * Computes where the cells of a list go, without touching any nodes. Cells are first broken into
 * lines, then the lines are stacked from the start corner, and finally each position is converted
 * to a lower left corner with y pointing up. Horizontal lists use the same steps with width and
 * height swapped.
 */
#include "app/common/widgets/lists/cellSlots.h"

#include <algorithm>

namespace {

// A line of adjacent cells: its length `along` the line, and its thickness `across` it.
struct Line {
  std::size_t first, count;
  double along = 0, across = 0;
};

std::vector<Line> breakLines(const std::vector<Size>& cells, double room, double gap) {
  std::vector<Line> lines;
  for (std::size_t i = 0; i < cells.size(); ++i) {
    double along = cells[i].width;
    // The small tolerance keeps rounding errors from breaking a line that fits exactly. With room
    // 300 and gap 10, cells 100 wide go two to a line, as a third would need 320. A cell wider
    // than the room gets a line to itself.
    if (lines.empty() || lines.back().along + gap + along > room + 0.01)
      lines.push_back({i, 0});
    else
      along += gap;
    Line& line = lines.back();
    ++line.count;
    line.along += along;
    line.across = std::max(line.across, cells[i].height);
  }
  return lines;
}

// The share of the spare room that goes before the cells, seen from the start corner: 1 gives 0, 2
// gives a half and 3 gives all of it.
double freeShare(int alignment) { return (alignment - 1) / 2.0; }

}  // namespace

CellSlots placeCells(const std::vector<Size>& cells, const CellFlow& flow) {
  bool isAcross = flow.dir == gLayoutDir::horizontal;
  const CellPadding& pad = flow.padding;
  // A horizontal list fills columns. They are calculated like rows, with the axes swapped.
  std::vector<Size> turned = cells;
  if (isAcross)
    for (Size& s : turned) std::swap(s.width, s.height);
  double room =
      isAcross ? flow.room.height - pad.top - pad.bottom : flow.room.width - pad.left - pad.right;
  double gap = isAcross ? flow.spacing.height : flow.spacing.width;
  double lineGap = isAcross ? flow.spacing.width : flow.spacing.height;
  std::vector<Line> lines = breakLines(turned, room, gap);

  double length = lines.empty() ? 0 : lineGap * double(lines.size() - 1);
  for (const Line& line : lines) length += line.across;
  double content = length + (isAcross ? pad.left + pad.right : pad.top + pad.bottom);
  double whole = std::max(content, isAcross ? flow.room.width : flow.room.height);
  // Zero if the list is at least as long as the view, since `whole` is then equal to `content`.
  double lead = (whole - content) * freeShare(isAcross ? flow.alignH : flow.alignV);

  CellSlots result;
  result.content = isAcross ? Size{content, flow.room.height} : Size{flow.room.width, content};
  result.slots.resize(cells.size());
  // Slots are placed in a box that is never shorter than the view, even where `content` is. A
  // caller that sizes a container for them needs the larger of the two.
  Size box = isAcross ? Size{whole, flow.room.height} : Size{flow.room.width, whole};
  bool fromRight =
      flow.start == gStartCorner::top_right || flow.start == gStartCorner::bottom_right;
  bool fromBottom =
      flow.start == gStartCorner::bottom_left || flow.start == gStartCorner::bottom_right;

  double across = lead;
  for (const Line& line : lines) {
    double along = isAcross ? 0 : (room - line.along) * freeShare(flow.alignH);
    for (std::size_t i = line.first; i < line.first + line.count; ++i) {
      Size size = cells[i];
      double x = isAcross ? across : along, y = isAcross ? along : across;
      x += fromRight ? pad.right : pad.left;
      y += fromBottom ? pad.bottom : pad.top;
      result.slots[i].size = size;
      // Up to here x and y are distances from the start corner. In a box 300 high, a cell 50 high
      // that lies 10 below the top gets y = 300 - 10 - 50 = 240.
      result.slots[i].at = {fromRight ? box.width - x - size.width : x,
                            fromBottom ? y : box.height - y - size.height};
      along += turned[i].width + gap;
    }
    across += line.across + lineGap;
  }
  return result;
}
