#include "app/state/base/keepAsking.h"

#include <algorithm>

#include "app/state/base/tellLoss.h"
#include "engine/base/scheduler.h"

namespace {

constexpr double kFirstPause = 3, kLongestPause = 24;  // seconds

void askAfter(View& screen, const Fn<Request()>& request, double pause) {
  // The player is waiting for the screen, so they are told when the server fails, but only the
  // first time.
  const Request asked = hideLoss(tellLoss(request()));
  if (pause > kFirstPause) quietly(asked);
  asked.then(screen.own([&screen, request, pause](const Answer& answer) {
    if (!answer.hasFailed()) return;
    Scheduler::main().after(pause, screen.own([&screen, request, pause] {
      askAfter(screen, request, std::min(2 * pause, kLongestPause));
    }));
  }));
}

}  // namespace

void keepAsking(View& screen, Fn<Request()> request) { askAfter(screen, request, kFirstPause); }
