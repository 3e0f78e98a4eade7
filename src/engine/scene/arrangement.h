// How a node places its children automatically: in a row, a column or a grid. It places them again
// when its own size or a child's changes, until code moves a child; from then on, placing them is
// left to the code.
#pragma once

#include "engine/base/geometry.h"

struct Arrangement {
  enum class Kind { None, Row, Column, Grid };
  Kind kind = Kind::None;
  Size gap;
  double padding = 0;  // free space along the edges
  double align = 0.5;  // where the content lies in a node that is wider: 0 is left, 1 right
  int columns = 1;
  // Whether the node takes the size of its content.
  bool isFitted = true;
  // Whether rows and grids begin at the right.
  bool isMirrored = false;
};
