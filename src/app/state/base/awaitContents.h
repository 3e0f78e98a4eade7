// `keepAsking` for the contents of a list or box that is still empty. If the answer takes long, a
// loading mark appears there.
//
//   awaitContents(*this, *list_, [] { return module<arenaCtrl>().reqRecords(); });
#pragma once

#include "app/state/base/keepAsking.h"

void awaitContents(View& screen, Node& place, Fn<Request()> request);
