// The attributes of a kind, in rows under each other.
#pragma once

#include "app/common/panels/baseView.h"

struct AttributeRows {
  double top;             // of the first row
  const char* separator;  // between a soldier's bars and the other values
  int count;              // rows "Node_1", "Node_2", …
  const char* valueLabel;
};
// Gives the y under the last row.
double showSoldierAttributes(Node& view, int armyId, const AttributeRows& rows);
