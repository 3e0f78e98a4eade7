#include "app/start/seclusion.h"

#include <chrono>
#include <thread>

#include "app/common/services/gameFlow.h"
#include "engine/base/scheduler.h"
#include "engine/scene/stage.h"

namespace {

constexpr int kLongestLogin = 30000;  // milliseconds

}  // namespace

Seclusion::Seclusion() {
  Audio::use(&silence_);
  Http::use(&network_);
  Native::use(&desktop_);
}

Seclusion::~Seclusion() {
  Audio::use(nullptr);
  Http::use(nullptr);
  Native::use(nullptr);
}

void Seclusion::step(double seconds, double frame) {
  for (double time = 0; time < seconds; time += frame) {
    clock_.step(frame);
    Stage::get().frame(frame);
  }
}

bool Seclusion::waitForGame() {
  auto isPlayed = [] { return bool(g_gameFlow::getObject("gamePlay")); };
  // Each round sleeps at least a millisecond and advances the game by a 60th of a second, so 30000
  // rounds are 500 seconds of game time.
  for (int waited = 0; waited < kLongestLogin && !isPlayed(); ++waited) {
    step(1.0 / 60);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return isPlayed();
}

void Seclusion::NoNetwork::send(HttpRequest, Fn<void(const HttpAnswer&)> done) {
  // Answers through the scheduler, so `done` never runs inside the caller's `send`.
  Scheduler::main().after(0, [done] { done({.error = "no network"}); });
}
