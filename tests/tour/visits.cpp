/*
 * Spreads the visits over several processes and counts how they end. `start` cuts the list of
 * screens into groups, one process for each group. There `visitAll` sends a line after each visit,
 * and `readOutput` later counts these lines. Their number tells `ended` which screen was being
 * visited when a process broke off, so a group must be visited in its order. The screens after
 * that one form a new group with a new process.
 */
#include "tour/visits.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <thread>

#include "tour/knownFaults.h"

namespace {

constexpr std::size_t kMostAtOnce = 8;
constexpr std::size_t kGroupsPerCore = 4;  // at least, so that all cores end at about the same time

}  // namespace

Visits::Visits(TourFindings& findings)
    : findings_(findings),
      processes_([this](const Processes::Ended& process) { ended(process); }) {}

void Visits::start(const std::vector<std::string>& screens, unsigned mostSeconds, bool findsLeaks,
                   const Visit& visit) {
  const std::size_t groups = kGroupsPerCore * std::max(1u, std::thread::hardware_concurrency());
  // With 8 cores, 32 groups are wanted, so 100 screens go 3 to a process and the last one goes
  // alone. If there are fewer screens than groups, each gets its own process.
  const std::size_t atOnce = std::clamp<std::size_t>(screens.size() / groups, 1, kMostAtOnce);
  for (std::size_t first = 0; first < screens.size(); first += atOnce) {
    const auto begin = screens.begin() + std::ptrdiff_t(first);
    const auto end = begin + std::ptrdiff_t(std::min(atOnce, screens.size() - first));
    start({{begin, end}, mostSeconds, findsLeaks, visit});
  }
}

void Visits::start(const Group& group) {
  groups_.push_back(group);
  processes_.start(std::to_string(groups_.size() - 1), group.mostSeconds,
                   [this, &group] { return visitAll(group); });
}

int Visits::visitAll(const Group& group) {
  for (const std::string& screen : group.screens) {
    limitWork(group.mostSeconds);
    tellTour({"visited", group.visit(screen) ? "fine" : "wrong"});
  }
  if (!group.findsLeaks) endWithoutLeakCheck(0);
  return 0;
}

void Visits::ended(const Processes::Ended& process) {
  // This must be a copy: `start` appends to `groups_`, which can move the elements that a
  // reference would point to.
  Group group = groups_[std::stoul(process.name)];
  const std::size_t visited = readOutput(process.output);
  if (process.exitCode == 0) return;
  ++failed;
  std::string culprit;
  if (visited < group.screens.size()) {
    culprit = group.screens[visited];
  } else {  // a leak, which is only found at the end
    for (const std::string& screen : group.screens)
      culprit += (culprit.empty() ? "" : " or ") + screen;
  }
  std::printf("%s %s\n", culprit.c_str(), process.hangs ? "hangs" : "did what stands above");
  if (visited + 1 >= group.screens.size()) return;
  // If 2 of 5 visits were completed, the third screen is the culprit, and the last two go to a new
  // process.
  group.screens.erase(group.screens.begin(), group.screens.begin() + std::ptrdiff_t(visited) + 1);
  start(group);
}

// Prints the output except for the log, whose errors are reported with the screen's name. Returns
// how many visits were completed.
std::size_t Visits::readOutput(std::FILE* file) {
  char* line = nullptr;
  std::size_t room = 0, visited = 0;
  while (getline(&line, &room, file) > 0) {
    const std::string_view text = line;
    if (const std::vector<std::string> words = toldTour(text);
        !words.empty() && words[0] == "visited") {
      ++visited;
      ++(words[1] == "fine" ? passed : failed);
    } else if (!findings_.take(text) && !text.starts_with("error: ") &&
               !text.starts_with("warning: ")) {
      std::fputs(line, stdout);
    }
  }
  std::free(line);
  return visited;
}
