#include "app/state/soundFileRead.h"

#include "app/state/configTable.h"

namespace {

const ConfigTable lists("sound");

}  // namespace

// Most sounds are called after their list and number; the table names the others.
std::string soundFileRead::soundOfList(std::string_view listName, const Value& index) {
  std::string named = lists.rows()[listName].table().byId(index).text();
  return named.empty() ? std::string(listName) + "_" + index.text() : named;
}
