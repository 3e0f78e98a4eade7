#include "app/state/base/keepAsking.h"

#include <algorithm>

#include "app/constdef/errDef.h"
#include "app/state/base/tellLoss.h"
#include "engine/base/scheduler.h"

namespace {

constexpr double kFirstPause = 3, kLongestPause = 24;  // seconds

// Whether asking again may help: no answer came, or the server failed or was too busy. Any other
// refusal follows from the game's rules and would be repeated.
bool hasFailed(const Answer& answer) {
  return answer.isLost || answer.error() == gErrDef::Err_SERVICE_EXCEPTION ||
         answer.error() == gErrDef::ERR_REQ_FREQUENTLY;
}

void askAfter(View& screen, const Fn<Request()>& request, double pause) {
  // The player is waiting for the screen, so they are told when the server fails, but only the
  // first time.
  const Request asked = hideLoss(tellLoss(request()));
  if (pause > kFirstPause) quietly(asked);
  asked.then(screen.own([&screen, request, pause](const Answer& answer) {
    if (!hasFailed(answer)) return;
    Scheduler::main().after(pause, screen.own([&screen, request, pause] {
      askAfter(screen, request, std::min(2 * pause, kLongestPause));
    }));
  }));
}

}  // namespace

void keepAsking(View& screen, Fn<Request()> request) { askAfter(screen, request, kFirstPause); }
