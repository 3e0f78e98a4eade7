#include "app/common/tabMachine/flow.h"

#include <cstdint>
#include <vector>

namespace {

// Hooks that start and call each other are nested on the stack. Beyond this depth in bytes, what
// they start waits until they have returned. The smallest main-thread stack of a phone is 1 MB;
// with sanitizers, calls need several times as much.
#if defined(__has_feature)
#if __has_feature(address_sanitizer)
#define FLOW_STACK_FACTOR 6
#endif
#endif
#ifndef FLOW_STACK_FACTOR
#define FLOW_STACK_FACTOR 1
#endif
constexpr std::intptr_t kDeep = 512 * 1024 * FLOW_STACK_FACTOR;
constexpr std::intptr_t kDeepForStarts = kDeep / 2;

std::vector<Flow::Handle>& work() {
  static auto* stack = new std::vector<Flow::Handle>;
  return *stack;
}
bool lastAnswer = false;
std::exception_ptr* lastError = nullptr;
char* outermost = nullptr;

char* stackPlace() { return static_cast<char*>(__builtin_frame_address(0)); }
std::intptr_t depth() { return outermost ? outermost - stackPlace() : 0; }

}  // namespace

bool Flow::isRunning() { return outermost != nullptr; }

bool Flow::isDeep() { return depth() > kDeep; }
bool Flow::isDeepForStarts() { return depth() > kDeepForStarts; }

bool Flow::await_ready() const noexcept {
  if (!handle_) lastAnswer = false;
  return !handle_;
}

void Flow::await_suspend(Handle) noexcept { work().push_back(std::exchange(handle_, nullptr)); }

bool Flow::await_resume() {
  if (lastError) {
    std::exception_ptr error = std::move(*lastError);
    lastError = nullptr;
    std::rethrow_exception(error);
  }
  return lastAnswer;
}

bool Flow::run() {
  if (!handle_) return false;
  std::vector<Handle>& stack = work();
  const std::size_t base = stack.size();
  struct Outermost {
    bool isHere = !outermost;
    Outermost() {
      if (isHere) outermost = stackPlace();
    }
    ~Outermost() {
      if (isHere) outermost = nullptr;
    }
  } guard;
  stack.push_back(std::exchange(handle_, nullptr));
  std::exception_ptr error;
  while (stack.size() > base) {
    Handle top = stack.back();
    top.resume();
    if (!top.done()) continue;  // `top` waits for a flow that is above it on the stack now
    stack.pop_back();
    Handle next = top.promise().next;
    bool answer = top.promise().answer;
    error = std::move(top.promise().error);
    top.destroy();  // freeing the flow's arguments may run other flows
    lastAnswer = answer;
    if (next) stack.push_back(next);
    if (error && stack.size() > base) lastError = &error;
  }
  if (error) std::rethrow_exception(error);
  return lastAnswer;
}
