// For what a screen can't do without: a list's first page, the state it shows. Where the answer is
// lost or the server fails, it is asked for again while the screen lives, a little later each time.
//
//   keepAsking(*this, [] { return module<arenaCtrl>().reqRecords(); });
#pragma once

#include "app/state/base/request.h"
#include "engine/scene/view.h"

void keepAsking(View& screen, Fn<Request()> request);
