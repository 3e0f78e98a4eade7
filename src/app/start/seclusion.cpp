#include "app/start/seclusion.h"

#include "engine/base/scheduler.h"
#include "engine/scene/stage.h"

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
  constexpr double frame = 1.0 / 60;
  for (double time = 0; time < seconds; time += frame) {
    clock_.step(frame);
    Stage::get().frame(frame);
  }
}

void Seclusion::NoNetwork::send(HttpRequest, Fn<void(const HttpAnswer&)> done) {
  Scheduler::main().after(0, [done] { done({.error = "no network"}); });
}
