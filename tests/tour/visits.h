// Visits screens in other processes, so that a crash or a hang ends only one visit. Starting a
// process takes longer than many a visit, so each process visits several screens.
#pragma once

#include <string>
#include <vector>

#include "tour/processes.h"
#include "tour/tourFindings.h"

class Visits {
 public:
  // Writes to stderr what is wrong with a screen. Returns whether nothing is.
  using Visit = Fn<bool(const std::string& screen)>;

  explicit Visits(TourFindings& findings);
  // Begins to visit the screens. `mostSeconds` is the CPU time after which a single screen counts
  // as hanging.
  void start(const std::vector<std::string>& screens, unsigned mostSeconds, bool findsLeaks,
             const Visit& visit);
  // Waits until all visits have ended.
  void finish() { processes_.finish(); }

  int passed = 0, failed = 0;

 private:
  struct Group {
    std::vector<std::string> screens;
    unsigned mostSeconds;
    bool findsLeaks;
    Visit visit;
  };
  void start(const Group& group);
  int visitAll(const Group& group);
  void ended(const Processes::Ended& process);
  std::size_t readOutput(std::FILE* file);

  TourFindings& findings_;
  std::vector<Group> groups_;  // each group's index is also the name of its process
  Processes processes_;
};
