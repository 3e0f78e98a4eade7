// Places the cells of a list: side by side as long as there is room, then on the next line.
#pragma once

#include "app/constdef/layoutDef.h"
#include "engine/widgets/windowedList.h"

struct CellPadding {
  double left = 0, right = 0, top = 0, bottom = 0;
};

struct CellFlow {
  Size room;  // the view's size; the list may exceed it only in the direction `dir`
  int dir = gLayoutDir::vertical;
  int start = gStartCorner::top_left;
  CellPadding padding = {};
  Size spacing = {};
  int alignH = gAlignH::left;  // for lines that aren't full
  int alignV = gAlignV::top;   // for a list shorter than the view
};

struct CellSlots {
  std::vector<RowSlot> slots;  // in a container of size `content`
  Size content;
};
CellSlots placeCells(const std::vector<Size>& cells, const CellFlow& flow);
