/*
 * Turns the chosen speed and the finer steps into one time scale for the battle's clock. The two
 * factors are kept apart and multiplied in apply(), which has to follow a change of either. The
 * flow itself does nothing but wait, so that it stays available as a sub.
 */
#include "app/facade/battle/battlePlayController.h"

#include <algorithm>

#include "app/common/tabMachine/flowScheduler.h"

namespace {

constexpr double kRateStep = 1.25, kSlowest = 0.4, kFastest = 3;

}  // namespace

Tab battlePlayController::steps() {
  static const Tab tab{{"event", g_t::empty_event}};
  return tab;
}

void battlePlayController::skipToRound(int round) {
  // A paused battle would otherwise restart with its clock still standing.
  resume();
  if (onSkip) onSkip(std::max(round, 0));
}

bool battlePlayController::isPaused() const { return getScheduler().isPaused(); }
void battlePlayController::pause() { getScheduler().pause(); }
void battlePlayController::resume() { getScheduler().resume(); }

void battlePlayController::setPlayRadio(double ratio) {
  radio_ = ratio;
  apply();
}

void battlePlayController::decreaseRps() {
  // From 1, four calls give 0.8, 0.64, 0.512 and 0.4096, and the fifth stops at 0.4. The limits
  // apply to rate_ alone: with radio_ at 2 the clock runs between 0.8 and 6 times the normal
  // speed.
  rate_ = std::max(rate_ / kRateStep, kSlowest);
  apply();
}

void battlePlayController::increaseRps() {
  rate_ = std::min(rate_ * kRateStep, kFastest);
  apply();
}

void battlePlayController::apply() { getScheduler().setTimeScale(radio_ * rate_); }
