// Counts heap allocations while an object of this class exists.
#pragma once

#include <string>

class Allocations {
 public:
  Allocations();
  ~Allocations();
  Allocations(const Allocations&) = delete;
  // Whether this build can count allocations.
  static bool canCount();
  long count() const;
  // The bytes that the whole program has allocated at present; 0 if this build can't tell.
  static long held();
  // Starts recording allocations.
  static void trace();
  // Stops recording. Returns the call stacks that allocated at least `least` blocks which are still
  // held.
  static std::string traced(int least);
};
