// Where the cells of a list stand: one beside the other as long as there is room, then in the next
// line. All lists of the client place their cells by this.
#pragma once

#include "app/constdef/layoutDef.h"
#include "engine/widgets/windowedList.h"

struct CellPadding {
  double left = 0, right = 0, top = 0, bottom = 0;
};

struct CellFlow {
  Size room;  // of the view; the list grows beyond it in its direction only
  int dir = gLayoutDir::vertical;
  int start = gStartCorner::top_left;
  CellPadding padding = {};
  Size spacing = {};
  int alignH = gAlignH::left;  // of lines that aren't full
  int alignV = gAlignV::top;   // of a list shorter than the view
};

struct CellSlots {
  std::vector<RowSlot> slots;  // in a container of that size
  Size content;
};
CellSlots placeCells(const std::vector<Size>& cells, const CellFlow& flow);
