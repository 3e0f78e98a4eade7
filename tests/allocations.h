// Counts what is taken from the heap while one of these lives.
#pragma once

#include <string>

class Allocations {
 public:
  Allocations();
  ~Allocations();
  Allocations(const Allocations&) = delete;
  // False where this build can't tell.
  static bool canCount();
  long count() const;
  // The bytes that are taken now, by whoever; 0 where this build can't tell.
  static long held();
  // Notes from now on who takes what.
  static void trace();
  // Ends that and tells by which ways at least so many blocks were taken that are still held.
  static std::string traced(int least);
};
