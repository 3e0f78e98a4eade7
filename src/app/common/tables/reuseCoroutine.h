// A coroutine that runs the functions passed to it, one after the other.
#pragma once

#include <coroutine>
#include <exception>
#include <string_view>

#include "engine/base/value.h"

namespace util {

// The return type of the functions that the coroutine runs. A function ends with `co_return
// Args{…}`. `co_yield Args{…}` returns values to the caller in between, and evaluates to the
// argument of the next call.
class Pausing {
 public:
  using Next = Fn<Pausing()>;
  struct promise_type {
    Args out;
    Next next;
    std::exception_ptr error;

    Pausing get_return_object() {
      return Pausing(std::coroutine_handle<promise_type>::from_promise(*this));
    }
    std::suspend_always initial_suspend() { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_value(Args values) { out = std::move(values); }
    void unhandled_exception() { error = std::current_exception(); }
    auto yield_value(Args values) {
      out = std::move(values);
      struct Pause : std::suspend_always {
        promise_type* promise;
        Next await_resume() { return std::move(promise->next); }
      };
      return Pause{{}, this};
    }
  };

  Pausing() = default;
  Pausing(Pausing&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
  Pausing& operator=(Pausing&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Pausing() {
    if (handle_) handle_.destroy();
  }

 private:
  friend class ReuseCoroutine;
  explicit Pausing(std::coroutine_handle<promise_type> handle) : handle_(handle) {}
  std::coroutine_handle<promise_type> handle_;
};

class ReuseCoroutine {
 public:
  struct Result {
    bool isOk;
    Args values;  // what the function returned, or the error
  };
  // Runs the function, or resumes the one that is paused. If there is neither, the coroutine ends
  // for good, as it does after an error.
  Result call(const Pausing::Next& f);
  Result resume(const Pausing::Next& f) { return call(f); }
  // Returns "suspended", "running", "normal" while it waits for another coroutine that it called,
  // or "dead".
  std::string_view status() const;

 private:
  static ReuseCoroutine* running;
  Pausing::Next function_;  // keeps alive what the paused function refers to
  Pausing paused_;
  bool isInCall_ = false;
  bool isDead_ = false;
};

inline ReuseCoroutine createReuseCoroutine() { return {}; }

}  // namespace util
