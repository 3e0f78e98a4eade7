// The current call stack, for reports.
#pragma once

#include <string>

// Returns the current call stack, one line for each call, innermost first. Leaves out this call and
// the `skipped` calls around it. Where a function's name is unknown, the line has the binary's file
// name and the offset in it.
std::string callTrace(int skipped = 0);

// A call stack that is cheap to record and is turned into text only on demand.
class CallPlaces {
 public:
  CallPlaces();
  std::string text(int skipped = 0) const;

 private:
  static constexpr int kMostCalls = 64;
  void* calls_[kMostCalls];
  int count_ = 0;
};
