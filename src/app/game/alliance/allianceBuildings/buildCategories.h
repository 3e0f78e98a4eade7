// The kinds of building in the alliance's list, by their gAllianceBuildUIListType: the buildings of
// each kind, and the class of cell that shows them.
#pragma once

#include <vector>

#include "engine/base/value.h"

namespace buildCategories {

// Returns the kinds in the order of the list. The rose garden is included only while its activity
// is open.
std::vector<int> shown();
// Returns one entry for each cell. Flags and the buildings in danger have a single cell, whose
// entry is the whole list.
Table entriesOf(int category);
const char* cellOf(int category);
bool isSingle(int category);

struct Count {
  int standing = 0;
  int most = -1;  // -1 if no maximum is shown
  bool isAlarm = false;
};
Count countOf(int category, const Table& entries);

}  // namespace buildCategories
