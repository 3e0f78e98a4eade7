/*
 * Collects what the visits tell, line by line, and finally compares it with the known faults.
 * `take` sorts each line into the doors or into the faults of its check; `judge` reads both, so it
 * has to come after the last line.
 */
#include "tour/tourFindings.h"

#include <algorithm>

#include "engine/scene/view.h"

bool TourFindings::take(std::string_view line) {
  const std::vector<std::string> words = toldTour(line);
  if (words.empty()) return false;
  if (words[0] == "sample" || words[0] == "door" || words[0] == "part") {
    doors_.add(words);
  } else {
    faults_[words[0]].emplace(words[1], words[2]);
  }
  return true;
}

std::vector<std::string> TourFindings::judge(const std::vector<std::string>& samples,
                                             TourKind kind) {
  // A fault's name begins with its sample or its class. A class only counts as visited if all of
  // its samples were.
  std::set<std::string> missed;
  // If "shop/full" wasn't visited, both "shop/full" and "shop" count as missed, even if the sample
  // "shop" was visited.
  for (const std::string& name : ViewSample::names())
    if (!std::ranges::count(samples, name)) missed.insert({name, name.substr(0, name.find('/'))});
  if (!missed.empty()) missed.insert("mainScreen");
  const auto isSought = [&](const std::string& fault) {
    constexpr std::string_view kFrom = " from ";
    if (const std::size_t from = fault.find(kFrom); from != fault.npos)
      if (missed.contains(fault.substr(from + kFrom.size()))) return false;
    // That a screen has no door can only be judged after a full tour, because a missed sample
    // might hold the door.
    return !missed.contains(fault.substr(0, fault.find(' '))) &&
           (missed.empty() || !fault.ends_with(" without a door"));
  };
  std::vector<std::string> wrong;
  const auto compare = [&](const char* check) {
    const std::vector<std::string> found = compareWithKnown(check, faults_[check], isSought);
    wrong.insert(wrong.end(), found.begin(), found.end());
  };
  const bool isAll = kind == TourKind::Taps;
  if (isAll || kind == TourKind::Recovery) compare("recovery");
  if (isAll || kind == TourKind::Looks) compare("heights");
  if (isAll || kind == TourKind::Mirror) compare("mirror");
  if (!isAll && kind != TourKind::Doors) return wrong;
  // Must come before the comparisons below, which read `faults_`.
  faults_["doors"] = doors_.faults(missed.empty());
  compare("links");
  compare("doors");
  return wrong;
}
