// For requests that a screen can't do without, such as the first page of a list or the state that
// it shows. If the answer is lost or the server fails or is too busy, asks again after a growing
// pause, for as long as the screen lives.
//
//   keepAsking(*this, [] { return module<arenaCtrl>().reqRecords(); });
#pragma once

#include "app/state/base/request.h"
#include "engine/scene/view.h"

void keepAsking(View& screen, Fn<Request()> request);
