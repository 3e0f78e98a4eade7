/*
 * Runs one function at a time up to its next `co_yield` or its end, and turns exceptions into a
 * failed `Result`. `running` names the innermost active coroutine, and each call restores its
 * caller there.
 */
#include "app/common/tables/reuseCoroutine.h"

util::ReuseCoroutine* util::ReuseCoroutine::running = nullptr;

util::ReuseCoroutine::Result util::ReuseCoroutine::call(const Pausing::Next& f) {
  if (isInCall_) return {false, {"cannot resume a coroutine that runs"}};
  if (isDead_) return {false, {"cannot resume a dead coroutine"}};
  if (!paused_.handle_ && !f) {
    isDead_ = true;
    return {true, {}};
  }
  ReuseCoroutine* caller = std::exchange(running, this);
  isInCall_ = true;
  Result result{true, {}};
  try {
    if (paused_.handle_) {
      // The paused function receives `f` as the result of its `co_yield`; `f` isn't started here.
      paused_.handle_.promise().next = f;
    } else {
      function_ = f;
      paused_ = function_();
    }
    auto handle = paused_.handle_;
    handle.resume();
    // The promise stored what the body threw; rethrowing brings it to the handler below.
    if (handle.promise().error) std::rethrow_exception(handle.promise().error);
    result.values = std::move(handle.promise().out);
    // An empty handle lets the next call start a new function.
    if (handle.done()) paused_ = Pausing();
  } catch (const std::exception& error) {
    isDead_ = true;
    result = {false, {error.what()}};
  }
  isInCall_ = false;
  running = caller;
  return result;
}

std::string_view util::ReuseCoroutine::status() const {
  if (isDead_) return "dead";
  return !isInCall_ ? "suspended" : running == this ? "running" : "normal";
}
