// Errors thrown in callbacks. They propagate to the engine's entry point (touch, timer, frame,
// network), which logs them and goes on.
#pragma once

#include <exception>
#include <stdexcept>
#include <string>

#include "engine/base/callTrace.h"
#include "engine/base/log.h"

class Error : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
  // The calls that led to the error, the innermost first.
  std::string trace() const { return places_.text(1); }

 private:
  CallPlaces places_;
};

// Runs `body` and logs what it throws. Returns false when it threw.
template <class F>
bool guarded(F&& body) {
  try {
    body();
    return true;
  } catch (const std::exception& error) {
    logError(error.what());
  } catch (...) {
    logError("an error of unknown kind");
  }
  return false;
}
