// Requests the contents of a list or box. While it is empty, a loading mark appears there if the
// answer takes long. Asks again after a failure, like `keepAsking`.
//
//   awaitContents(*this, *list_, [] { return module<arenaCtrl>().reqRecords(); });
#pragma once

#include "app/state/base/keepAsking.h"

void awaitContents(View& screen, Node& place, Fn<Request()> request);
