/*
 * Switches scenes and drives each frame, advancing the scheduler whose time also dates the taps
 * that a scene change forgets.
 */
#include "engine/scene/stage.h"

#include "engine/base/error.h"
#include "engine/scene/action.h"
#include "engine/scene/secondTap.h"

Stage& Stage::get() {
  static auto* stage = new Stage;
  return *stage;
}

void Stage::enterScene(const Ref<Node>& scene) {
  Ref<Node> old = scene_;
  if (old) {
    old->exit();
    old->cleanUp();
  }
  scene_ = scene;
  // Must precede enter(): a new screen noted while entering would otherwise be erased.
  forgetTaps();
  if (scene_) scene_->enter();
}

void Stage::addStep(Fn<void(double)> step) { steps_.push_back(std::move(step)); }

void Stage::frame(double seconds) {
  ++frameCount_;
  ActionManager::main().step(seconds * Scheduler::main().timeScale());
  Scheduler::main().step(seconds);
  for (std::size_t i = 0; i < steps_.size(); ++i) guarded([&] { steps_[i](seconds); });
  std::vector<Fn<void()>> tasks;
  // Emptying the queue first makes a task added by a running task wait for the next frame.
  tasks.swap(tasks_);
  for (const Fn<void()>& task : tasks) guarded([&] { task(); });
  freeRetired();
}
