// The kinds of building in the alliance's list, by their gAllianceBuildUIListType: where their
// buildings come from, and what shows one of them.
#pragma once

#include <vector>

#include "engine/base/value.h"

namespace buildCategories {

// The order in which they stand; the rose garden only while its activity is open.
std::vector<int> shown();
// One entry for each cell. Flags, and what is in danger, are shown by a single cell that takes the
// whole list.
Table entriesOf(int category);
const char* cellOf(int category);
bool isSingle(int category);

struct Count {
  int standing = 0;
  int most = -1;  // none is told
  bool isAlarm = false;
};
Count countOf(int category, const Table& entries);

}  // namespace buildCategories
