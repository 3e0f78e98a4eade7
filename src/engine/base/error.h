// Errors that callbacks raise. They pass up to the engine's entry (touch, timer, frame, network),
// which reports them and goes on.
#pragma once

#include <exception>
#include <stdexcept>
#include <string>

#include "engine/base/callTrace.h"
#include "engine/base/fn.h"

// What the client's own code throws.
class Error : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
  // The calls that led to it, the innermost first.
  std::string trace() const { return places_.text(1); }

 private:
  CallPlaces places_;
};

// Who hears of errors that nobody caught; by default the log.
void setErrorReporter(Fn<void(const std::string&)> reporter);
void reportError(const std::string& message);

// Runs `body` and reports what it throws. False when it threw.
template <class F>
bool guarded(F&& body) {
  try {
    body();
    return true;
  } catch (const std::exception& error) {
    reportError(error.what());
  } catch (...) {
    reportError("an error of unknown kind");
  }
  return false;
}
