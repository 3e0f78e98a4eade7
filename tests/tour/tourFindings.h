// Collects what the visits of a tour report, and compares all of it with the lists of known faults.
#pragma once

#include "tour/doors.h"
#include "tour/knownFaults.h"
#include "tour/tour.h"

class TourFindings {
 public:
  // Takes a line that a visit has written. Returns false if the line is something else.
  bool take(std::string_view line);
  // Returns the new faults, and the listed ones that are gone, after visits to those samples.
  std::vector<std::string> judge(const std::vector<std::string>& samples, TourKind kind);

 private:
  DoorBook doors_;
  std::map<std::string, Faults> faults_;  // the faults found by each check
};
