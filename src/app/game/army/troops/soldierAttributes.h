// The attributes of a kind of soldier or trap, one per row.
#pragma once

#include "app/common/panels/baseView.h"

struct AttributeRows {
  double top;             // y of the first row
  const char* separator;  // the name of the line between a soldier's bars and the other values
  int count;              // number of rows, "Node_1", "Node_2", …
  const char* valueLabel;
};
// Shows the attributes in the view's rows. Returns the y below the last row.
double showSoldierAttributes(Node& view, int armyId, const AttributeRows& rows);
