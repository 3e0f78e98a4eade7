#include "app/common/rules/chance.h"

#include "app/common/rules/serviceFunctions.h"

std::optional<int> VornDRandomItem(const Table& params) {
  return serviceFunctions::randomItem(params);
}
