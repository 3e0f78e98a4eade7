#include "tour/knownFaults.h"

#include <algorithm>
#include <cstdio>
#include <set>
#include <sstream>

#include "app/common/strings/textSplitting.h"
#include "engine/system/files.h"

namespace {

constexpr std::string_view kMark = "\x1d";

}  // namespace

std::vector<std::string> compareWithKnown(const std::string& check, const Faults& found,
                                          const Fn<bool(const std::string& name)>& isSought) {
  const std::string path = "tests/known/" + check;
  std::istringstream lines(files::read(files::resourceFolder() + "/../" + path).value_or(""));
  std::set<std::string> known;
  for (std::string name; std::getline(lines, name);) known.insert(name);
  std::vector<std::string> wrong;
  for (const auto& [name, detail] : found)
    if (!known.contains(name)) wrong.push_back(check + ": " + name + ": " + detail);
  for (const std::string& name : known)
    if (!found.contains(name) && isSought(name))
      wrong.push_back("mended, so it can leave " + path + ": " + name);
  return wrong;
}

void tellTour(const std::vector<std::string>& words) {
  std::string line(kMark);
  for (std::string word : words) {
    std::ranges::replace(word, '\n', ' ');
    line += word + "\t";
  }
  std::fprintf(stderr, "%s\n", line.c_str());
}

std::vector<std::string> toldTour(std::string_view line) {
  if (!line.starts_with(kMark)) return {};
  std::vector<std::string> words = VornDStringSplit(line.substr(kMark.size()), "\t");
  words.pop_back();  // the line break after the last tab
  return words;
}
