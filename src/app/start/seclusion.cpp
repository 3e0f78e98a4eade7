#include "app/start/seclusion.h"

#include <chrono>
#include <thread>

#include "app/common/services/gameFlow.h"
#include "engine/base/scheduler.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kFrame = 1.0 / 60;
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

void Seclusion::step(double seconds) {
  for (double time = 0; time < seconds; time += kFrame) {
    clock_.step(kFrame);
    Stage::get().frame(kFrame);
  }
}

void Seclusion::waitForGame() {
  for (int waited = 0; waited < kLongestLogin && !g_gameFlow::getObject("gamePlay"); ++waited) {
    step(kFrame);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
}

void Seclusion::NoNetwork::send(HttpRequest, Fn<void(const HttpAnswer&)> done) {
  Scheduler::main().after(0, [done] { done({.error = "no network"}); });
}
