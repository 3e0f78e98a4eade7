/*
 * Sorts the lines that visits tell into doors and faults by check, then compares them with the
 * known ones. All lines must be taken before `judge`.
 */
#include "app/start/tourFindings.h"

#include <algorithm>

#include "engine/scene/view.h"

bool TourFindings::take(std::string_view line) {
  const std::vector<std::string> words = toldTour(line);
  if (words.empty()) return false;
  if (words[0] == "sample" || words[0] == "door") {
    doors_.add(words);
  } else {
    // The words are the check, the fault's name and its text.
    faults_[words[0]].emplace(words[1], words[2]);
  }
  return true;
}

std::vector<std::string> TourFindings::judge(const std::vector<std::string>& samples,
                                             TourKind kind) {
  // A fault's name begins with that of its sample, or of the class, for which all samples count.
  std::set<std::string> missed;
  // If "wargemBagView/empty" wasn't visited, faults of that sample and of "wargemBagView" aren't
  // judged.
  for (const std::string& name : ViewSample::names())
    if (!std::ranges::count(samples, name)) missed.insert({name, name.substr(0, name.find('/'))});
  if (!missed.empty()) missed.insert("mainScreen");
  const auto isSought = [&](const std::string& fault) {
    return !missed.contains(fault.substr(0, fault.find(' ')));
  };
  std::vector<std::string> wrong;
  const auto compare = [&](const char* check) {
    // A check without faults gets an empty entry here, so its list is compared all the same.
    const std::vector<std::string> found = compareWithKnown(check, faults_[check], isSought);
    wrong.insert(wrong.end(), found.begin(), found.end());
  };
  if (kind != TourKind::Looks) compare("recovery");
  if (kind != TourKind::Recovery) compare("heights");
  if (kind != TourKind::Taps) return wrong;
  if (missed.empty()) faults_["doors"] = doors_.faults();  // these need both sides
  compare("links");
  if (missed.empty()) compare("doors");
  return wrong;
}
