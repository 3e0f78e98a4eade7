// `keepAsking` for what fills a list or a box that is empty until then: a mark turns there while
// the answer is under way, and shows when that takes long.
//
//   awaitContents(*this, *list_, [] { return module<arenaCtrl>().reqRecords(); });
#pragma once

#include "app/state/base/keepAsking.h"

void awaitContents(View& screen, Node& place, Fn<Request()> request);
