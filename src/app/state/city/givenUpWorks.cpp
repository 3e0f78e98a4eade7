#include "app/state/city/givenUpWorks.h"

#include "app/state/base/records.h"

double givenUpWorks::count(int qtype) {
  return records("queues")["givenUp"].table().byId(qtype).num();
}
