#include "app/state/player/achiProductRead.h"

#include "engine/system/json.h"

namespace {

// {product, before} by achievement id: the platform's id, and the achievement that is the previous
// step. The first step has no `before`.
const Table& products() {
  static const Table& all = *new Table(json::readFile("config/achievementProduct.json"));
  return all;
}

}  // namespace

Table achiProductRead::getForwardListID(const Value& id, bool reached) {
  Table ids;
  Value step = reached ? id : products().byId(id)["before"];
  while (!step.isNothing()) {
    const Value row = products().byId(step);
    if (row.isTable()) ids.set(Key::of(step), row["product"]);
    step = row["before"];
  }
  return ids;
}
