#include "app/realm/shared/packLuck.h"

#include <algorithm>
#include <vector>

#include "app/state/overall/publicRead.h"
#include "engine/system/digest.h"

Table packLuck::draw(const Table& random) {
  std::vector<Table> choices;
  for (const Table::Entry& e : random) choices.push_back(e.value.table());
  if (choices.empty()) return {};
  const auto isTooEarly = [](const Table& content) {
    return publicRead::checkLevelCondition(content["itemID"]);
  };
  if (!std::ranges::all_of(choices, isTooEarly)) std::erase_if(choices, isTooEarly);
  return choices[std::size_t(Random::whole(0, (long long)choices.size() - 1))];
}
