// The tab machine's own operations, as coroutines on a stack of their own. An operation awaits the
// next one as if it called it, but the calls don't nest, so a chain of steps may be endless. Only
// for use inside the tab machine.
#pragma once

#include <coroutine>
#include <exception>
#include <utility>

#include "app/common/tabMachine/flowBlock.h"

class Flow {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  // `co_return` returns an answer, or a flow that replaces this one.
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

  Flow() = default;  // a flow with nothing to do
  Flow(Flow&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
  Flow& operator=(Flow other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Flow() {
    if (handle_) handle_.destroy();
  }
  explicit operator bool() const { return bool(handle_); }

  // Runs the flow and everything that it leads to, until it has ended. Passes on its exceptions.
  bool run();
  // Whether the stack is so deep that a call (`isDeep`) or a start (`isDeepForStarts`) has to wait
  // until the running hook has returned. The limit for starts is lower: most endless chains repeat
  // with a start as a step's last act, and the calls before it should still end immediately.
  static bool isDeep();
  static bool isDeepForStarts();
  static bool isRunning();

  // `co_await flow` returns the flow's answer.
  bool await_ready() const noexcept;
  void await_suspend(Handle) noexcept;
  bool await_resume();

 private:
  explicit Flow(Handle handle) : handle_(handle) {}
  Handle handle_;
};
