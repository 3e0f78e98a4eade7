#include "app/common/widgets/filmTab.h"

#include "app/common/tabMachine/context.h"

Tab tabPlayVideo(const Table&) {
  return {{"s1", [](Context& c) { c.upwardNotify(Table{{"name", "completeCallback"}}); }}};
}
