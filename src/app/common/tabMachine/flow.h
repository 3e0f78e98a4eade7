// The machine's own operations, as coroutines on one stack of work. An operation reads as if it
// called the next one, yet none nests in another's call: a chain of steps may be endless. For the
// machine alone.
#pragma once

#include <coroutine>
#include <exception>
#include <utility>

#include "app/common/tabMachine/flowBlock.h"

class Flow {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  // `co_return` gives an answer, or a flow that takes this one's place.
  struct promise_type : FlowBlock {
    Flow get_return_object() { return Flow(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_value(bool value) { answer = value; }
    void return_value(Flow flow) { next = std::exchange(flow.handle_, nullptr); }
    void unhandled_exception() { error = std::current_exception(); }
    Handle next;
    std::exception_ptr error;
    bool answer = false;
  };

  Flow() = default;  // nothing to do
  Flow(Flow&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
  Flow& operator=(Flow other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Flow() {
    if (handle_) handle_.destroy();
  }
  explicit operator bool() const { return bool(handle_); }

  // Runs it to its end, and all that it leads to. Passes on what it throws.
  bool run();
  // Whether so many calls are nested that what a hook asks for should wait until it has returned.
  // Starts wait earlier than the rest: most endless chains begin anew with one, as their last act,
  // and what such a step calls before still ends before it goes on.
  static bool isDeep();
  static bool isDeepForStarts();
  static bool isRunning();

  // co_await flow: its answer.
  bool await_ready() const noexcept;
  void await_suspend(Handle) noexcept;
  bool await_resume();

 private:
  explicit Flow(Handle handle) : handle_(handle) {}
  Handle handle_;
};
