// How the running code was reached, for reports.
#pragma once

#include <string>

// A line for each call, the innermost first, without this one and the `skipped` around it. Where a
// name isn't known, the program's file and the place in it.
std::string callTrace(int skipped = 0);

// The same, kept cheaply where it is made and written out only when somebody asks.
class CallPlaces {
 public:
  CallPlaces();
  std::string text(int skipped = 0) const;

 private:
  static constexpr int kMostCalls = 64;
  void* calls_[kMostCalls];
  int count_ = 0;
};
