// What the visits of a tour have told for all to be judged together, against the lists of what is
// known.
#pragma once

#include "app/start/doors.h"
#include "app/start/knownFaults.h"
#include "app/start/tour.h"

class TourFindings {
 public:
  // False when the line of a visit isn't for it.
  bool take(std::string_view line);
  // What is new, and what is listed in vain, after visits to those samples.
  std::vector<std::string> judge(const std::vector<std::string>& samples, TourKind kind);

 private:
  DoorBook doors_;
  std::map<std::string, Faults> faults_;  // by check
};
